/*
 * Loads a shop's goods page by page and deals them out to two columns, or leaves for the
 * organisation's external mall. The category starts `initData`, at once and on each change.
 */
import { computed, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { POINTS_SHOP } from '@/domain/shop/goods'
import { usePagedList } from '@/hooks/usePagedList'
import { envConfig } from '@/utils/envConfig'
import { mallKind, openExternalMall, OWN_MALL } from '../externalMall'

export function useGoodsList(props: { shopType: number, categoryId: number | string | null }) {
  const { items, status, moreStatus, restart, clear, loadMore } = usePagedList(page => ApiModel.main.getShopGoodsList({
    appId: envConfig.wxAppId,
    ...page,
    prodType: props.shopType,
    prodName: '',
    classifyId: props.categoryId,
  }))

  function initData() {
    // The points shop is listed here whatever mall the organisation uses.
    if (mallKind() === OWN_MALL || props.shopType === POINTS_SHOP)
      return restart()
    // Otherwise goods loaded earlier would stay on the page behind the jump.
    clear()
    return openExternalMall()
  }
  watch(() => props.categoryId, initData, { immediate: true })

  // Cards differ in height, so each column runs on by itself.
  const columns = computed(() => [0, 1].map(side => items.value.filter((_, index) => index % 2 === side)))

  return { items, columns, status, moreStatus, initData, onLoadMore: loadMore }
}
