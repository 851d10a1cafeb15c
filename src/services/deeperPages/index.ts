import type { Router, RouteRecordRaw } from 'vue-router'
import { onLaunch } from '@dcloudio/uni-app'
import { getCurrentInstance } from 'vue'
import { requestLoading } from '@/api/requestLoading'
import { watchTopPage } from '@/utils/functions/pages'

declare global {
  /** The framework's page table. `uni.navigateTo` and its like open nothing that is missing here. */
  // eslint-disable-next-line vars-on-top
  var __uniRoutes: RouteRecordRaw[]
}

/** By then the first page stands, and no one has had the time to read it and tap. */
const FETCH_DELAY_MS = 1000

/** What an address shows that is no page. */
const NO_PAGE = '/pages/empty/empty'

let fetching: Promise<void> | undefined
let isFetched = false

function fetchDeeperPages() {
  return fetching ??= import('./table').then(({ deeperPages }) => {
    __uniRoutes.push(...deeperPages)
    isFetched = true
  }).catch((failure) => {
    // The next call tries again.
    fetching = undefined
    console.warn('页面表加载失败', failure)
  })
}

/** For a user who waits for one of them: on a slow network he sees that something is on its way. */
async function hasDeeperPages() {
  const loading = requestLoading.begin()
  await fetchDeeperPages()
  requestLoading.end(loading)
  return isFetched
}

/** To the router, a slash at the end and capitals make no difference. */
const plain = (path: string) => path.toLowerCase().replace(/\/$/, '')
const routeAt = (path: string) => __uniRoutes.find(route => plain(route.path) === plain(path))

/**
 * The web starts with the start page and the tabs alone. It fetches the table of all other pages soon after, or at once when
 * one of them is asked for. The router takes each in when it is first opened, since 400 at once hold up a slow phone.
 */
export function useDeeperPages() {
  const router: Router = getCurrentInstance()!.appContext.config.globalProperties.$router

  // Links, reloads and the browser's own way back and forth come here without a caller who would tell of a failure.
  router.beforeEach(async (to, from) => {
    if (to.matched.length)
      return
    while (!await hasDeeperPages()) {
      const { confirm } = await uni.showModal({ content: '网络异常，请检查您的网络连接', confirmText: '重试', showCancel: from.matched.length > 0 })
      if (!confirm)
        return false
    }
    // In a route's path a colon would begin a parameter.
    router.addRoute(routeAt(to.path) ?? { ...routeAt(NO_PAGE)!, path: to.path.replace(/[\\:]/g, '\\$&') })
    // Sending the router to the same address again would break the way back: that adds a page to the browser's history.
    Object.assign(to, router.resolve(to.fullPath))
  })

  for (const call of ['navigateTo', 'redirectTo', 'reLaunch']) {
    uni.addInterceptor(call, {
      invoke(options: { fail?: (failure: { errMsg: string }) => void }) {
        if (isFetched)
          return options
        const page = watchTopPage()
        return hasDeeperPages().then(() => {
          // Without the table the call fails by itself, and whoever made it says so.
          if (call === 'reLaunch' || page.isStillThere())
            return options
          options.fail?.({ errMsg: `${call}:fail locked` })
          return new Promise(() => {})
        })
      },
    })
  }

  onLaunch(() => void setTimeout(fetchDeeperPages, FETCH_DELAY_MS))
}
