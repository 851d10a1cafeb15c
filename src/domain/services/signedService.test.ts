/*
 * Checks the texts made for a signed package and for one right in it, each from a table of inputs
 * and expected results.
 */
import { expect, it } from 'vitest'
import { rightUses, signedServiceTexts } from './signedService'

// The amount shown is orderPrice, or price where that is null, as in the third row. The full price
// appears only if it is higher: 198 against 178.2.
it.each([
  [{ priceType: 2, price: 299, orderPrice: 299, status: 1 }, '￥299.00', '', '已签约', false],
  [{ priceType: 2, isDiscount: 1, price: 198, orderPrice: 178.2, status: 0 }, '折后￥178.20', '198.00', '审核中', false],
  [{ priceType: 2, price: 299, orderPrice: null, status: 8 }, '￥299.00', '', '已关闭', true],
  [{ priceType: 2, price: null, orderPrice: null, status: 2 }, '', '', '已关闭', true],
  [{ priceType: 1, price: 0, orderPrice: 0, status: 1 }, '免费', '', '已签约', false],
])('says of %o what it cost and how it stands', (record, price, fullPrice, label, isMuted) => {
  expect(signedServiceTexts({ id: 1, name: '随访', ...record })).toEqual({ price, fullPrice, label, isMuted })
})

// Null and undefined both give num alone, although remainingGoodsNum is 2.
it.each([[1301, '2/6'], [null, '6'], [undefined, '6']])('counts the uses left only of a right that is made of codes: article %s', (goodsId, uses) => {
  expect(rightUses({ name: '随访', content: '', priceType: 1, num: 6, goodsId, remainingGoodsNum: 2 })).toBe(uses)
})
