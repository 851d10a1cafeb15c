import type { GoodsCategory, GoodsListItem } from '@/domain/shop/goods'
import { onLoad, onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { MONEY_SHOP, POINTS_SHOP } from '@/domain/shop/goods'
import { usePointsBalance } from '@/features/points/usePointsBalance'
import { useLoaded } from '@/hooks/useLoaded'
import { usePagedList } from '@/hooks/usePagedList'
import { envConfig } from '@/utils/envConfig'
import { openPage } from '@/utils/route'
import { isLogin } from '@/utils/session'
import { storage } from '@/utils/storage'

const ALL: GoodsCategory['classifyId'] = null

export function useGoodsCategories() {
  const shopType = ref(MONEY_SHOP)
  const hasPoints = ref(false)
  const points = usePointsBalance()
  const chosenId = ref(ALL)

  const { items: goods, status, moreStatus, restart, loadMore } = usePagedList<GoodsListItem>(page =>
    ApiModel.main.getShopGoodsList({ appId: envConfig.wxAppId, ...page, prodType: shopType.value, prodName: '', classifyId: chosenId.value }).catch(toastFailure('获取商品列表失败')))

  const categories = useLoaded(async () => {
    const { data } = await ApiModel.main.getGoodsCategory({ appId: envConfig.wxAppId, assortId: shopType.value }).catch(toastFailure('获取商品分类失败'))
    return { data: data?.length ? [{ id: ALL, name: '全部商品' }, ...data.map(({ classifyId, classifyName }) => ({ id: classifyId, name: classifyName }))] : [] }
  }, [])

  onLoad(query => shopType.value = Number.parseInt(query?.shopType) || MONEY_SHOP)
  onShow(() => {
    hasPoints.value = Number(storage.get('jfStatus')) === 1
    if (shopType.value === POINTS_SHOP && isLogin())
      points.load()
    categories.load()
    choose(ALL)
  })

  function choose(id: GoodsCategory['classifyId']) {
    chosenId.value = id
    restart()
  }

  return {
    shopType,
    hasPoints,
    balance: points.balance,
    categories: categories.data,
    categoriesStatus: categories.status,
    loadCategories: categories.load,
    chosenId,
    choose,
    goods,
    status,
    moreStatus,
    restart,
    loadMore,
    openSearch: () => openPage('/shop/pages/goodsSearch/goodsSearch', { shopType: shopType.value, style: 2 }),
    openGoods: ({ prodId }: GoodsListItem) => openPage('/shop/pages/goodsDetail/goodsDetail', { shopType: shopType.value, goodsId: prodId }),
  }
}
