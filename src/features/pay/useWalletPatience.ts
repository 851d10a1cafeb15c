import { onHide, onShow } from '@dcloudio/uni-app'
import { usePageTimer } from '@/hooks/usePageTimer'

/** A wallet that has not covered the page by then is not going to. */
const TIME_TO_OPEN_MS = 10_000
/** A wallet's answer may come a moment after the page is back. */
const TIME_TO_ANSWER_MS = 1500

/**
 * A wallet app that the user merely switches away from never answers. The returned function resolves when
 * it is time to stop waiting: never while the wallet covers the page, however long he takes there. True when it has covered it.
 */
export function useWalletPatience() {
  const timer = usePageTimer()
  let giveUp: ((hasOpened: boolean) => void) | undefined

  function giveUpAfter(ms: number, hasOpened: boolean) {
    timer.cancelAll()
    if (giveUp)
      timer.after(ms, () => giveUp?.(hasOpened))
  }
  onHide(timer.cancelAll)
  onShow(() => giveUpAfter(TIME_TO_ANSWER_MS, true))

  return () => new Promise<boolean>((resolve) => {
    giveUp?.(false)
    giveUp = resolve
    giveUpAfter(TIME_TO_OPEN_MS, false)
  })
}
