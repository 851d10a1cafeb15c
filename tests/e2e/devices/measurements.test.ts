import type { Values } from '~demo/server/data/readings/metrics'
import { MeterKind } from '@/domain/devices/meters'
import { FATHER, personById } from '~demo/server/data/people'
import { measurementsOf } from '~demo/server/devices/measurementRoutes'
import { timeText } from '~demo/server/records/recordAnswer'
import { expect, test } from '../app'

test('the father pages through his blood pressures and deletes two: card, history and record list agree', async ({ app, page }) => {
  test.slow()
  const measured = measurementsOf(personById(FATHER), MeterKind.BloodPressureMeter)
  const [first, second, third] = measured.map(({ time }) => `测量时间：${timeText(time)}`)
  const { systolic, diastolic } = measured[2].value as Values['bloodPressure']

  await app.open('/package-health-self/pages/device-list/index', FATHER)
  await page.getByText('血压计', { exact: true }).first().click()
  await page.getByRole('tab', { name: '数据趋势' }).click()
  const details = page.getByRole('group', { name: '数据详情' })
  await expect(details).toContainText(first)
  await details.getByText('查看更多').click()

  await page.getByRole('button', { name: '管理', exact: true }).click()
  const rows = page.getByRole('checkbox')
  await rows.filter({ hasText: first }).click()
  await rows.filter({ hasText: second }).click()
  await page.getByText('上拉加载更多').scrollIntoViewIfNeeded()
  await page.mouse.wheel(0, 300)
  await expect(rows).toHaveCount(20)
  await page.getByRole('button', { name: '删除' }).click()
  await page.getByRole('dialog').getByRole('button', { name: /确/ }).click()
  await app.expectToast('删除成功')
  await expect(rows.first()).toContainText(third)

  await page.goBack()
  await expect(page.getByRole('group', { name: '最新血压' })).toContainText(`${systolic}/${diastolic}`)
  await expect(details.getByRole('group').first()).toContainText(third)

  await app.open('/health/pages/dbpAndSugarDetailManagerList/dbpAndSugarDetailManagerList?type=2', FATHER)
  await expect(page.getByRole('group').filter({ hasText: '物联网上传' }).first()).toContainText(third)
})
