import { onHide, onShow } from '@dcloudio/uni-app'
import { usePageTimer } from '@/hooks/usePageTimer'

/** The back end hears of a payment from the wallet: at once as a rule, but it may take half a minute. */
const NEWS_MS = 60_000
const LOOK_MS = 4000

/** When a payment was last made, or may have been, and on which page. */
let latest = { time: 0, route: '' }

export const currentRoute = () => getCurrentPages().slice(-1)[0]?.route ?? ''

export function notePayment(route: string) {
  latest = { time: Date.now(), route }
}

/** The user may be about to pay for the same once more: the pages don't know yet what he has just paid. */
export const hasJustPaidOn = (route: string) => Date.now() - latest.time < 2 * NEWS_MS && latest.route === route

/** For whatever shows what was bought, or offers it: loads that again until a payment made just now must have been heard of. */
export function usePaymentNews(load: () => unknown) {
  const { after, cancelAll } = usePageTimer()
  function look() {
    cancelAll()
    if (Date.now() - latest.time > NEWS_MS)
      return
    after(LOOK_MS, () => {
      load()
      look()
    })
  }
  look()
  onShow(look)
  onHide(cancelAll)
}
