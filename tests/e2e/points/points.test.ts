import { FATHER, personById } from '~demo/server/data/people'
import { balanceOf } from '~demo/server/points/points'
import { expect, test } from '../app'

test('he signs in, does a task, and finds both in the balance and the details', async ({ app, page }) => {
  const balance = balanceOf(personById(FATHER))
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await app.open('/pages/mine/index', FATHER)
  await page.getByText(`积分${balance}`).click()

  // Once it has loaded, the page tells of points earned elsewhere, and would take these for such.
  await app.settled()
  await button('签到').click()
  await expect(page.getByRole('dialog')).toContainText('+15积分')
  await button('我知道了').click()
  await expect(button('今日已签到')).toBeVisible()

  await page.getByText('饮水打卡(0/1)').click()
  await button('打卡').click()
  await app.settled()
  await page.goBack()
  await expect(page.getByRole('button', { name: '饮水打卡(1/1)' })).toContainText('已完成')
  await expect(page.getByText(`${balance + 25}`, { exact: true })).toBeAttached()

  await button('积分明细').click()
  await expect(page.getByText(`我的积分：${balance + 25}`)).toBeVisible()
  await expect(page.locator('.row').nth(0)).toHaveText(/饮水打卡.*\+10/)
  await expect(page.locator('.row').nth(1)).toHaveText(/每日签到.*\+15/)
  await page.getByText('上拉加载更多').scrollIntoViewIfNeeded()
  await expect(page.locator('.row')).toHaveCount(20)
  await expect(page.getByText('邀请陈建华注册用户')).toBeAttached()
})

test('the way back stays at the top when he returns from a task far down the page', async ({ app, page }) => {
  await app.open('/setting/pages/myIntegral/myIntegral', FATHER)
  await page.getByText('营养素打卡(0/1)').click()
  await expect(page).toHaveTitle('拍照打卡')
  await app.settled()
  await page.goBack()
  await app.settled()
  await expect(page.getByText('营养素打卡(0/1)')).toBeInViewport()
  await expect(page.getByRole('button', { name: '返回' })).toBeInViewport()
})
