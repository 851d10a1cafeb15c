import type { Page } from '@playwright/test'
import { storedSession } from '~demo/storedSession'

export const phoneScreen = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, locale: 'zh-CN', timezoneId: 'Asia/Shanghai' }

/** The person's stored session as the web build keeps it in `localStorage`. */
export function webStorageOf(personId: number) {
  return Object.entries(storedSession(personId))
    .map(([key, data]): [string, string] => [key, typeof data === 'string' ? data : JSON.stringify({ type: typeof data, data })])
}

/** Stores the person's session before the app starts, once: a later sign-out stays a sign-out. */
export async function signInAs(page: Page, personId: number) {
  const entries = webStorageOf(personId)
  await page.addInitScript(({ entries, mark }) => {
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
    if (request.failure()?.errorText !== 'net::ERR_ABORTED')
      problems.push(`no answer: ${pathOf(request.url())}`)
  })
  page.on('response', async (response) => {
    if (response.status() >= 400)
      return problems.push(`status ${response.status()}: ${pathOf(response.url())}`)
    // The body is gone when the page has been left meanwhile.
    const body = response.headers()['content-type']?.includes('json') && await response.json().catch(() => undefined)
    if (body?.code)
      problems.push(`code ${body.code}: ${pathOf(response.url())} ${body.msg}`)
  })
  return problems
}
