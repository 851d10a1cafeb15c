import type { Page } from '@playwright/test'
import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

const HEALTH_TAB = '/pages/health/index'
const BACK_END = '**/mobile/**'

const tileOf = (page: Page, title: string) => page.getByRole('button', { name: new RegExp(`^${title}.*\\d\\d:\\d\\d$`) })
const choose = (page: Page, name: string) => page.getByRole('tab', { name }).click()
const deviceCard = (page: Page) => page.getByRole('group', { name: '设备与健康状态' })
const plans = (page: Page) => page.getByRole('group', { name: '我的计划' })

test('a new start shows the user\'s own cached values before any answer, and holds the place of his plans', async ({ app, page }) => {
  await app.open(HEALTH_TAB, FATHER)
  await expect(plans(page)).toContainText('初始体重')
  await expect.poll(() => page.evaluate(() => Object.keys(localStorage).some(key => key.startsWith('health-plans-place')))).toBe(true)
  const lastNight = (await tileOf(page, '睡眠呼吸暂停').textContent())!
  await choose(page, '老伴')
  await expect(tileOf(page, '心电')).toBeVisible()

  await page.route(BACK_END, route => route.request().resourceType() === 'xhr' ? undefined : route.continue())
  await page.reload()
  await expect(tileOf(page, '睡眠呼吸暂停')).toHaveText(lastNight)
  await expect(tileOf(page, '心电')).toBeHidden()
  await expect(deviceCard(page)).toContainText('佩戴：424天')
  await expect(plans(page)).not.toContainText('初始体重')
  expect((await plans(page).boundingBox())!.height).toBeGreaterThan(300)
})

test('the clock-ins come even while the first values never do', async ({ app, page }) => {
  await page.route('**/customer/index', () => {})
  await app.open(HEALTH_TAB, FATHER)
  await expect(page.getByRole('button', { name: /^营养素/ })).toBeVisible()
  await expect(deviceCard(page)).toBeHidden()
})

test('the praise of a healthy day comes late, and moves nothing', async ({ app, page }) => {
  const answer = (path: string, data: object) => page.route(`**/${path}`, route => route.fulfill({ json: { code: 0, data } }))
  await answer('customer/index', { watchType: 0 })
  await answer('healthAssessment*', { assessment: { status: 1, healthScore: 5 } })
  let allowClockIns!: () => void
  const areClockInsAllowed = new Promise<void>(resolve => allowClockIns = resolve)
  await page.route('**/getUserDateToday', route => areClockInsAllowed.then(() => route.fulfill({ json: { code: 0, data: [] } })))
  await answer('bloodfat/selectNow', {})
  await app.open(HEALTH_TAB, FATHER)
  await expect(deviceCard(page)).toContainText('健康')
  const { height } = (await deviceCard(page).boundingBox())!
  await expect(deviceCard(page)).not.toContainText('所有指标正常')
  allowClockIns()
  await expect(deviceCard(page)).toContainText('所有指标正常')
  expect((await deviceCard(page).boundingBox())!.height).toBe(height)
})

test('a search box that is switched on after the first paint still gets its questions', async ({ app, page }) => {
  await app.open(HEALTH_TAB, FATHER)
  const searchBox = page.getByRole('button', { name: 'AI健康管家' })
  await expect(searchBox).toContainText('？')
  await page.evaluate(() => Object.keys(localStorage).filter(key => /^(?:aiButler|ai-search-suggest)/.test(key)).forEach(key => localStorage.removeItem(key)))
  await page.reload()
  await expect(plans(page)).toContainText('初始体重')
  await expect(searchBox).toBeHidden()

  await page.evaluate(() => localStorage.setItem('aiButler', '1'))
  for (const name of ['健康发现', '健康管理'])
    await page.getByRole('tab', { name }).click()
  await expect(searchBox).toContainText('？')
})

test('a member\'s tab shows nothing of the user, offers a retry, and gives no grade before her bounds arrive', async ({ app, page }) => {
  app.allow(/no answer/)
  await app.open(HEALTH_TAB, FATHER)
  await choose(page, '智算推演')
  await expect(tileOf(page, '血糖')).toBeVisible()

  await page.route(BACK_END, route => route.abort())
  await choose(page, '老伴')
  await expect(page.getByText('重新加载').first()).toBeVisible()
  for (const fathers of [deviceCard(page), plans(page), tileOf(page, '血糖')])
    await expect(fathers).toBeHidden()

  await page.unroute(BACK_END)
  let allowBounds!: () => void
  const areBoundsAllowed = new Promise<void>(resolve => allowBounds = resolve)
  await page.route('**/getBloodSugarStandardValue*', route => areBoundsAllowed.then(() => route.continue()))
  // Normal by the general bounds and by the father's, too low by hers.
  await page.route('**/customer/index', route => route.fulfill({ json: { code: 0, data: { bloodSugarData: { bloodsugar: 4.2, time: Date.now() } } } }))
  await page.getByText('重新加载').first().click()
  await expect(tileOf(page, '血糖')).toContainText('--4.2')
  allowBounds()
  await expect(tileOf(page, '血糖')).toContainText('异常')
})

test('plan cards whose code can\'t be fetched log why, and offer a retry', async ({ app, page }) => {
  app.allow(/no answer|PlanSlides/)
  await page.route('**/PlanSlides*.js', route => route.abort(), { times: 1 })
  const logged = page.waitForEvent('console', message => /^err\.stack: .*PlanSlides/.test(message.text()))
  await app.open(HEALTH_TAB, FATHER)
  await logged
  await plans(page).getByText('重新加载').click()
  await expect(plans(page)).toContainText('初始体重')
})

test('no plan card is cut in any frame: not when it arrives, under a finger, or on the way to another', async ({ app, page }) => {
  await page.addInitScript(() => {
    const cuts: string[] = []
    Object.assign(window, { cuts })
    requestAnimationFrame(function look() {
      for (const cell of document.querySelectorAll('[id^=plan-swiper-cell]')) {
        const [card, frame] = [cell.firstElementChild!, cell.closest('uni-swiper')!].map(element => element.getBoundingClientRect())
        const isInSight = cell.checkVisibility({ opacityProperty: true }) && card.right > frame.left && card.left < frame.right
        if (isInSight && card.bottom > frame.bottom + 1)
          cuts.push(cell.id)
      }
      requestAnimationFrame(look)
    })
  })
  await app.open(HEALTH_TAB, FATHER)
  const restsOn = (index: number) => expect.poll(async () => {
    const [cell, frame] = await Promise.all([`#plan-swiper-cell-${index}`, 'uni-swiper'].map(selector => plans(page).locator(selector).boundingBox()))
    return Math.abs(cell!.x) + Math.abs(cell!.height - frame!.height)
  }).toBeLessThan(1)
  const finger = await page.context().newCDPSession(page)
  async function swipe(from: number, to: number) {
    const y = (await plans(page).boundingBox())!.y + 100
    for (let step = 0; step <= 10; step++)
      await finger.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints: [{ x: from + (to - from) * step / 10, y }] })
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  }

  await restsOn(0)
  for (const index of [1, 2, 3]) {
    await swipe(340, 50)
    await restsOn(index)
  }
  await swipe(50, 340)
  await restsOn(2)
  for (const name of ['个人中心', '健康管理'])
    await page.getByRole('tab', { name }).click()
  await restsOn(0)
  await page.getByRole('button', { name: '第4个计划' }).click()
  await restsOn(3)
  expect(await page.evaluate('[...new Set(cuts)]')).toEqual([])
})

test('the sleep evaluation comes back with its remark', async ({ app, page }) => {
  await app.open(HEALTH_TAB, FATHER)
  const showPlan = (number: number) => page.getByRole('button', { name: `第${number}个计划` }).click()
  await showPlan(3)
  await plans(page).getByText('睡眠自我评价').click()
  await page.locator('textarea').fill('半夜醒了两次')
  await page.getByText('确定', { exact: true }).click()
  await expect(plans(page)).toContainText('已完成睡眠自我评价')

  await page.reload()
  await expect(plans(page)).toContainText('初始体重')
  await showPlan(3)
  await plans(page).getByText('已完成睡眠自我评价').click()
  await expect(page.locator('textarea')).toHaveValue('半夜醒了两次')
})
