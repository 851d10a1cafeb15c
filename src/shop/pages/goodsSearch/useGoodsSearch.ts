import type { GoodsListItem } from '@/domain/shop/goods'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { useLoginPrompt } from '@/components/frame/LoginPrompt/useLoginPrompt'
import { MONEY_SHOP, POINTS_SHOP } from '@/domain/shop/goods'
import { usePointsBalance } from '@/features/points/usePointsBalance'
import { usePagedList } from '@/hooks/usePagedList'
import { envConfig } from '@/utils/envConfig'
import { openPage } from '@/utils/route'
import { isLogin } from '@/utils/session'
import { storage } from '@/utils/storage'

const GRID = 1

export function useGoodsSearch() {
  const shopType = ref(MONEY_SHOP)
  const isGrid = ref(true)
  const hasPoints = Number(storage.get('jfStatus')) === 1
  const points = usePointsBalance()
  const loginPrompt = useLoginPrompt()

  const keyword = ref('')
  // The first 20 are all that a search shows.
  const { items: found, status, clear, renew } = usePagedList<GoodsListItem>(page =>
    ApiModel.main.getShopGoodsList({ appId: envConfig.wxAppId, ...page, prodType: shopType.value, prodName: keyword.value, classifyId: null }))

  onLoad((query) => {
    shopType.value = Number.parseInt(query?.shopType) || MONEY_SHOP
    isGrid.value = (Number.parseInt(query?.style) || GRID) === GRID
    if (shopType.value === POINTS_SHOP && isLogin())
      points.load()
  })

  function search(text: string) {
    keyword.value = text
    return text ? renew() : clear()
  }

  const open = ({ prodId }: GoodsListItem) => loginPrompt.whenSignedIn(() =>
    openPage('/shop/pages/goodsDetail/goodsDetail', { shopType: shopType.value, goodsId: prodId }))

  return { loginPrompt, shopType, isGrid, hasPoints, balance: points.balance, keyword, found, status, search, open }
}
