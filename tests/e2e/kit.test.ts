import type { Locator, Page } from '@playwright/test'
import { colors } from '@/theme'
import { FATHER } from '~demo/server/data/people'
import { expect, test } from './app'
import { turnTo } from './wheels'

const KIT = '/demo/pages/kit/index'

const card = (page: Page, title: string) => page.locator('.card', { hasText: title })

/** How many pixels of the canvas have this colour. */
function pixelsIn(holder: Locator, color: string) {
  return holder.locator('canvas').evaluate((canvas: HTMLCanvasElement, color) => {
    const copy = new OffscreenCanvas(canvas.width || 1, canvas.height || 1).getContext('2d')!
    if (canvas.width)
      copy.drawImage(canvas, 0, 0)
    const pixels = new DataView(copy.getImageData(0, 0, copy.canvas.width, copy.canvas.height).data.buffer)
    const wanted = Number(`0x${color.slice(1)}FF`)
    return Array.from({ length: pixels.byteLength / 4 }).filter((_, index) => pixels.getUint32(index * 4) === wanted).length
  }, color)
}

test('a picker answers with what was confirmed, and forgets what was cancelled', async ({ app, page }) => {
  await app.open(KIT, FATHER)
  const sheet = page.getByRole('dialog', { name: '请选择关系' })
  const relation = card(page, '选择器').locator('.row', { hasText: '关系' })
  await relation.click()
  await turnTo(sheet, '女儿')
  await page.mouse.click(195, 100)
  await sheet.getByText('取消').click()
  await expect(sheet).toBeHidden()
  await expect(relation).toContainText('配偶')

  await relation.click()
  await turnTo(sheet, '外婆')
  await sheet.getByText('确定').click()
  await expect(relation).toContainText('外婆')
})

test('the date picker keeps the day inside its month, and a tap outside cancels it', async ({ app, page }) => {
  await app.open(KIT, FATHER)
  const sheet = page.getByRole('dialog', { name: '选择出生日期' })
  await page.getByText('1958-01-31').click()
  await turnTo(sheet, '2月')
  await turnTo(sheet, '1960年')
  await sheet.getByText('确定').click()
  await expect(sheet).toBeHidden()

  await page.getByText('1960-02-28').click()
  await turnTo(sheet, '29日')
  await page.mouse.click(195, 100)
  await expect(sheet).toBeHidden()
  await expect(page.getByText('1960-02-28')).toBeVisible()
})

test('a chart comes after its page without moving it, is replaced whole, and passes taps on', async ({ app, page }) => {
  let deliverCharts!: () => void
  const delivery = new Promise<void>(resolve => deliverCharts = resolve)
  await page.route('**/assets/charts.*.js', route => delivery.then(() => route.continue()))
  await app.open(KIT, FATHER)
  const trend = card(page, '本周趋势')
  await expect(trend).toBeVisible()
  await expect(trend.locator('canvas')).toHaveCount(0)
  const { height } = (await trend.boundingBox())!

  deliverCharts()
  await expect.poll(() => pixelsIn(trend, colors.chart.compare)).toBeGreaterThan(100)
  expect((await trend.boundingBox())!.height).toBe(height)

  await trend.getByText('脏腑').click()
  await expect.poll(() => pixelsIn(trend, colors.chart.compare), 'the second line and its legend are gone').toBe(0)

  await trend.getByText('步数').click()
  await expect(async () => {
    await trend.locator('uni-canvas').tap({ position: { x: 182, y: 160 } })
    await expect(trend).toContainText('已选：周四', { timeout: 500 })
  }).toPass()
})

test('a measured canvas follows its value', async ({ app, page }) => {
  await app.open(KIT, FATHER)
  const water = card(page, '今日饮水')
  const filled = () => pixelsIn(water, colors.accent.DEFAULT)
  await expect.poll(filled).toBeGreaterThan(500)
  const fiveCups = await filled()
  await water.getByText('喝了一杯').click()
  await expect.poll(filled).toBeGreaterThan(fiveCups * 1.1)
})

test('rich text runs nothing, fits its card and reports its links', async ({ app, page }) => {
  await app.open(KIT, FATHER)
  const lesson = card(page, '健康课堂')
  await lesson.getByText('袖带的绑法').click()
  await app.expectToast('https://kestova.example/cuff?step=2&size=m')

  const banner = (await lesson.locator('img').boundingBox())!
  expect(banner.width).toBeLessThan((await lesson.boundingBox())!.width)
  await lesson.getByRole('link').first().click()
  await app.expectToast('https://kestova.example/course')
  await expect(page).toHaveTitle('组件一览')
})

test('a fixed title bar fades in as its page scrolls, lies under a picker, and leads home from the only page', async ({ app, page }) => {
  await app.open(KIT, FATHER)
  const bar = page.locator('.nav-bar', { hasText: '组件一览' })
  await expect(bar).toHaveCSS('background-image', /rgba\(255, 255, 255, 0\)/)
  await page.getByText('1958-01-31').click()
  await expect(bar).toHaveCSS('background-image', /rgb\(255, 255, 255\)/)
  await expect(bar).toBeInViewport({ ratio: 1 })

  const sheet = page.getByRole('dialog', { name: '选择出生日期' })
  const back = bar.getByRole('button', { name: '返回' })
  await sheet.getByText('取消').click({ trial: true })
  await back.click({ force: true })
  await expect(sheet).toBeHidden()
  await expect(page).toHaveURL(/kit/)

  await back.click()
  await expect(page.getByRole('tab', { name: '健康服务' })).toBeVisible()
})

test('an open picker stays behind with its page', async ({ app, page }) => {
  await app.open(KIT, FATHER)
  await page.getByText('1958-01-31').click()
  const sheet = page.getByRole('dialog', { name: '选择出生日期' })
  await expect(sheet).toBeVisible()
  // As when the session expires, or a notification is tapped.
  await page.evaluate(() => location.hash = '/package-login/pages/login/index')
  await expect(page.getByText('忘记密码')).toBeVisible()
  await expect(sheet).toBeHidden()
})

test('the login prompt opens the login page, and the way back finds the title bar as it was', async ({ app, page }) => {
  await app.open(KIT, FATHER)
  // The list above it would still grow.
  await app.settled()
  await page.getByText('登录提示').click()
  await page.getByText('立即登录').click()
  await expect(page.getByText('忘记密码')).toBeVisible()
  await expect(page).toHaveURL(/login\/index$/)
  await page.goBack()
  await expect(page.getByText('登录提示')).toBeInViewport()
  await expect(page.locator('.nav-bar', { hasText: '组件一览' })).toHaveCSS('background-image', /rgb\(255, 255, 255\)/)
})
