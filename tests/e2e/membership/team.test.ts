import { FATHER, SMS_CODE } from '~demo/server/data/people'
import { expect, testOnWednesday } from '../app'

testOnWednesday('the father finds his team and his earnings by name and month, and his bank account comes back', async ({ app, page }) => {
  const tap = (text: string) => page.getByText(text, { exact: true }).filter({ visible: true }).first().click()
  const search = (text: string) => page.getByRole('searchbox').filter({ visible: true }).fill(text)
  await app.open('/package-health-self/pages/healthyRightsAndInterestsList/healthyRightsAndInterestsList?type=3&idCard=1', FATHER)
  await tap('我的团队')
  await expect(page.getByRole('tab', { name: '全部(27)' })).toBeVisible()
  await page.getByRole('tab', { name: '权益会员' }).click()
  await search('张淑珍')
  await expect(page.getByRole('tab', { name: '权益会员(1)' })).toBeVisible()
  await expect(page.getByText('13900005273')).toBeVisible()

  await tap('收益明细')
  await page.getByRole('button', { name: '选择月份' }).click()
  await tap('确定')
  await expect(page.getByText('2026年06月')).toBeVisible()
  await search('KVRIGHTS200200')
  await expect(page.getByText('共1条')).toBeVisible()
  await expect(page.getByText(/^推广人：/)).toBeVisible()
  await page.goBack()
  await page.goBack()

  await tap('账户设置')
  await page.getByRole('textbox', { name: '银行卡号' }).fill('0620000000000000001')
  await page.getByRole('textbox', { name: '开户行' }).fill('演示银行')
  await page.getByRole('spinbutton', { name: '验证码' }).fill(SMS_CODE)
  await tap('提交')
  await app.expectToast('提交成功')
  // Until it closes, the form has this title itself.
  await expect(page.getByText('联系客服')).toBeVisible()
  await tap('账户设置')
  await expect(page.getByRole('textbox', { name: '银行卡号' })).toHaveValue('0620000000000000001')
})
