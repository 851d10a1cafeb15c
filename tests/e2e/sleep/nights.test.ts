import type { Page } from '@playwright/test'
import { DAUGHTER, FATHER, personById } from '~demo/server/data/people'
import { minutesAsleep, nightsOf } from '~demo/server/data/readings'
import { expect, test, testOnWednesday } from '../app'
import { turnTo } from '../wheels'

const MONITOR = '/package-health/pages/health-monitor/index'

async function pickDay(page: Page, day: number) {
  await page.locator('.period-line').click()
  const sheet = page.getByRole('dialog', { name: '选择日期' })
  await turnTo(sheet, `${day}日`)
  await sheet.getByText('确定').click()
  await expect(sheet).toBeHidden()
}

test('he looks at last night, touches a stage, and finds out how he has slept lately', async ({ app, page }) => {
  const asleep = minutesAsleep(nightsOf(personById(FATHER)).at(-1)!)
  const duration = [Math.floor(asleep / 60), asleep % 60]

  await app.open('/pages/health/index', FATHER)
  await page.getByRole('button', { name: new RegExp(`^睡眠\\s*${duration.join('\\s*小时\\s*')}\\s*分\\s*\\d{4}-`) }).click()
  await expect(page.getByRole('group', { name: '有效睡眠' })).toContainText(duration.join('小时'))

  const tooltip = page.getByRole('status')
  await page.getByLabel('睡眠分期图').click()
  await expect(tooltip).toContainText('分钟')
  await page.mouse.wheel(0, 300)
  await expect(tooltip).toHaveCount(0)

  await page.getByText('深睡时长').click()
  await expect(page.getByRole('dialog', { name: '深睡说明' })).toContainText('26岁以上，深睡比例参考值为【6%-20%】')
  await page.getByText('我知道了').click()
  await page.getByRole('tab', { name: '血氧分析' }).click()
  await expect(page.getByRole('group', { name: '最低血氧' })).toContainText('%')

  await page.getByText('查看详情').click()
  await expect(page.getByRole('group', { name: '异常次数' })).toContainText(/\d/)
  await page.goBack()
  await page.getByText('近期睡眠趋势变化').click()
  await expect(page.getByText(/^较上周/).first()).toBeVisible()
  await page.getByRole('tab', { name: '月' }).click()
  await expect(page.getByText(/^较上月/).first()).toBeVisible()
})

test('a day without a night is empty, and one that fails to load is not', async ({ app, page }) => {
  await app.open(`${MONITOR}?tabType=sleep`, FATHER)
  await expect(page.getByText('睡眠分析')).toBeVisible()
  await pickDay(page, 5)
  await expect(page.getByLabel('暂无睡眠分期')).toBeVisible()
  await expect(page.getByText('睡眠分析')).toHaveCount(0)

  app.allow(/no answer: .*dailySummary/)
  await page.route('**/dailySummary', route => route.abort(), { times: 1 })
  await pickDay(page, 13)
  await expect(page.getByText('加载失败')).toBeVisible()
  await expect(page.getByLabel('暂无睡眠分期')).toHaveCount(0)
  await page.getByText('重新加载').click()
  await expect(page.getByText('睡眠分析')).toBeVisible()
  await expect(page.getByText('快速眼动')).toHaveCount(0)
})

testOnWednesday('the pulse and the breath of a night, and what they mean', async ({ app, page }) => {
  await app.open(`${MONITOR}?tabType=osa`, FATHER)
  await expect(page.getByText('AHI＜5')).toHaveCount(2)
  await pickDay(page, 15)
  await expect(page.getByText('疑似重度')).toHaveCount(2)
  await page.getByText('睡眠呼吸暂停说明').click()
  await expect(page.getByText('疑似重度：AHI>30')).toBeVisible()
  await page.goBack()

  await page.getByRole('tab', { name: '脉搏波' }).click()
  await expect(page.locator('canvas')).toHaveCount(1)
  await page.getByText('脉搏波说明').click()
  await expect(page.getByText('1.2. 关于早搏')).toBeVisible()
})

test('his daughter, who has no watch, has no nights', async ({ app, page }) => {
  await app.open(`/package-health-self/pages/sleepMonitor/sleepMonitor?userId=${DAUGHTER}`, DAUGHTER)
  await expect(page.getByText('暂无数据')).toBeVisible()
  await page.getByText('近期睡眠趋势变化').click()
  await expect(page.getByText('暂无数据').first()).toBeVisible()
  await expect(page.getByText('有效睡眠时长')).toBeVisible()
})
