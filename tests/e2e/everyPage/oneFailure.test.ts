// For some pages only, after a demo build: npx playwright test oneFailure -g 'pages/(home|mine)/'
import type { Page } from '@playwright/test'
import { BACK_END_PATHS } from '~demo/server'
import { FATHER } from '~demo/server/data/people'
import { pages } from '~tests/pages'
import { ORDINARY_TIME } from '../../clock'
import { expect } from '../app'
import { bodyOf, spinners } from './checks'
import { test } from './tab'

// The texts of two loads are compared, between which midnight must not lie.
test.use({ time: ORDINARY_TIME })

/** The tabs, the monitor, the sleep pages and the reports: they ask for their parts one by one. */
const ROUTES = /^pages\/(?:home|health|find|shop|mine)\/index$|\/health-monitor\/|\/sleepMonitor\/sleep|\/report\/.+-new$|\/healthReport\/|^subpage\/pages\/(?:24hour|\w+Report)\//

/** Another period or sign on the same components, asked for by the same requests, as on a page that is tried. */
const IS_TWIN = /\/(?:month|year|seven|thirty)|tabType=(?:so|temp|resp)$/

/** Without these a page lacks a badge, tips or suggestions, which nobody misses. */
const IS_EXTRA = /\/(?:unReadCount|warmTip\/list|getQuickQuestion|config\.json)$/
/** Beside the title of a page on someone else, where it only helps. */
const NAME_IN_TITLE = /^· /
/** How a page says that something has not come. A chosen day stands for the report's hours until these are known. */
const SAYS_SO = /--|加载失败|^(?:重试|重新加载|\d{4}-\d\d-\d\d)$/

/** The lines as one reads them: a figure stands with its name and unit. A toast is not among them. */
async function linesOf(page: Page, route: string) {
  // eslint-disable-next-line unicorn/prefer-dom-node-text-content -- It leaves out what is hidden, and knows where lines end.
  const text = await page.evaluate(body => document.querySelector<HTMLElement>(body)?.innerText ?? '', bodyOf(route))
  return text.split('\n').map(line => line.trim()).filter(line => line && !NAME_IN_TITLE.test(line))
}

/** What a page shows that it would not show as a whole, and what it lacks without a word. */
function faultsOf(lines: string[], whole: string[]) {
  const countIn = (all: string[], line: string) => all.filter(other => other === line).length
  const isAdmitted = lines.some(line => SAYS_SO.test(line) && countIn(lines, line) > countIn(whole, line))
  return {
    untrue: lines.filter(line => !whole.includes(line) && !SAYS_SO.test(line)),
    missing: isAdmitted ? [] : whole.filter(line => !lines.includes(line)),
  }
}

for (const { route, query, moreQueries } of pages.filter(({ route }) => ROUTES.test(route))) {
  for (const [index, each] of [query, ...moreQueries].entries()) {
    if (IS_TWIN.test(`${route}?${each}`))
      continue
    test(`${index ? `${route}?${each}` : route} says nothing untrue when one request fails`, async ({ app, page, site }) => {
      test.slow()
      app.allow(/^no answer/)
      // A watch would connect and send new readings meanwhile.
      const radio = await page.addInitScript(() => location.protocol === 'about:' || sessionStorage.setItem('demo-phone-radio', '{"isOn":false}'))
      const paths = new Set<string>()
      page.on('request', (request) => {
        const { pathname } = new URL(request.url())
        if (request.resourceType() === 'xhr' && BACK_END_PATHS.test(pathname) && !IS_EXTRA.test(pathname))
          paths.add(pathname)
      })
      await app.open(`/${route}?${each}`, FATHER)
      await expect(page.locator(bodyOf(route))).toBeAttached()
      await app.settled()
      await expect(spinners(page)).toHaveCount(0)
      const whole = await linesOf(page, route)
      expect([paths.size, whole.length]).not.toContain(0)

      for (const path of [...paths]) {
        await app.startOver()
        site.loses = asked => asked === path
        await app.open(`/${route}?${each}`)
        await app.settled()
        await expect.configure({ soft: true }).poll(async () => faultsOf(await linesOf(page, route), whole), `without ${path}`).toEqual({ untrue: [], missing: [] })
      }
      await radio.dispose()
    })
  }
}
