/*
 * Checks the 24-hour and month reports: jumps between sections, reading without a network,
 * changing the month, and opening a shared address. Faults are brought about in two ways:
 * `page.route` delays or aborts chosen requests, while `site.loses` cuts connections at the
 * server. Either is set only after the first load, so that it strikes the later requests.
 */
import type { Page } from '@playwright/test'
import { DAUGHTER, FATHER, UNCLE } from '~demo/server/data/cast'
import { shiftClock } from '../../clock'
import { expect, test, testOnWednesday } from '../app'

const REPORTS = '/package-health-self/pages/report'
/**
 * `exact` matters here: `睡眠` would otherwise also match the button `查看睡眠建议`.
 */
const chip = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

/** In px: how far a section's title bar stands below the rows of tabs. */
async function gapUnderTabs(page: Page, title: string) {
  const [strip, section] = await Promise.all([page.locator('.report-strip').boundingBox(), page.getByRole('group', { name: title, exact: true }).boundingBox()])
  // A strip at 40 with a height of 44 and a title at 96 give 96 - 40 - 44 = 12. A title that has
  // slid under the strip gives a negative number.
  return Math.round(section!.y - strip!.y - strip!.height)
}

test('the health tab\'s card opens the 24-hour report, whose marks lead to their sections while the cards above still grow', async ({ app, page }) => {
  await app.open('/pages/health/index', FATHER)
  await page.route(/motionAnalysis|physiologicalMetrics/, async (route) => {
    // The page has long come to rest after the jump.
    await new Promise(resolve => setTimeout(resolve, 5000))
    await route.continue()
  })
  const card = page.getByRole('group', { name: '设备与健康状态' })
  // Read before the click leaves this page, to be compared with the stars at the head of the
  // report.
  const stars = await card.getByRole('img', { name: /颗?星/ }).getAttribute('aria-label')
  await card.getByRole('img', { name: /星/ }).click()
  await expect(page.getByText('近24小时报告')).toBeVisible()
  await expect(page.getByRole('button', { name: '综合评估说明' }).getByRole('img')).toHaveAttribute('aria-label', stars!)

  await page.getByRole('group', { name: '各项评估' }).getByRole('button').last().click()
  await expect(chip(page, '生理指标')).toHaveAttribute('aria-current', 'true')
  // The poll below ends at the first value under 20, which the page may show before the delayed
  // cards arrive. Hence the wait comes first.
  await app.settled()
  await expect.poll(() => gapUnderTabs(page, '生理指标')).toBeLessThan(20)

  await chip(page, '器官分析').click()
  await expect.poll(() => gapUnderTabs(page, '器官功能分析')).toBe(12)
  await page.getByRole('button', { name: '查看睡眠建议' }).click()
  await expect(chip(page, '睡眠')).toHaveAttribute('aria-current', 'true')
  await expect.poll(() => gapUnderTabs(page, '睡眠建议')).toBeLessThan(20)
})

test('without a network, the 24-hour report and its opened cards are still there when the reader comes back the next day', async ({ app, page, site }) => {
  app.allow(/no answer/)
  await app.open(`${REPORTS}/24-hours-new?userId=${FATHER}`, FATHER)
  const openedCard = page.getByRole('group', { name: '生理指标' }).getByRole('button', { expanded: true })
  await page.getByRole('button', { name: '心率' }).click()
  await expect(openedCard).toBeVisible()

  // The first round goes back with a network, the second without. `loses` is set only after the
  // other page has opened and before the return, so the loss strikes the way back. Each round
  // moves the browser's clock by a day.
  for (const hasNetwork of [true, false]) {
    await page.getByText('点击查看').click()
    await expect(page).toHaveURL(/dataSoure/)
    await page.evaluate(shiftClock, 24 * 60 * 60 * 1000)
    site.loses = () => !hasNetwork
    await page.goBack()
    await app.settled()
    await expect(openedCard).toBeVisible()
  }
})

testOnWednesday('another month replaces every section, and a failed one shows nothing of the former', async ({ app, page }) => {
  await app.open(`${REPORTS}/month-new?userId=${FATHER}`, FATHER)
  await expect(page.getByText('2026年05月')).toBeVisible()
  await expect(page.getByText('综合评估')).toBeVisible()

  app.allow(/healthAssessment|ERR_FAILED|加载失败/)
  // Only the next assessment request fails, so `重新加载` can succeed afterwards.
  await page.route(/healthAssessment/, route => route.abort(), { times: 1 })
  await page.getByText('2026年05月').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('加载失败，请稍后重试')).toBeVisible()
  // Old figures left standing beside the error would belong to another period, so the section must
  // be gone and not merely covered.
  await expect(page.getByText('综合评估')).toHaveCount(0)
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByText('综合评估')).toBeVisible()
})

test('a shared report shows its period without ways to change or share it, and leads home', async ({ app, page }) => {
  const shared = `${REPORTS}/month-new?userId=${FATHER}&isShare=true&invitePhone=13800000001&inviteType=1&reportTime=2026-04`
  await app.open(shared, DAUGHTER)
  await expect(page.getByText('2026年04月')).toBeVisible()
  await expect(page.getByText('生理指标').first()).toBeVisible()
  // A count of 0 would also hold on an empty page. It says something only because the month and a
  // section were seen first.
  await expect(page.locator('.period-line, button:has-text("分享")')).toHaveCount(0)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/pages\/home\/index/)

  app.allow(/healthAssessment|加载失败/)
  // The same address fails for another account, so what it shows depends on who opens it.
  await app.open(shared, UNCLE)
  await expect(page.getByText('加载失败，请稍后重试')).toBeVisible()
})
