import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

test('the father switches an alarm of his bed monitor, which reads back, and watches its live page', async ({ app, page }) => {
  test.slow()
  await app.open('/package-health-self/pages/device-list/index', FATHER)
  await page.getByText('智慧养老设备').click()
  await page.getByRole('group', { name: '睡眠' }).getByText('生命体征监测仪').click()

  const alarm = page.getByRole('switch', { name: '长时间无体动报警' })
  await page.getByRole('button', { name: '报警设置' }).click()
  await expect(alarm).not.toBeChecked()
  await alarm.click()
  await app.expectToast('设置成功')
  await page.goBack()
  await expect(page.getByText('设备在线')).toBeVisible()
  await app.settled()
  await page.getByRole('button', { name: '报警设置' }).click()
  await expect(alarm).toBeChecked()
  await page.goBack()

  await page.getByRole('button', { name: '实时监测' }).click()
  await expect(page.getByRole('group', { name: '心率' })).toContainText('正常心率: 50-100次/分')
  await expect(page.getByRole('group', { name: '呼吸率' }).locator('canvas').first()).toBeVisible()
  const lastSample = page.getByRole('group', { name: '活动' }).getByText(/\d\d:\d\d:\d\d/)
  await expect(lastSample).not.toHaveText((await lastSample.textContent())!, { timeout: 30_000 })
})
