import { onLoad, onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { usePageShown } from '@/hooks/usePageShown'

const KEYS = ['serviceOrder', 'shopOrder', 'signOrder']
const tabs = ['服务订单', '商城订单', '服务包订单'].map(label => ({ label }))

export function useOrderTabs() {
  const tabIndex = ref(0)
  /** Of the tabs that have been open: the title adds them up. */
  const totals: number[] = []

  const isShown = usePageShown()
  /** Without a number until one has come. The lists also reload under an order's own page, which keeps its title. */
  function showTitle() {
    if (isShown.value)
      uni.setNavigationBarTitle({ title: totals.length ? `我的订单(${totals.reduce((sum, total) => sum + total)})` : '我的订单' })
  }

  onLoad(query => tabIndex.value = Math.max(0, KEYS.indexOf(query?.active)))
  onShow(showTitle)

  function setTotal(tab: number, total: number) {
    totals[tab] = total
    showTitle()
  }

  return { tabs, tabIndex, setTotal }
}
