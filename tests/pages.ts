import { existsSync, readdirSync } from 'node:fs'
import { pagePackages } from '../scripts/pagePackages'

export interface PageToOpen {
  /** Without a leading slash. */
  route: string
  /** Encoded, without the question mark; empty for most pages. */
  query: string
  /** It shows nothing, by design. */
  empty: boolean
  /** It opens another page by itself. */
  leadsOn: boolean
}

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

function routesIn(folder: string) {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .map(file => `${folder}/${file.replaceAll('\\', '/')}`)
    .filter(file => file.endsWith('.vue') && !file.includes('/components/'))
    .map(file => file.replace(/^src\/|\.vue$/g, ''))
}

function encoded(query: Record<string, unknown>) {
  return Object.entries(query).map(([key, value]) => `${key}=${encodeURIComponent(typeof value === 'object' ? JSON.stringify(value) : String(value))}`).join('&')
}

/** Every page of the app, and the demo's own, whose routes begin with "demo/". */
export const pages: PageToOpen[] = ['src/pages', ...pagePackages.map(name => `src/${name}`), 'demo/pages'].filter(folder => existsSync(folder)).flatMap(routesIn).map((route) => {
  const { query = {}, empty = false, leadsOn = false } = special[route] ?? {}
  return { route, query: encoded(query), empty, leadsOn }
})
