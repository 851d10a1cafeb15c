import dayjs from 'dayjs'
import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'
import { turnTo } from '../wheels'

test('a calibration runs from the monitor to its records, of which the last one stays', async ({ app, page }) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await app.open('/package-health/pages/health-monitor/index?tabType=bloodFat', FATHER)
  await button('血脂校准').click()
  await page.getByText('注：血脂校准须知').click()
  await expect(page.getByRole('img', { name: '校准指南' })).toBeVisible()
  await page.goBack()

  await page.getByRole('button', { name: '请选择时间' }).click()
  const sheet = page.getByRole('dialog', { name: '请选择时间' })
  await turnTo(sheet, `${dayjs().hour()}时`)
  await sheet.getByText('确定').click()
  await expect(page.getByText('最近监测时间')).toBeVisible()

  const fields = page.locator('.form-card input')
  await fields.first().pressSequentially('5.678')
  await expect(fields.first()).toHaveValue('5.67')
  await button('提交').click()
  await app.expectToast('第一次：请填写甘油三酯数值')
  for (const index of [1, 2, 3])
    await fields.nth(index).fill('1.5')
  await button('提交').click()
  await page.getByRole('dialog').filter({ hasText: '确认是否提交' }).getByText('确定').click()
  await page.getByRole('dialog').filter({ hasText: '30分钟后完成血脂校准' }).getByText('确定').click()

  await expect(page).toHaveTitle('校准记录(2)')
  await expect(page.getByRole('dialog', { name: '获得积分' })).toContainText('+20')
  await button('管理').click()
  const records = page.getByRole('checkbox')
  await records.last().click()
  await button('删除').click()
  await button('确定').click()
  await expect(records).toHaveText([/总胆固醇：5.67mmol\/L甘油三酯：1.50mmol\/L/])

  await records.click()
  await button('删除').click()
  await button('我知道了').click()
  await app.settled()
  await expect(records).toBeChecked()
  await expect(page).toHaveTitle('校准记录(1)')
})

test('the problem of a calibration\'s last card brings that card into view', async ({ app, page }) => {
  await app.open('/package-health/pages/dbp-calib/index', FATHER)
  for (const _ of [2, 3])
    await page.getByText('添加', { exact: true }).click()
  const last = page.locator('.form-card').last()
  await last.getByRole('textbox', { name: '收缩压' }).fill('130')
  await page.evaluate(() => scrollTo(0, 0))
  await expect(last).not.toBeInViewport()
  await page.getByRole('button', { name: '提交', exact: true }).click()
  await app.expectToast('第三次：请选择测量时间')
  await expect(last).toBeInViewport({ ratio: 1 })
})
