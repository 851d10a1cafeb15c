/*
 * Walks a signed-in phone-sized browser through several pages of the served build and leaves
 * numbered screenshots in `/tmp/k`.
 */
import { chromium } from 'playwright'
import { leanChromium, phoneScreen, signInAs } from './tests/e2e/browser'
import { serveBuild } from './tests/e2e/serve'
const site = await serveBuild()
const browser = await chromium.launch(leanChromium)
const context = await browser.newContext(phoneScreen)
const page = await context.newPage()
await signInAs(page, 1002)
let n = 0
/**
 * Waits first, so that the page can settle, then numbers by order of call: `fin-0.png` to
 * `fin-5.png` here. A shot added in between renumbers those after it.
 */
const shot = async (ms = 1500) => { await page.waitForTimeout(ms); await page.screenshot({ path: `/tmp/k/fin-${n++}.png` }) }
await page.goto(`${site.origin}/#/setting/pages/AICancer/AICancer`)
await page.waitForTimeout(2500)
await page.getByText('立即购买').click(); await shot()
await page.getByText('去评估!').click(); await shot(2000)
await page.goBack(); await shot(1000)
await page.goto(`${site.origin}/#/shop/pages/integralShop/integralShop`); await shot(2500)
await page.getByText('请输入商品名称').click(); await shot(2000)
await page.goto(`${site.origin}/#/health/pages/searchCoupe/searchCoupePage`); await page.waitForTimeout(1500); await page.locator('input').last().fill('睡'); await shot(2000)
await browser.close(); site.close()
