import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

test('a lesson is started, filled in and reported, and the list follows', async ({ app, page }) => {
  const lesson = page.getByRole('link').filter({ hasText: '力量与平衡训练|13' })
  await app.open('/pages/home/index', FATHER)
  await page.getByText('健康方案', { exact: true }).click()
  await page.getByText('运动方案', { exact: true }).last().click()
  await expect(lesson).toContainText('待运动')

  await lesson.click()
  await page.getByText('开始运动').click()
  await expect(lesson).toContainText('运动中')

  await lesson.click()
  await page.getByText('请选择开始时间').first().click()
  await page.getByText('确定').click()
  await expect(page.getByText('请选择开始时间')).toHaveCount(1)
  await page.locator('input[aria-label="第一组，计划12次"]').first().fill('10次')
  await page.getByRole('tab', { name: '运动结果' }).click()
  await expect(page.getByText('运动方式', { exact: true })).toBeVisible()
  await page.getByRole('tab', { name: '运动方案' }).click()
  await page.getByText('运动完成').click()
  await expect(lesson).toContainText('运动完成')

  await lesson.click()
  await expect(page.getByText('10次')).toBeVisible()
})
