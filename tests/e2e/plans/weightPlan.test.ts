import { readFileSync } from 'node:fs'
import { FATHER } from '~demo/server/data/people'
import { surveyAnswers } from '~demo/server/services/surveys'
import { expect, testOnWednesday } from '../app'

const PICTURE = { name: '我的药.png', mimeType: 'image/png', buffer: readFileSync('src/static/logo.png') }

testOnWednesday('a weight programme is chosen on the home tab, planned, agreed to, paid at the second try and started', async ({ app, page }) => {
  const tap = (text: string) => page.getByText(text, { exact: true }).locator('visible=true').click()
  const question = (text: string) => page.getByRole('group', { name: text })
  async function hand(opener: () => Promise<unknown>) {
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), opener()])
    await chooser.setFiles(PICTURE)
  }

  await app.open('/pages/home/index', FATHER)
  await tap('体重管理')
  await tap('智能减脂90天')
  await tap('立即加入计划')
  await page.getByLabel('体重').fill('75')
  await tap('下一步')

  // The former step has the same button.
  await expect(question('您平时的活动量')).toBeVisible()
  await tap('下一步')
  await app.expectToast('第1题至少选择一个选项')
  await tap('每天散步')
  await tap('没有')
  await hand(() => question('13、请拍下正在吃的药').getByLabel('添加图片').click())
  await expect(question('13、').locator('img').first()).toBeVisible()
  await question('14、').getByText('选择文件').click()
  await hand(() => page.getByText('选择文件', { exact: true }).last().click())
  await expect(page.getByText(PICTURE.name)).toBeVisible()
  await tap('下一步')

  const ruler = page.getByRole('slider', { name: '目标体重' })
  await expect(ruler).toHaveAttribute('aria-valuenow', '62')
  const { x, y, width } = (await ruler.boundingBox())!
  await page.touchscreen.tap(x + width / 2 + 40, y + 20)
  await expect(ruler).toHaveAttribute('aria-valuenow', '64')
  await tap('生成专属方案')
  await expect(page.getByText('目标体重64kg')).toBeVisible()
  expect(surveyAnswers).toHaveLength(1)

  const buy = page.getByRole('button', { name: '立即购买' })
  await buy.click()
  await app.expectToast('请阅读并同意协议')
  await page.getByRole('link', { name: '《健康服务签约协议》' }).click()
  await page.getByText('我已阅读并同意以上条款(0s)').click()
  await buy.click()
  await tap('取消')
  await app.expectToast('支付失败')
  await buy.click()
  await tap('支付成功')
  await app.expectToast('购买成功')

  await page.getByRole('button', { name: '开启计划' }).click()
  await page.getByRole('checkbox', { name: '请阅读并确认' }).click()
  await tap('我已知晓并开启计划')
  await tap('确定')
  await app.expectToast('已复制日程，可粘贴到日历')
  await tap('更换方案')
  await page.getByRole('link').filter({ hasText: '智能减脂90天' }).getByRole('button', { name: '进行中' }).click()
  await expect(page.getByRole('group', { name: '我的计划' })).toContainText(/第1\/90天.*64\.00kg目标体重/)
})
