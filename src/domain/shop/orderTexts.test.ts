/*
 * Checks the wording and the sums of an order in its list, on its own page and in a request for a
 * refund. The cases start from one line and one paid money order of 100 with a freight of 8, and
 * override only the fields that matter to them.
 */
import type { MallOrder, MallOrderItem } from './order'
import { expect, it } from 'vitest'
import { autoReceiptText, isRefundable, linePriceText, lineSpecText, orderAmounts, orderInfo, orderStatusText, orderTotalText, refundAmount, refundAmounts, refundedMoney, refundNotice, rowPriceText, rowSpecText, rowStatusText } from './orderTexts'

const line = { prodCount: 2, productTotalAmount: 99.5, integral: 30, orderForm: 1 } as MallOrderItem
/**
 * The fields are spread last, so each case replaces defaults; what is left out, such as
 * orderNumber, stays undefined behind the cast.
 */
const order = (fields: object) => ({ orderType: 1, status: 2, total: 100, actualTotal: 100, freightAmount: 8, orderItemDtos: [line], ...fields }) as MallOrder
const texts = (rows: { value: string }[]) => rows.map(row => row.value)

it('names the amounts of an order, and what of them comes back', () => {
  expect(texts(orderAmounts(order({})))).toEqual(['¥100.00', '¥8', '¥108.00'])
  expect(texts(refundAmounts(order({})))).toEqual(['¥100.00', '¥8.00', '¥108.00'])
  // Freight comes back only in status 2, so with 4 the refund is 100 + 0 and the freight row gains
  // its note.
  expect(refundAmounts(order({ status: 4 }))).toMatchObject([{ value: '¥100.00' }, { value: '¥0.00', note: '（已发货商品运费不退）' }, { value: '¥100.00' }])
  // The type differs as well: a formatted text with the freight, but the order's own total,
  // untouched, without it.
  expect([refundAmount(order({})), refundAmount(order({ status: 4 }))]).toEqual(['108.00', 100])
  expect(texts(orderAmounts(order({ orderType: 2, integralPayType: 2, integral: 60 })))).toEqual(['¥100.00', '60积分', '¥8', '60积分+￥108.00'])
  // Points can't absorb the freight, so it follows as a sum of money instead of being added to the
  // 100.
  expect(texts(orderAmounts(order({ orderType: 2 })))).toEqual(['100积分', '¥8', '100积分+￥8.00'])
  expect(texts(refundAmounts(order({ orderType: 2, freightAmount: null })))).toEqual(['100积分', '免运费', '100积分'])
})

it('adds the freight to amounts that come as texts', () => {
  // Adding 12 to the text '239' would give '23912'; the amount is made a number first, hence 251.
  const asTexts = order({ total: '239', actualTotal: '239', freightAmount: '12' })
  expect([orderTotalText(asTexts), orderTotalText({ ...asTexts, orderType: 2, integralPayType: 2, integral: 60 }), refundAmount(asTexts)]).toEqual(['¥251.00', '60积分+￥251.00', '251.00'])
})

it('tells of the freight in the money that came back, unless the goods were on their way', () => {
  // Here the parcel number decides and not the status: both orders have status 2, and only the one
  // without a parcel gets the 8 back.
  expect([refundedMoney(order({})), refundedMoney(order({ dvyFlowId: 'QN1' }))]).toEqual([108, 100])
})

it('words lines for the list and for the order itself', () => {
  const forPoints = order({ orderType: 2 })
  expect([linePriceText(order({}), line), rowPriceText(order({}), line)]).toEqual(['¥99.50', '￥99.50'])
  // The list cuts 99.5 to whole points, while the order's own page keeps the fraction.
  expect([linePriceText(forPoints, line), rowPriceText(forPoints, line)]).toEqual(['99.5积分', '99积分'])
  // With properties set, only the order's own page appends the count; without them both texts do.
  expect([{ properties: '红' }, { skuPropVos: [{ propValue: '红' }, { propValue: '大' }] }, {}].map(fields => [lineSpecText({ ...line, ...fields }), rowSpecText({ ...line, ...fields })]))
    .toEqual([['红x2', '红'], ['红 大 x2', '红 大 x2'], ['x2', ' x2']])
})

it.each([
  ['paid', { status: 2 }, ['奖励：', '支付类型：']],
  ['unpaid', { status: 1 }, []],
  ['failed', { status: 6 }, []],
  ['closed', { status: 7 }, []],
  ['closed after its payment', { status: 7, payTime: '2026-05-12' }, ['支付类型：', '支付时间：']],
  ['in after-sales', { status: 8, refundSts: 1 }, ['奖励：', '支付类型：']],
  ['refunded', { status: 8, refundSts: 7 }, ['支付类型：']],
])('names a kind of payment and a reward only where there is one: %s', (_, fields, labels) => {
  // Rows without a value are dropped, so the missing orderNumber leaves no label. A closed order
  // with a payTime counts as paid but earns no reward.
  expect(orderInfo(order({ rewardsPoints: 5, ...fields })).map(({ label }) => label)).toEqual(labels)
})

it('tells how far a refund has come', () => {
  const refund = { status: 8, refundSts: 2 }
  // State 2 is worded by applyType, which defaults to 1; the unknown state 9 gives an empty text.
  expect([orderStatusText(order(refund), 2), orderStatusText(order(refund)), orderStatusText(order({ ...refund, refundSts: 9 }))]).toEqual(['已审核 待发货', '已审核 已同意', ''])
  // That empty text makes the list fall back to a general wording chosen by applyType.
  expect([1, 2].map(applyType => rowStatusText({ ...order({ ...refund, refundSts: 9 }), applyType, orderItems: [] }))).toEqual(['退款中', '退货中'])
})

it('takes back neither codes nor what was paid with points alone', () => {
  const code = [{ ...line, orderForm: 2 }]
  expect([{}, { orderType: 2, integralPayType: 2 }].map(fields => isRefundable(order(fields)))).toEqual([true, true])
  // The notice for codes is kept for money orders; the third order also holds a code but gets the
  // notice for points.
  expect([{ orderItemDtos: code }, { orderType: 2 }, { orderType: 2, integralPayType: 2, orderItemDtos: code }].map(fields => refundNotice(order(fields))))
    .toEqual(['温馨提示：虚拟商品不允许退换', '温馨提示：积分商品不允许退换', '温馨提示：积分商品不允许退换'])
})

it('counts down to the automatic receipt', () => {
  const [second, minute, hour, day] = [1000, 60_000, 3_600_000, 86_400_000]
  // The largest unit that isn't 0 picks the wording: 93780 seconds are 1 day, 26 % 24 = 2 hours
  // and 3 minutes. Seconds show only below one minute.
  expect([day + 2 * hour + 3 * minute, 2 * hour, 5 * minute + second, 9 * second].map(autoReceiptText))
    .toEqual(['1天2时3分钟后自动收货', '2时0分钟后自动收货', '5分钟后自动收货', '9秒后自动收货'])
})
