/*
 * Covers the find tab: paging and filtering its list, searching, and opening the kinds of entry it
 * offers. Expected totals come from the demo server's own articles, while class and search results
 * are matched by text.
 */
import { scienceArticles } from '~demo/server/articles/science'
import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

const FIND = '/pages/find/index'

test('the find tab pages to its end, and keeps the strip at the top when the class changes', async ({ app, page }) => {
  await app.open(FIND, FATHER)
  const articles = page.getByRole('article')
  await expect(articles).toHaveCount(20)

  await page.getByText('上拉加载更多').scrollIntoViewIfNeeded()
  // The empty argument sets no class, so the count is that of the whole list.
  await expect(articles).toHaveCount(scienceArticles('').length)
  await expect(page.getByText('没有更多了')).toBeAttached()

  const sugar = page.getByRole('tab', { name: '血糖管理' })
  // Measured after scrolling, when the strip sticks to the top, to compare with its place once the
  // class has changed.
  const stuckAt = await sugar.boundingBox()
  await sugar.click()
  // With an array, both the number of articles and the text of each must match: exactly six, all
  // of this class.
  await expect(articles).toHaveText(Array.from({ length: 6 }, () => /#血糖管理/))
  await expect(articles.first()).toBeInViewport({ ratio: 1 })
  // A precision of -1 allows a difference of less than 5 pixels.
  expect((await sugar.boundingBox())!.y).toBeCloseTo(stuckAt!.y, -1)

  await page.getByRole('button', { name: '全部分类' }).click()
  await page.getByRole('dialog').getByText('日常保健').click()
  await expect(page.getByRole('dialog')).toBeHidden()
  await expect(articles.first()).toContainText('#日常保健')
  await expect(page.getByRole('tab', { name: '日常保健', selected: true })).toBeInViewport()

  await page.getByRole('button', { name: '全部', exact: true }).click()
  await expect(articles).toHaveCount(20)
  await expect(page.getByRole('tab', { name: '日常保健', selected: false })).toBeAttached()
})

test('the search follows what is typed', async ({ app, page }) => {
  await app.open(FIND, FATHER)
  await page.getByText('搜索科普文章').click()
  const box = page.locator('uni-input input')

  await box.fill('火星')
  await expect(page.getByText('没有找到相关科普')).toBeVisible()

  await box.fill('血压')
  await expect(page.getByRole('article')).toHaveText([/在家量血压的五步/, /血压正常了能停药吗/])

  await page.getByRole('button', { name: '清空' }).click()
  await expect(box).toHaveValue('')
  // An emptied search shows no articles at all, rather than the full list.
  await expect(page.getByRole('article')).toHaveCount(0)
})

test('the find tab opens a video that plays, an article and a link', async ({ app, page }) => {
  await app.open(FIND, FATHER)
  const open = (name: string) => page.getByRole('article').filter({ hasText: name }).click()
  await open('在家量血压的五步')
  await page.getByRole('button', { name: '播放视频' }).click()
  // The time moves from 0 only when the video really plays.
  await expect.poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0)
  await page.goBack()

  await open('血糖多少才算达标')
  await expect(page.getByRole('cell', { name: '健康成人' })).toBeVisible()
  await page.goBack()

  // The next page may come by itself while the list scrolls.
  await expect(async () => {
    // The hint may be gone or moving, so a failed click is ignored and the block is tried again
    // until the article shows.
    await page.getByText('上拉加载更多').click({ timeout: 500 }).catch(() => {})
    await expect(page.getByRole('article').filter({ hasText: '体重管理营' })).toBeVisible({ timeout: 500 })
  }).toPass()
  await open('体重管理营')
  await expect(page.frameLocator('uni-page iframe').getByText('从三件事做起')).toBeVisible()
})
