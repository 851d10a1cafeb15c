import { watch } from 'vue'
import { emitAppEvent } from '@/events'
import { toast } from '@/utils/toast'
import { onOwnerEnd } from './onOwnerEnd'
import { usePageShown } from './usePageShown'
import { usePageTimer } from './usePageTimer'

/** A toast shown any sooner would go with the page that is left. */
const PAGE_GONE_MS = 600

/**
 * For a page that leaves, or opens the next one, once something is saved: `goOn(leavePage)`, or `goOn(() => replacePage(…), 1500)` after a toast.
 * The answer may find the user elsewhere. If he has gone back, nothing more is left or replaced: the page that he sees loads again,
 * and he is `told` where only the next page would have said that it went through.
 * If he has opened another page over this one, this one goes when he comes back to it.
 * A page that stays says so too, for the one below: `goOn(() => isOpen.value = false)`.
 */
export function useWayOut() {
  const { after } = usePageTimer()
  const isShown = usePageShown()
  let hasEnded = false
  /** What the next page will say, while that is still to come. */
  let untold = ''

  const tell = (text: string) => text && toast(text, { icon: 'success' })
  onOwnerEnd(() => {
    hasEnded = true
    if (untold)
      setTimeout(tell, PAGE_GONE_MS, untold)
  })

  function go(leave: () => unknown) {
    if (isShown.value) {
      untold = ''
      return leave()
    }
    const stop = watch(isShown, () => {
      stop()
      // Once all that the page does on show has begun.
      after(0, () => go(leave))
    })
  }

  return function goOn(leave: () => unknown, ms = 0, told = '') {
    if (hasEnded) {
      emitAppEvent('savedLate')
      tell(told)
      return
    }
    untold = told
    if (ms)
      after(ms, () => go(leave))
    else
      go(leave)
  }
}
