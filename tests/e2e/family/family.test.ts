import type { Page } from '@playwright/test'
import dayjs from 'dayjs'
import { DAUGHTER, FATHER, MOTHER, UNCLE } from '~demo/server/data/people'
import { keepUploaded } from '~demo/server/data/readings/uploaded'
import { expect, test } from '../app'
import { turnTo } from '../wheels'

const FAMILY = '/setting/pages/myFamilyRecord/myFamilyRecord'
const HEALTH_TAB = '/pages/health/index'

const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).click()

/** A reading of this moment, which stays the newest however long the test takes. */
function giveHeartRate(personId: number, value: number) {
  const time = Date.now()
  keepUploaded({ personId, deviceId: 'test', dataType: 'test' }, [{ type: 'heartRate', time, value }])
  return `${value}次/分${dayjs(time).format('YYYY-MM-DD HH:mm')}`
}

test('one person applies by phone number, the other accepts, and each sees the other', async ({ app, page }) => {
  const [hers, his] = [giveHeartRate(DAUGHTER, 71), giveHeartRate(UNCLE, 83)]
  const heartRate = page.getByRole('button', { name: /^心率/ }).first()
  await app.open(HEALTH_TAB, DAUGHTER)
  await page.getByRole('button', { name: '添加家人' }).click()
  await page.getByLabel('称呼').fill('二叔')
  await tap(page, '请选择关系')
  await turnTo(page.getByRole('dialog', { name: '请选择关系' }), '亲属')
  await tap(page, '确定')
  await page.getByLabel('手机号').fill('13800000004')
  await tap(page, '保存')
  await expect(page.getByRole('tab', { name: '妈妈' })).toBeVisible()
  await expect(page.getByRole('tab', { name: '二叔' })).toHaveCount(0)

  // His brother's application is waiting too.
  await app.open(FAMILY, UNCLE)
  await expect(page.locator('.bottom-bar')).toContainText('申请记录2')
  await page.locator('uni-button', { hasText: '申请记录' }).click()
  const application = page.locator('.row', { hasText: '陈晓雯' })
  await application.getByText('同意').click()
  await expect(application).toContainText('已同意')
  await page.goBack()
  await expect(page.locator('.card', { hasText: '陈晓雯' })).toBeVisible()
  await expect(page.locator('.bottom-bar')).toContainText('申请记录1')

  await app.open(HEALTH_TAB, UNCLE)
  await page.getByRole('tab', { name: '陈晓雯' }).click()
  await expect(heartRate).toContainText(hers)

  await app.open(FAMILY, DAUGHTER)
  await page.locator('uni-button', { hasText: '申请记录' }).click()
  await expect(page.locator('.row', { hasText: '陈建华' })).toContainText('对方已同意')
  await page.goBack()
  await tap(page, '二叔')
  await expect(page.locator('.row', { hasText: '关系' })).toContainText('亲属')
  await tap(page, '家人信息')
  await expect(page.locator('.row', { hasText: '身高' })).toContainText('169cm')

  await app.open(HEALTH_TAB, DAUGHTER)
  await page.getByRole('tab', { name: '二叔' }).click()
  await expect(heartRate).toContainText(his)
})

test('the pages opened from a member\'s tab name her, and his own name nobody', async ({ app, page }) => {
  await app.open(HEALTH_TAB, FATHER)
  // The tile of a clock-in has a day, but no time.
  const heartRate = page.getByRole('button', { name: /^心率/ }).filter({ hasText: /\d:\d\d$/ })
  await heartRate.click()
  await expect(page.getByText('当前心率')).toBeVisible()
  await expect(page).toHaveTitle('健康监测')
  await page.goBack()

  await page.getByRole('tab', { name: '老伴' }).click()
  await heartRate.click()
  await expect(page).toHaveTitle('健康监测 · 老伴')
  // This page words its title itself.
  await tap(page, '查看数据对比')
  await expect(page).toHaveTitle('心率数据对比 · 老伴')
})

test('a link to a member\'s page names her too, even when her name comes only after the next page', async ({ app, page }) => {
  let tellNames!: () => void
  const areNamesKnown = new Promise<void>(resolve => tellNames = resolve)
  await page.route('**/customer/family/list', route => areNamesKnown.then(() => route.continue()))
  await page.route('**/customer/family/list', route => route.abort('aborted'), { times: 1 })
  await app.open(`/health/pages/healthClockIn/healthClockIn?index=2&userId=${MOTHER}&sex=2`, FATHER)
  const ownBar = page.locator('.nav-bar', { hasText: '健康打卡' })
  await expect(ownBar).toHaveText('健康打卡')
  await tap(page, '添加数值')
  await expect(page).toHaveTitle('添加血压')
  tellNames()
  await expect(page).toHaveTitle('添加血压 · 老伴')
  await page.goBack()
  await expect(ownBar).toHaveText('健康打卡 · 老伴')
  await expect(page).toHaveTitle('健康打卡 · 老伴')
})
