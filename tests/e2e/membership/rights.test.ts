import type { Page } from '@playwright/test'
import { FATHER, UNCLE } from '~demo/server/data/people'
import { rights, rightsUnder } from '~demo/server/membership/rights/equity'
import { father } from '~demo/server/membership/rights/idCards'
import { orders } from '~demo/server/pay/orders'
import { expect, test } from '../app'

const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true }).last().click()
const inWallet = (page: Page, text: string) => page.locator('uni-actionsheet').getByText(text, { exact: true }).click()

test('a new buyer reads the notice, says who he is, cancels the wallet once and pays once', async ({ app, page }) => {
  const idCard = '990106196202170013'
  orders.length = 0
  await page.clock.install()
  await app.open('/setting/pages/familyRegistration/familyRegistrationPage', UNCLE)
  await tap(page, '购买')
  await tap(page, '立即购买')
  await tap(page, '去阅读')
  await tap(page, '确定')
  await expect(page.getByText('10秒后符合要求')).toBeInViewport()
  await page.clock.runFor(10_500)
  await tap(page, '符合要求')

  await expect(page.getByRole('checkbox')).toBeChecked()
  await tap(page, '立即购买')
  await page.getByRole('textbox', { name: '身份证号' }).fill(idCard)
  await page.getByRole('textbox', { name: '详细地址' }).fill('青竹新村2幢')
  await tap(page, '请选择地区')
  await expect(page.getByText('东城区', { exact: true })).toBeInViewport()
  await tap(page, '确定')
  await expect(page.getByText('北京市北京市东城区')).toBeVisible()
  await page.getByText('确 认').dblclick()

  await expect(page.getByText('为陈建华购买')).toBeVisible()
  await tap(page, '立即购买')
  await tap(page, '确认支付')
  await inWallet(page, '取消')
  await app.expectToast('支付失败')
  await tap(page, '立即购买')
  await page.getByText('确认支付').dblclick()
  await inWallet(page, '支付成功')
  await tap(page, '查看权益')
  await expect(page.getByText('观察中')).toBeVisible()
  expect(orders.map(({ payTime }) => !!payTime)).toEqual([false, true])
  expect(rights.filter(row => row.idCard === idCard)).toMatchObject([{ realName: '陈建华' }])

  await page.goBack()
  await expect(page.getByRole('checkbox')).not.toBeChecked()
  await page.goBack()
  await expect(page.getByText('充值')).toBeVisible()
})

test('a notification leads to a renewal of twelve months', async ({ app, page }) => {
  const end = rightsUnder(father.idCard)!.expireTime
  await app.open('/pages/home/index', FATHER)
  await page.evaluate(idCard => (window as any).demo.push({ type: 18, title: '权益续费', body: '您的权益即将到期', idCard }), father.idCard)
  await tap(page, '确认续费')
  await tap(page, '确认支付')
  await inWallet(page, '支付成功')
  await expect(page.getByText('查看权益')).toBeVisible()
  expect(rightsUnder(father.idCard)!.expireTime).toBe(end.replace(/^\d+/, year => String(Number(year) + 1)))
})

test('the hub buys for whoever is chosen there', async ({ app, page }) => {
  await app.open('/pages/home/index', FATHER)
  await tap(page, '健康权益')
  await expect(page.getByText('查看权益详情')).toBeVisible()
  await tap(page, '林秀英')
  await tap(page, '24h视频医生')
  await app.expectToast('请购买Tarrow权益')
  await tap(page, '购买')
  await expect(page.getByText('为林秀英购买')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('tab', { name: '林秀英' })).toHaveAttribute('aria-selected', 'true')
  await tap(page, '陈晓雯')
  await expect(page.getByText(/^即将到期/)).toBeVisible()
})
