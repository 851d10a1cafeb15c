// Checks the last WeChat build: its packages' sizes, its templates and styles, its scripts' names, and that every page opens.
// Arguments choose pages: a route or its beginning, and after "?" a query in place of that of tests/pages.ts.
import type { PageToOpen } from '../pages'
import process from 'node:process'
import { restartClock } from '../clock'
import { pages } from '../pages'
import { builtRoutes } from './build'
import { nameFaults } from './names'
import { openPage } from './openPage'
import { compilerFaults, sizeFaults, sizes } from './packages'

const appPages = pages.filter(({ route }) => !route.startsWith('demo/'))
const addresses = process.argv.slice(2)

const withEveryQuery = (page: PageToOpen) => [page.query, ...page.moreQueries].map(query => ({ ...page, query }))

function pagesAt(address: string) {
  const [start, query] = address.replace(/^\//, '').split('?')
  const found = appPages.filter(({ route }) => route.startsWith(start))
  if (!found.length)
    throw new Error(`No page's route begins with ${start}`)
  return found.flatMap(page => query === undefined ? withEveryQuery(page) : { ...page, query })
}

function report(title: string, faults: string[], remarks: string[] = []) {
  console.log(faults.length ? '✘' : '✓', title)
  for (const text of [...faults, ...remarks.map(remark => `(logged) ${remark}`)])
    console.log(text.slice(0, 800).replace(/^/gm, '    '))
  if (faults.length)
    process.exitCode = 1
}

async function openAll(chosen: PageToOpen[]) {
  let opened = 0
  for (const page of chosen) {
    restartClock()
    const { content, faults, remarks } = await openPage(page)
    // Whoever asks for a page wants to read it.
    report(`${page.route}${page.moreQueries.length ? `?${page.query}` : ''}  ${addresses.length ? content : content.slice(0, 30)}`, faults, remarks)
    opened += faults.length ? 0 : 1
  }
  console.log(`WeChat: ${opened} of ${chosen.length} pages opened without a fault.`)
}

report(`Packages in KB: ${sizes.map(({ name, kb }) => `${name} ${kb}`).join(', ')}`, sizeFaults())
report('Templates and styles compile', compilerFaults())
report('Scripts use no undefined name', nameFaults())
report('tests/pages.ts has every page of the build', builtRoutes.filter(route => !appPages.some(page => page.route === route)))
openAll(addresses.length ? addresses.flatMap(pagesAt) : appPages.flatMap(withEveryQuery))
