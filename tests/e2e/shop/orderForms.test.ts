import { ORDER_STATUS, RETURN_AND_REFUND } from '@/domain/shop/order'
import { FATHER, personById } from '~demo/server/data/people'
import { mallOrdersOf } from '~demo/server/shop/mallOrders'
import { reviews } from '~demo/server/shop/orderRoutes'
import { expect, test } from '../app'

const ordersOfFather = () => mallOrdersOf(personById(FATHER))

test('he rates a received order with a photo, and can do so once', async ({ app, page }) => {
  const order = ordersOfFather().find(({ status }) => status === ORDER_STATUS.RECEIVED)!
  await app.open(`/shop/pages/shopOrderDetail/shopOrderDetail?orderNo=${order.orderNumber}`, FATHER)
  await page.getByRole('button', { name: '去评价' }).tap()

  const stars = page.locator('.wd-rate')
  await stars.nth(0).locator('.wd-icon').nth(4).tap()
  await stars.nth(1).locator('.wd-icon').nth(2).tap()
  await page.getByRole('button', { name: '提交' }).tap()
  await app.expectToast('请对服务态度进行评分')
  await stars.nth(2).locator('.wd-icon').nth(3).tap()
  await expect(page.getByText('非常满意')).toBeVisible()
  await page.getByRole('textbox', { name: '商品评价' }).fill('字大，看得清。')
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '添加图片' }).tap()
  await (await chooser).setFiles({ name: 'watch.png', mimeType: 'image/png', buffer: await stars.first().screenshot() })
  await expect(page.getByLabel('第1张图片', { exact: true })).toBeVisible()

  await page.getByRole('button', { name: '提交' }).tap()
  await app.expectToast('评价成功')
  await expect(page.getByText('订单状态')).toBeVisible()
  await expect(page.getByRole('button', { name: '去评价' })).toHaveCount(0)
  expect(reviews).toMatchObject([{ orderItemId: order.lines[0].orderItemId, scores: [5, 4, 3], photos: [expect.any(String)] }])
})

test('he sends goods back with a company that he picks and a number that no one recognises', async ({ app, page }) => {
  const order = ordersOfFather().find(({ refundSts, refund }) => refundSts === 2 && refund?.applyType === RETURN_AND_REFUND)!
  await app.open(`/shop/pages/shopOrderDetail/shopOrderDetail?orderNo=${order.orderNumber}`, FATHER)
  await page.getByRole('button', { name: '我寄出商品，填写物流单号' }).tap()

  await page.getByRole('textbox', { name: '物流单号' }).fill('1100 2233')
  // Keys that come faster are reported late, when the company has been picked.
  await page.getByRole('textbox', { name: '物流公司' }).pressSequentially('ems', { delay: 150 })
  await page.getByText('EMS邮政特快').tap()
  await page.getByRole('button', { name: '提交' }).tap()
  await app.expectToast('提交成功')
  await expect(page.getByText('订单状态')).toBeVisible()
  await expect(page.getByRole('button', { name: '我寄出商品，填写物流单号' })).toHaveCount(0)
  expect(order.refund).toMatchObject({ commanyName: 'EMS邮政特快', expressNo: '1100 2233' })
})

test('an order that was never paid leads back to its article, in its size and number', async ({ app, page }) => {
  const order = ordersOfFather().find(({ status }) => status === ORDER_STATUS.UNPAID)!
  Object.assign(order.lines[0], { prodId: 105, prodName: '防滑健步鞋 宽楦软底', properties: '藏青 41码', prodCount: 2 })
  await app.open(`/shop/pages/shopOrderDetail/shopOrderDetail?orderNo=${order.orderNumber}`, FATHER)
  await page.getByRole('button', { name: '重新下单' }).tap()
  await expect(page.getByText(order.lines[0].prodName).locator('visible=true').first()).toBeVisible()
  await expect(page.getByRole('button', { name: '立即购买' })).toBeVisible()
  await expect(page.getByText(/藏青 41码\s*×2/)).toBeVisible()
})

test('the parcel goes to the address that he has just added and picked, although the list can not be loaded again', async ({ app, page }) => {
  app.allow(/^no answer: .*address\/list$/)
  await app.open('/shop/pages/goodsDetail/goodsDetail?shopType=2&goodsId=216', FATHER)
  await page.getByRole('button', { name: '立即兑换' }).tap()
  await page.getByRole('dialog').getByRole('button', { name: '立即兑换' }).tap()
  await page.getByRole('button', { name: '收货地址' }).tap()
  await page.getByRole('button', { name: '添加收货地址' }).tap()
  await page.getByLabel('收货人').pressSequentially('陈小燕')
  await page.getByLabel('手机号码').pressSequentially('13800000003')
  await page.getByText('请选择所在地区').tap()
  await page.getByRole('dialog').getByText('确定').tap()
  await page.getByLabel('详细地址').pressSequentially('中山东路18号')
  await page.getByRole('button', { name: '保存' }).tap()
  const added = page.getByRole('button', { name: '陈小燕' })
  await added.waitFor()
  await page.route('**/address/list', route => route.abort('failed'))
  await added.tap()

  await page.getByRole('button', { name: '立即兑换' }).tap()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
  await expect(page.getByText('兑换成功')).toBeVisible()
  expect(ordersOfFather()[0].userAddrDto).toMatchObject({ receiver: '陈小燕' })
})

test('a search that fails leaves no other orders under the new word', async ({ app, page }) => {
  app.allow(/^no answer: .*myOrders$/)
  await app.open('/shop/pages/orderManager/orderManager?active=shopOrder', FATHER)
  await expect(page.getByText('订单状态').first()).toBeVisible()
  await page.route('**/shopOrder/myOrders', route => route.abort('failed'))
  await page.getByRole('searchbox').pressSequentially('牛奶', { delay: 150 })
  await expect(page.getByText('加载失败')).toBeVisible()
  await expect(page.getByText('订单状态')).toHaveCount(0)
})
