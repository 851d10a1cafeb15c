import type { PayTypeItem, WechatPayParams } from '@/domain/pay/payment'
import type { WalletRequest } from '#phone/payment'
import { reactive } from 'vue'
import { ApiModel } from '@/api/model'
import { imgUrl } from '@/utils/envConfig'
import { watchSession } from '@/utils/session'
import { toast } from '@/utils/toast'
import { isMiniProgram } from '@/utils/tools/system'
import { requestPayment } from '#phone/payment'
import { getPhoneProfile } from '#phone/profile'
import { useWalletPatience } from './useWalletPatience'

const PAYMENT_STATUS = { PENDING: 'pending', SUCCESS: 'success', FAILED: 'failed', CANCELLED: 'cancelled' } as const
const PAYMENT_METHODS = { WECHAT: 'wechat', ALIPAY: 'alipay', HUAWEI: 'huawei' } as const
type PaymentStatus = typeof PAYMENT_STATUS[keyof typeof PAYMENT_STATUS]

export const WECHAT_PAY_TYPE: PayTypeItem = { payType: 'WEIXIN_APP', payName: '微信', icon: `${imgUrl}/WeChat/images/icon_wx_pay.png` }
const payTypeList: PayTypeItem[] = [WECHAT_PAY_TYPE, { payType: 'EXCHANGE_CODE', payName: '兑换码', icon: `${imgUrl}/WeChat/images/icon_code_key.png` }]

async function getPayTypeList(goodsType: number): Promise<PayTypeItem[]> {
  const { data } = await ApiModel.main.getServiceGoodsPayType({ type: goodsType })
  return (data ?? payTypeList).map(item => ({ ...item, id: item.payType }))
}

function wechatRequest(params: WechatPayParams): WalletRequest {
  if (isMiniProgram())
    return { provider: 'wxpay', ...params }
  const takesRecord = ['ios', 'android'].includes(getPhoneProfile().osName)
  return { provider: 'wxpay', orderInfo: takesRecord ? params : JSON.stringify(params) }
}

/** Android and iOS put the wallet's own code into the text: "[payment微信:-2]", "[payment支付宝:62001]". */
const CANCEL = /cancel|取消|:(?:-2|6001|62001)\]/i
/** Any other failure leaves it open whether he has paid. */
export const isCancel = (failure: unknown) => CANCEL.test((failure as { errMsg?: string }).errMsg ?? '')
export const UNCLEAR_PAYMENT = '未收到支付结果，如已支付请先查看订单'

interface WalletOutcome {
  /** "unclear": he may have paid. The wallet has failed in another way than by his cancel, or he is back from it without an answer. */
  end: 'paid' | 'cancelled' | 'unclear' | 'never opened'
  /** The wallet's words for a failure. */
  reason?: string
}

/** Counts the wallets that any page has asked. */
let lastAsked = 0

/**
 * Hands a created order to a wallet. Each operation resolves once the wallet has answered, paid or not, or the user is
 * back without an answer; only `onPaid` tells of a payment, however late, and `onUnclear` that there may have been one.
 * It rejects only when the wallet could not be asked.
 * The wallet tells the back end of a payment; the app never does. Pages order and pay through `useCheckout`.
 */
export function usePayment() {
  const paymentState = reactive({ status: PAYMENT_STATUS.PENDING as PaymentStatus, loading: false, error: '' })
  const endOfPatience = useWalletPatience()

  function resetPaymentState() {
    Object.assign(paymentState, { status: PAYMENT_STATUS.PENDING, loading: false, error: '' })
  }

  function setFailed(error: string) {
    Object.assign(paymentState, { status: PAYMENT_STATUS.FAILED, error })
  }

  async function takeAnswer(request: WalletRequest, onPaid?: () => unknown): Promise<WalletOutcome> {
    resetPaymentState()
    paymentState.loading = true
    const answer = requestPayment(request)
    paymentState.loading = false
    try {
      await answer
    }
    catch (failure) {
      if (failure instanceof Error) {
        setFailed(failure.message || '支付失败')
        throw failure
      }
      const reason = (failure as { errMsg?: string }).errMsg ?? ''
      return { end: isCancel(failure) ? 'cancelled' : 'unclear', reason }
    }
    paymentState.status = PAYMENT_STATUS.SUCCESS
    try {
      await onPaid?.()
    }
    catch (failure) {
      // The money is gone: a fault in the page's next step must never read as a failed payment, or he pays again.
      console.error('支付成功后的处理失败', failure)
    }
    return { end: 'paid' }
  }

  async function askWallet(request: WalletRequest, onPaid?: () => unknown, onUnclear?: () => void) {
    const asked = ++lastAsked
    const session = watchSession()
    function tellUnclear() {
      if (!session.isUnchanged())
        return
      onUnclear?.()
      // At another wallet he may have paid meanwhile.
      if (asked === lastAsked)
        toast(UNCLEAR_PAYMENT, { duration: 3000 })
    }
    const outOfPatience = endOfPatience().then((hasOpened): WalletOutcome => ({ end: hasOpened ? 'unclear' : 'never opened' }))
    const answer = takeAnswer(request, onPaid)
    const outcome = await Promise.race([answer, outOfPatience])
    if (outcome.end === 'unclear')
      tellUnclear()
    // He has heard nothing yet. A late cancel is no news to him.
    else if (outcome.end === 'never opened')
      answer.then(({ end }) => end === 'unclear' && tellUnclear(), () => {})
    return outcome
  }

  async function wechatPay(params: WechatPayParams, onPaid?: () => unknown, onUnclear?: () => void) {
    const { end } = await askWallet(wechatRequest(params), onPaid, onUnclear)
    if (end === 'cancelled' && isMiniProgram())
      paymentState.status = PAYMENT_STATUS.CANCELLED
    else if (end === 'cancelled')
      toast('支付失败')
    return end
  }

  async function alipay(orderInfo: string, onPaid?: () => unknown, onUnclear?: () => void) {
    const { end } = await askWallet({ provider: 'alipay', orderInfo }, onPaid, onUnclear)
    if (end === 'cancelled')
      toast('支付失败')
    return end
  }

  async function huaweiPay(productInfo: unknown) {
    if (getPhoneProfile().platform !== 'harmony') {
      setFailed('华为支付仅支持鸿蒙平台')
      throw new Error(paymentState.error)
    }
    const { end, reason } = await askWallet({ provider: 'hw_pay', productInfo })
    if (end === 'cancelled')
      paymentState.status = PAYMENT_STATUS.CANCELLED
    else if (end === 'unclear')
      setFailed(reason || '华为支付失败')
    return end
  }

  async function pay(method: string, params: unknown) {
    switch (method) {
      case PAYMENT_METHODS.WECHAT: return wechatPay(params as WechatPayParams)
      case PAYMENT_METHODS.ALIPAY: return alipay(params as string)
      case PAYMENT_METHODS.HUAWEI: return huaweiPay(params)
      default: throw new Error('不支持的支付方式')
    }
  }

  return { payTypeList, paymentState, PAYMENT_STATUS, PAYMENT_METHODS, pay, wechatPay, alipay, huaweiPay, resetPaymentState, getPayTypeList }
}
