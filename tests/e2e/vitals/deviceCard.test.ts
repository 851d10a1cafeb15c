import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

const PATIENCE = { timeout: 30_000 }

test('the card follows a lost link, and a tap on it says what is wrong or brings the watch back', async ({ app, page }) => {
  test.slow()
  await app.open('/pages/health/index', FATHER)
  const card = page.getByRole('group', { name: '设备与健康状态' })
  await expect(card).toContainText(/已连接\s*\d+%/, PATIENCE)

  await page.evaluate('demo.setBluetooth(false)')
  await card.getByText('未连接').click()
  await expect(card).not.toContainText('%')
  await expect(page.getByText('手机蓝牙未开启')).toBeVisible()
  await page.getByText('好的').click()

  // Switching Bluetooth on makes one attempt. After that has failed, only the tap makes another.
  await page.evaluate('demo.setOutOfRange(true); demo.setBluetooth(true)')
  await expect(card).not.toContainText('未连接')
  await expect(card).toContainText('未连接', PATIENCE)
  await page.evaluate('demo.setOutOfRange(false)')
  await card.getByText('未连接').click()
  await expect(card).toContainText(/已连接\s*\d+%/, PATIENCE)
  await expect(page).toHaveURL(/pages\/health\/index$/)
})
