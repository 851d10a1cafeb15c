import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

test('the tools chosen in the editor appear on the home tab', async ({ app, page }) => {
  const group = (name: string) => page.getByRole('group', { name })
  await app.open('/pages/home/index', FATHER)
  await expect(group('健康工具')).toContainText('AI舌诊')

  await page.getByText('全部功能').click()
  await page.getByText('编辑').click()
  await group('首页工具').getByText('AI舌诊').click()
  await group('全部工具').getByText('志愿者').click()
  await page.getByText('保存', { exact: true }).click()
  await app.expectToast('保存成功')

  await page.goBack()
  await expect(group('健康工具').getByRole('button').last()).toHaveText('志愿者')
  await expect(group('健康工具')).not.toContainText('AI舌诊')
})
