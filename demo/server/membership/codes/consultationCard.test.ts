/*
 * Follows a consultation card through the API client, from stock and payment to the service that
 * it opens. MOTHER orders a card, reads its password once the order is paid, and activates it with
 * that password. The steps share one state, so their order counts: the two failed activations must
 * leave the password unspent for the one that succeeds.
 */
import { beforeEach, expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { MOTHER, UNCLE } from '~demo/server/data/people'
import { settleOrder } from '~demo/server/pay/orders'
import { CONSULTATION_CARD } from '~demo/server/pay/serviceGoods'
import { toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'

const { main } = ApiModel
const holder = { userId: MOTHER }

beforeEach(() => signInAs(MOTHER))

/**
 * The password is granted in the order's `onPaid`, so the order has to be settled before its
 * details are read.
 */
async function buyCard() {
  const { goodsId, goodsType } = (await main.getTrimethylateGoodsOne({})).data!
  const { data: { orderNo } } = await main.payFunctionOrder({ goodsId, subject: goodsType, channelName: 'WEIXIN_APP' })
  settleOrder(orderNo)
  return (await main.getDetailForOrderNo({ orderNo })).data!.exchangeCode!
}

it('sells a card whose password opens the service', async () => {
  expect((await main.getNoUseTrimethylateCode(holder)).data).toBeNull()
  const password = await buyCard()
  expect(password).toHaveLength(12)
  expect((await main.getNoUseTrimethylateCode(holder)).data).not.toBeNull()

  const activate = async (idCard: string) => (await main.activeTrimethylateGoods({ ...holder, phone: '13800000002', name: '林秀英', password, idCard })).data
  // The right last character is X, so this number has the form but fails the check. That resolves
  // to false, while the malformed '123' below is refused and rejects.
  expect(await activate('110105194912310021')).toBe(false)
  await expect(activate('123')).rejects.toBeDefined()
  expect((await main.checkTrimethylateService(holder)).data).toBeNull()
  // A small x must pass too, as the route's pattern ignores case.
  expect(await activate('11010519491231002x')).toBe(true)
  expect((await main.checkTrimethylateService(holder)).data).not.toBeNull()
  expect((await main.getTrimethylateService(holder)).data!.url).toMatch(/^http/)
  expect((await main.getNoUseTrimethylateCode(holder)).data).toBeNull()
})

it('has no card for the uncle', async () => {
  signInAs(UNCLE)
  expect((await main.checkTrimethylateGoodsStock({})).data).toBe(0)
  // The order is refused for want of stock even though the goods and the subject are right.
  await expect(main.payFunctionOrder({ goodsId: CONSULTATION_CARD.id, subject: '8', channelName: 'WEIXIN_APP' })).rejects.toBeDefined()
  expect(toastTexts()).toEqual(['库存不足'])
})
