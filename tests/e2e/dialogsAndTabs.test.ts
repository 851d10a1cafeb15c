import { FATHER } from '~demo/server/data/people'
import { expect, test } from './app'

test.beforeEach(({ app }) => app.open('/demo/pages/kit/index', FATHER))

test('a tap beside a dialog cancels it only where that was asked for', async ({ page }) => {
  const mask = page.locator('.full-screen-mask')
  const dialog = page.getByRole('dialog')
  async function tapBeside() {
    // A tap right after the dialog has opened is the second of a double tap, and does nothing.
    await expect(mask.locator('> uni-view').last()).toHaveCSS('opacity', '1')
    await mask.click({ position: { x: 20, y: 20 } })
  }

  await page.getByText('确认弹窗').click()
  await tapBeside()
  await dialog.getByText('确定', { exact: true }).click()
  await expect(page.getByText('已确定')).toBeVisible()
  await expect(mask).toHaveCount(0)

  await page.getByText('须知弹窗').click()
  await expect(dialog.locator('uni-button')).toHaveText(['知道了'])
  await dialog.getByText('测量须知').click()
  await expect(page.getByText('未确定')).toHaveCount(0)
  await tapBeside()
  await expect(page.getByText('未确定')).toBeVisible()
})

test('a dialog that is opened again while it fades stays', async ({ page }) => {
  await page.clock.install()
  const opener = page.getByText('登录提示')
  await opener.click()
  await expect(page.getByText('暂不登录')).toBeVisible()
  await page.clock.pauseAt(Date.now() + 60_000)
  await page.getByText('暂不登录').dispatchEvent('click')
  await opener.dispatchEvent('click')
  await page.clock.runFor(1000)
  await expect(page.getByText('立即登录')).toBeVisible()
})

test('a tab strip follows taps and its page, with the underline under the chosen tab', async ({ page }) => {
  const strip = page.locator('.tab-strip', { hasText: '慢病管理' })
  const tab = (name: string) => strip.getByRole('tab').filter({ hasText: name })
  async function isUnderlined(name: string) {
    const [label, line] = [await tab(name).boundingBox(), await strip.locator('.tab-underline').boundingBox()]
    return !!label && !!line && line.x > label.x && line.x + line.width < label.x + label.width
  }

  await expect.poll(() => isUnderlined('全部')).toBe(true)
  await tab('科学运动').click()
  await expect(page.getByText('科学运动 · 按周查看')).toBeVisible()
  await expect(tab('中医养生')).toBeInViewport({ ratio: 0.9 })
  await expect.poll(() => isUnderlined('科学运动')).toBe(true)

  await page.getByText('回到第一类').click()
  await expect(tab('全部')).toBeInViewport({ ratio: 0.9 })
  await expect.poll(() => isUnderlined('全部')).toBe(true)
})
