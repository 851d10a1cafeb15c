import type { Page, Route } from '@playwright/test'
import type { PeriodReport } from '@/domain/vitals/monitorReports'
import { getWeekOptions } from '@/utils/DateUtils'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { expect, test } from '../app'
import { turnTo } from '../wheels'
import { giveReadingsNow } from './readings'

const cell = (page: Page, label: string) => page.locator('.metric-cell', { hasText: label })
const figureOf = async (page: Page, label: string) => Number.parseFloat(await cell(page, label).textContent() ?? '')

test('a member\'s tile leads to her readings, where counts, statistics and the abnormal list agree', async ({ app, page }) => {
  await app.open('/pages/health/index', FATHER)
  const hers = page.waitForResponse(response => response.url().endsWith('/customer/index') && response.request().postDataJSON().id === MOTHER)
  await page.getByRole('tab', { name: '老伴' }).click()
  const { hr } = (await (await hers).json()).data.hrData
  await page.getByRole('button', { name: new RegExp(`^心率\\D*${hr}\\s*次/分.*\\d\\d:\\d\\d$`) }).click()
  await expect(page.getByRole('tab', { name: '心率', selected: true })).toBeVisible()
  await expect(page.locator('.latest-value')).toHaveText(/^\d+$/)

  // Last week is complete, at whatever hour this runs.
  const lastWeek = getWeekOptions(new Date(), 2)[1]
  await page.getByRole('tab', { name: '周', exact: true }).click()
  await page.locator('.period-line').click()
  await turnTo(page.getByRole('dialog', { name: '选择周' }), lastWeek.text)
  const answer = page.waitForResponse(response => response.url().endsWith('/watchHr/findNowNew') && response.request().postDataJSON().date === lastWeek.value[0])
  await page.getByText('确定', { exact: true }).click()
  expect((await answer).request().postDataJSON()).toEqual({ id: MOTHER, type: 2, date: lastWeek.value[0], endDate: lastWeek.value[1] })
  const report: PeriodReport = (await (await answer).json()).data
  const rates = report.model!.map(reading => Number(reading.hrData))
  const fast = rates.filter(rate => rate > 100)
  const slow = rates.filter(rate => rate < 50)

  const shown = () => Promise.all(['正常', '心动过速', '心动过缓', '最高心率', '最低心率'].map(label => figureOf(page, label)))
  await expect.poll(shown).toEqual([rates.length - fast.length - slow.length, fast.length, slow.length, Math.max(...fast), Math.min(...rates)])
  await expect(page.locator('canvas')).toBeVisible()

  await cell(page, '心动过速').getByText('查看异常').click()
  await expect(page.getByText(`（共${fast.length}次）`)).toBeVisible()
  await expect(page.locator('.row > :nth-child(2)')).toHaveText(fast.slice(0, 50).map(String))

  await page.goBack()
  await expect(page.locator('.period-line')).toHaveText(lastWeek.text)
  await page.getByRole('tab', { name: '血氧' }).click()
  await expect(page.getByText('当前血氧')).toBeVisible()
  await expect(page.getByRole('tab', { name: '日', exact: true, selected: true })).toBeVisible()
})

for (const tabType of ['dbp', 'bloodFat']) {
  test(`the period chooser of ${tabType} stays in its place while a period loads and when it has no readings`, async ({ app, page }) => {
    // A place on the page, not on the screen: Chromium would hide a shift by scrolling, which iOS does not.
    const place = () => page.locator('.period-line').evaluate(line => Math.round(line.getBoundingClientRect().top + window.scrollY))
    giveReadingsNow(FATHER)
    await app.open(`/package-health/pages/health-monitor/index?tabType=${tabType}`, FATHER)
    await page.getByRole('tab', { name: '年', exact: true }).click()
    await expect(cell(page, '正常').first().locator('.chip')).toBeVisible()
    const before = await place()

    const asked = new Promise<Route>(resolve => page.route(/findNowNew|bloodfat\/trend/, resolve))
    await page.getByRole('tab', { name: '月', exact: true }).click()
    await expect(cell(page, '正常').first()).toContainText('--')
    expect(await place()).toBe(before)

    await (await asked).fulfill({ json: { code: 0, data: { value: { highAvg: 128.4, lowAvg: 100.2 } } } })
    await expect(page.getByText('暂无数据').first()).toBeVisible()
    expect(await place()).toBe(before)
  })
}

test('a page opens with its tab in view, however far behind it is', async ({ app, page }) => {
  for (const route of ['/package-health/pages/health-monitor/index?tabType=bloodFat', '/health/pages/healthClockIn/healthClockIn?index=22']) {
    await app.open(route, FATHER)
    await app.settled()
    await expect(page.locator('.tab-strip').first().getByRole('tab', { selected: true })).toBeInViewport({ ratio: 1 })
  }
})
