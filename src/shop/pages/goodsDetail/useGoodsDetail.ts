import { computed, ref, watch } from 'vue'
import { clampCount, firstSku, ON_SALE, VIRTUAL_GOODS } from '@/domain/shop/article'
import { MONEY_SHOP } from '@/domain/shop/goods'
import { usePointsBalance } from '@/features/points/usePointsBalance'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useWayOut } from '@/hooks/useWayOut'
import { shopApi } from '@/shop/shopApi'
import { leavePage } from '@/utils/leavePage'
import { hasLoginSession } from '@/utils/session'
import { storage } from '@/utils/storage'
import { goodsOffer } from './goodsOffer'
import { usePurchase } from './usePurchase'

const OFF_SALE_NOTICE_MS = 2000

export function useGoodsDetail() {
  const query = usePageQuery()
  const shopType = computed(() => Number.parseInt(query.value?.shopType ?? '') || MONEY_SHOP)
  const { data: goods, status, load: loadGoods } = useLoaded(() => shopApi.getGoodsDetail({ prodId: Number(query.value?.goodsId) }))
  const { balance, load: loadBalance } = usePointsBalance()

  function load() {
    loadGoods()
    if (shopType.value !== MONEY_SHOP && hasLoginSession())
      loadBalance()
  }
  // Also on the way back from an order, a sign-in or "去获得积分", each of which changes what stands here.
  loadOnShow(load)

  const goOn = useWayOut()
  const leavesWhenOffSale = computed(() => query.value?.backOnOffline === 'true')
  const offSaleText = computed(() => {
    if (!goods.value || goods.value.status === ON_SALE)
      return ''
    return leavesWhenOffSale.value ? '商品已失效，即将返回上个页面' : '商品已下架'
  })
  watch(offSaleText, text => text && leavesWhenOffSale.value && goOn(leavePage, OFF_SALE_NOTICE_MS))

  const chosenSkuId = ref<number>()
  const sku = computed({
    get: () => goods.value?.skuList?.find(({ skuId }) => skuId === chosenSkuId.value) ?? (goods.value && firstSku(goods.value, query.value?.variety)),
    set: chosen => chosenSkuId.value = chosen?.skuId,
  })
  const wantedCount = ref<number>()
  const count = computed({
    // The stock may have fallen since.
    get: () => goods.value?.prodForm === VIRTUAL_GOODS ? 1 : clampCount(wantedCount.value ?? query.value?.count, sku.value?.stocks ?? 0),
    set: wanted => wantedCount.value = wanted,
  })

  const hasPoints = Number(storage.get('jfStatus')) === 1
  /** Nothing for what is off sale. */
  const offer = computed(() => goods.value && !offSaleText.value
    ? goodsOffer({
        shopType: shopType.value,
        goods: goods.value,
        sku: sku.value,
        count: count.value,
        balance: balance.value,
        hasPoints,
      })
    : undefined)

  /** The cart takes only what is sent by post and paid with money. */
  const hasCart = computed(() => shopType.value === MONEY_SHOP && goods.value?.prodForm !== VIRTUAL_GOODS)

  return { shopType, goods, status, load, balance, offSaleText, sku, count, offer, hasCart, ...usePurchase({ query, shopType, goods, sku, count, offer, balance }) }
}
