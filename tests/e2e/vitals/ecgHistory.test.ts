import { MOTHER } from '~demo/server/data/people'
import { expect, test } from '../app'

test('an earlier ECG leads to its report, to an explanation and on to the web', async ({ app, page }) => {
  await app.open('/program/pages/historicalEcg/historicalEcg', MOTHER)
  await expect(page.locator('.row')).toHaveCount(10)
  await page.getByText('上拉加载更多').dispatchEvent('click')
  await expect(page.getByText('没有更多了')).toBeVisible()
  await expect(page.locator('.row')).toHaveCount(13)

  await page.route('**/*', route => route.request().resourceType() === 'image' ? route.abort('aborted') : route.fallback())
  await page.locator('.row').nth(3).getByText('窦性心律过速').click()
  await expect(page.getByText('心电图加载失败')).toBeVisible()
  await page.unrouteAll()
  await page.getByText('心电图加载失败').click()
  await expect(page.locator('.bottom-bar')).toHaveText('106次/分心率女性别66岁年龄')
  await expect.poll(() => page.getByLabel('心电图').locator('img').evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(800)

  await page.getByText('房颤').click()
  await expect(page).toHaveTitle('房颤')
  await expect(page.getByText('心房颤动的简称')).toBeVisible()
  await page.getByRole('link', { name: '体检指南' }).click()
  await expect(page.frameLocator('iframe').getByText('免费健康体检')).toBeVisible()
})

test('under a dangerous finding, the words on a normal ECG say that they are not about this one', async ({ app, page }) => {
  await app.open(`/program/pages/historicalEcgReport/historicalEcgReport?data=${encodeURIComponent('{"state":"房颤"}')}`, MOTHER)
  await expect(page.locator('.card', { hasText: '窦房结' })).toHaveText(/供对照.*不是您本次的结果.*窦房结.*您本次的心电图：房颤/)
})

test('a link within an explanation scrolls to its place, every time', async ({ app, page }) => {
  const filler = '<p>心电</p>'.repeat(60)
  const content = `<p><a href="#advice">看建议</a></p>${filler}<h3 id="advice">医生的话</h3>${filler}`
  await page.route('**/watchEcg/listName/*', route => route.fulfill({ json: { code: 0, data: { content } } }))
  await app.open('/program/pages/historicalEcgInfo/historicalEcgInfo?type=1', MOTHER)

  for (let time = 0; time < 2; time++) {
    await page.getByText('看建议').click()
    await expect.poll(async () => Math.round((await page.getByText('医生的话').boundingBox())!.y / 100)).toBe(0)
    await expect(page.getByText('看建议')).not.toBeInViewport()
  }
})
