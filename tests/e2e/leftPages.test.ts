import { FATHER } from '~demo/server/data/people'
import { expect, test } from './app'

test('a page with charts leaves nothing behind when the user goes back', async ({ app, page }) => {
  // It opens twelve pages, one after another.
  test.slow()
  const browser = await page.context().newCDPSession(page)
  /** What the browser still holds, on the screen or off it. */
  async function held() {
    await browser.send('HeapProfiler.collectGarbage')
    const { nodes, jsEventListeners } = await browser.send('Memory.getDOMCounters')
    return { nodes, listeners: jsEventListeners }
  }

  await app.open('/pages/health/index', FATHER)
  const tiles = page.getByRole('button', { name: /\d\d:\d\d$/ })
  await expect(tiles).toHaveCount(10)
  async function openAndLeave(index: number) {
    await tiles.nth(index).click()
    await expect(tiles).toHaveCount(0)
    await app.settled()
    await page.goBack()
    await expect(tiles).toHaveCount(10)
    await app.settled()
  }

  // Vue holds the first page of each route for a minute, in case its code never comes: one of the monitor and one of the step ranking.
  await openAndLeave(0)
  await openAndLeave(4)
  const before = await held()
  for (let index = 0; index < 10; index++)
    await openAndLeave(index)
  const after = await held()

  // The last page may still be held. Each has about 300 nodes and 65 listeners.
  expect(after.nodes - before.nodes).toBeLessThan(1000)
  expect(after.listeners - before.listeners).toBeLessThan(250)
})
