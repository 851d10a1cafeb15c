import { onOwnerEnd } from './onOwnerEnd'

/** Delays that end with their page or component: a "go back in 1.5 s" must not close another page when the user was quicker. */
export function usePageTimer() {
  const timers = new Set<ReturnType<typeof setTimeout>>()
  let hasEnded = false

  function cancelAll() {
    timers.forEach(timer => clearTimeout(timer))
    timers.clear()
  }

  /** Does nothing once the page is gone, as when its request is answered late. */
  function after(ms: number, action: () => unknown) {
    if (hasEnded)
      return
    const timer = setTimeout(() => {
      timers.delete(timer)
      action()
    }, ms)
    timers.add(timer)
  }

  onOwnerEnd(() => {
    hasEnded = true
    cancelAll()
  })

  return { after, cancelAll }
}
