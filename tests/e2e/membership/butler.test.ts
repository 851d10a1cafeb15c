import { FATHER, personById, UNCLE } from '~demo/server/data/people'
import { toolChoices } from '~demo/server/home/homeMenu'
import { SECOND_BUTLER_ID } from '~demo/server/membership/butlers/butlers'
import { expect, test, testOnWednesday } from '../app'

testOnWednesday('the father chats with his butler, books a day from the calendar, and follows the appointment until it is confirmed', async ({ app, page }) => {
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
  // The first is the choice of no project.
  await page.getByRole('button', { name: '选择', exact: true }).nth(1).click()
  await expect(page.getByText('睡眠调理', { exact: true })).toBeVisible()

  const slots = page.getByRole('button', { name: /^\d\d:\d\d/ })
  await page.getByRole('button', { name: '日历' }).click()
  await tap('30')
  const chosen = slots.and(page.locator('[aria-pressed=true]'))
  await expect(chosen).toHaveText(/可预约/)
  await expect(chosen).toBeInViewport({ ratio: 1 })
  const time = (await chosen.textContent())!.slice(0, 5)
  await page.getByRole('textbox', { name: '备注' }).fill('请带血压计')
  await expect(page.getByText(`预约时间：周二 06.30 ${time}`)).toBeVisible()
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

test('whoever has no butler takes one from his card, and finds him on the home tab', async ({ app, page }) => {
  personById(UNCLE).userId = 0
  await app.open('/pages/home/index', UNCLE)
  await expect(page.getByText('健康工具')).toBeVisible()
  await expect(page.getByText('咨询管家')).toBeHidden()
  await app.open(`/info/pages/myBussinessCard/index?bizId=${SECOND_BUTLER_ID}`, UNCLE)
  await page.getByText('设为我的专属管家').click()
  await app.expectToast('设置成功')
  await expect(page.getByText('13700000502')).toBeVisible()
  await app.open('/pages/home/index', UNCLE)
  await expect(page.getByText('沈立新', { exact: true })).toBeVisible()
})

test('a service at home gets its butler, and its codes show as QR codes', async ({ app, page }) => {
  const tap = (text: string) => page.getByText(text, { exact: true }).filter({ visible: true }).last().click()
  toolChoices.push({ personId: FATHER, toolIds: [16] })
  await app.open('/pages/home/index', FATHER)
  await tap('上门服务')
  await tap('上门康复锻炼')
  await tap('选择')
  await tap('确认')
  await expect(page.getByText('更换人员')).toBeVisible()
  // The dialog has a "确认" too.
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await tap('确认')
  await tap('去兑换')
  await expect(page.getByText('凭此码到店消费')).toBeVisible()
  await page.goBack()
  await page.goBack()
  await expect(page.getByRole('link', { name: /上门康复锻炼/ })).toContainText('进行中')
})
