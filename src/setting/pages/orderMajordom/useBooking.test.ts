import { expect, it, vi } from 'vitest'
import { NO_PROJECT } from '@/domain/membership/appointments'
import { emitAppEvent } from '@/events'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useBooking } from './useBooking'

const requestsTo = (path: string) => host.requests.filter(({ url }) => url.endsWith(path))

async function openBooking() {
  signInAs(FATHER)
  const { state } = mountPage(useBooking)
  await vi.waitUntil(() => state.slot.value)
  return state
}

it('books once however often it is tapped, and hands the summary on', async () => {
  const booking = await openBooking()
  await booking.submit()
  expect(toastTexts()).toEqual(['请选择预约项目'])

  emitAppEvent('orderMajordomServiceSelected', NO_PROJECT)
  const [day, slot] = [booking.day.value, booking.slot.value]
  await Promise.all([booking.submit(), booking.submit()])
  await booking.submit()

  expect(requestsTo('reservation/add').map(({ data }) => data)).toEqual([expect.objectContaining({ userId: FATHER, projectId: null, reservationDate: day, startTime: `${slot}:00`, remark: '' })])
  const summary = JSON.parse(decodeURIComponent(host.navigations.at(-1)!.split('data=')[1]))
  expect(summary).toEqual({ projectName: '', date: `${day} ${slot}`, remark: '' })
})

it('drops the slots of the former day at the tap, and books nothing until the new ones are there', async () => {
  const booking = await openBooking()
  emitAppEvent('orderMajordomServiceSelected', NO_PROJECT)
  host.intercept = ({ url }) => url.endsWith('getOrgReservationSettings') ? { errMsg: 'request:fail' } : undefined

  const loading = booking.chooseDay(booking.days.value.filter(({ disabled }) => !disabled).at(-1)!.time)
  expect(booking.slots.value).toEqual([])
  await booking.submit()
  await loading
  expect(booking.slotsStatus.value).toBe('failed')
  await booking.submit()
  expect(requestsTo('reservation/add')).toEqual([])

  host.intercept = undefined
  await booking.reloadSlots()
  expect(booking.slot.value).toBeTruthy()
})

it('says so when the answer to a booking is empty, and lets the user try again', async () => {
  const booking = await openBooking()
  emitAppEvent('orderMajordomServiceSelected', NO_PROJECT)
  host.intercept = ({ url }) => url.endsWith('reservation/add') ? envelope({ data: null }) : undefined
  await booking.submit()
  expect(toastTexts()).toEqual(['预约失败，请稍后重试'])

  host.intercept = undefined
  await booking.submit()
  expect(host.navigations).toHaveLength(1)
})

it.each([
  ['refused, since somebody was faster', envelope({ code: 1, msg: '该时段已被预约' }), '该时段已被预约'],
  ['made, but its answer is lost', { errMsg: 'request:fail' }, '未收到预约结果，请先查看“我的预约”'],
])('books no other time in place of one that is gone: the booking was %s', async (_, failure, told) => {
  const booking = await openBooking()
  emitAppEvent('orderMajordomServiceSelected', NO_PROJECT)
  const wanted = booking.slots.value.filter(({ disabled }) => !disabled).at(-1)!.time
  booking.chooseSlot(wanted)
  host.intercept = ({ url }) => {
    if (url.endsWith('reservation/add'))
      return failure
    return url.endsWith('getOrgReservationSettings') ? envelope({ data: { timeSlot: ['08:30', wanted], removeTimeSlot: [wanted] } }) : undefined
  }
  await booking.submit()
  expect([booking.slot.value, booking.slots.value.at(-1)]).toEqual(['', { time: wanted, disabled: true }])
  await booking.submit()
  expect(toastTexts().slice(-2)).toEqual([told, '请选择预约时间'])
  expect(requestsTo('reservation/add')).toHaveLength(1)
})

it('takes a slot for his own when a second try is refused after an answer was lost', async () => {
  const booking = await openBooking()
  emitAppEvent('orderMajordomServiceSelected', NO_PROJECT)
  host.intercept = () => ({ errMsg: 'request:fail' })
  const wanted = booking.slot.value!
  await booking.submit()
  host.intercept = ({ url }) => url.endsWith('reservation/add')
    ? envelope({ code: 1, msg: '该时段已被预约' })
    : envelope({ data: { timeSlot: [wanted, '17:00'], removeTimeSlot: [wanted] } })
  await booking.submit()
  expect([booking.slot.value, toastTexts().at(-1)]).toEqual(['', '未收到预约结果，请先查看“我的预约”'])
})
