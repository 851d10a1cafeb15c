import { expect, it, vi } from 'vitest'
import * as wallet from '~demo/phone/payment'
import { setSystem } from '~demo/phone/profile'
import { FATHER, personById } from '~demo/server/data/people'
import { placeOrder } from '~demo/server/pay/orders'
import { CANCER_SCREENING } from '~demo/server/pay/serviceGoods'
import { host, toastTexts } from '~tests/unit/host'
import { usePayment } from './usePayment'
import { buildWechatPayParams } from './wechatPayParams'

const { WALLET_CHOICE, walletRequests } = wallet
const UNCLEAR = '未收到支付结果，如已支付请先查看订单'
const newWxmodel = () => placeOrder(personById(FATHER), { channelName: 'WEIXIN_APP' }, CANCER_SCREENING).wxmodel!

it('gives WeChat Pay the form that each platform wants', async () => {
  const wxmodel = { appId: 'a', noncestr: 'n', packageName: 'p', partnerid: 'm', prepayId: 'i', timestamp: '1', sign: 's' }
  for (const [system, uniPlatform] of [['android', 'app'], ['ios', 'app'], ['harmony', 'app'], ['ios', 'mp-weixin']] as const) {
    setSystem(system, { uniPlatform })
    await usePayment().wechatPay(buildWechatPayParams(wxmodel))
  }
  const orderInfo = { appid: 'a', noncestr: 'n', package: 'p', partnerid: 'm', prepayid: 'i', timestamp: '1', sign: 's' }
  expect(walletRequests()).toEqual([
    { provider: 'wxpay', orderInfo },
    { provider: 'wxpay', orderInfo },
    { provider: 'wxpay', orderInfo: JSON.stringify(orderInfo) },
    { provider: 'wxpay', nonceStr: 'n', package: 'p', timeStamp: '1', paySign: 's', signType: 'RSA' },
  ])
})

it.each([
  ['wechat', 'app', 'pay', 'success', []],
  ['wechat', 'app', 'cancel', 'pending', ['支付失败']],
  ['wechat', 'mp-weixin', 'cancel', 'cancelled', []],
  ['wechat', 'mp-weixin', 'fail', 'pending', [UNCLEAR]],
  ['alipay', 'app', 'cancel', 'pending', ['支付失败']],
  ['alipay', 'app', 'fail', 'pending', [UNCLEAR]],
  ['huawei', 'app', 'pay', 'success', []],
  ['huawei', 'app', 'cancel', 'cancelled', []],
  ['huawei', 'app', 'fail', 'failed', [UNCLEAR]],
] as const)('%s in the %s: "%s" ends as %s', async (method, uniPlatform, choice, status, toasts) => {
  setSystem('harmony', { uniPlatform })
  host.actionSheetChoice = WALLET_CHOICE[choice]
  const { pay, paymentState } = usePayment()
  await pay(method, newWxmodel())
  expect(paymentState).toMatchObject({ status, loading: false })
  expect(toastTexts()).toEqual(toasts)
})

it('fails when the wallet can\'t be asked', async () => {
  const { pay, alipay, huaweiPay, paymentState } = usePayment()
  await expect(pay('cash', {})).rejects.toThrow('不支持的支付方式')
  await expect(huaweiPay({})).rejects.toThrow('华为支付仅支持鸿蒙平台')
  expect(walletRequests()).toEqual([])

  vi.spyOn(wallet, 'requestPayment').mockRejectedValue(new Error('no module'))
  await expect(alipay('order')).rejects.toThrow('no module')
  expect(paymentState).toEqual({ status: 'failed', loading: false, error: 'no module' })
})

it('never turns a payment into a failure because the page\'s next step broke', async () => {
  const { wechatPay, paymentState } = usePayment()
  await wechatPay(buildWechatPayParams(newWxmodel()), () => Promise.reject(new Error('broken')))
  expect(paymentState.status).toBe('success')
  expect(toastTexts()).toEqual([])
})
