import { existsSync, readdirSync } from 'node:fs'
import { pathToFileURL } from 'node:url'
import { pagePackages } from '../scripts/pagePackages'

export interface PageToOpen {
  /** Without a leading slash. */
  route: string
  /** Encoded, without the question mark; empty for most pages. */
  query: string
  /** Further queries, of a page that shows another screen for each. */
  moreQueries: string[]
  /** It shows nothing, by design. */
  empty: boolean
  /** It opens another page by itself. */
  leadsOn: boolean
}

/** Objects and lists become JSON. */
type Query = Record<string, unknown>

/**
 * The default export of a `tests/e2e/<topic>/pages.ts`, by route.
 * Only pages that need a query, are empty by design or lead on by themselves have a line.
 */
export type PageLines = Record<string, { query?: Query, moreQueries?: Query[], empty?: true, leadsOn?: true }>

function routesIn(folder: string) {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .map(file => `${folder}/${file.replaceAll('\\', '/')}`)
    .filter(file => file.endsWith('.vue') && !file.includes('/components/'))
    .map(file => file.replace(/^src\/|\.vue$/g, ''))
    .sort()
}

async function linesOfTopics(routes: string[]) {
  const lines: PageLines = {}
  for (const file of readdirSync('tests/e2e').map(topic => `tests/e2e/${topic}/pages.ts`).filter(file => existsSync(file))) {
    const ofTopic: PageLines = (await import(pathToFileURL(file).href)).default
    for (const [route, line] of Object.entries(ofTopic)) {
      if (!routes.includes(route))
        throw new Error(`${file} has a line for ${route}, which is no page`)
      if (lines[route])
        throw new Error(`${file} has a line for ${route}, and so has another topic`)
      lines[route] = line
    }
  }
  return lines
}

function encoded(query: Query) {
  return Object.entries(query).map(([key, value]) => `${key}=${encodeURIComponent(typeof value === 'object' ? JSON.stringify(value) : String(value))}`).join('&')
}

const routes = ['src/pages', ...pagePackages.map(name => `src/${name}`), 'demo/pages'].filter(folder => existsSync(folder)).flatMap(routesIn)
// eslint-disable-next-line antfu/no-top-level-await -- Only Node runs this file.
const lines = await linesOfTopics(routes)

/** Every page of the app, and the demo's own, whose routes begin with "demo/". */
export const pages: PageToOpen[] = routes.map((route) => {
  const { query = {}, moreQueries = [], empty = false, leadsOn = false } = lines[route] ?? {}
  return { route, query: encoded(query), moreQueries: moreQueries.map(encoded), empty, leadsOn }
})
