// npm run bench -- [/route?query …] [--runs 7] [--no-build]: how soon a page can be read after a cold start, against an empty page.
import type { Cost, Goal } from './coldStart'
import { execSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { availableParallelism, loadavg } from 'node:os'
import process from 'node:process'
import { parseArgs } from 'node:util'
import { serveBuild } from '~tests/e2e/serve'
import { launchBareChromium } from './bareChromium'
import { coldStart, FOUR_G, PROCESSOR_SLOWDOWN, storageAfterVisit } from './coldStart'
import { buildEmptyPage, EMPTY_PAGE_BUILD } from './emptyPage'

/**
 * The one route that `goalsOf` measures three ways, because its text and its values can appear at
 * different times.
 */
const HEALTH_TAB = '/pages/health/index'
const ANY_TEXT = /\S/
const HEART_RATE = /\d{2,3}\s*次\/分/

// Set before anything is started, so that the builds and the browser inherit it.
process.env.TZ = 'Asia/Shanghai'
const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: { 'runs': { type: 'string', default: '7' }, 'no-build': { type: 'boolean' } },
})
const routes = positionals.length ? positionals : ['/pages/home/index', HEALTH_TAB]

if (!options['no-build'])
  execSync('npm run -s build:demo', { stdio: 'inherit' })
// With `--no-build` an earlier empty page is used again, and built only if its folder is missing.
if (!options['no-build'] || !existsSync(EMPTY_PAGE_BUILD))
  buildEmptyPage()

const [empty, app] = await Promise.all([serveBuild(EMPTY_PAGE_BUILD), serveBuild()])
const browser = launchBareChromium()

async function goalsOf(route: string): Promise<(Goal & { name: string })[]> {
  const url = `${app.origin}/#${route}`
  const firstText = { name: route, url, text: ANY_TEXT }
  if (route !== HEALTH_TAB)
    return [firstText]
  // The second goal starts with the session alone, the third with what a real visit left in
  // storage. That visit is made here, before any measuring.
  return [
    firstText,
    { name: 'its values, the first time', url, text: HEART_RATE },
    { name: 'its values, every later time', url, text: HEART_RATE, storage: await storageAfterVisit(browser, url) },
  ]
}

/**
 * The empty page must stay first: the table divides by `goals[0]`.
 */
const goals = [{ name: 'empty page', url: empty.origin, text: ANY_TEXT }, ...(await Promise.all(routes.map(goalsOf))).flat()]
  .map(goal => ({ ...goal, costs: [] as Cost[] }))

// With `--runs 7` this makes eight rounds, 0 to 7, and keeps seven costs for each goal. One failed
// start ends the whole bench: `finally` still closes everything, and no table is printed.
try {
  // The pages take turns, so that a busy moment of the machine hits all alike. Round 0 warms up browser and back end.
  for (let round = 0; round <= Number(options.runs); round++) {
    for (const goal of goals) {
      const cost = await coldStart(browser, goal)
      if (round > 0)
        goal.costs.push(cost)
    }
  }
}
finally {
  await browser.close()
  empty.close()
  app.close()
}

/**
 * Takes the mean of the two middle values, which are the same one when the count is odd: 10, 20,
 * 30, 50 gives 25, and 10, 20, 60 gives 20. Without costs the result is NaN.
 */
function median(costs: Cost[], figure: keyof Cost) {
  const sorted = costs.map(cost => cost[figure]).sort((a, b) => a - b)
  return Math.round((sorted[(sorted.length - 1) >> 1] + sorted[sorted.length >> 1]) / 2)
}

console.log(`Cold start to readable text: processor ${PROCESSOR_SLOWDOWN} times slower, ${FOUR_G.megabits} Mbit/s, ${FOUR_G.latency} ms latency; medians of ${options.runs} runs`)
// Rows are keyed by name, so a route given twice shows only its last row. A median of 900 ms
// against 600 for the empty page gives 1.5 times.
console.table(Object.fromEntries(goals.map(({ name, costs }) => [name, {
  'ms': median(costs, 'ms'),
  'times empty': Number((median(costs, 'ms') / median(goals[0].costs, 'ms')).toFixed(2)),
  'fastest ms': Math.round(Math.min(...costs.map(cost => cost.ms))),
  'busy ms': median(costs, 'busyMs'),
  'kB': median(costs, 'kilobytes'),
  'requests': median(costs, 'requests'),
}])))
console.log(`Load average ${loadavg()[0].toFixed(1)} on ${availableParallelism()} processors. On a busy machine trust kB and requests first.`)
