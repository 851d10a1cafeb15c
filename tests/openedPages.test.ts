import { readdirSync, readFileSync } from 'node:fs'
import { expect, it } from 'vitest'
import { pagePackages } from '../scripts/pagePackages'
import { pages } from './pages'

/** The front page of the published mini-programme, which share cards without a page of their own name. */
const ELSEWHERE = ['/pages/index/index']

const routes = [...pages.map(({ route }) => `/${route}`), ...ELSEWHERE]
const folders = ['pages', ...pagePackages].join('|')

const constants = /const ([A-Z_]+) = '([^']+)'/g
const addresses = new RegExp(`['"\`]((?:\\$\\{[A-Z_]+\\}|/(?:${folders})/)[^'"\`?\\s]*)`, 'g')

/** What a file opens, with its own constants filled in. Any other `${…}` stands for one part of a route. */
function opened(text: string) {
  const values = Object.fromEntries([...text.matchAll(constants)].map(([, name, value]) => [name, value]))
  return [...text.matchAll(addresses)]
    .map(([, address]) => address.replace(/\$\{([A-Z_]+)\}/g, (whole, name) => values[name] ?? whole))
    .filter(address => new RegExp(`^/(?:${folders})/`).test(address) && !Object.values(values).includes(address))
}

function isPage(address: string) {
  const pattern = new RegExp(`^${address.replace(/\$\{[^}]*\}?/g, '[^/]+')}$`)
  return routes.some(route => pattern.test(route))
}

it('opens no page that does not exist', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(file => /(?<!\.test)\.(?:ts|vue)$/.test(file))
  const found = files.flatMap(file => opened(readFileSync(`src/${file}`, 'utf8')).map(address => ({ file, address })))

  expect(found.length).toBeGreaterThan(300)
  expect(found.filter(({ address }) => !isPage(address))).toEqual([])
})
