import type { Goods } from '@/domain/shop/article'
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import { useSkuChoice } from './useSkuChoice'

it('keeps the former SKU while the values form none, and never more pieces than a new one has', async () => {
  const property = (propName: string, ...values: string[]) => ({ propName, propValues: values.map(propValue => ({ propValue })) })
  const skuList = [{ skuId: 1, properties: '厚度:中;尺码:大', stocks: 50, price: 10 }, { skuId: 2, properties: '厚度:厚;尺码:中', stocks: 3, price: 12 }]
  const goods = { prodForm: 1, prodProp: [property('厚度', '中', '厚'), property('尺码', '中', '大')], skuList } as Goods
  const props = reactive({ goods, sku: skuList[0], count: 9, shopType: 1 })
  const { groups, choose, priceText } = useSkuChoice(props, (event: string, value: unknown) => Object.assign(props, { [event.split(':')[1]]: value }))
  const chosen = () => groups.value.map(group => group.chosen)

  expect(chosen()).toEqual(['中', '大'])
  choose(0, '厚')
  expect([chosen(), props.sku.skuId, priceText.value]).toEqual([['厚', '大'], 1, '￥90.00'])
  choose(1, '中')
  expect([chosen(), props.sku.skuId, props.count, priceText.value]).toEqual([['厚', '中'], 2, 3, '￥36.00'])
})
