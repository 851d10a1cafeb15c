/*
 * Follows the photo step of a tongue order through a missing photo, a failed update and a second
 * try, and counts the requests made on the way.
 */
import type { TongueOrder } from '@/domain/tongue/order'
import { beforeEach, expect, it } from 'vitest'
import { emitAppEvent } from '@/events'
import { MOTHER } from '~demo/server/data/people'
import { tongueOrders } from '~demo/server/tongue/orders'
import { host, toastTexts } from '~tests/unit/host'
import { mountComponent } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { usePhotoStep } from './usePhotoStep'

const sent = (path: string) => host.requests.filter(({ url }) => url.includes(path))
/**
 * A copy, so that a case can't change the demo server's order through its top-level fields.
 */
const orderOf = (status: number): TongueOrder => ({ ...tongueOrders.find(order => order.userId === MOTHER && order.status === status)! })

beforeEach(() => signInAs(MOTHER))

it('uploads only the photo that was replaced, and tries again after a failure', async () => {
  const order = orderOf(2)
  const submitted: string[] = []
  const { state } = mountComponent(() => usePhotoStep({ order }, orderNo => submitted.push(orderNo)))
  // The first submit stops at the empty upper side with a toast, before any upload.
  state.remove(1)
  await state.submit()
  emitAppEvent('shootingDirection', { upImg: '/tmp/new.jpg', shootingDirection: 1 })
  // Only the update of the order fails. The upload before it succeeds, so the photo is sent again
  // on the next try.
  host.intercept = ({ url }) => url.includes('updateOrder') ? { statusCode: 500 } : undefined
  await expect(state.submit()).rejects.toBeDefined()
  expect([submitted, state.top.value.shown]).toMatchObject([[], expect.stringContaining('/')])

  host.intercept = undefined
  await Promise.all([state.submit(), state.submit()])
  expect(submitted).toEqual([order.orderNo])
  // One upload in the failed run and one in the retry. The two submits at once count as a single
  // run, and the underside keeps its address without an upload.
  expect(sent('UploadFileMultiple')).toHaveLength(2)
  expect(toastTexts()[0]).toBe('请重新选择舌面照片')
  expect(sent('updateOrder').at(-1)!.data).toMatchObject({ orderNo: order.orderNo, realName: '林秀英', backImageUrl: order.backImageUrl })
  expect(host.events.map(({ name }) => name)).toContain('tongue-submitted')
})
