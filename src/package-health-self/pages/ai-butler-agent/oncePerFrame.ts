/** Runs `action` at the next frame, however often that is requested. WeChat and the app's logic layer have no frames: a timer stands in. */
export function oncePerFrame(action: () => void) {
  let cancelPending: (() => void) | undefined

  function run() {
    cancelPending = undefined
    action()
  }

  function request() {
    if (cancelPending)
      return
    if (typeof requestAnimationFrame === 'function') {
      const frame = requestAnimationFrame(run)
      cancelPending = () => cancelAnimationFrame(frame)
    }
    else {
      const timer = setTimeout(run, 16)
      cancelPending = () => clearTimeout(timer)
    }
  }

  function cancel() {
    cancelPending?.()
    cancelPending = undefined
  }

  return { request, cancel }
}
