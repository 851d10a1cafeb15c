import type { Page } from '@playwright/test'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { expect, test, testOnWednesday } from '../app'
import { giveReadingsNow } from './readings'

const MONITOR = '/package-health/pages/health-monitor/index'

/** 120 readings that are too high for a woman, though not for a man. */
async function giveHighUricAcid(page: Page) {
  await page.route(/uric/i, async (route) => {
    const response = await route.fetch()
    const json = await response.json().catch(() => undefined)
    if (!json?.data?.model)
      return route.fulfill({ response })
    json.data.model = Array.from({ length: 120 }, (_, minute) => ({ uaValue: 400, time: Math.floor(Date.now() / 1000) - 60 * minute }))
    return route.fulfill({ json })
  })
}

test('a member\'s long list of abnormal readings has her range, leaves its chart in sight and scrolls to its end', async ({ app, page }) => {
  await giveHighUricAcid(page)
  await app.open(`${MONITOR}?tabType=uric&userId=${MOTHER}&sex=2`, FATHER)
  await page.getByText('查看异常').tap()

  await expect(page).toHaveTitle('高尿酸 · 老伴')
  await expect(page.getByText('（共120次）')).toBeVisible()
  await expect(page.getByText('正常尿酸: 89-359μmol/L')).toBeVisible()
  await expect(page.locator('canvas')).toBeInViewport()
  await page.locator('.row').last().scrollIntoViewIfNeeded()
  await expect(page.locator('.row')).toHaveCount(100)
  await page.getByText('查看更多').dispatchEvent('click')
  await expect(page.locator('.row')).toHaveCount(120)
  await expect(page.getByText('查看更多')).toBeHidden()

  await page.goBack()
  await expect(page.getByText('查看异常')).toBeVisible()
  // An answer that is still being changed when the test ends would fail it.
  await page.unrouteAll({ behavior: 'ignoreErrors' })
})

test('a chart whose code could not be fetched logs why, and comes with a tap', async ({ app, page }) => {
  giveReadingsNow(FATHER)
  await page.route('**/assets/charts.*.js', route => route.abort('aborted'))
  app.allow(/charts/)
  const logged = page.waitForEvent('console', message => /^err\.stack: .*charts/.test(message.text()))
  await app.open(`${MONITOR}?tabType=hr&userId=${FATHER}`, FATHER)
  await logged
  await expect(page.getByText('图表加载失败')).toBeVisible()

  await page.unrouteAll()
  await page.getByText('图表加载失败').tap()
  await expect(page.locator('.uni-echarts canvas')).toBeVisible()
})

test('a chart whose code a new release has replaced comes with a new start at the second try, which no lost connection sets off', async ({ app, page }) => {
  giveReadingsNow(FATHER)
  app.allow(/charts/)
  const isFirstStart = () => page.evaluate('window.isFirstStart')
  let answer: 'gone' | 'lost' = 'gone'
  await page.route('**/assets/charts.*.js', route => answer === 'gone' ? route.fulfill({ status: 404 }) : route.abort('internetdisconnected'))
  await app.open(`${MONITOR}?tabType=hr&userId=${FATHER}`, FATHER)
  const again = page.getByText('图表加载失败')
  await again.waitFor()
  await page.evaluate('window.isFirstStart = true')

  answer = 'lost'
  await again.tap()
  await app.settled()
  await expect(again).toBeVisible()
  expect(await isFirstStart()).toBe(true)

  answer = 'gone'
  const newStart = page.waitForEvent('load')
  await again.tap()
  await newStart
  // Still gone, it waits for another tap.
  await again.waitFor()
  await page.evaluate('window.isFirstStart = true')
  await app.settled()
  expect(await isFirstStart()).toBe(true)

  await page.unrouteAll()
  await again.tap()
  await expect(page.locator('.uni-echarts canvas')).toBeVisible()
})

testOnWednesday('a chart that cannot be made says so in the end, and comes with a tap', async ({ app, page }) => {
  giveReadingsNow(FATHER)
  await page.clock.install()
  await app.open(`${MONITOR}?tabType=so&userId=${FATHER}`, FATHER)
  const hiding = await page.addStyleTag({ content: '.uni-echarts { display: none }' })
  await page.getByText('心率', { exact: true }).last().tap()
  await expect.poll(async () => {
    await page.clock.fastForward(2000)
    return page.getByText('图表加载失败').isVisible()
  }, { intervals: [50], timeout: 20_000 }).toBe(true)

  await hiding.evaluate((style: Element) => style.remove())
  await page.getByText('图表加载失败').tap()
  await expect(page.locator('.uni-echarts canvas')).toBeVisible()
})
