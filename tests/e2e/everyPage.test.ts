import { readdirSync, readFileSync } from 'node:fs'
import { FATHER } from '~demo/server/data/people'
import { expect, test } from './app'

/** Only pages that need a query, are empty by design or lead on by themselves have a line here. */
const special: Record<string, { query?: Record<string, unknown>, empty?: true, leadsOn?: true }> = {
  'package-health-self/pages/monitorExplain/index': { query: { title: '关于HRV', list: [{ title: '1. HRV', type: 'text', content: '心率变异性' }] } },
  'package-watch/pages/runtime/index': { empty: true },
  'pages/appUpdate/index': { leadsOn: true },
  'pages/home/home': { empty: true, leadsOn: true },
  'package-mine/pages/protocol/index': { query: { type: 15, title: '隐私政策', appType: 'app' } },
  'package-other/pages/webview/index': { empty: true },
  'setting/pages/richText/richText': { query: { bean: '<p>每天吃盐不超过 5 克</p>', title: '减盐' } },
  'setting/pages/familyWatchInfo/familyWatchInfo': { query: { bean: { id: 1, userJointId: 1002 } } },
  'setting/pages/familyDetailInfo/familyDetailInfo': { query: { bean: { name: '林秀英', sex: '2', age: 66 } } },
}

function routesIn(folder: string, prefix = '') {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter(file => file.endsWith('.vue') && readFileSync(`${folder}/${file}`, 'utf8').includes('definePage('))
    .map(file => prefix + file.replaceAll('\\', '/').replace(/\.vue$/, ''))
}

for (const route of [...routesIn('src'), ...routesIn('demo/pages', 'demo/pages/')]) {
  test(`${route} opens`, async ({ app, page }) => {
    const { query = {}, empty, leadsOn } = special[route] ?? {}
    const pairs = Object.entries(query).map(([key, value]) => `${key}=${encodeURIComponent(typeof value === 'object' ? JSON.stringify(value) : String(value))}`)
    await app.open(`/${route}?${pairs.join('&')}`, FATHER)

    const body = page.locator(leadsOn ? 'uni-page-body' : `uni-page[data-page="${route}"] uni-page-body`)
    await expect(body).toBeAttached()
    await page.waitForLoadState('networkidle')
    if (!empty)
      await expect.poll(async () => /\S/.test(await body.textContent() ?? '') || await page.locator('iframe').count() > 0, 'the page shows something').toBe(true)
  })
}
