import { FATHER } from '~demo/server/data/cast'
import { expect, test } from '../app'
import { turnTo } from '../wheels'

test('brings the care device into the Wi-Fi network', async ({ page, app }) => {
  await app.open('/setting/pages/pension_equipment/index', FATHER)
  await page.getByRole('button', { name: '网络配置' }).click()
  const form = page.getByRole('dialog', { name: '设备网络设置' })
  await form.locator('input').first().fill('陈家的网络')
  await form.getByRole('button', { name: '确定' }).click()
  await app.expectToast('请填写WIFI密码')

  await form.locator('input').last().fill('kestova-wifi')
  await form.getByRole('button', { name: '确定' }).click()
  await app.expectToast('WIFI配网连接成功')
  await expect(form).toBeHidden()
})

test('a mattress keeps its settings', async ({ page, app }) => {
  const route = '/setting/pages/smartMattress/smartMattressPage?sn=M2602020581&modelType=SmartMattressDouble'
  const body = page.locator('uni-page-body')
  await app.open(route, FATHER)
  await expect(body).toContainText(/右侧温度\s*32°C/)
  await page.getByRole('button', { name: '升高右侧温度' }).click()
  await page.getByRole('button', { name: '调节光子' }).click()
  const sheet = page.getByRole('dialog', { name: '设置光子' })
  await turnTo(sheet, '4')
  await sheet.getByRole('button', { name: '确认' }).click()
  await expect(body).toContainText('光子：4')

  await app.open(route, FATHER)
  await expect(body).toContainText(/右侧温度\s*33°C.*光子：4/)
  await page.getByRole('button', { name: '调节可变波' }).click()
  await expect(page.getByText('选定可变波后，对准设备按下确认按钮')).toBeVisible()
})
