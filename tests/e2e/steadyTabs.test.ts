import { BACK_END_PATHS } from '~demo/server'
import { FATHER } from '~demo/server/data/people'
import { expect, test } from './app'

/** Runs in the page. Notes what has moved up or down by itself, where a finger may have been reaching for it. */
function keepMoves() {
  const moves: string[] = []
  Object.assign(window, { moves })
  new PerformanceObserver(list => list.getEntries().forEach((shift) => {
    const { sources } = shift as PerformanceEntry & { sources: { node?: Node, previousRect: DOMRect, currentRect: DOMRect }[] }
    for (const { node, previousRect, currentRect } of sources) {
      const way = Math.round(currentRect.top - previousRect.top)
      if (Math.abs(way) > 4 && node?.textContent?.trim())
        moves.push(`${way} px: ${node.textContent.trim().slice(0, 30)}`)
    }
  })).observe({ type: 'layout-shift', buffered: true })
}

for (const [tab, missing] of [['home'], ['health'], ['find'], ['shop'], ['mine'], ['find', 'expertInfoList'], ['shop', 'getUserLevelInfo'], ['mine', 'getUserLevelInfo']]) {
  test(`from the second start on, nothing on the ${tab} tab moves when its answers come${missing ? `, without any ${missing}` : ''}`, async ({ app, page }) => {
    if (missing)
      await page.route(`**/${missing}`, route => route.fulfill({ json: { code: 0, data: null } }))
    await app.open(`/pages/${tab}/index`, FATHER)
    await app.settled()

    // One after the other, the last asked first.
    let wait = 1500
    await page.route(url => BACK_END_PATHS.test(url.pathname), async (route) => {
      await new Promise(resolve => setTimeout(resolve, wait = Math.max(0, wait - 100)))
      await route.fallback()
    })
    await page.addInitScript(keepMoves)
    await page.reload()
    await app.settled()
    expect(await page.evaluate('moves')).toEqual([])
  })
}
