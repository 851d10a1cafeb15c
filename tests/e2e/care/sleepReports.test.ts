import { currentSleepWeek } from '@/domain/care/sleepWeek'
import { bedStaysOn } from '~demo/server/care/bedStays'
import { VITAL_SIGN_MONITOR } from '~demo/server/care/sensors'
import { FATHER, personById } from '~demo/server/data/people'
import { dayOf } from '~demo/server/data/readings/calendar'
import { expect, test } from '../app'

test('the father steps through the day, the week and the month of his bed monitor', async ({ app, page }) => {
  test.slow()
  await app.open(`/subpage/pages/smartElderlySleepEquipment/smartElderlySleepEquipment?id=${VITAL_SIGN_MONITOR}`, FATHER)
  const stays = (day: number) => bedStaysOn(personById(FATHER), day)
  const [night] = stays(dayOf(Date.now()))
  await expect(page.getByText('睡眠得分').locator('..')).toContainText(`${night?.evaluation ?? '--'}`)
  if (night) {
    // He lies awake before he falls asleep: the second row, at the left edge.
    const chart = page.getByRole('img', { name: '睡眠分期图' })
    await chart.tap({ position: { x: 2, y: (await chart.boundingBox())!.height * 3 / 8 } })
    await expect(page.getByRole('status')).toContainText('睡眠状态：清醒')
  }

  await page.getByRole('tab', { name: '周报' }).click()
  await page.getByRole('button', { name: '上一周' }).click()
  const monday = dayOf(Date.parse(currentSleepWeek().date)) - 7
  const asleep = [0, 1, 2, 3, 4, 5, 6].flatMap(day => stays(monday + day)).reduce((sum, stay) => sum + stay.deepTime + stay.lightTime, 0)
  await expect(page.getByRole('group', { name: '周报告分析' })).toContainText(`本周总睡眠时间${(asleep / 3600).toFixed(1)}h`)

  await page.getByRole('tab', { name: '月报' }).click()
  await expect(page.getByRole('button', { name: '下一月' })).toBeDisabled()
  await page.getByRole('button', { name: '上一月' }).click()
  await app.settled()
  await expect(page.getByRole('group', { name: '睡眠质量' })).toContainText(/[1-9]\d*良好/)
  await expect(page.getByRole('group', { name: '心率K线图' }).locator('canvas').first()).toBeVisible()

  await page.getByRole('tab', { name: '日报' }).click()
  await expect(page.getByText(night ? '第1段睡眠' : '第--段睡眠').first()).toBeVisible()
})
