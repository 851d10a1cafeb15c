/*
 * Follows a weekly report from the points page through sharing to the shared address, and expects
 * 133/82mmHg at both ends. The points must be credited in between.
 */
import { FATHER } from '~demo/server/data/cast'
import { expect, testOnWednesday } from '../app'

testOnWednesday('a share task opens its report, whose card earns the points and leads to the same figures', async ({ app, page }) => {
  await app.open('/setting/pages/myIntegral/myIntegral', FATHER)
  await page.getByText('手表任务').locator('visible=true').click()
  await page.getByText('去分享').locator('visible=true').nth(1).click()
  await expect(page.getByText('2026-06-08至2026-06-14')).toBeVisible()
  await expect(page.getByText('133/82mmHg', { exact: true })).toBeVisible()

  await page.getByText('点击查看>>').click()
  await expect(page.frameLocator('iframe').getByText('中医分析‑来源')).toBeVisible()
  await page.goBack()

  // Not awaited yet: the call must already be running when `发送` is tapped, and its address is
  // needed only at the end.
  const address = page.evaluate<string>('demo.sharePage()')
  await page.getByText('发送', { exact: true }).click()
  await expect(page.getByRole('dialog', { name: '获得积分' })).toContainText('+10')
  await page.goBack()
  await page.getByText('手表任务').locator('visible=true').click()
  await expect(page.getByText('分享周报(1/1)')).toBeVisible()

  await page.goto(await address)
  await expect(page.frameLocator('iframe').getByText('133/82mmHg')).toBeVisible()
})
