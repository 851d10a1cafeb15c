import type { Goods, GoodsSku } from '@/domain/shop/article'
import { computed, ref, watch } from 'vue'
import { clampCount, goodsPriceTexts, skuValues, skuWithValues, VIRTUAL_GOODS } from '@/domain/shop/article'

interface SkuSheetProps {
  goods: Goods
  sku?: GoodsSku
  count: number
  shopType: number
}

interface SkuSheetEmits {
  (event: 'update:sku', sku: GoodsSku): void
  (event: 'update:count', count: number): void
}

export function useSkuChoice(props: SkuSheetProps, emit: SkuSheetEmits) {
  /** One value for each property. They may form no SKU: then the former one stays chosen. */
  const values = ref<string[]>([])
  watch(() => [props.goods, props.sku], () => values.value = skuValues(props.goods.prodProp ?? [], props.sku), { immediate: true })

  const groups = computed(() => (props.goods.prodProp ?? []).map(({ propName, propValues }, index) => ({
    name: propName,
    values: propValues.map(value => value.propValue),
    chosen: values.value[index],
  })))

  function choose(property: number, value: string) {
    values.value = values.value.map((former, index) => index === property ? value : former)
    const sku = skuWithValues(props.goods, values.value)
    if (!sku || sku.skuId === props.sku?.skuId)
      return
    emit('update:sku', sku)
    emit('update:count', clampCount(props.count, sku.stocks))
  }

  const priceText = computed(() => {
    const { goods: { integralPayType }, sku, shopType, count } = props
    return sku ? goodsPriceTexts({ shopType, integralPayType, price: sku.price, integral: sku.integral, count }).price : ''
  })

  return {
    groups,
    priceText,
    stock: computed(() => props.sku?.stocks ?? 0),
    isVirtual: computed(() => props.goods.prodForm === VIRTUAL_GOODS),
    choose,
  }
}
