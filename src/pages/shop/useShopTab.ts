/*
 * Holds the state of the shop tab: the shop type, the categories, and for a signed-in user the
 * level, points and cart count. The categories load once with the page, while the switches and the
 * personal parts are refreshed at each show. A guest can browse, but taps that need a sign-in do
 * nothing.
 */
import type { GoodsCategory } from '@/domain/shop/goods'
import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { MONEY_SHOP, POINTS_SHOP } from '@/domain/shop/goods'
import { usePointsBalance } from '@/features/points/usePointsBalance'
import { EXTERNAL_MALL, mallKind } from '@/features/shop/externalMall'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useKeptRoom } from '@/hooks/useKeptRoom'
import { useLoaded } from '@/hooks/useLoaded'
import { appCache } from '@/utils/cache'
import { envConfig } from '@/utils/envConfig'
import { buildUrl, openPage } from '@/utils/route'
import { isLogin } from '@/utils/session'
import { storage } from '@/utils/storage'

/**
 * Placed first in the list, so index 0 exists before the categories have loaded and when their
 * answer is no array.
 */
const ALL_GOODS: GoodsCategory = { classifyId: '', classifyName: '全部' }

function openSignedIn(path: string, query?: object) {
  if (isLogin())
    openPage(path, query)
}

export function shareCard() {
  const user = appCache.get('user-info')
  return { title: '健康商城', path: buildUrl('/pages/shop/index', { invitePhone: user ? user.phone : undefined }) }
}

export function useShopTab() {
  // Read once at setup: a later change of storeStatus does not move an open tab to the other shop,
  // unlike the switches below.
  const shopType = storage.get('storeStatus') === 1 ? MONEY_SHOP : POINTS_SHOP
  const readSwitches = () => ({
    isExternalMall: shopType === MONEY_SHOP && mallKind() === EXTERNAL_MALL,
    hasPointsShop: Number(storage.get('jfStatus')) === 1,
  })
  const switches = ref(readSwitches())

  const classes = useLoaded(() => ApiModel.main.getGoodsCategory({ appId: envConfig.wxAppId, assortId: shopType }))
  // The spread covers the whole conditional, so an answer that is no array adds nothing.
  const categories = computed(() => [ALL_GOODS, ...Array.isArray(classes.data.value) ? classes.data.value : []])
  const categoryIndex = ref(0)

  const level = useLoaded(() => ApiModel.main.getUserLevelInfo({}))
  const points = usePointsBalance()
  const cart = useLoaded(() => ApiModel.main.getShopCartNum({}), 0)

  const isSignedIn = ref(isLogin())
  onLoad(classes.load)
  loadOnShow(() => {
    // Other pages may have changed the stored values since the last show.
    switches.value = readSwitches()
    isSignedIn.value = isLogin()
    if (isSignedIn.value)
      [level, points, cart].forEach(part => part.load())
  })

  return {
    isSignedIn,
    shopType,
    switches,
    categories,
    classes: reactive(classes),
    categoryIndex,
    categoryId: computed(() => categories.value[categoryIndex.value].classifyId),
    level: reactive(level),
    keepsLevelRoom: useKeptRoom('member-level', level.status, () => !level.data.value),
    balance: points.balance,
    balanceText: points.text,
    cartCount: cart.data,
    open: {
      search: () => openPage('/shop/pages/goodsSearch/goodsSearch', { shopType, style: 1 }),
      levels: () => openPage('/shop/pages/levelInfoMain/levelInfoMain'),
      pointsShop: () => openPage('/shop/pages/integralShop/integralShop'),
      pointsDetails: () => openSignedIn('/setting/pages/integralDetail/integralDetail'),
      earnPoints: () => openSignedIn('/setting/pages/myIntegral/myIntegral'),
      categories: () => openSignedIn('/shop/pages/shopCategroy/shopCategroy', { shopType }),
      cart: () => openSignedIn('/shop/pages/shopCart/shopCart'),
    },
  }
}
