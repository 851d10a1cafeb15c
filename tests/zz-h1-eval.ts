import { chromium } from '@playwright/test'
import { leanChromium, phoneScreen, signInAs } from '/work/h1/tests/e2e/browser'
const browser = await chromium.launch(leanChromium)
const page = await (await browser.newContext(phoneScreen)).newPage()
await signInAs(page, 1001)
await page.goto(`http://localhost:5308/#/shop/pages/goodsDetail/goodsDetail?shopType=1&goodsId=101`)
await page.waitForTimeout(4000)
console.log(await page.evaluate(() => [...document.querySelectorAll('uni-swiper, uni-swiper *')].map(e => { const r = e.getBoundingClientRect(); return [e.tagName, e.className, Math.round(r.x), Math.round(r.y), Math.round(r.width), Math.round(r.height)].join(' ') }).join('\n')))
await browser.close()
