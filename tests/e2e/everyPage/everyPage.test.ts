// For some pages only, after a demo build: npx playwright test everyPage -g 'setting/pages/(about|addFamily)/'
import { BACK_END_PATHS } from '~demo/server'
import { FATHER } from '~demo/server/data/people'
import { pages } from '~tests/pages'
import { expect } from '../app'
import { phoneScreen } from '../browser'
import { accessibilityFindings, bodyOf, rawValues, showsSomething, spinners, watchFreeTexts, widthWithLong } from './checks'
import { test } from './tab'

for (const { route, query, moreQueries, empty, leadsOn } of pages) {
  for (const [index, each] of [query, ...moreQueries].entries()) {
    const name = index ? `${route}?${each}` : route

    for (const isBackEndDown of [false, true]) {
      test(`${name} opens${isBackEndDown ? ' while every request fails' : ''}`, async ({ app, page, site }) => {
        site.loses = path => isBackEndDown && BACK_END_PATHS.test(path)
        if (isBackEndDown)
          app.allow(/^no answer/)
        const freeTexts = watchFreeTexts(page)
        await app.open(`/${route}?${each}`, FATHER)

        const body = leadsOn ? 'uni-page-body' : bodyOf(route)
        await expect(page.locator(body), 'the page has opened').toBeAttached()
        await app.settled()
        await expect(spinners(page), 'no spinner is left').toHaveCount(0)
        if (!empty)
          await expect.poll(() => showsSomething(page, body), 'the page is not blank').toBe(true)
        // A toast that begins to fade while axe looks has no contrast for that moment. A real finding lasts.
        if (!isBackEndDown)
          await expect.configure({ soft: true }).poll(() => accessibilityFindings(page), 'findings of axe-core').toEqual([])
        expect(await rawValues(page), 'raw values on the screen').toEqual([])
        expect(await widthWithLong(page, freeTexts), 'the width with long names').toBeLessThanOrEqual(phoneScreen.viewport.width)
      })
    }
  }
}
