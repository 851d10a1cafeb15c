import type { Goods, GoodsSku } from '@/domain/shop/article'
import type { CartItem } from '@/domain/shop/cart'
import { computed, ref } from 'vue'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { shopApi } from '@/shop/shopApi'

type Save = (line: CartItem, goods: Goods, sku: GoodsSku, count: number) => unknown

/** The sheet in which a line of the cart gets another SKU. */
export function useSkuEditor(save: Save) {
  const isOpen = ref(false)
  const line = ref<CartItem>()
  const goods = ref<Goods>()
  const sku = ref<GoodsSku>()
  const count = ref(1)

  const { trigger: open } = useSubmitGuard(async ({ lock, unlock }, chosen: CartItem) => {
    lock()
    const { data } = await shopApi.getGoodsDetail({ prodId: chosen.prodId }).finally(unlock)
    if (!data)
      return
    line.value = chosen
    goods.value = data
    // With the stock of this moment, if the shop still has it.
    sku.value = data.skuList?.find(({ skuId }) => skuId === chosen.skuId) ?? chosen.sku
    count.value = chosen.prodCount
    isOpen.value = true
  })

  const reward = computed(() => {
    const points = (Number(sku.value?.rewardsPoints) || 0) * count.value
    return points > 0 ? `奖励：确认收货后可得${points}积分` : ''
  })

  // Also for what is sold out: the back end decides.
  function confirm() {
    isOpen.value = false
    return save(line.value!, goods.value!, sku.value!, count.value)
  }

  return { isOpen, goods, sku, count, reward, open, confirm }
}
