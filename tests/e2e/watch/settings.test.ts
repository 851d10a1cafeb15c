/*
 * Changes alarms, medication reminders and a heart rate limit on linked watches, and checks that
 * each change is still there after a reload or in the list. The first two tests reload the page,
 * so that what they see can't be left over in its memory. The third exchanges the father's watch
 * for a Huawei one and has one call to it fail.
 */
import { FATHER, MOTHER } from '~demo/server/data/people'
import { expect, test } from '../app'
import { turnTo } from '../wheels'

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

  // The page now opens without a link and has to fill itself once the watch is back: nothing is
  // clicked from here on.
  await page.reload()
  await expect(page.getByText('喝水提醒')).toBeVisible(PATIENCE)
  await expect(page.getByRole('switch')).toHaveCount(3)
})

test('the X3 keeps another medication reminder', async ({ app, page }) => {
  test.slow()
  const list = '/package-mine/pages/wear-mgmt/index'
  const openReminders = () => page.getByRole('button', { name: /用药提醒.*已开启/ }).click(PATIENCE)
  await app.open(list, MOTHER)
  await openReminders()
  await page.getByRole('button', { name: '新增用药' }).click()
  await page.getByRole('switch').first().click()
  await page.getByRole('button', { name: '保存' }).click()
  await app.expectToast('保存成功')
  await expect(page).toHaveURL(/wear-mgmt\/index/)

  await page.reload()
  await openReminders()
  // Has to stand before the check for 07:30, as a text that has not loaded yet counts as hidden
  // too.
  await expect(page.getByRole('switch', { checked: true })).toHaveCount(2)
  await expect(page.getByText('07:30')).toBeHidden()
})

test('a Huawei watch’s alarm goes back when the watch refuses it, and its new limit stands in the list', async ({ app, page }) => {
  test.slow()
  await app.open('/package-mine/pages/wear-mgmt/index', FATHER)
  await expect(page.getByText('已连接')).toBeVisible(PATIENCE)
  await page.evaluate('demo.giveWatch("HUAWEI_10")')
  await page.getByRole('button', { name: /心率预警.*已关闭/ }).click(PATIENCE)
  await page.getByRole('button', { name: '心动过速提醒' }).click()

  const alarm = page.getByRole('switch')
  // Only the first click meets this failure; the second, on the same switch, goes through.
  await page.evaluate('demo.failWearKitCall("setHeartRateRemind", { resultCode: 1 })')
  await alarm.click()
  await app.expectToast('设置失败，请检查蓝牙连接')
  // The switch must be seen to be off again before the next click, which would otherwise turn it
  // off instead of on.
  await expect(alarm).not.toBeChecked()
  await alarm.click()
  await app.expectToast('设置成功')
  await page.getByRole('button', { name: '心率上限' }).click()
  const sheet = page.getByRole('dialog', { name: '心率上限' })
  await turnTo(sheet, '122次/分钟')
  await sheet.getByText('确定').click()
  await expect(page.getByText('心率高于122次/分钟时提醒')).toBeVisible()
  // The new limit is to be saved before the list is shown again.
  await app.settled()

  await page.goBack()
  await expect(page.getByRole('button', { name: '心动过速提醒' })).toContainText('心率高于122次/分钟时提醒已开启', PATIENCE)
})
