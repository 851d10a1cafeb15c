import { beforeEach, expect, it, vi } from 'vitest'
import { FATHER, personById } from '~demo/server/data/people'
import { completeTask } from '~demo/server/points/tasks'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { usePaidOrder } from './usePaidOrder'

beforeEach(() => signInAs(FATHER))

it.each([
  ['1', '/setting/pages/agreeLitter/agreeLitter'],
  ['2', '/health/pages/editTongueBaseDetailInfo/editTongueBaseDetailInfo'],
])('tells of the points and leads an order of type %s on to %s', async (type, page) => {
  completeTask(personById(FATHER), 36)
  const { state } = mountPage(usePaidOrder, { type, orderNo: 'KV1' })
  await vi.waitUntil(() => state.points.value === 500)
  await state.goOn()
  expect(host.navigations).toEqual([`redirectTo ${page}?orderNo=KV1`])
})

it.each([[true, 'navigateBack 2'], [false, 'redirectTo /setting/pages/chooseSignProject/chooseSignProject?active=sign&payment=2']])('shows a signed service where it was chosen (open: %s), after one of two taps', async (isOpen, navigation) => {
  vi.useFakeTimers()
  if (isOpen)
    host.pages = [{ route: 'setting/pages/chooseSignProject/chooseSignProject' }, { route: 'a' }, { route: 'b' }]
  const { state } = mountPage(usePaidOrder, { type: '3', orderNo: 'KV1' })
  expect(state.buttonText.value).toBe('查看签约详情')
  await state.goOn()
  await state.goOn()
  vi.advanceTimersByTime(3000)
  expect(host.navigations).toEqual([navigation])
  expect(host.events.length).toBe(Number(isOpen))
})
