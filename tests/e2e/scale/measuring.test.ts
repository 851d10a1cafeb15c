/*
 * Plays whole measurements on the scale, from the first tap to the report, and counts the stored
 * weights before and after. The first run includes binding and a corrected height, the second a
 * failed attempt that is repeated. In both, exactly one weight may be added.
 */
import type { Page } from '@playwright/test'
import { FATHER, FATHERS_SCALE, MOTHER } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { recordsOf } from '~demo/server/records/records'
import { expect, test } from '../app'

/** From the tap to the report it takes a quarter of a minute. */
const PATIENCE = { timeout: 45_000 }

const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click()
const weights = (personId: number) => recordsOf(personById(personId), 'weight')

test('the wife binds the scale, steps on and reads her report; then her watch is connected again', async ({ app, page }) => {
  // Triples the time limit, since several waits of up to 45 seconds can add up within one test.
  test.slow()
  app.allow(/^no answer: .*index\/setup$/)
  const before = weights(MOTHER).length
  await app.open('/pages/health/index', MOTHER)
  await expect(page.getByText('已连接')).toBeVisible(PATIENCE)
  await tap(page, '上秤测量')
  await tap(page, new RegExp(FATHERS_SCALE.name))
  await page.getByRole('dialog').getByRole('button', { name: '绑定' }).click()
  // The scale computes with the height that she corrects here, also when her profile can't be loaded again.
  await page.getByLabel('身高').fill('')
  await page.getByLabel('身高').pressSequentially('148')
  await page.route('**/customer/index/setup*', route => route.abort('failed'))
  await tap(page, '确认无误，继续绑定')

  await expect(page.getByRole('status')).toHaveText('测量中', PATIENCE)
  // The profile's requests are let through again only once the measurement is running, so the
  // scale had to manage without them.
  await page.unroute('**/customer/index/setup*')
  await expect(page.getByText(/^[\d.]+$/)).toBeVisible(PATIENCE)
  await app.expectToast('测量成功')
  await expect(page).toHaveURL(/bodyFatReport/, PATIENCE)
  const { value, body } = weights(MOTHER).at(-1)!
  const weight = value.toFixed(2)
  // The BMI proves that the corrected 148 cm was used: 60 kg, for instance, would give 60 / 1.48²
  // = 27.4. One decimal is compared, to allow for rounding.
  expect(body?.bmi).toBeCloseTo(value / 1.48 ** 2, 1)
  expect(weights(MOTHER)).toHaveLength(before + 1)
  await expect(page.getByText(weight)).toBeVisible()
  await tap(page, /^体脂率/)
  await expect(page.getByText('饮食建议')).toBeVisible()

  await page.getByText('返回', { exact: true }).click()
  // Going back must start from the report, so the advice has to be closed first.
  await page.getByRole('group', { name: '体脂率' }).waitFor()
  await page.goBack()
  await expect(page.getByText(weight).first()).toBeVisible()
  await expect(page.getByText('已连接')).toBeVisible(PATIENCE)
})

test('after a failure the father tries again in his shoes, and his weight is listed once', async ({ app, page }) => {
  test.slow()
  app.allow(/^status 503: \/open_api\//)
  const before = weights(FATHER).length
  await app.open('/health/pages/weightCheckIn/weightCheckInPage', FATHER)
  // `demo` may not exist yet when the page opens, hence the `?.` and the wait.
  await page.waitForFunction('globalThis.demo?.setScaleCloud')
  // The cloud is switched off before he steps on, so the first attempt is bound to fail.
  await page.evaluate('demo.setScaleCloud(false); demo.stepOnScale({ weight: 71.3, wearsShoes: true })')
  await tap(page, '上秤测量')
  await expect(page.getByRole('status')).toHaveText('测量失败', PATIENCE)
  await page.evaluate('demo.setScaleCloud(true)')
  await tap(page, '重新测量')

  await expect(page).toHaveURL(/bodyFatReport/, PATIENCE)
  await expect(page.getByText('71.30')).toBeVisible()
  await expect(page.getByText('本次测量未读取到您的体脂率等数据')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('71.30').first()).toBeVisible()
  // One more, not two: the failed attempt has left no weight behind.
  expect(weights(FATHER)).toHaveLength(before + 1)
})
