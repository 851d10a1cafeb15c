import type { Page } from '@playwright/test'
import dayjs from 'dayjs'
import { RecordSource } from '@/domain/records/records'
import { FATHER, MOTHER, personById } from '~demo/server/data/people'
import { recordsOf } from '~demo/server/records/records'
import { glucoseStandardOf } from '~demo/server/vitals/standards'
import { expect, test } from '../app'
import { giveReadingsNow } from '../vitals/readings'
import { turnTo } from '../wheels'

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true })

test('a figure of the plan card opens the glucose, whose month, lists and comparison agree', async ({ app, page }) => {
  giveReadingsNow(FATHER)
  const father = personById(FATHER)
  const { min, max } = glucoseStandardOf(father)
  const month = dayjs(recordsOf(father, 'glucose').filter(({ value }) => value < min).at(-1)!.time)
  const values = recordsOf(father, 'glucose', +month.startOf('month'), +month.endOf('month')).map(({ value }) => value)
  async function pickMonth() {
    const sheet = page.getByRole('dialog')
    await turnTo(sheet, month.format('YYYY年'))
    await turnTo(sheet, month.format('M月'))
    await sheet.getByText('确定').tap()
  }

  await app.open('/pages/health/index', FATHER)
  await page.getByRole('button', { name: '第2个计划' }).click()
  await page.getByText('最高血糖').click()
  await expect(page).toHaveTitle('血糖管理')
  await expect(page.getByText(`${min}-${max}mmol/L`)).toBeVisible()
  await expect(tab(page, '动态血糖')).toBeHidden()

  await tab(page, '月').tap()
  await page.locator('.period-line').tap()
  await pickMonth()
  await expect(page.getByText(`测量次数：${values.length}次`)).toBeVisible()
  await expect(page.getByRole('group', { name: '月最高血糖' })).toContainText(`${Math.max(...values)}mmol/L`)

  for (const [title, count] of [['血糖偏低', values.filter(value => value < min).length], ['血糖偏高', values.filter(value => value > max).length]] as const) {
    await page.getByRole('button', { name: new RegExp(`${title}\\s*${count}次`) }).tap()
    await expect(page).toHaveTitle(title)
    await expect(page.getByText(`（共${count}次）`)).toBeVisible()
    await page.goBack()
  }

  await page.getByText('血糖数据对比').tap()
  await page.getByRole('button', { name: '选择日期' }).tap()
  await pickMonth()
  await expect(page.locator('.row', { hasText: '累计次数' }).locator('uni-text').nth(1)).toHaveText(String(values.length))
  await expect(page.getByRole('button', { name: '对比日期' })).toContainText(month.subtract(1, 'month').format('YYYY-MM'))
  await expect(page.locator('canvas')).toBeVisible()
})

test('the wearer of a continuous monitor has both kinds of reading', async ({ app, page }) => {
  await app.open(`/program/pages/bloodSugarPlanManage/bloodSugarPlanManagePage?dataType=1&userId=${MOTHER}`, MOTHER)
  await expect(tab(page, '动态血糖')).toHaveAttribute('aria-selected', 'true')
  await expect(page.locator('canvas')).toHaveCount(2)

  await tab(page, '指尖血糖').tap()
  const fingertip = recordsOf(personById(MOTHER), 'glucose', +dayjs().startOf('day')).filter(({ source }) => source !== RecordSource.ContinuousMonitor)
  await expect(page.getByText(`测量次数：${fingertip.length}次`)).toBeVisible()

  await page.getByText('测量上传').tap()
  await expect(page.getByText('设备号：C2605280117')).toBeVisible()
})
