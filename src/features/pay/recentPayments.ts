import { storage } from '@/utils/storage'

/** The back end hears of a payment from the wallet: at once as a rule, but it may take half a minute. */
export const NEWS_MS = 60_000
const ASKING_MS = 2 * NEWS_MS

function recentPayments() {
  const kept = Object.entries(storage.get('recentPayments') ?? {})
  return Object.fromEntries(kept.filter(([, time]) => Date.now() - time < ASKING_MS))
}

/** These things have been paid for, or may have been. Stored, since the system may end the app while a wallet covers it. */
export function notePayment(things: string[]) {
  storage.set('recentPayments', { ...recentPayments(), ...Object.fromEntries(things.map(thing => [thing, Date.now()])) })
}

export const lastPaymentTime = () => Math.max(0, ...Object.values(recentPayments()))

/** True unless the user is about to pay for the same once more, which no page may know yet, and does not want to. */
export async function mayOrder(things: string[]) {
  const recent = recentPayments()
  if (!things.some(thing => thing in recent))
    return true
  const { confirm } = await uni.showModal({ title: '提示', content: '刚才的订单可能已经成功，结果稍后才显示。确定要再次下单吗？', confirmText: '再次下单' })
  return confirm
}
