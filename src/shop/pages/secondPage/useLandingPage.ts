import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { BOX_TYPE, boxesOf } from '@/domain/shop/landingPage'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { openPage } from '@/utils/route'
import { getStorageOr } from '@/utils/storage'

const LABELS: Record<number, string> = { [BOX_TYPE.GOODS]: '查看商品', [BOX_TYPE.SERVICE_PACKAGE]: '查看服务包', [BOX_TYPE.SHOP]: '健康商城', [BOX_TYPE.POINTS_SHOP]: '积分商城' }

const isOn = (shop: 'storeStatus' | 'jfStatus') => Number(getStorageOr(shop, 0)) === 1
const openNotice = () => openPage('/pages/empty/empty', { title: '无效链接页', desc: '无效链接页，即将返回上个页面', backTimer: 2000 })

const actions: Record<number, (value: unknown) => unknown> = {
  [BOX_TYPE.GOODS]: goodsId => openPage('/shop/pages/goodsDetail/goodsDetail', { shopType: 1, goodsId, backOnOffline: true }),
  [BOX_TYPE.SERVICE_PACKAGE]: id => openPage('/setting/pages/signProjectDetail/signProjectDetail', { id, backOnOffline: true }),
  [BOX_TYPE.SHOP]: () => isOn('storeStatus') ? uni.switchTab({ url: '/pages/shop/index' }) : openNotice(),
  [BOX_TYPE.POINTS_SHOP]: () => isOn('jfStatus') ? openPage('/shop/pages/integralShop/integralShop') : openNotice(),
}

export function useLandingPage() {
  const query = usePageQuery()
  const { data: page, status, load } = useLoaded(async () => {
    const answer = await ApiModel.main.findSecondaryPageDetail({ pageId: query.value?.pageId })
    uni.setNavigationBarTitle({ title: answer.data?.name ?? '' })
    return answer
  })
  onLoad(load)

  const blocks = computed(() => (page.value?.hotspotList ?? []).map(block => ({
    imageUrl: block.imageUrl,
    boxes: boxesOf(block).map(box => ({ ...box, label: LABELS[box.type] })),
  })))

  return {
    isOnline: computed(() => page.value?.status === 1),
    blocks,
    status,
    load,
    open: ({ type, typeValue }: { type: number, typeValue?: unknown }) => actions[type]?.(typeValue),
  }
}
