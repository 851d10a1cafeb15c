import type { Page } from '@playwright/test'
import { FATHER } from '~demo/server/data/people'
import { expect, test } from './app'

interface DrawnText { text: string, left: number, right: number }
type Canvas = HTMLCanvasElement & { texts?: DrawnText[] }

/** Has every canvas keep the texts of its last frame. */
function noteTexts() {
  const pen = CanvasRenderingContext2D.prototype
  const { clearRect, fillText } = pen
  pen.clearRect = function (...area) {
    (this.canvas as Canvas).texts = []
    clearRect.apply(this, area)
  }
  pen.fillText = function (text, x, y) {
    const { a: scale, e: shift } = this.getTransform()
    const { actualBoundingBoxLeft, actualBoundingBoxRight } = this.measureText(text)
    ;(this.canvas as Canvas).texts?.push({ text, left: shift / scale + x - actualBoundingBoxLeft, right: shift / scale + x + actualBoundingBoxRight })
    fillText.call(this, text, x, y)
  }
}

const textsOf = (page: Page, pattern: RegExp) => page.locator('canvas').evaluate((canvas: Canvas) => canvas.texts ?? []).then(texts => texts.filter(({ text }) => pattern.test(text)))

/** Holds a finger on the middle of the chart, for longer than a tap lasts, and moves it by `shift` before it lifts. */
async function press(page: Page, shift = { x: 0, y: 0 }) {
  await page.locator('canvas').evaluate(canvas => canvas.scrollIntoView({ block: 'center' }))
  const { x, y, width, height } = (await page.locator('canvas').boundingBox())!
  const screen = await page.context().newCDPSession(page)
  const at = (part: number) => [{ x: x + width / 2 + shift.x * part, y: y + height / 2 + shift.y * part }]
  // eslint-disable-next-line no-restricted-syntax -- How long the finger rests is what is tested.
  const rest = (ms: number) => page.waitForTimeout(ms)
  await screen.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) })
  for (const part of [0.25, 0.5, 0.75, 1]) {
    await rest(100)
    await screen.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(part) })
  }
  await rest(100)
  await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  // A tooltip that is going to vanish has done so by then.
  await rest(500)
}

const TIME = /^\d\d:\d\d$/
const TOOLTIP = /^72次\/分/

test.use({ viewport: { width: 320, height: 640 } })

test.beforeEach(async ({ app, page }) => {
  const model = Array.from({ length: 144 }, (_, step) => ({ hrData: 72, time: Date.parse('2020-05-11T00:00+08:00') / 1000 + step * 600 }))
  await page.route('**/watchHr/findNowNew', route => route.fulfill({ json: { code: 0, data: { model } } }))
  await page.addInitScript(noteTexts)
  await app.open('/package-health/pages/health-monitor/index?tabType=hr', FATHER)
  await expect.poll(() => textsOf(page, TIME)).not.toEqual([])
})

test('a long press of a trembling finger keeps its tooltip, and scrolling the page leaves none', async ({ page }) => {
  await press(page, { x: 0, y: 60 })
  expect(await textsOf(page, TOOLTIP)).toEqual([])

  await press(page, { x: 4, y: 3 })
  expect(await textsOf(page, TOOLTIP)).toHaveLength(1)
})

test('on a narrow screen the times stand apart, and the chart says that it can be dragged', async ({ page }) => {
  const times = await textsOf(page, TIME)
  expect(times.length).toBeGreaterThan(2)
  expect(Math.min(...times.slice(1).map(({ left }, before) => left - times[before].right))).toBeGreaterThan(4)

  await expect(page.getByText('左右滑动可看更多')).toBeVisible()
  await press(page, { x: 120, y: 0 })
  expect((await textsOf(page, TIME))[0].text < times[0].text).toBe(true)
})
