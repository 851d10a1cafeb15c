/*
 * Takes a blood-fat assessment from a refused value to the finished report, its PDF and its
 * record. The conclusion read on the report must return in the list of records.
 */
import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

test('a blood-fat assessment goes from its entry page to a report whose PDF opens', async ({ app, page }) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await app.open('/program/pages/zhiHuiProgramMain/zhiHuiProgramMain', FATHER)
  await page.getByRole('link', { name: /高血脂健康管理系统方案/ }).click()
  await button('去测评').click()
  // The first value, 31, lies above the limit of 30.0 and brings a toast during input. On
  // submitting, a second toast names the field; the texts are compared whole, so the first cannot
  // pass for it.
  for (const [name, value] of [['总胆固醇(TC)', '31'], ['甘油三酯(TG)', '1.2'], ['高密度脂蛋白(HDL-C)', '1.3'], ['低密度脂蛋白(LDL-C)', '3.9']])
    await page.getByRole('textbox', { name }).fill(value)
  await app.expectToast('数值不超过30.0mmol/L')
  await button('提交').click()
  await app.expectToast('总胆固醇数值不超过30.0mmol/L')
  await page.getByRole('textbox', { name: '总胆固醇(TC)' }).fill('6.1')
  await button('提交').click()
  await expect(page.getByText('正在为您努力生成方案')).toBeVisible()
  await expect(page.getByText('结论：2项血脂指标异常')).toBeVisible()

  // A headless browser shows no PDF: the address that would be shown is kept instead.
  await page.evaluate('window.open = address => { window.opened = address }')
  await button('下载PDF报告').click()
  // The address may be set some time after the click, hence the poll.
  await expect.poll(() => page.evaluate('window.opened')).toBeTruthy()

  await page.goBack()
  await button('测评记录').click()
  await expect(page.getByRole('link').first()).toContainText('2项血脂指标异常')
})
