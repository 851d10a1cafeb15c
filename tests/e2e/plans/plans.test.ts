import type { Page } from '@playwright/test'
import { PlanType } from '@/domain/plans/plans'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { planChanges, sleepEvaluations } from '~demo/server/plans/plans'
import { expect, test, testOnWednesday } from '../app'

const HEALTH_TAB = '/pages/health/index'

const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).click()
const turnToPlan = (page: Page, number: number) => page.getByRole('button', { name: `第${number}个计划` }).click()

test('a cancelled sleep evaluation is forgotten, a confirmed one saved', async ({ app, page }) => {
  const sheet = page.getByRole('dialog', { name: '睡眠自我评价' })
  await app.open(HEALTH_TAB, FATHER)
  await turnToPlan(page, 3)
  await tap(page, '睡眠自我评价')
  await tap(page, '非常差')
  await tap(page, '取消')
  await expect(sheet).toHaveCount(0)
  expect(sleepEvaluations).toEqual([])

  await tap(page, '睡眠自我评价')
  await expect(sheet.getByRole('radio', { checked: true })).toHaveText('😊满意')
  await tap(page, '一般般')
  await sheet.locator('textarea').fill(' 夜里醒了两次 ')
  await expect(sheet).toContainText('8/100')
  await tap(page, '确定')
  await expect(page.getByText('已完成睡眠自我评价')).toBeVisible()
  expect(sleepEvaluations).toMatchObject([{ score: 3, description: '夜里醒了两次' }])
})

test('the notice of a bound glucometer covers the screen, not only its slide', async ({ app, page }) => {
  await app.open(HEALTH_TAB, MOTHER)
  await turnToPlan(page, 2)
  await tap(page, '测量上传')
  await expect(page.getByRole('dialog')).toContainText('G2604110386')
  expect(await page.locator('.full-screen-mask').boundingBox()).toMatchObject({ x: 0, y: 0, ...page.viewportSize() })
  // A tap right after the opening still counts as a double tap on the button.
  await expect(async () => {
    await page.mouse.click(20, 20)
    await expect(page.getByRole('dialog')).toHaveCount(0, { timeout: 1000 })
  }).toPass()
})

test('the glucose ring is drawn although its plan came while the tab was covered', async ({ app, page }) => {
  planChanges.push({ proType: PlanType.Glucose, bloodSugarPlanVo: { dataValue: 5.6 } })
  await page.clock.install()
  await app.open('/pages/home/index', FATHER)
  let answer!: () => void
  const covered = new Promise<void>(resolve => answer = resolve)
  await page.route('**/findDefaultPlanList*', route => covered.then(() => route.continue()))
  await page.evaluate(route => location.hash = route, HEALTH_TAB)
  await tap(page, '查看详情')
  await expect(page).toHaveURL(/health-monitor/)
  const cardsLoaded = page.waitForResponse(/PlanSlides.*\.js/)
  answer()
  await (await cardsLoaded).finished()
  // Until the hidden ring has given up looking for its size.
  await page.clock.runFor(10_000)

  await page.goBack()
  const ring = page.locator('#plan-swiper-cell-1 canvas')
  await expect.poll(() => ring.evaluate((canvas: HTMLCanvasElement) => canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height).data.some(Boolean))).toBe(true)
})

test('a finished diet plan explains its statistics', async ({ app, page }) => {
  planChanges.push({ proType: PlanType.Diet, status: 2 })
  await app.open(HEALTH_TAB, FATHER)
  await turnToPlan(page, 4)
  await tap(page, '最高打卡率')
  await expect(page.getByRole('dialog')).toContainText('代表你打卡状态最好的一天')
})

testOnWednesday('a meal of today\'s tasks is clocked in from its plan, and the card has counted it', async ({ app, page }) => {
  test.slow()
  const dinner = page.getByRole('group', { name: '吃好三餐' }).locator('uni-view', { hasText: /^晚餐\/18:00(已)?打卡$/ }).getByRole('button')
  const dietCard = page.locator('#plan-swiper-cell-3')
  await app.open(HEALTH_TAB, FATHER)
  await turnToPlan(page, 4)
  await expect(dietCard).toContainText('2/4项')
  await dietCard.getByRole('button', { name: '第16天' }).click()
  await expect(page.getByRole('button', { name: '周三 06.17', pressed: true })).toBeInViewport()
  await expect(dinner).toHaveText('打卡')
  // What is clocked in is filed under today.
  await page.getByRole('button', { name: '周二 06.16' }).click()
  await expect(page.getByRole('group', { name: '吃好三餐' })).toContainText('晚餐/18:00')
  await expect(page.getByRole('button', { name: /^(已)?打卡$/ })).toHaveCount(0)
  await page.getByRole('button', { name: '周三 06.17' }).click()

  await dinner.click()
  await page.getByRole('button', { name: '晚餐 未记录' }).click()
  await page.getByRole('button', { name: '添加米饭' }).click()
  await tap(page, '确定')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await tap(page, '打卡')
  await tap(page, '满意')
  await tap(page, '打卡')
  await tap(page, '查看健康数据')
  await page.goBack()
  await expect(dinner).toHaveText('已打卡')
  await page.goBack()
  await expect(dietCard).toContainText('3/4项')
})

testOnWednesday('a plan is started today with a reminder, and its calendar leads to another day', async ({ app, page }) => {
  test.slow()
  await app.open('/program/pages/weightManagementProgramDetails/weightManagementProgramDetails?planId=1001005', FATHER)
  await tap(page, '开启计划')
  await tap(page, '我已知晓并开启计划')
  await page.getByRole('dialog').getByText('再考虑一下').click()
  await tap(page, '请阅读并确认')
  await tap(page, '我已知晓并开启计划')
  await page.evaluate('demo.setCalendarHost("android")')
  await page.getByRole('dialog', { name: '开始方案时间' }).getByText('确定').click()
  await app.expectToast('已添加日历提醒')
  await expect(page.getByRole('button', { name: '周三 06.17', pressed: true })).toBeVisible()
  expect(await page.evaluate('demo.calendarEvents()')).toMatchObject([{ title: '秋季巩固计划', startTime: Date.parse('2026-06-17T08:00+08:00'), alarmOffset: 3600 }])

  await page.getByRole('button', { name: '日历' }).click()
  // Before the plan's first day: nothing happens.
  await page.getByRole('button', { name: '16日 初二' }).click({ force: true })
  await page.getByRole('group', { name: '2026年7月' }).getByRole('button', { name: /^10日/ }).click()
  await expect(page.getByRole('button', { name: '周五 07.10', pressed: true })).toBeInViewport()
})

testOnWednesday('the appointments\' calendar opens the bookable days', async ({ app, page }) => {
  await app.open('/demo/pages/kit/index', FATHER)
  await page.getByRole('button', { name: '日历' }).click()
  const june = page.getByRole('group', { name: '2026年6月' })
  await expect(june.getByRole('button', { name: '17日 今天', pressed: true })).toBeVisible()
  await expect(june.getByRole('button', { name: /^21日/ })).toBeDisabled()
  await june.getByRole('button', { name: /^22日/ }).click()
  await expect(page.getByRole('button', { name: '周一 06.22', pressed: true })).toBeInViewport()
})
