import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

test('the father chats with his butler, books a day from the calendar, and follows the appointment until it is confirmed', async ({ app, page }) => {
  const tap = (text: string) => page.getByText(text, { exact: true }).filter({ visible: true }).first().click()
  await app.open('/pages/home/index', FATHER)
  await page.getByText('咨询管家').click()
  await tap('在线咨询')
  await expect(page.frameLocator('iframe').getByText('发送')).toBeVisible()
  await page.locator('.uni-page-head-btn').filter({ visible: true }).click()

  await tap('在线预约')
  await tap('请选择预约项目')
  await page.getByRole('searchbox').fill('睡眠')
  await page.keyboard.press('Enter')
  await expect(page.getByText('上门量血压')).toBeHidden()
  await page.getByRole('button', { name: '选择', exact: true }).last().click()
  await expect(page.getByText('睡眠调理', { exact: true })).toBeVisible()

  const slots = page.getByRole('button', { name: /^\d\d:\d\d/ })
  await page.getByRole('button', { name: '日历' }).click()
  await tap('30')
  const chosen = slots.and(page.locator('[aria-pressed=true]'))
  await expect(chosen).toHaveText(/可预约/)
  const time = (await chosen.textContent())!.slice(0, 5)
  await page.getByRole('textbox', { name: '备注' }).fill('请带血压计')
  await tap('确认预约')
  await tap('查看预约记录')
  await expect(page.getByText(`2026-06-30 ${time}（周二）`)).toBeVisible()

  await page.evaluate('demo.confirmAppointment()')
  await tap('已确认')
  await expect(page.getByText('请带血压计')).toBeVisible()

  await page.goBack()
  await tap('在线预约')
  await page.getByRole('button', { name: '日历' }).click()
  await tap('30')
  await expect(slots.filter({ hasText: time })).toHaveText(/不可预约/)
})
