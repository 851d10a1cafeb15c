import { DAUGHTER, FATHER } from '~demo/server/data/people'
import { expect, test } from './app'

for (const [route, texts] of [
  ['/pages/mine/index', [/权益\s*--/, /积分\s*--/]],
  ['/pages/shop/index', [/当前积分\s*--分/]],
  ['/setting/pages/addFamily/addFamily', [/申请记录\(--\)/]],
  ['/setting/pages/inviteRecord/inviteRecord', [/共--条/]],
] as const) {
  test(`${route} counts nothing while the back end can't be reached`, async ({ app, page }) => {
    await page.route('**/*', request => request.request().resourceType() === 'xhr' ? request.abort('aborted') : request.fallback())
    await app.open(route, FATHER)
    await expect(page.getByText('网络异常')).toBeVisible()
    for (const text of texts)
      await expect(page.locator('uni-page')).toContainText(text)
  })
}

test('the points shop says what is missing only when it knows the balance', async ({ app, page }) => {
  let answer!: () => void
  const held = new Promise<void>(resolve => answer = resolve)
  await page.route(/getUserIntegral/, route => held.then(() => route.fallback()))
  await app.open('/pages/shop/index', DAUGHTER)
  await expect(page.getByText(/^--\/\d+$/).first()).toBeVisible()
  const verdicts = page.getByText(/还需\d+积分$|可以兑换了/)
  await expect(verdicts).toHaveCount(0)
  answer()
  await expect(verdicts.first()).toBeVisible()
})

test('goods without a price are not offered for nothing', async ({ app, page }) => {
  const records = [{ prodId: 1, prodName: '血压计', price: null, oriPrice: null }]
  await page.route('**/prod/page', route => route.fulfill({ json: { code: 0, data: { records } } }))
  await app.open('/pages/shop/index', FATHER)
  await expect(page.getByRole('link', { name: /血压计/ })).toHaveText('血压计￥--零售价￥--')
})

test('plans that could not be had offer a retry', async ({ app, page }) => {
  await page.route(/findDefaultPlanList/, route => route.abort('aborted'), { times: 1 })
  await app.open('/pages/health/index', FATHER)
  const plans = page.getByRole('group', { name: '我的计划' })
  await plans.getByText('重试').click()
  await expect(plans.getByRole('button', { name: '第2个计划' })).toBeVisible()
})
