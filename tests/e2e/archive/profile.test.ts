/*
 * Fills in the daughter's base info and then her medical history, each saved from its own page.
 * The archive page must call the info complete, and the history must show the same text when it is
 * opened again.
 */
import { DAUGHTER } from '~demo/server/data/people'
import { expect, test } from '../app'

test('the daughter completes her base info, and her medical history comes back as she wrote it', async ({ app, page }) => {
  await app.open('/pages/mine/index', DAUGHTER)
  await page.getByText('健康档案').click()
  await expect(page.getByText('未完善')).toBeVisible()

  await page.getByText('基础信息').click()
  await page.getByText('请选择民族').click()
  await page.getByText('确定', { exact: true }).click()
  await expect(page.getByText('汉族', { exact: true }).first()).toBeVisible()
  for (const [name, text] of [['腰围', '72'], ['爱好', '跑步'], ['宗教信仰', '无']])
    await page.getByRole('textbox', { name }).fill(text)
  await page.getByText('保存', { exact: true }).click()
  await expect(page.getByText('已完善')).toBeVisible()

  // A locator is looked up anew at each use, so this one also serves after the page is reopened.
  const illness = page.getByRole('textbox', { name: '其他名称' })
  await page.getByText('既往病史').click()
  await illness.fill('甲&乙 100%')
  await page.getByText('保存', { exact: true }).click()
  await expect(page.getByText('体检记录')).toBeVisible()
  await page.getByText('既往病史').click()
  await expect(illness).toHaveValue('甲&乙 100%')
})
