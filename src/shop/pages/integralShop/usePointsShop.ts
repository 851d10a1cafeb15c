import type { GoodsCategory } from '@/domain/shop/goods'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { POINTS_SHOP } from '@/domain/shop/goods'
import { usePointsBalance } from '@/features/points/usePointsBalance'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useLoaded } from '@/hooks/useLoaded'
import { appCache } from '@/utils/cache'
import { envConfig } from '@/utils/envConfig'
import { buildUrl, openPage } from '@/utils/route'
import { isLogin } from '@/utils/session'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

const ALL_GOODS: GoodsCategory = { classifyId: null, classifyName: '全部' }

export function shareCard() {
  const user = appCache.get('user-info')
  return { title: '积分商城', path: buildUrl('/shop/pages/integralShop/integralShop', { invitePhone: user ? user.phone : undefined }) }
}

export function usePointsShop() {
  const points = usePointsBalance()
  const classes = useLoaded(() => ApiModel.main.getGoodsCategory({ appId: envConfig.wxAppId, assortId: POINTS_SHOP }).catch(toastFailure('获取商品分类失败')), [])
  const categories = computed(() => [ALL_GOODS, ...classes.data.value])
  const categoryIndex = ref(0)

  onLoad(classes.load)
  loadOnShow(() => {
    if (isLogin())
      points.load()
  })

  function openCategories() {
    if (storage.get('token'))
      openPage('/shop/pages/shopCategroy/shopCategroy', { shopType: POINTS_SHOP })
    else
      toast('请先登录')
  }

  return {
    categories,
    categoryIndex,
    categoryId: computed(() => categories.value[categoryIndex.value].classifyId),
    balance: points.balance,
    openSearch: () => openPage('/shop/pages/goodsSearch/goodsSearch', { shopType: POINTS_SHOP, style: 1 }),
    openCategories,
  }
}
