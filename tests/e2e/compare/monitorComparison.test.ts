import type { Page } from '@playwright/test'
import { getWeekRangesBefore } from '@/utils/DateUtils'
import { FATHER, MOTHER, personById } from '~demo/server/data/people'
import { readingsOfPeriod } from '~demo/server/vitals/monitorPeriods'
import { expect, test } from '../app'
import { turnTo } from '../wheels'

const row = (page: Page, title: string) => page.locator('.compare-row', { hasText: title })

function countOf(week: string) {
  const [date, endDate] = week.split('至')
  return readingsOfPeriod(personById(MOTHER), 'bloodPressure', { type: 2, date, endDate }).length
}

test('the monitor compares two weeks of a member, and keeps their table when the next periods fail to load', async ({ app, page }) => {
  await app.open(`/package-health/pages/health-monitor/index?tabType=dbp&userId=${MOTHER}`, FATHER)
  await page.getByText('查看数据对比').click()
  await expect(page.locator('uni-page-head')).toContainText('血压数据对比')

  const weeks = getWeekRangesBefore(Date.now(), 5)
  await page.getByRole('tab', { name: '周', exact: true }).click()
  await page.getByRole('button', { name: /^选择周/ }).click()
  await turnTo(page.getByRole('dialog', { name: '选择时间' }), weeks[2])
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('button', { name: /^对比周/ })).toContainText(weeks[3])

  const table = page.getByRole('group', { name: '对比结论' })
  await expect(table).toContainText(weeks[3].slice(0, 10))
  await expect(row(page, '累计次数')).toHaveText(new RegExp(`^累计次数${countOf(weeks[2])}\\d+累计次数${countOf(weeks[3])}$`))
  await expect(page.locator('canvas')).toHaveCount(2)

  app.allow(/findComparData|ERR_FAILED|加载失败/)
  await page.route(/findComparData/, route => route.abort(), { times: 1 })
  await page.getByRole('tab', { name: '月', exact: true }).click()
  await expect(page.getByText('加载失败，请稍后重试')).toBeVisible()
  await expect(table).toContainText('选择周')
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(table).toContainText('选择月')
})
