import { MEDICINE } from '~demo/server/clockIn/customKinds'
import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

test('a user-defined kind is saved with a photo, reopened, changed and deleted', async ({ app, page }) => {
  const tap = (text: string) => page.getByText(text, { exact: true }).click()
  const ownTime = page.locator('input[aria-label="服药时段：其他"]')
  const medicine = page.locator('textarea')
  await app.open(`/health/pages/healthClockIn/healthClockIn?index=${MEDICINE}`, FATHER)
  await expect(page.getByText('当日没有打卡哦～')).toBeVisible()

  await tap('记录情况')
  await page.getByRole('radio', { name: '其他' }).click()
  await tap('确认打卡')
  await app.expectToast('请选择服药时段')
  await ownTime.fill('睡前')
  await tap('头晕')
  await medicine.fill('1片')
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), page.getByLabel('添加图片').click()])
  await chooser.setFiles({ name: 'box.png', mimeType: 'image/png', buffer: await page.screenshot() })
  await expect(page.getByLabel('删除第1张图片')).toBeVisible()
  await tap('确认打卡')
  await expect(page.getByText('+10积分')).toBeVisible()

  await expect(page.getByText('已完成打卡')).toBeVisible()
  await page.getByLabel('第1张图片').click()
  await expect(page.getByRole('dialog', { name: '图片预览' })).toContainText('1/1')
  await page.getByRole('dialog', { name: '图片预览' }).click()
  await tap('已完成打卡')
  await expect(ownTime).toHaveValue('睡前')
  await expect(page.getByRole('checkbox', { name: '头晕' })).toBeChecked()
  await medicine.fill('2片')
  await page.getByLabel('删除第1张图片').click()
  await tap('保存修改')
  await app.expectToast('修改成功')

  await expect(page.getByText('已完成打卡')).toBeVisible()
  await expect(page.getByLabel('第1张图片')).toBeHidden()
  await tap('已完成打卡')
  await expect(medicine).toHaveValue('2片')
  await tap('删除记录')
  await page.locator('uni-modal .uni-modal__btn_primary').click()
  await expect(page.getByText('当日没有打卡哦～')).toBeVisible()
})
