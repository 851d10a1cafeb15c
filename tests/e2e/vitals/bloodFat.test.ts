import { FATHER } from '~demo/server/data/people'
import { keepUploaded } from '~demo/server/data/readings/uploaded'
import { expect, test } from '../app'

/** More than one page of the list, all of this moment, so that the year has them even on New Year's Day. */
function giveHighTriglycerides() {
  const value = { tc: 4.5, tg: 2.6, hdl: 1.3, ldl: 2.6 }
  keepUploaded({ personId: FATHER, deviceId: 'test', dataType: 'test' }, Array.from({ length: 60 }, (_, index) => ({ type: 'bloodFat', time: Date.now() - index, value })))
}

test('the blood-fat tile leads to four charts, and a count to its abnormal readings', async ({ app, page }) => {
  giveHighTriglycerides()
  await app.open('/pages/health/index', FATHER)
  await page.getByRole('tab', { name: '智算推演' }).click()
  await page.getByRole('button', { name: /^血脂.*\d\d:\d\d$/ }).click()
  await expect(page.locator('.blood-fat-circle').first()).toHaveText(/^\d.*总胆固醇/)

  const charts = page.locator('.blood-fat-chart')
  await expect(charts.first()).toContainText('正常范围：2.8-5.2mmol/L')
  await charts.nth(1).getByRole('radio', { name: '柱状图' }).click()
  const yearAnswered = page.waitForResponse(answer => answer.url().endsWith('/trend') && answer.request().postDataJSON().type === 4)
  await page.getByRole('tab', { name: '年', exact: true }).click()
  const { abnormalCount } = (await (await yearAnswered).json()).data.tg
  await expect(charts.getByRole('radio', { name: '折线图', checked: true })).toHaveCount(3)

  expect(abnormalCount).toBeGreaterThan(50)
  const high = page.locator('.blood-fat-counts', { hasText: '甘油三酯' }).locator('.metric-cell', { hasText: '偏高' })
  await expect(high).toContainText(`${abnormalCount}次`)
  await high.click()
  await expect(page.getByText(`（共${abnormalCount}次）`)).toBeVisible()
  const rows = page.locator('.card', { hasText: '序号' }).locator('.row')
  await expect(rows).toHaveCount(50)
  await rows.last().scrollIntoViewIfNeeded()
  await expect(rows).toHaveCount(Math.min(100, abnormalCount))
})
