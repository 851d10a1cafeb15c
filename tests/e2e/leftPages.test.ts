import type { Page } from '@playwright/test'
import { FATHER } from '~demo/server/data/people'
import { expect, test } from './app'

/** How many more nodes and listeners the browser holds after a road, on the screen or off it. */
async function leftBehind(page: Page, road: () => Promise<void>) {
  const browser = await page.context().newCDPSession(page)
  async function held() {
    await browser.send('HeapProfiler.collectGarbage')
    return browser.send('Memory.getDOMCounters')
  }
  const before = await held()
  await road()
  const after = await held()
  return { nodes: after.nodes - before.nodes, listeners: after.jsEventListeners - before.jsEventListeners }
}

// Vue holds the first page of each route for a minute, in case its code never comes. So each road opens its routes once before it counts.

test('ten pages with charts are gone when the user has left them', async ({ app, page }) => {
  test.slow()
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
  // One of the health monitor and one of the step ranking.
  await openAndLeave(0)
  await openAndLeave(4)
  const left = await leftBehind(page, async () => {
    for (let index = 0; index < 10; index++)
      await openAndLeave(index)
  })

  // Each has about 300 nodes and 65 listeners, and the last may still be held.
  expect(left.nodes).toBeLessThan(1000)
  expect(left.listeners).toBeLessThan(250)
})

test('a list whose rows can be swiped takes its listeners away', async ({ app, page }) => {
  await app.open('/pages/mine/index', FATHER)
  const messages = page.getByRole('button', { name: '系统消息' })
  async function openAndLeave() {
    await messages.click()
    await expect(page.getByRole('button', { name: '删除' }).first()).toBeAttached()
    await app.settled()
    await page.goBack()
    await expect(messages).toBeVisible()
    await app.settled()
  }
  await openAndLeave()
  const left = await leftBehind(page, async () => {
    for (let visit = 0; visit < 3; visit++)
      await openAndLeave()
  })

  // One such list has about 400.
  expect(left.listeners).toBeLessThan(200)
})
