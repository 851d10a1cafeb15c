import type { Page } from '@playwright/test'
import { FATHER, MOTHER, personById } from '~demo/server/data/people'
import { readingsOfDay } from '~demo/server/data/readings'
import { clockText, DAY } from '~demo/server/data/readings/calendar'
import { expect, test } from '../app'
import { turnTo } from '../wheels'

const MONITOR = '/package-health/pages/health-monitor/index'

const dateOf = (time: number) => clockText(time).slice(0, 10).split('-').map(Number)

async function pick(page: Page, title: string, ...entries: string[]) {
  await page.locator('.period-line').click()
  const sheet = page.getByRole('dialog', { name: title })
  for (const entry of entries)
    await turnTo(sheet, entry)
  await sheet.getByText('确定').click()
  await expect(sheet).toBeHidden()
}

test('he looks up his wife\'s HRV of yesterday, then of a day without readings, and reads what HRV is', async ({ app, page }) => {
  const yesterday = Date.now() - DAY
  const [year, month, day] = dateOf(yesterday)
  const highest = Math.max(...readingsOfDay(personById(MOTHER), 'hrv', yesterday).map(({ value }) => value))

  await app.open(`${MONITOR}?tabType=hrv&userId=${MOTHER}`, FATHER)
  await pick(page, '选择日期', `${year}年`, `${month}月`, `${day}日`)
  await expect(page.locator('.period-line')).toContainText(`${year}年${month}月${day}日`)
  await expect(page.locator('.metric-cell', { hasText: '最高HRV' })).toContainText(`${highest}ms`)
  await expect(page.locator('canvas')).toHaveCount(2)

  await pick(page, '选择日期', `${year - 2}年`)
  await expect(page.getByText('暂无数据')).toBeVisible()
  await expect(page.locator('.metric-cell', { hasText: '最高HRV' })).toContainText('--')
  await expect(page.getByText('散点图')).toHaveCount(0)

  await page.getByText('关于HRV').click()
  await expect(page.getByText('2. 影响HRV因素')).toBeVisible()
})

test('stress by the week, month and year, also when one of them first fails to load', async ({ app, page }) => {
  const [year] = dateOf(Date.now())
  const kind = (name: string) => page.getByRole('tab', { name, exact: true })
  await app.open(`${MONITOR}?tabType=pressure`, FATHER)

  await kind('周').click()
  await page.locator('.period-line').click()
  const lastWeek = (await page.locator('uni-picker-view-column .truncate').nth(1).textContent())!.trim()
  await page.getByText('取消').click()
  await pick(page, '选择周', lastWeek)
  await expect(page.locator('.period-line')).toHaveText(lastWeek)
  await expect(page.locator('.period-figure', { hasText: '较上周' })).toContainText(/\d\.\d|持平/)

  app.allow(/no answer: .*pressure-met/)
  await page.route('**/pressure-met/query*', route => route.abort(), { times: 1 })
  await kind('月').click()
  await expect(page.getByText('加载失败')).toBeVisible()
  await expect(page.locator('.metric-cell', { hasText: '最高压力值' })).toContainText('--')
  await page.getByText('重新加载').click()
  await expect(page.getByText('较上月')).toBeVisible()

  await kind('年').click()
  await expect(page.getByText('较去年')).toBeVisible()
  await pick(page, '选择年份', `${year - 2}年`)
  await expect(page.getByText('暂无数据', { exact: true })).toBeVisible()
})

test('a whole night of heartbeats is drawn, and so is the only reading of a day', async ({ app, page }) => {
  const curveData = Array.from({ length: 144 }, (_, step) => ({ time: `${String(Math.floor(step / 6)).padStart(2, '0')}:${step % 6}0`, averageValue: step === 60 ? 42 : null }))
  const scatterData = Array.from({ length: 25_000 }, (_, beat) => ({ dataX: 800 + beat % 300, dataY: 700 + beat % 401, color: '#ED1C24' }))
  await page.route('**/hrv/daily-data*', route => route.fulfill({ json: { code: 0, data: { curveData, scatterData } } }))
  await app.open(`${MONITOR}?tabType=hrv`, FATHER)

  const dotsOf = (chart: number, wanted: number[]) => page.locator('canvas').nth(chart).evaluate((canvas: HTMLCanvasElement, wanted) => {
    const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height)
    return Array.from({ length: data.length / 4 }, (_, dot) => dot * 4).filter(start => wanted.every((tone, part) => Math.abs(data[start + part] - tone) < 8)).length
  }, wanted)
  await page.locator('canvas').first().waitFor()
  await expect.poll(() => dotsOf(0, [0x25, 0xC8, 0xD0])).toBeGreaterThan(10)
  await expect.poll(() => dotsOf(1, [0xED, 0x1C, 0x24])).toBeGreaterThan(100)
})
