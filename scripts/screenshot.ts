// npm run screenshot -- /pages/home/index home.png [person id | none]: a page of the last demo build, as a picture.
import process from 'node:process'
import { chromium } from '@playwright/test'
import { FATHER } from '~demo/server/data/people'
import { phoneScreen, signInAs, watchForProblems } from '~tests/e2e/browser'
import { serveBuild } from '~tests/e2e/serve'
import { chromiumOptions } from './chromium.mjs'

process.env.TZ = 'Asia/Shanghai'
const [route, path = 'test-results/screenshot.png', person = FATHER] = process.argv.slice(2)

const site = await serveBuild()
const browser = await chromium.launch(chromiumOptions)
const page = await browser.newPage({ ...phoneScreen, deviceScaleFactor: 2 })
const problems = watchForProblems(page, site.origin)
if (Number(person))
  await signInAs(page, Number(person))
await page.goto(`${site.origin}/#${route}`, { waitUntil: 'networkidle' })
await page.waitForTimeout(600)
await page.screenshot({ path })
await browser.close()
site.close()
console.log([path, ...problems].join('\n'))
