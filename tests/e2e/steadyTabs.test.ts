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

for (const tab of ['home', 'health', 'find', 'shop', 'mine']) {
  test(`from the second start on, nothing on the ${tab} tab moves when its answers come`, async ({ app, page }) => {
    await app.open(`/pages/${tab}/index`, FATHER)
    await app.settled()

    // One after the other, the last asked first.
    let wait = 1500
    await page.route(url => BACK_END_PATHS.test(url.pathname), async (route) => {
      await new Promise(resolve => setTimeout(resolve, wait = Math.max(0, wait - 100)))
      await route.continue()
    })
    await page.addInitScript(keepMoves)
    await page.reload()
    await app.settled()
    expect(await page.evaluate('moves')).toEqual([])
  })
}
