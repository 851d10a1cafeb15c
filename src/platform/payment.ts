import type { WechatMiniPayParams, WechatPayParams } from '@/domain/pay/payment'

export type WalletRequest
  = | { provider?: 'wxpay' } & Partial<WechatMiniPayParams>
    | { provider: 'wxpay' | 'alipay', orderInfo: WechatPayParams | string }
    | { provider: 'hw_pay', productInfo: unknown }

/**
 * Resolves when the user has paid. Rejects with the wallet's plain record `{ errMsg }` when
 * he has not, and with an `Error` when the wallet could not even be asked.
 */
export function requestPayment(request: WalletRequest) {
  return new Promise<void>((resolve, reject) => {
    uni.requestPayment({ ...request as UniApp.RequestPaymentOptions, success: () => resolve(), fail: failure => reject({ errMsg: failure?.errMsg }) }) // eslint-disable-line prefer-promise-reject-errors
  })
}
