import { BACK_END_PATHS } from '~demo/server'
import { FATHER, personById } from '~demo/server/data/people'
import { cartOf } from '~demo/server/shop/cart'
import { expect, test } from '../app'

test('from the shop to the order: a chosen variety, put into the cart, changed there and settled', async ({ app, page }) => {
  await app.open('/pages/shop/index', FATHER)
  await page.getByText('防滑健步鞋').click()
  await page.getByRole('button', { name: '加入购物车' }).click()

  const sheet = page.getByRole('dialog', { name: '选择规格' })
  await sheet.getByText('42码').click()
  await sheet.getByRole('button', { name: '增加' }).click()
  await expect(sheet).toContainText('￥398.00')
  await sheet.getByRole('button', { name: '加入购物车' }).click()
  await app.expectToast('加购成功')
  await expect(sheet).toHaveCount(0)

  await page.getByRole('button', { name: '购物车', exact: true }).click()
  const shoes = page.getByRole('link').filter({ hasText: '深灰 42码' })
  await shoes.getByRole('button', { name: '规格' }).click()
  await sheet.getByText('藏青').click()
  await sheet.getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('link').filter({ hasText: '藏青 42码' })).toBeVisible()
  await expect(page.getByText('已选2件')).toBeVisible()
  await expect(page.getByText('合计：￥526')).toBeVisible()

  await page.getByRole('button', { name: '去结算' }).click()
  await expect(page.getByText('￥534.00').last()).toBeVisible()
  expect(cartOf(personById(FATHER)).map(({ count }) => count)).toContain(2)
})

test('a failed load of an article or the cart offers another try, and the way back', async ({ app, page, site }) => {
  app.allow(/status 5|no answer/)
  await app.open('/pages/shop/index', FATHER)
  const milk = page.getByText('中老年高钙奶粉')
  await expect(milk).toBeVisible()
  site.loses = path => BACK_END_PATHS.test(path)
  await milk.click()
  await expect(page.getByText('加载失败')).toBeVisible()
  site.loses = () => false
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByText('￥128.00').first()).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/pages\/shop/)
})
