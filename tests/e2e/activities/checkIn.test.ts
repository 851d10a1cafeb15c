import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

test('a scanned check-in counts, climbs the ladder and wins its prizes', async ({ app, page }) => {
  await app.open('/pages/mine/index', FATHER)
  await page.getByText('扫一扫').click()
  await page.getByText('活动签到码').click()
  await app.expectToast('签到成功')

  await page.getByText('签到活动').click()
  const walk = page.locator('.activity', { hasText: '西湖晨走打卡' })
  await expect(walk).toContainText('已打卡:7次')
  await expect(walk.getByText('已获得')).toHaveCount(2)
  await walk.getByText('查看奖品').click()
  await expect(walk).toContainText('健步鞋')
  await walk.getByText('查看已得奖品').click()
  await page.getByRole('dialog').getByText('去兑换').click()
  await expect(page.getByText('运动水杯').last()).toBeVisible()

  await page.goBack()
  await page.getByRole('dialog').getByLabel('关闭').click()
  await page.getByText('我的奖品').click()
  await page.getByText('上拉加载更多').scrollIntoViewIfNeeded()
  await expect(page.getByText('没有更多了')).toBeAttached()
  await expect(page.getByText('已过期').first()).toBeAttached()
})

test('the health tab leads to both clock-in rankings and their rules', async ({ app, page }) => {
  await app.open('/pages/health/index', FATHER)
  await page.getByRole('button', { name: '打卡排行榜' }).click()
  await expect(page.locator('.ranking-row').first()).toContainText(/陈建国.*分/)
  await page.getByRole('tab', { name: '恒星榜' }).click()
  await expect(page.locator('.ranking-row').first()).toContainText('陈建国30天')
  await page.getByText('查看规则').click()
  await expect(page.getByText('恒星榜按近30日')).toBeVisible()
})
