/*
 * Breaks off a firmware upgrade on purpose and checks that it can be done after a reload. The
 * second attempt runs through to the health tab, where the watch has to be connected again. A last
 * press of the button must then find nothing newer.
 */
import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

/** On an idle machine a watch connects in 8 seconds and is upgraded in 24. */
const PATIENCE = { timeout: 90_000 }
const LIST = '/package-mine/pages/wear-mgmt/index'

test('a T1 whose upgrade broke off takes its new firmware after a restart of the app', async ({ app, page }) => {
  // Several waits of up to 90 seconds add up in this one test.
  test.setTimeout(300_000)
  const upgrade = page.getByRole('button', { name: '在线升级' })
  const isNew = page.getByText('新版本')
  await app.open(LIST, FATHER)
  await expect(isNew).toBeVisible(PATIENCE)
  await page.evaluate('demo.dropUpgradeAt(5)')
  await upgrade.click()
  await page.getByText('确定').click()
  await expect(page.getByRole('dialog', { name: '您的手表正在升级' })).toBeVisible()
  await expect(page.getByText('升级未完成', { exact: true })).toBeVisible(PATIENCE)
  await page.getByText('我知道了').click()

  await page.reload()
  await expect(isNew).toBeVisible()
  await upgrade.click()
  await page.getByText('确定').click()
  await expect(page.getByText(/正在发送升级数据\d+%/)).toBeVisible(PATIENCE)
  await page.getByText('我知道了').click(PATIENCE)
  await expect(page).toHaveURL(/pages\/health\/index/)
  await expect(page.getByRole('group', { name: '设备与健康状态' })).toContainText('已连接', PATIENCE)

  await app.open(LIST)
  await expect(page.getByText('已连接')).toBeVisible(PATIENCE)
  await app.settled()
  await upgrade.click()
  await app.expectToast('当前已是最新版本')
  // Checked after the toast, because a mark that has not loaded yet would be hidden too.
  await expect(isNew).toBeHidden()
})
