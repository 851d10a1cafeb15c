import { appCache } from '@/utils/cache'

/** The back end hears of a payment from the wallet: at once as a rule, but it may take half a minute. */
export const NEWS_MS = 60_000
const ASKING_SECONDS = 120

/** The user has paid for these things, or may have. Stored, since the app may start anew before the back end has heard of it. */
export function notePayment(things: string[]) {
  appCache.set('last-payment', Date.now())
  things.forEach(thing => appCache.set(`may-be-paid__${thing}`, true, ASKING_SECONDS))
}

export const lastPaymentTime = () => appCache.get('last-payment') || 0

/** True unless the user is about to pay for the same once more, which no page may know yet, and does not want to. */
export async function mayOrder(things: string[]) {
  if (!things.some(thing => appCache.getIf(`may-be-paid__${thing}`)))
    return true
  const { confirm } = await uni.showModal({ title: '提示', content: '刚才的订单可能已经成功，结果稍后才显示。确定要再次下单吗？', confirmText: '再次下单' })
  return confirm
}
