import type { Page } from '@playwright/test'
import { test as base } from '../app'
import { phoneScreen } from '../browser'
import { keepRawValues } from './checks'

/** A worker opens all its pages in one tab, which keeps the app's files cached and compiled. A new tab would cost more than the test. */
export const test = base.extend<object, { tab: Page }>({
  tab: [async ({ browser }, use) => {
    const tab = await browser.newPage(phoneScreen)
    // The simulated phone keeps its state there. Signing in clears the rest.
    await tab.addInitScript(() => window !== window.top || location.protocol === 'about:' || sessionStorage.clear())
    await tab.addInitScript(keepRawValues)
    await use(tab)
    await tab.close()
  }, { scope: 'worker' }],

  page: async ({ tab }, use) => {
    await use(tab)
    for (const event of ['pageerror', 'console', 'request', 'response', 'requestfinished', 'requestfailed', 'framedetached'])
      tab.removeAllListeners(event)
    await tab.goto('about:blank')
  },
})
