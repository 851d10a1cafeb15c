/*
 * Plays the wallet for the app's payment call. A payment fetches the bill from the back end, lets
 * the user choose the outcome on an action sheet, and reports a success to the back end before it
 * resolves. Any other outcome rejects with a system failure. The requests are recorded first, so
 * failed payments show up in walletRequests too.
 */
import type * as Real from '@/platform/payment'
import { envConfig } from '@/utils/envConfig'
import { offerControls, phoneState, systemFailure } from './controls'

const WALLET_NAMES = { wxpay: '微信支付', alipay: '支付宝', hw_pay: '华为支付' }
const ORDER_NUMBER = /KV\d{14}/

/** For `host.actionSheetChoice` in unit tests. "取消" is the sheet's own button. */
export const WALLET_CHOICE = { pay: 0, fail: 1, cancel: -1 }

const wallet = phoneState('payment', () => ({ requests: [] as Real.WalletRequest[] }))

/** The wallet's own line to the back end, past the app's request client. */
function callBackEnd<Data>(step: 'bill' | 'paid', orderNo?: string) {
  return new Promise<Data>((resolve, reject) => uni.request({
    method: 'POST',
    url: `${envConfig.getHost().replace(/\/$/, '')}/demo/wallet/${step}`,
    data: { orderNo },
    // complete runs after a failed request as well; there is no answer then, and the promise
    // rejects with "network error".
    complete({ data: answer }: any) {
      if (answer?.code === 0)
        resolve(answer.data)
      else
        reject(systemFailure('requestPayment', answer?.msg ?? 'network error'))
    },
  }))
}

export const requestPayment: typeof Real.requestPayment = async (request) => {
  wallet.requests.push(request)
  // Searching the JSON text finds the order number in whichever field the provider's request
  // carries it. Without a match orderNo is undefined, and the back end is still asked.
  const orderNo = JSON.stringify(request).match(ORDER_NUMBER)?.[0]
  const bill = await callBackEnd<{ name: string, price: number } | null>('bill', orderNo)
  if (!bill)
    throw systemFailure('requestPayment', '订单不存在或已支付')

  // The order of itemList must match WALLET_CHOICE: index 0 pays and 1 fails. Closing the sheet
  // arrives through fail and becomes -1.
  const choice = await new Promise<number>(resolve => uni.showActionSheet({
    title: `演示${WALLET_NAMES[request.provider ?? 'wxpay']}：${bill.name} ￥${bill.price.toFixed(2)}`,
    itemList: ['支付成功', '失败'],
    success: ({ tapIndex }) => resolve(tapIndex),
    fail: () => resolve(WALLET_CHOICE.cancel),
  }))
  if (choice !== WALLET_CHOICE.pay)
    throw systemFailure('requestPayment', choice === WALLET_CHOICE.cancel ? 'cancel' : '余额不足')
  await callBackEnd('paid', orderNo)
}

export const walletRequests = () => wallet.requests

offerControls({ walletRequests })
