/*
 * Checks that choices and readings carry through to the health report. One test sorts the cards in
 * the editor and finds their order again on the health tab and in the report. The other puts a
 * reading straight into the demo back end and follows it from the month's count to the list of
 * abnormal readings.
 */
import type { Page } from '@playwright/test'
import dayjs from 'dayjs'
import { RecordSource } from '@/domain/records/records'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { getPeriodBefore } from '@/utils/DateUtils'
import { FATHER, personById } from '~demo/server/data/people'
import { addRecord } from '~demo/server/records/records'
import { expect, test } from '../app'
import { turnTo } from '../wheels'

/**
 * Groups on pages that stay hidden in the document are left out, so a name finds just the one on
 * screen.
 */
const group = (page: Page, name: string) => page.getByRole('group', { name }).filter({ visible: true })

async function dragCard(page: Page, from: string, to: string) {
  // Both boxes are measured before the card is grabbed, since cards may shift during the drag.
  const [start, end] = await Promise.all([from, to].map(name => group(page, '已添加卡片').locator('.sortable-card', { hasText: name }).boundingBox()))
  await page.mouse.move(start!.x + 20, start!.y + 80)
  await page.mouse.down()
  // It follows the mouse once the long press is over.
  await expect(group(page, '已添加卡片').locator('.sortable-card[style*=scale]')).toHaveText(from)
  await page.mouse.move(end!.x + 20, end!.y + 80, { steps: 5 })
  await page.mouse.up()
}

test('the cards chosen and sorted in the editor stand on the health tab, and the report tells of their metrics', async ({ app, page }) => {
  const tiles = group(page, '健康打卡')
  await app.open('/pages/health/index', FATHER)
  await expect(tiles).toHaveText(/血压.*血糖.*体重.*尿酸/)

  await page.getByText('编辑卡片').click()
  await dragCard(page, '血压', '血糖')
  // Weight is removed and then added again, which puts it at the end. That is the order expected
  // below.
  for (const sign of ['移除体重', '移除尿酸', '添加体重'])
    await page.getByRole('button', { name: sign }).click()
  await page.getByText('确定', { exact: true }).click()
  await app.expectToast('设置成功')
  await expect(tiles).toHaveText(/血糖.*血压.*血脂.*足部护理.*体重/)
  await expect(tiles).not.toContainText('尿酸')

  await page.getByText('查看健康报告').click()
  await expect(group(page, '健康状态')).toHaveText(/平均血糖.*平均血压.*平均总胆固醇.*平均体重/)
  await expect(group(page, '统计分析')).not.toContainText('尿酸')
})

test('the report of the current month counts a reading just entered, and leads to the abnormal ones that it counted', async ({ app, page }) => {
  const entered = { createdAt: Date.now(), time: Date.now(), source: RecordSource.Own }
  addRecord(personById(FATHER), { ...entered, metric: 'bloodPressure', value: { systolic: 191, diastolic: 117 } })
  await app.open(`/health/pages/healthReport/healthReport?userId=${FATHER}&bean=[{"type":2}]`, FATHER)

  await page.getByRole('tab', { name: '月报' }).click()
  // The report opens on the previous month. In January that lies in another year, so both the year
  // and the month wheel are turned.
  await page.getByText(getPeriodBefore(entered.time, 1, PeriodType.Month), { exact: true }).click()
  await turnTo(page.getByRole('dialog'), dayjs(entered.time).format('YYYY年'))
  await turnTo(page.getByRole('dialog'), dayjs(entered.time).format('M月'))
  await page.getByText('确定', { exact: true }).click()
  // The digit right after the grade demands a count that doesn't start with 0.
  await expect(group(page, '血压')).toContainText(/三级高血压[1-9]/)

  await group(page, '血压').getByText('查看异常').click()
  await page.getByText('三级高血压').last().click()
  await expect(page.getByText('191/117')).toBeVisible()
})
