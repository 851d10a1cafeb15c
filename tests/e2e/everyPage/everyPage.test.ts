// For some pages only, after a demo build: npx playwright test everyPage -g 'setting/pages/(about|addFamily)/'
import type { Page } from '@playwright/test'
import { FATHER } from '~demo/server/data/people'
import { pages } from '~tests/pages'
import { test as base, expect } from '../app'
import { phoneScreen } from '../browser'
import { accessibilityFindings, keepRawValues, rawValues, showsSomething, spinners } from './checks'

/** A worker opens all its pages in one tab, which keeps the app's files cached and compiled. A new tab would cost more than the test. */
const test = base.extend<object, { tab: Page }>({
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

for (const { route, query, moreQueries, empty, leadsOn } of pages) {
  for (const [index, each] of [query, ...moreQueries].entries()) {
    const name = index ? `${route}?${each}` : route

    for (const isBackEndDown of [false, true]) {
      test(`${name} opens${isBackEndDown ? ' while every request fails' : ''}`, async ({ app, page, site }) => {
        site.isBackEndDown = isBackEndDown
        if (isBackEndDown)
          app.allow(/^no answer/)
        await app.open(`/${route}?${each}`, FATHER)

        const body = page.locator(leadsOn ? 'uni-page-body' : `uni-page[data-page="${route}"] uni-page-body`)
        await expect(body, 'the page has opened').toBeAttached()
        await app.settled()
        await expect(spinners(page), 'no spinner is left').toHaveCount(0)
        if (!empty)
          await expect.poll(() => showsSomething(body), 'the page is not blank').toBe(true)
        // A toast that begins to fade while axe looks has no contrast for that moment. A real finding lasts.
        if (!isBackEndDown)
          await expect.configure({ soft: true }).poll(() => accessibilityFindings(page), 'findings of axe-core').toEqual([])
        expect(await rawValues(page), 'raw values on the screen').toEqual([])
      })
    }
  }
}
