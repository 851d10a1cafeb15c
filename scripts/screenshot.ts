// npm run screenshot -- /pages/home/index home.png [person id | none]: a page of the last demo build, as a picture.
// It shows the moment at which the tests begin, which TEST_TIME changes.
import process from 'node:process'
import { chromium } from '@playwright/test'
import { FATHER } from '~demo/server/data/cast'
import { resetWorld } from '~demo/server/state'
import { restartClock, shiftClock } from '~tests/clock'
import { leanChromium, phoneScreen, signInAs, watchForProblems, watchRequests } from '~tests/e2e/browser'
import { serveBuild } from '~tests/e2e/serve'

const [route, path = 'test-results/screenshot.png', person = FATHER] = process.argv.slice(2)

const site = await serveBuild()
const browser = await chromium.launch(leanChromium)
const page = await browser.newPage({ ...phoneScreen, deviceScaleFactor: 2 })
const problems = watchForProblems(page, site.origin)
const settled = watchRequests(page)
await page.addInitScript(shiftClock, restartClock())
resetWorld()
if (Number(person))
  await signInAs(page, Number(person))
await page.goto(`${site.origin}/#${route}`)
await page.locator('uni-page-body').waitFor({ state: 'attached' })
await settled()
// Charts draw themselves in.
await page.waitForTimeout(600)
await page.screenshot({ path })
await browser.close()
site.close()
console.log([path, ...problems].join('\n'))
