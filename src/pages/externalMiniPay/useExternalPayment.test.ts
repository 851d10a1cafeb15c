/*
 * Runs the payment page against a simulated wallet that pays, cancels or fails. Each case checks
 * what the wallet was asked for, where the user is sent afterwards and which toasts appear.
 */
import { expect, it, vi } from 'vitest'
import { buildUrl } from '@/utils/route'
import { WALLET_CHOICE, walletRequests } from '~demo/phone/payment'
import { FATHER, personById } from '~demo/server/data/people'
import { placeOrder } from '~demo/server/pay/orders'
import { CANCER_SCREENING } from '~demo/server/pay/serviceGoods'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useExternalPayment } from './useExternalPayment'

/**
 * The first address has a query of its own, whose & must survive being carried inside another
 * page's address.
 */
const links = { callBackUrl: 'https://shop.test/paid?a=1&b=2', cancelBackUrl: 'https://shop.test/cart' }
const webView = (link: string, title: string) => `redirectTo ${buildUrl('/package-other/pages/h5/h5', { link, title })}`

// A failure follows the cancel link but under the title of a result, since nobody knows yet
// whether money was taken. The javascript: and file: addresses count as no link, so a toast has to
// tell the outcome.
it.each([
  ['pay', links, [webView(links.callBackUrl, '支付结果')], []],
  ['cancel', links, [webView(links.cancelBackUrl, '支付取消')], []],
  ['fail', {}, [], ['未收到支付结果，如已支付请先查看订单']],
  ['fail', links, [webView(links.cancelBackUrl, '支付结果')], []],
  ['pay', { callBackUrl: 'javascript:alert(1)' }, [], ['支付成功']],
  ['cancel', { cancelBackUrl: 'file:///etc/hosts' }, [], ['支付已取消']],
] as const)('after "%s" with %j', async (choice, query, navigations, toasts) => {
  const { orderNo } = placeOrder(personById(FATHER), { channelName: 'WEIXIN_XCX', openId: 'o' }, CANCER_SCREENING)
  const signed = { timeStamp: '1', nonceStr: 'n', signType: 'RSA', paySign: 'a+b==' }
  host.actionSheetChoice = WALLET_CHOICE[choice]
  const { state } = mountPage(useExternalPayment, { ...signed, package: orderNo, ...query })
  // The payment starts in onLoad and ends later, so the checks have to wait for its outcome.
  await vi.waitFor(() => expect(state.outcome.value).toBeDefined())

  expect(walletRequests()).toEqual([{ ...signed, package: `prepay_id=${orderNo}` }])
  expect(host.navigations).toEqual(navigations)
  expect(toastTexts()).toEqual(toasts)
})
