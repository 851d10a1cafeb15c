import { expect, it, vi } from 'vitest'
import { ORDER_STATUS } from '@/domain/shop/order'
import { FATHER, personById } from '~demo/server/data/people'
import { mallOrdersOf } from '~demo/server/shop/mallOrders'
import { reviews } from '~demo/server/shop/orderRoutes'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useEvaluation } from './useEvaluation'

const requestsTo = (path: string) => host.requests.filter(({ url }) => url.includes(path)).length

function open() {
  signInAs(FATHER)
  const order = mallOrdersOf(personById(FATHER)).find(({ status }) => status === ORDER_STATUS.RECEIVED)!
  const [{ prodId, orderItemId }] = order.lines
  return { order, ...mountPage(useEvaluation, { prodId: String(prodId), orderItemId: String(orderItemId) }).state }
}

it('names what is missing, from the top', async () => {
  const { scores, content, submit } = open()
  for (const complete of [() => scores.describeScore = 1, () => scores.logisticsScore = 5, () => scores.serviceScore = 3, () => content.value = ' \n']) {
    await submit()
    complete()
  }
  await submit()
  expect(toastTexts()).toEqual(['请对描述相符进行评分', '请对物流服务进行评分', '请对服务态度进行评分', '请输入商品评价', '请输入商品评价'])
  expect(host.requests).toEqual([])
})

it('loses nothing when a photo or the review does not arrive, and the next try saves once', async () => {
  const { order, photos, scores, content, submit } = open()
  Object.assign(scores, { describeScore: 5, logisticsScore: 4, serviceScore: 3 })
  content.value = '很好用'
  await photos.pick()
  host.chosenImages = ['/tmp/second.png', '/tmp/third.png']
  await photos.pick()
  const chosen = ['/tmp/second.png', '/tmp/third.png', '/tmp/photo.png']
  expect(photos.paths.value).toEqual(chosen)

  host.intercept = () => requestsTo('upload/') === 2 ? envelope({ code: 500, msg: '上传失败' }) : undefined
  await submit()
  expect([toastTexts().at(-1), requestsTo('prodComm')]).toEqual(['上传失败', 0])

  host.intercept = ({ url }) => url.includes('prodComm') ? envelope({ code: 500 }) : undefined
  await submit()
  expect([toastTexts().at(-1), photos.paths.value, reviews]).toEqual(['评价提交失败', chosen, []])

  host.intercept = undefined
  await Promise.all([submit(), submit()])
  await submit()
  expect(reviews).toMatchObject([{ orderItemId: order.lines[0].orderItemId, content: '很好用', scores: [5, 3, 4], photos: chosen.map(() => expect.stringContaining('/uploaded/')) }])
  expect([toastTexts().at(-1), host.events.map(({ name }) => name)]).toEqual(['评价成功', ['refresh-shop-order-detail', 'refresh-shop-order']])
  await vi.waitFor(() => expect(host.navigations).toHaveLength(1))
})
