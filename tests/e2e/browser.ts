import type { Page, Request } from '@playwright/test'
import { storedSession } from '~demo/storedSession'
import { chromiumOptions } from '../../scripts/chromium.mjs'

const UNUSED_FEATURES = [
  // A window's own bars, and processes kept for later, cost more than the app does.
  'WebUIOmniboxPopup,WebUIOmniboxAimPopup,WebUIOmniboxFullPopup,InitialWebUI,WebUIReloadButton',
  'SpareRendererForSitePerProcess,RenderDocument,BackForwardCache',
  // Chromium reads only the last such list, so Playwright's own is repeated.
  'AvoidUnnecessaryBeforeUnloadCheckSync,DestroyProfileOnBrowserClose,HttpsUpgrades,LensOverlay,MediaRouter,PaintHolding',
  'ThirdPartyStoragePartitioning,OptimizationHints,NetworkTimeServiceQuerying,AimEnabled,PreconnectToSearch',
]

/** Launch options that halve what a test costs. Not for the bench, which measures the browser as users have it. */
export const leanChromium = {
  ...chromiumOptions,
  args: [
    ...chromiumOptions.args,
    `--disable-features=${UNUSED_FEATURES.join()}`,
    // A test's page is gone before code pays back what optimising it has cost.
    '--js-flags=--no-maglev --no-opt',
    // Most browsers refuse a module for good when it was lost once. The newest Chromium no longer does.
    '--disable-blink-features=ModuleMapDoNotCacheFailedFetch',
  ],
}

export const phoneScreen = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, locale: 'zh-CN', timezoneId: 'Asia/Shanghai' }

/** The person's stored session as the web build keeps it in `localStorage`. */
export function webStorageOf(personId: number) {
  return Object.entries(storedSession(personId))
    .map(([key, data]): [string, string] => [key, typeof data === 'string' ? data : JSON.stringify({ type: typeof data, data })])
}

/** Stores the person's session before the app starts, once: a later sign-out stays a sign-out. */
export function signInAs(page: Page, personId: number) {
  const entries = webStorageOf(personId)
  return page.addInitScript(({ entries, mark }) => {
    if (window !== window.top || location.protocol === 'about:' || sessionStorage.getItem(mark))
      return
    sessionStorage.setItem(mark, 'done')
    localStorage.clear()
    for (const [key, value] of entries)
      localStorage.setItem(key, value)
  }, { entries, mark: `signed-in-${Math.random()}` })
}

/** Collects what must never happen unnoticed: uncaught errors, failed requests, requests to foreign hosts. */
export function watchForProblems(page: Page, origin: string) {
  const problems: string[] = []
  const pathOf = (url: string) => url.replace(origin, '').split('?')[0]

  page.on('pageerror', error => problems.push(`uncaught: ${error.stack || error.message}`))
  page.on('console', (message) => {
    // The app's error handler also gets refused requests, which have no stack and are counted below.
    if (/^err\.stack: +(?!undefined)\S/.test(message.text()))
      problems.push(`uncaught: ${message.text()}`)
  })
  page.on('request', (request) => {
    if (/^https?:/.test(request.url()) && new URL(request.url()).origin !== origin)
      problems.push(`foreign host: ${request.url()}`)
  })
  page.on('requestfailed', (request) => {
    const error = request.failure()?.errorText
    // Ended by leaving the page, which the browser's own request for the tab's icon calls a failure.
    const isLeft = error === 'net::ERR_ABORTED' || (error === 'net::ERR_FAILED' && request.resourceType() === 'other')
    if (!isLeft)
      problems.push(`no answer: ${pathOf(request.url())}`)
  })
  page.on('response', async (response) => {
    if (response.status() >= 400)
      return problems.push(`status ${response.status()}: ${pathOf(response.url())}`)
    // The body is gone when the page has been left meanwhile.
    const body = response.headers()['content-type']?.includes('json') && await response.json().catch(() => undefined)
    // The scales' vendor has success codes of its own.
    if (body?.code && !pathOf(response.url()).startsWith('/open_api/'))
      problems.push(`code ${body.code}: ${pathOf(response.url())} ${body.msg}`)
  })
  return problems
}

/** Longer than the pauses that a page makes between two steps of its loading. */
const QUIET_MS = 150

/** Returns a function that waits until every request has ended, and the page has drawn its answer without asking for more. */
export function watchRequests(page: Page) {
  const open = new Set<Request>()
  let changes = 0
  function end(request: Request) {
    open.delete(request)
    changes++
  }
  page.on('request', request => open.add(request)).on('requestfinished', end).on('requestfailed', end)
  // What the former document or a removed frame still had open may never be reported as ended.
  const forget = (isGone: (request: Request) => boolean) => [...open].filter(isGone).forEach(end)
  page.on('request', next => next.isNavigationRequest() && forget(request => request !== next && request.frame() === next.frame()))
  page.on('framedetached', frame => forget(request => request.frame() === frame))

  return async function settled() {
    let before
    do {
      before = changes
      // Counted in the page, so that a busy browser gets its turn first.
      await page.evaluate(ms => new Promise(resolve => requestAnimationFrame(() => setTimeout(() => requestAnimationFrame(resolve), ms))), QUIET_MS)
    } while (open.size || changes !== before)
  }
}
