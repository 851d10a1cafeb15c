import { chromium } from '@playwright/test'
import { leanChromium, phoneScreen, signInAs, watchForProblems } from '/work/h1/tests/e2e/browser'
const origin = 'http://localhost:5308'
const browser = await chromium.launch(leanChromium)
const context = await browser.newContext({ ...phoneScreen, deviceScaleFactor: 2 })
const page = await context.newPage()
const problems = watchForProblems(page, origin)
await signInAs(page, 1001)
let i = 0
const shot = async () => page.screenshot({ path: `/tmp/k/h1-s-${i++}.png` })
const pause = (ms = 800) => page.waitForTimeout(ms)
await page.goto(`${origin}/?hand#/pages/shop/index`); await pause(5000)
await page.getByText('防滑健步鞋').first().click(); await pause(3500)
await page.getByRole('button', { name: '立即购买' }).click(); await pause()
await page.getByText('藏青', { exact: true }).click()
await page.getByText('42码', { exact: true }).click(); await pause(300)
const dialog = page.getByRole('dialog')
const plus = dialog.getByRole('button', { name: '增加' })
const cdp = await context.newCDPSession(page)
await cdp.send('Emulation.setCPUThrottlingRate', { rate: 4 })
// Each tap, and what stands at the top of the sheet two frames later.
const times = await page.evaluate(async () => {
  const plus = document.querySelector('[role=dialog] [aria-label="增加"]') as HTMLElement
  const price = () => document.querySelector('[role=dialog] .text-headline')!.textContent
  const out: string[] = []
  for (let n = 0; n < 12; n++) {
    const start = performance.now()
    const before = price()
    plus.dispatchEvent(new MouseEvent('click', { bubbles: true }))
    while (price() === before && performance.now() - start < 1000) await new Promise(r => setTimeout(r, 0))
    const dom = performance.now() - start
    await new Promise(r => requestAnimationFrame(() => setTimeout(r)))
    out.push(`${price()} ${dom.toFixed(0)}/${(performance.now() - start).toFixed(0)}ms`)
    await new Promise(r => setTimeout(r, 60))
  }
  return out
})
console.log(times.join('\n'))
for (let n = 0; n < 5; n++) await plus.tap()
await pause(300)
console.log(await dialog.locator('.text-headline').first().textContent(), await dialog.locator('input').inputValue())
await cdp.send('Emulation.setCPUThrottlingRate', { rate: 1 })
await dialog.locator('input').fill('300'); await pause(200); await shot()
await dialog.locator('input').fill(''); await dialog.getByText('数量').click(); await pause(300)
console.log('after empty', await dialog.locator('input').inputValue())
await plus.click()
await dialog.getByText('加入购物车').click(); await pause(); await shot()
await page.getByRole('button', { name: '购物车' }).last().click(); await pause(3000); await shot()
await page.getByRole('button', { name: /规格/ }).last().click(); await pause(1500)
await page.getByText('深灰', { exact: true }).last().click(); await pause(200); await shot()
await page.getByRole('button', { name: '确认' }).click(); await pause(1200); await shot()
await page.getByRole('button', { name: '去结算' }).click(); await pause(4000); await shot()
console.log(problems.join('\n'))
await browser.close()
