import type { SignOutcome } from '@/domain/services/signOrder'
import { expect, it, vi } from 'vitest'
import { WALLET_CHOICE } from '~demo/phone/payment'
import { FATHER } from '~demo/server/data/people'
import { orders, SIGN_PACKAGE } from '~demo/server/pay/orders'
import { attachDialog } from '~tests/unit/dialog'
import { deliver, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useSignOrder } from './useSignOrder'

function open() {
  signInAs(FATHER)
  const { state } = mountPage(() => {
    const { sign, isSigning, dialog } = useSignOrder()
    return { sign, isSigning, dialog: attachDialog(dialog) }
  })
  const onSigned = vi.fn<(outcome: SignOutcome) => void>()
  const buy = (serviceId: number, isFree = false) => state.sign({ serviceId, isFree, onSigned, prepare: () => ({ userId: FATHER, serviceId, userName: '陈建国', phone: '13800000001' }) })
  return { ...state, buy, onSigned }
}

it.each([
  ['a free package', 5, true, { status: 1, haveProgramme: false, way: 'free' }],
  ['one in review', 3, true, { status: 0, haveProgramme: false, way: 'free' }],
  ['one that his level covers', 6, false, { status: 1, haveProgramme: false, way: 'covered' }],
  ['one that he pays', 1, false, { status: 1, haveProgramme: true, way: 'paid' }],
])('ends %s as it was answered', async (_, id, isFree, outcome) => {
  const { buy, onSigned } = open()
  await buy(id, isFree)
  expect(onSigned.mock.calls).toEqual([[outcome]])
  expect(host.actionSheets).toHaveLength(outcome.way === 'paid' ? 1 : 0)
})

it('stays locked while the page leaves, and is free again after an unpaid wallet', async () => {
  const { buy, onSigned, isSigning } = open()
  host.actionSheetChoice = WALLET_CHOICE.cancel
  await buy(4)
  expect([onSigned.mock.calls.length, isSigning.value, toastTexts()]).toEqual([0, false, ['支付失败']])

  host.actionSheetChoice = WALLET_CHOICE.pay
  await buy(4)
  await buy(4)
  expect([onSigned.mock.calls.length, orders.filter(order => order.name === '安睡21天' && order.payTime).length]).toEqual([1, 1])
})

it('asks before it signs a free package again whose answer was lost', async () => {
  const { buy } = open()
  host.intercept = request => request.url.endsWith('createOrder') ? deliver(request).then(() => ({ errMsg: 'request:fail timeout' })) : undefined
  await buy(5, true)
  host.confirmsModals = false
  await buy(5, true)
  expect([orders.filter(({ goodsType }) => goodsType === SIGN_PACKAGE).length, host.modals.length]).toEqual([1, 1])
})

it('names the goods that can\'t be ordered, and asks for no payment', async () => {
  const { buy, dialog, onSigned } = open()
  await buy(9)
  expect(await dialog.tap('知道了')).toBe('抱歉下单失败，您选择的服务包中部分商品存在以下情况：\n1.智能血压计(库存不足)\n2.血糖试纸(已下架)\n...等3项')
  expect([onSigned.mock.calls, host.actionSheets]).toEqual([[], []])
})
