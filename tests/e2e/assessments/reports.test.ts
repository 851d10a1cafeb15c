/*
 * Checks two things that the father finds in the app: assessment reports, where confirming one
 * must change its row in the list, and the disease warnings of his wife, reached through the
 * health tab.
 */
import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

test('a confirmed assessment report is done in its list', async ({ app, page }) => {
  await app.open('/pages/home/index', FATHER)
  await page.getByText('评估报告').click()
  const report = page.getByRole('link').filter({ hasText: '老年综合健康评估' }).first()
  await expect(report).toContainText('待确认')

  await report.click()
  await expect(page.getByText('您的营养处于良好状态')).toBeAttached()
  // The same text may also stand in a hidden place, so only the visible one is clicked.
  await page.getByText('确认报告', { exact: true }).locator('visible=true').click()
  await expect(report).toContainText('已完成')
  await expect(report.getByText('确认报告')).toHaveCount(0)

  const deleted = page.getByRole('link').filter({ hasText: /删除/ })
  // A report marked as deleted offers no confirming, neither in its row nor, after opening, on its
  // own page.
  await expect(deleted.getByText('确认报告')).toHaveCount(0)
  await deleted.click()
  await expect(page.getByText('您的跌倒风险处于较低状态')).toBeAttached()
  await expect(page.getByText('确认报告', { exact: true }).locator('visible=true')).toHaveCount(0)
})

test('the health tab warns of the wife\'s risks too', async ({ app, page }) => {
  await app.open('/pages/health/index', FATHER)
  await page.getByText('老伴', { exact: true }).last().click()
  await page.getByRole('button', { name: '疾病预警' }).click()
  await page.getByRole('link', { name: '高血压' }).click()
  await expect(page.getByText('高血压风险是怎么算出来的')).toBeVisible()
})
