import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

/** An idle machine needs about 15 seconds for a link, its report and an answer. */
const PATIENCE = { timeout: 60_000 }

test('the watch keeps a new alarm, and a page that opens before the watch is there fills by itself', async ({ app, page }) => {
  test.slow()
  await app.open('/package-mine/pages/wear-mgmt/index', FATHER)
  await page.getByRole('button', { name: '智能闹钟' }).click(PATIENCE)
  await page.getByRole('button', { name: '添加闹钟' }).click(PATIENCE)
  await page.getByRole('radio', { name: '喝水提醒' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await app.expectToast('设置成功')
  await expect(page.getByText('喝水提醒')).toBeVisible(PATIENCE)

  await page.reload()
  await expect(page.getByText('喝水提醒')).toBeVisible(PATIENCE)
  await expect(page.getByRole('switch')).toHaveCount(3)
})
