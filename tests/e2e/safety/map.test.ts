/*
 * Sends raw touch events to the map and measures by the watch's marker how far it moves and grows.
 */
import type { Page } from '@playwright/test'
import { UNCLE } from '~demo/server/data/people'
import { expect, test } from '../app'

const MAP = '/package-health/pages/watch-location/index'

async function middleOf(page: Page, name: string) {
  const { x, y, width, height } = (await page.getByRole('img', { name }).boundingBox())!
  // Takes the marker's foot, not its centre, as the point that stands on the map.
  return { x: x + width / 2, y: y + height }
}

test('the map follows one finger, and grows under two', async ({ app, page }) => {
  await app.open(MAP, UNCLE)
  await app.settled()
  const start = await middleOf(page, '手表位置')
  const cdp = await page.context().newCDPSession(page)
  // A finger's id is its place in the list, so the order must stay the same from event to event.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: [x: number, y: number][]) =>
    cdp.send('Input.dispatchTouchEvent', { type, touchPoints: points.map(([x, y], id) => ({ x, y, id })) })

  await touch('touchStart', [200, 300])
  await touch('touchMove', [150, 340])
  await touch('touchMove', [120, 360])
  await touch('touchEnd')
  // From (200, 300) to (120, 360) makes -80 and +60.
  await expect.poll(() => middleOf(page, '手表位置')).toEqual({ x: start.x - 80, y: start.y + 60 })

  // The place between the fingers stays there.
  const dragged = await middleOf(page, '手表位置')
  await touch('touchStart', [dragged.x - 40, dragged.y], [dragged.x + 40, dragged.y])
  // The fingers go from 80 to 160 px apart around an unmoved middle.
  await touch('touchMove', [dragged.x - 80, dragged.y], [dragged.x + 80, dragged.y])
  await touch('touchEnd')
  await expect(page.getByText('50米')).toBeVisible()
  const pinched = await middleOf(page, '手表位置')
  expect(Math.hypot(pinched.x - dragged.x, pinched.y - dragged.y)).toBeLessThan(2)
})
