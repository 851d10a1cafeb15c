/*
 * Asks for the payment as soon as the page loads, with the signed parameters from its query, and
 * then leads the user on. Whatever the wallet answers becomes one of three outcomes, which settles
 * the text, the title and the link to follow.
 */
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { isCancel, UNCLEAR_PAYMENT } from '@/features/pay/usePayment'
import { useWayOut } from '@/hooks/useWayOut'
import { readQuery, replacePage } from '@/utils/route'
import { toast } from '@/utils/toast'
import { webAddressOf } from '@/utils/webAddress'
import { requestPayment } from '#phone/payment'

const PAID = { isPaid: true, text: '支付成功', pageTitle: '支付结果' }
const CANCELLED = { isPaid: false, text: '支付已取消', pageTitle: '支付取消' }
/**
 * Kept apart from a cancellation because the money may have gone: `isPaid` is false only for want
 * of proof.
 */
const UNCLEAR = { isPaid: false, text: UNCLEAR_PAYMENT, pageTitle: '支付结果' }

/** Pays an order that a hosted page has created: such a page can't reach WeChat Pay from inside the mini-programme. */
export function useExternalPayment() {
  const outcome = ref<typeof PAID>()
  const goOn = useWayOut()

  onLoad(async (query) => {
    const { timeStamp, nonceStr, package: prepayId = '', signType, paySign, callBackUrl, cancelBackUrl } = readQuery(query)
    // The second handler turns a rejection into an outcome, so the steps below run after a failed
    // payment too.
    const result = await requestPayment({ timeStamp, nonceStr, package: `prepay_id=${prepayId}`, signType, paySign }).then(() => PAID, failure => isCancel(failure) ? CANCELLED : UNCLEAR)
    outcome.value = result

    const link = webAddressOf(result.isPaid ? callBackUrl : cancelBackUrl)
    if (link)
      goOn(() => replacePage('/package-other/pages/h5/h5', { link, title: result.pageTitle }), 0, result.isPaid ? result.text : '')
    else
      toast(result.text, { icon: result.isPaid ? 'success' : 'none' })
  })

  return { outcome }
}
