import type { Page } from '@playwright/test'
import { FATHER } from '~demo/server/data/people'
import { expect, test } from './app'

/** Applies `change` to every value of an answer, from the outside in. */
function changed(value: unknown, change: (value: unknown) => unknown): unknown {
  const next = change(value)
  if (Array.isArray(next))
    return next.map(item => changed(item, change))
  return next && typeof next === 'object' ? Object.fromEntries(Object.entries(next).map(([key, item]) => [key, changed(item, change)])) : next
}

const habits = {
  'numbers as texts': (value: unknown) => typeof value === 'number' ? String(value) : value,
  'nothing as an empty text, and an empty list as nothing': (value: unknown) => value === null ? '' : Array.isArray(value) && !value.length ? null : value,
}

async function answerWith(page: Page, habit: keyof typeof habits) {
  await page.route('**/*', async (route) => {
    if (route.request().resourceType() !== 'xhr')
      return route.fallback()
    const response = await route.fetch()
    const answer = await response.json()
    await route.fulfill({ response, json: { ...answer, data: changed(answer.data, habits[habit]) } })
  })
}

const month = 'timeType=3&date=2026-06&endDate=&userId=1001'

for (const route of [
  '/pages/home/index',
  '/pages/health/index',
  '/pages/shop/index',
  '/pages/mine/index',
  '/health/pages/selectionTongueComparisonReport/selectionTongueComparisonReportPage',
  '/program/pages/bloodSugarComparePage/bloodSugarComparePage?bloodSugarType=1&userId=1001&selectDateMode=3',
  '/program/pages/bloodSugarPlanManage/bloodSugarPlanManagePage?userId=1002',
  '/subpage/pages/weightCheckInRend/weightCheckInRendPage',
  `/subpage/pages/tempReportException/tempReportException?${month}&exceptionType=4`,
  '/subpage/pages/monthReport/monthReport',
  '/subpage/pages/smartElderlySleepEquipment/smartElderlySleepEquipment?id=701',
  '/health/pages/healthManageMain/healthManageMain?bean=%5B%7B%22type%22%3A2%2C%22name%22%3A%22%E8%A1%80%E5%8E%8B%22%7D%5D',
]) {
  test(`${route.split('?')[0]} reads the same from a back end with other habits`, async ({ app, page }) => {
    // A watch would connect meanwhile.
    await page.addInitScript(() => location.protocol === 'about:' || sessionStorage.setItem('demo-phone-radio', '{"isOn":false}'))
    async function read() {
      await app.startOver()
      await app.open(route, FATHER)
      await app.settled()
      return page.locator('uni-page-body').textContent()
    }
    const usual = await read()
    for (const habit of Object.keys(habits) as (keyof typeof habits)[]) {
      await answerWith(page, habit)
      expect(await read(), habit).toBe(usual)
      await page.unrouteAll({ behavior: 'wait' })
    }
  })
}
