import { onShow } from '@dcloudio/uni-app'
import { onMounted, reactive } from 'vue'
import { shownTabs } from '@/domain/home/tabs'
import { useAppEvent } from '@/hooks/useAppEvent'
import { usePageShown } from '@/hooks/usePageShown'
import { getTopPage } from '@/utils/functions/pages'
import { storage } from '@/utils/storage'
import { isMiniProgram } from '@/utils/tools/system'

const storedTabs = () => shownTabs({ storeStatus: storage.get('storeStatus'), jfStatus: storage.get('jfStatus') })

function createTabBar() {
  /** `tabBarHeight` is in px, without the safe area. */
  const data = reactive({ list: storedTabs(), selected: -1, tabBarHeight: 50 })
  return {
    data,
    setData: (changes: Partial<typeof data>) => void Object.assign(data, changes),
    initData: () => void (data.list = storedTabs()),
    /** Only WeChat leaves its own bar out for a custom one. Hiding fails, harmlessly, on a page that is no tab. */
    showTabBar() {
      if (!isMiniProgram())
        uni.hideTabBar({ animation: false, fail: () => {} })
    },
  }
}

type TabBar = ReturnType<typeof createTabBar>

/** Reads the shop switches anew and marks the entry of the page on top. */
export function syncTabBarSelected(tabBar: TabBar) {
  const route = getTopPage()?.route
  tabBar.showTabBar()
  tabBar.initData()
  tabBar.setData({ selected: Math.max(0, tabBar.data.list.findIndex(tab => tab.pagePath === route)) })
}

/** Each tab page has a bar of its own, which keeps itself up to date while the page is shown. */
export function useTabBar() {
  const tabBar = createTabBar()
  const isPageShown = usePageShown()

  function sync() {
    if (isPageShown.value)
      syncTabBarSelected(tabBar)
  }

  // In WeChat a component may be made after its page's first show.
  onMounted(sync)
  onShow(sync)
  useAppEvent('userConfigStored', sync)

  return tabBar
}
