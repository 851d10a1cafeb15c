import type { PayTypeItem, WechatPayParams } from '@/domain/pay/payment'
import type { WalletRequest } from '#phone/payment'
import { reactive } from 'vue'
import { ApiModel } from '@/api/model'
import { imgUrl } from '@/utils/envConfig'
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

/**
 * Hands a created order to a wallet. Each operation resolves once the wallet has answered, paid or not, or the user is
 * back without an answer; only `onPaid` tells of a payment, however late. It rejects only when the wallet could not be asked.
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

  async function takeAnswer(request: WalletRequest, onUnpaid: (reason: string) => void, onPaid?: () => unknown) {
    resetPaymentState()
    paymentState.loading = true
    const outcome = requestPayment(request)
    paymentState.loading = false
    try {
      await outcome
    }
    catch (failure) {
      if (!(failure instanceof Error))
        return onUnpaid((failure as { errMsg?: string }).errMsg ?? '')
      setFailed(failure.message || '支付失败')
      throw failure
    }
    paymentState.status = PAYMENT_STATUS.SUCCESS
    try {
      await onPaid?.()
    }
    catch (failure) {
      // The money is gone: a fault in the page's next step must never read as a failed payment, or he pays again.
      console.error('支付成功后的处理失败', failure)
    }
  }

  /** Resolves with true when the user is back without an answer: he may have paid. */
  async function askWallet(...question: Parameters<typeof takeAnswer>) {
    const isUnclear = await Promise.race([takeAnswer(...question), endOfPatience()])
    if (isUnclear)
      toast('未收到支付结果，如已支付请先查看订单', { duration: 3000 })
    return isUnclear
  }

  function wechatPay(params: WechatPayParams, onPaid?: () => unknown) {
    return askWallet(wechatRequest(params), (reason) => {
      if (isMiniProgram() && reason === 'requestPayment:fail cancel')
        paymentState.status = PAYMENT_STATUS.CANCELLED
      else
        toast('支付失败')
    }, onPaid)
  }

  function alipay(orderInfo: string, onPaid?: () => unknown) {
    return askWallet({ provider: 'alipay', orderInfo }, () => toast('支付失败'), onPaid)
  }

  async function huaweiPay(productInfo: unknown) {
    if (getPhoneProfile().platform !== 'harmony') {
      setFailed('华为支付仅支持鸿蒙平台')
      throw new Error(paymentState.error)
    }
    await askWallet({ provider: 'hw_pay', productInfo }, (reason) => {
      if (reason.includes('cancel')) {
        paymentState.status = PAYMENT_STATUS.CANCELLED
        return
      }
      toast(reason || '支付失败')
      setFailed(reason || '华为支付失败')
    })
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
