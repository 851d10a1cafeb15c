import type { Page } from '@playwright/test'
import { FATHER, loginAnswerOf, MOTHER, personById } from '~demo/server/data/people'
import { expect, test } from '../app'

const LOGIN = 'package-login/pages/login/index'

const expectPage = (page: Page, route: string) => expect(page.locator(`uni-page[data-page="${route}"]`)).toBeVisible()
const returnToBrowserTab = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))

/** On a busy machine the countdown would be over before the test has looked. */
async function stopTime(page: Page) {
  await page.clock.install()
  await page.clock.pauseAt(Date.now() + 60_000)
}

test('a cleared browser opens the login page by itself', async ({ app, page }) => {
  await app.open('/')
  await expectPage(page, LOGIN)
  await expect.poll(() => page.evaluate('demo.isSplashShowing()')).toBe(false)
})

test('a stored session is welcomed, counts down and leads on', async ({ app, page }) => {
  await stopTime(page)
  await app.open('/', MOTHER)
  await expect(page.getByText('愿您三餐有味，夜夜好眠')).toBeVisible()
  await page.clock.runFor(2500)
  await expect(page.getByText('跳过 3')).toBeVisible()
  await page.clock.resume()
  await expectPage(page, 'pages/health/index')
})

test('a start link signs in and opens its target', async ({ app, page }) => {
  const { authorization, authId } = loginAnswerOf(personById(FATHER))
  await stopTime(page)
  await app.open(`/pages/start/start?token=${authorization}&authId=${authId}&jumpUrl=${encodeURIComponent('pages/health/health')}`)
  await page.getByText('跳过').click()
  // In steps too small to end the countdown, so that it is the tap which leads on.
  await expect.poll(() => page.clock.runFor(20).then(() => page.url())).not.toContain('start/start')
  await page.clock.resume()
  await expectPage(page, 'pages/health/index')
  await expect(page.getByRole('tab', { name: '老伴' })).toBeVisible()
})

test('a session that the server has ended leads to the login page', async ({ app, page }) => {
  app.allow(/code 401/)
  await app.open('/pages/health/index', FATHER)
  await expect(page.getByRole('tab', { name: '老伴' })).toBeVisible()
  personById(FATHER).session++
  await returnToBrowserTab(page)
  await app.expectToast('登录状态已过期，请重新登录')
  await expectPage(page, LOGIN)
})

test('a guest who fetches his SMS code stays on the registration page, and a reload leads to the login page', async ({ app, page }) => {
  await page.clock.install()
  await app.open('/')
  await page.getByText('注册', { exact: true }).first().click()
  await expectPage(page, 'package-login/pages/register/index')
  // Past the time in which a second relaunch is held back anyway.
  await page.clock.fastForward(3000)
  await returnToBrowserTab(page)
  await page.clock.runFor(500)
  await app.settled()
  expect(page.url()).toContain('register')

  await page.reload()
  await expectPage(page, LOGIN)
})

test('one-tap login signs in once the agreement is ticked', async ({ app, page }) => {
  await page.addInitScript(() => location.protocol === 'about:' || sessionStorage.setItem('demo-phone-oneTap', '{"phone":"13800000001"}'))
  await app.open('/')
  const authPage = page.getByRole('dialog', { name: '本机号码登录' })
  await authPage.getByText('一键登录').click()
  await app.expectToast('请先同意用户协议和隐私政策')
  await authPage.getByRole('checkbox').check()
  await authPage.getByText('一键登录').click()
  await expectPage(page, 'pages/health/index')
  await expect(authPage).toBeHidden()
})
