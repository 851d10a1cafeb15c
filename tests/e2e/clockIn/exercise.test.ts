import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'
import { turnTo } from '../wheels'

test('exercise is chosen, recorded and then listed', async ({ app, page }) => {
  await app.open('/health/pages/healthClockIn/healthClockIn?index=20', FATHER)
  await page.getByRole('button', { name: '添加运动打卡' }).click()

  const minutes = page.getByRole('dialog', { name: '添加运动' })
  for (const [sport, duration] of [['慢跑', '20分钟'], ['广场舞', '40分钟']]) {
    await page.getByRole('button', { name: sport }).click()
    await expect(minutes.getByText('10分钟', { exact: true })).toHaveClass(/font-600/)
    await turnTo(minutes, duration)
    await minutes.getByText('确定').click()
    await expect(minutes).toBeHidden()
  }

  await page.getByRole('button', { name: '已选2项运动' }).click()
  const chosen = page.getByRole('dialog', { name: '条记录' })
  await expect(chosen).toContainText('共2条记录，总计360千卡')
  await chosen.getByRole('button', { name: '删除慢跑' }).click()
  await chosen.getByRole('button', { name: '打卡' }).click()

  await expect(page.getByText('200大卡/40分钟')).toBeVisible()
  await page.getByText('查看健康数据').click()
  await expect(page.locator('.card', { hasText: '广场舞' })).toContainText(/40分钟.*消耗200千卡/)
  await expect(page.getByText('慢跑')).toHaveCount(0)
})
