import { readFileSync } from 'node:fs'
import { FATHER } from '~demo/server/data/people'
import { orders, settleOrder } from '~demo/server/pay/orders'
import { expect, test } from '../app'

const KIT = '/demo/pages/kit/index'

test('an order paid in the sheet is settled at the back end, and a double tap makes one order', async ({ app, page }) => {
  orders.length = 0
  await app.open(KIT, FATHER)
  await page.getByText('立即购买').click()
  const sheet = page.getByRole('dialog', { name: '支付' })
  await expect(sheet).toContainText('￥199')
  await sheet.getByText('支付宝').click()

  // The back end answers only after both taps.
  let letThrough!: () => void
  const bothTapped = new Promise<void>(resolve => letThrough = resolve)
  await page.route('**/pay/payAiTumorOrder', route => bothTapped.then(() => route.continue()))
  await sheet.getByText('确认支付').dblclick()
  letThrough()

  await expect(page.getByText('演示支付宝：AI防癌预警 ￥199.00')).toBeVisible()
  expect(orders).toMatchObject([{ channelName: 'ALIPAY_APP', payTime: null }])
  await page.locator('uni-actionsheet').getByText('支付成功').click()

  await expect(page.getByText(`订单 ${orders[0].orderNo} 已支付`)).toBeVisible()
  await expect(sheet).toBeHidden()
  expect(orders).toMatchObject([{ userId: FATHER, price: 199, payTime: expect.any(String) }])
})

test('a payment that the back end hears of later asks for patience, not for another one, and then leads on', async ({ app, page }) => {
  await app.open('/setting/pages/AICancer/AICancer', FATHER)
  const tap = (text: string) => page.getByText(text, { exact: true }).locator('visible=true').click()
  await page.route('**/demo/wallet/paid', route => route.fulfill({ json: { code: 0, data: null } }))
  await tap('立即购买')
  await tap('确认支付')
  await page.locator('uni-actionsheet').getByText('支付成功').click()
  await page.getByText('下一步').waitFor()
  await page.goBack()

  await tap('评估记录')
  await tap('未支付')
  await expect(page.getByText('如已支付，请稍后刷新；否则请重新购买。')).toBeVisible()
  const paid = orders.at(-1)!
  settleOrder(paid.orderNo)
  await expect(page.getByText('知情同意书').locator('visible=true').first()).toBeVisible({ timeout: 20_000 })
  expect(page.url()).toContain(paid.orderNo)
})

test('a poster is drawn and saved', async ({ app, page }) => {
  await app.open(KIT, FATHER)
  await page.getByText('推荐/分享').click()
  await page.getByText('生成海报', { exact: true }).click()
  await expect(page.getByText('选择分享方式')).toBeHidden()

  const download = page.waitForEvent('download')
  await page.getByText('下载图片').click()
  await app.expectToast('已保存到相册')

  const saved = readFileSync(await (await download).path(), 'base64')
  const poster = await page.evaluate(async (base64) => {
    const image = await createImageBitmap(await (await fetch(`data:image/png;base64,${base64}`)).blob())
    const pen = new OffscreenCanvas(600, 1020).getContext('2d')!
    pen.drawImage(image, 0, 0, 600, 1020)
    const code = pen.getImageData(470, 875, 100, 100).data
    return {
      shape: image.width / image.height,
      card: [...pen.getImageData(300, 790, 1, 1).data],
      darkShareOfCode: code.filter((red, index) => index % 4 === 0 && red < 128 && code[index + 1] < 128).length / 10_000,
    }
  }, saved)
  expect(poster.shape).toBeCloseTo(600 / 1020, 2)
  expect(poster.card).toEqual([255, 255, 255, 255])
  expect(poster.darkShareOfCode).toBeGreaterThan(0.3)
  expect(poster.darkShareOfCode).toBeLessThan(0.7)
})
