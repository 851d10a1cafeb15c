/*
 * Has the user leave a page while something is still under way, and checks where he ends up and
 * what he finds there. A request to save is held in the browser until the test calls `answer`, so
 * the page has been left for certain before the answer comes. The roads share one such test, and
 * the medical history has its own. The last test holds nothing back and simply turns round early.
 */
import type { Page } from '@playwright/test'
import { FATHER } from '~demo/server/data/people'
import { expect, test, testOnWednesday } from './app'

/**
 * The same text may also stand in a hidden part of the document, so the first visible one is
 * taken.
 */
const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true }).first().click()
const goBack = (page: Page) => page.goBack()

/**
 * `fill` makes the form ready, `turnAway` leaves it while `request` is held, and `told` is the
 * toast that must still come on the next page. A road without `told` checks only the place.
 */
const roads = [
  {
    name: 'goes back from a relative',
    start: '/setting/pages/familyRegistration/familyRegistrationPage',
    fill: (page: Page) => tap(page, '编辑'),
    save: '确 认',
    request: '**/affection/updateAffection',
    turnAway: goBack,
    told: '修改成功',
  },
  {
    name: 'goes back from a booking',
    start: '/pages/home/index',
    async fill(page: Page) {
      await page.getByText('咨询管家').click()
      await tap(page, '在线预约')
      await tap(page, '请选择预约项目')
      // The first is the choice of no project.
      await page.getByRole('button', { name: '选择', exact: true }).nth(1).click()
      // The form picks a time by itself, and is ready to be saved only then.
      await page.getByRole('button', { name: /^\d\d:\d\d/, pressed: true }).waitFor()
    },
    save: '确认预约',
    request: '**/customer/reservation/add',
    turnAway: goBack,
    told: '预约成功',
  },
  {
    name: 'opens his medical history from his body data',
    start: '/package-health/pages/basic-info/index',
    fill: async () => {},
    save: '确认无误，继续绑定',
    request: '**/customer/user/update',
    turnAway: (page: Page) => page.getByRole('button', { name: /高血压/ }).click(),
  },
]

for (const { name, start, fill, save, request, turnAway, told } of roads) {
  // A booking begins anew when midnight passes.
  testOnWednesday(`whoever ${name} before that is saved stays where he is`, async ({ app, page }) => {
    let answer = () => {}
    // `resolve` is handed out of the promise, so that the test decides when the request goes on.
    const mayAnswer = new Promise<void>(resolve => answer = resolve)
    await page.route(request, route => mayAnswer.then(() => route.continue()))
    await app.open(start, FATHER)
    await fill(page)
    // Set up before the tap, or a request that is sent at once would be missed.
    const isAsked = page.waitForRequest(request)
    await tap(page, save)
    await isAsked
    const form = page.url()
    await turnAway(page)
    await expect(page).not.toHaveURL(form)

    const place = page.url()
    answer()
    if (told)
      await app.expectToast(told)
    // The address is compared once, without retries, so whatever the answer sets off has to be
    // over by then.
    await app.settled()
    expect(page.url()).toBe(place)
  })
}

test('a medical history that is saved late stands in the form that is opened next', async ({ app, page }) => {
  const request = '**/customer/user/update'
  await app.open('/package-health-self/pages/healthRecordMain/healthRecordMain', FATHER)
  const openHistory = () => tap(page, '既往病史')
  const diabetes = page.getByRole('checkbox', { name: '糖尿病' })
  await openHistory()
  // A click toggles, so the box has to be empty here for the last check to hold.
  await diabetes.click()
  let answer = () => {}
  const mayAnswer = new Promise<void>(resolve => answer = resolve)
  await page.route(request, route => mayAnswer.then(() => route.continue()))
  const isAsked = page.waitForRequest(request)
  await tap(page, '保存')
  await isAsked
  // The archive loads again, and knows nothing of it yet.
  await Promise.all([page.waitForResponse('**/customer/index/setup*'), page.goBack()])
  // The archive has loaded the old history by now, so the tick in the form can't come from that
  // load.
  answer()
  await app.expectToast('保存成功')
  await openHistory()
  await expect(diabetes).toBeChecked()
})

test('whoever turns back before the next page has appeared finds the last one alive', async ({ app, page }) => {
  await app.open('/pages/health/index', FATHER)
  await page.getByRole('button', { name: /\d\d:\d\d$/ }).first().click()
  await page.waitForURL(/health-monitor/)
  // Only the address has changed so far; nothing has been awaited of the new page's content.
  await page.goBack()
  await page.getByRole('tab', { name: '老伴' }).click()
  await expect(page.getByRole('button', { name: /\d\d:\d\d$/ })).not.toHaveCount(0)
})
