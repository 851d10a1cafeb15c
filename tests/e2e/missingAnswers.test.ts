import { DAUGHTER, FATHER } from '~demo/server/data/people'
import { expect, test, testOnWednesday } from './app'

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

for (const [route, lost, block, content] of [
  ['/pages/health/index', /findDefaultPlanList/, '我的计划', '体重管理计划'],
  ['/pages/health/index', /healthAssessment/, '健康状态', '疾病'],
  ['/pages/home/index', /steward/, '健康管家', '咨询管家'],
  ['/pages/home/index', /pushList/, '服务签约', '立即签约'],
  ['/pages/mine/index', /userServiceCode/, '权益', 'AI舌诊'],
  ['/pages/shop/index', /classify\/list/, '商品分类', '营养滋补'],
  ['/package-health-self/pages/sleepMonitor/sleepMonitor', /daily\/metric/, '睡眠风险、心率和血氧分析', '心率分析'],
  ['/subpage/pages/weekReport/weekReport', /percentageNew/, '指标分布', '心动过缓'],
] as const) {
  testOnWednesday(`${block} of ${route} comes with another try`, async ({ app, page }) => {
    await page.route(lost, route => route.abort('aborted'), { times: 1 })
    await app.open(route, FATHER)
    await expect(page.getByText(`${block}加载失败`)).toBeVisible()
    const shown = page.getByText(content).filter({ visible: true })
    await expect(shown).toHaveCount(0)
    await page.getByRole('group', { name: block, exact: true }).getByText('重试').click()
    await expect(shown).not.toHaveCount(0)
    await expect(page.getByText(`${block}加载失败`)).toHaveCount(0)
  })
}
