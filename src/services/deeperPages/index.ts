import type { Router, RouteRecordRaw } from 'vue-router'
import { onLaunch } from '@dcloudio/uni-app'
import { getCurrentInstance } from 'vue'

declare global {
  /** The framework's page table. `uni.navigateTo` and its like open nothing that is missing here. */
  // eslint-disable-next-line vars-on-top
  var __uniRoutes: RouteRecordRaw[]
}

/** By then the first page stands, and no one has had the time to read it and tap. */
const FETCH_DELAY_MS = 1000

let fetching: Promise<unknown> | undefined
let isFetched = false

function fetchDeeperPages() {
  return fetching ??= import('./table').then(({ deeperPages }) => {
    __uniRoutes.push(...deeperPages)
    isFetched = true
  }).catch((failure) => {
    // The next call tries again.
    fetching = undefined
    throw failure
  })
}

/**
 * The web starts with the start page and the tabs alone. It fetches the table of all other pages soon after, or at once when
 * one of them is asked for. The router takes each in when it is first opened, since 400 at once hold up a slow phone.
 */
export function useDeeperPages() {
  const router: Router = getCurrentInstance()!.appContext.config.globalProperties.$router

  router.beforeEach(async (to) => {
    if (to.matched.length)
      return
    await fetchDeeperPages()
    const route = __uniRoutes.find(({ path }) => path === to.path)
    if (!route)
      return
    router.addRoute(route)
    // Sending the router to the same address again would break the way back: that adds a page to the browser's history.
    Object.assign(to, router.resolve(to.fullPath))
  })

  for (const call of ['navigateTo', 'redirectTo', 'reLaunch']) {
    uni.addInterceptor(call, {
      // Without the table the call fails by itself, and whoever made it says so.
      invoke: (options: object) => isFetched ? options : fetchDeeperPages().then(() => options, () => options),
    })
  }

  onLaunch(() => void setTimeout(() => fetchDeeperPages().catch(() => {}), FETCH_DELAY_MS))
}
