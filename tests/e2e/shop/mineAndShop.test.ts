import { DAUGHTER, FATHER, personById } from '~demo/server/data/people'
import { balanceOf, grantPoints } from '~demo/server/points/points'
import { expect, test } from '../app'

test('the daily sign-in brings points, which the shop shows too', async ({ app, page }) => {
  const balance = balanceOf(personById(FATHER))
  await app.open('/pages/mine/index', FATHER)
  await expect(page.getByText(`积分${balance}`)).toBeVisible()

  await Promise.all([
    page.waitForFunction(() => /\+15积分.*连续签到5天.*获得20积分/.test(document.body.textContent!)),
    page.locator('uni-button', { hasText: '每日签到' }).click(),
  ])
  await expect(page.getByText('已签到')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await page.getByRole('tab', { name: '健康商城' }).click()
  await expect(page.getByText(`${balance + 15}分`)).toBeVisible()
})

test('the shop pages on at its end, and another category starts at its first goods', async ({ app, page }) => {
  await app.open('/pages/shop/index', FATHER)
  const cards = page.getByRole('link')
  await expect(cards).toHaveCount(20)
  await page.getByText('上拉加载更多').scrollIntoViewIfNeeded()
  await expect(cards).toHaveCount(29)
  await expect(page.getByText('没有更多了')).toBeAttached()

  await page.getByRole('tab', { name: '营养滋补' }).click()
  await expect(cards).toHaveCount(6)
  await expect(cards.first()).toContainText('中老年高钙奶粉')
  await expect(cards.first()).toBeInViewport({ ratio: 1 })

  await page.getByRole('tab', { name: '全部' }).click()
  await expect(cards).toHaveCount(20)
})

test('the cards of the points shop follow the balance', async ({ app, page }) => {
  await app.open('/pages/shop/index', DAUGHTER)
  const radio = page.getByRole('link').filter({ hasText: '收音机' })
  await expect(radio).toContainText('还需840积分')

  await page.getByRole('tab', { name: '个人中心' }).click()
  await expect(page).toHaveURL(/mine/)
  grantPoints(personById(DAUGHTER), { type: 33, typeName: '邀请好友注册' }, 840)
  await page.getByRole('tab', { name: '健康商城' }).click()
  await expect(radio).toContainText('可以兑换了')
})
