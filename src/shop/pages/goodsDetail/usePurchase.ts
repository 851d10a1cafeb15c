import type { Ref } from 'vue'
import type { GoodsOffer } from './goodsOffer'
import type { Goods, GoodsSku } from '@/domain/shop/article'
import type { SettleLine } from '@/domain/shop/purchase'
import type { PageQuery } from '@/utils/route'
import { computed, ref } from 'vue'
import { formatCents } from '@/domain/shop/money'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { shopApi } from '@/shop/shopApi'
import { useShopChat } from '@/shop/useShopChat'
import { buildUrl, openPage } from '@/utils/route'
import { hasLoginSession } from '@/utils/session'
import { toast } from '@/utils/toast'

interface Choice {
  query: Readonly<Ref<PageQuery | undefined>>
  shopType: Readonly<Ref<number>>
  goods: Readonly<Ref<Goods | undefined>>
  sku: Readonly<Ref<GoodsSku | undefined>>
  count: Readonly<Ref<number>>
  offer: Readonly<Ref<GoodsOffer | undefined>>
  balance: Readonly<Ref<number | undefined>>
}

/** What the user can do with the chosen pieces. */
export function usePurchase({ query, shopType, goods, sku, count, offer, balance }: Choice) {
  const isChoosing = ref(false)

  const loginUrl = computed(() => buildUrl('/package-login/pages/login/index', { formType: 1, sharePhone: query.value?.sharePhone ?? '', inviteType: 1 }))
  const signedIn = (action: () => unknown) => () => void (hasLoginSession() ? action() : openPage(loginUrl.value))

  function buy() {
    if (!goods.value || !sku.value || !offer.value?.isBuyable)
      return
    isChoosing.value = false
    const { prodId, shopId, prodName, pic, prodForm, integralPayType, isDiscount, skuList, freightAmount } = goods.value
    const { skuId, price } = sku.value
    const { price: priceText, total, reward, points, variety } = offer.value
    const line: SettleLine = { prodId, skuId, shopId, prodCount: count.value, prodName, pic, skuDesc: variety, price: priceText, isDiscount, prodForm, skuList: skuList ?? [] }
    openPage('/shop/pages/confirmOrder/confirmOrder', {
      shopType: shopType.value,
      settleList: [line],
      num: count.value,
      price,
      totalPrice: formatCents(price * count.value),
      score: balance.value ?? 0,
      priceDesc: priceText,
      skuPoint: reward,
      integralPayType,
      totalPriceDesc: total,
      integerExchange: points,
      setteFrom: 0,
      freightAmount: freightAmount ?? 0,
    })
  }

  const goOn = useWayOut()
  // Also for what is sold out: the back end decides.
  const { trigger: addToCart } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!goods.value || !sku.value)
      return toast('库存不足')
    lock()
    const { prodId, shopId } = goods.value
    await shopApi.addGoodsForShopCart({ prodId, skuId: sku.value.skuId, shopId, count: count.value }).finally(unlock)
    toast('加购成功', { icon: 'success' })
    goOn(() => isChoosing.value = false)
  })

  const openShopChat = useShopChat()
  function askAboutGoods() {
    const { prodId, prodName, pic, integralPayType } = goods.value!
    const { variety, points } = offer.value!
    return openShopChat({
      shopImg: pic,
      shopName: prodName,
      shopSpec: `${variety}   x${count.value}`,
      shopPrice: sku.value?.price ?? '',
      shopID: prodId,
      prodType: shopType.value,
      integralPayType,
      integral: points / count.value,
    })
  }

  return {
    isChoosing,
    loginUrl,
    buy,
    addToCart,
    choose: signedIn(() => sku.value ? isChoosing.value = true : toast('库存不足')),
    openChat: signedIn(askAboutGoods),
    openCart: signedIn(() => openPage('/shop/pages/shopCart/shopCart')),
    earnPoints: signedIn(() => openPage('/setting/pages/myIntegral/myIntegral')),
  }
}
