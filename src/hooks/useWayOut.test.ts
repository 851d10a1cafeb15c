import { expect, it, vi } from 'vitest'
import { leavePage } from '@/utils/leavePage'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { loadOnShow } from './loadOnShow'
import { useWayOut } from './useWayOut'

const pass = () => vi.advanceTimersByTimeAsync(2000)

it.each([0, 1500])('leaves after %i ms for the page that has saved, and for no other', async (ms) => {
  vi.useFakeTimers()
  host.pages = [{ route: 'list' }, { route: 'form' }]

  mountPage(useWayOut).state(leavePage, ms)
  await pass()
  expect(host.navigations).toEqual(['navigateBack 1'])

  const left = mountPage(useWayOut)
  left.unload()
  left.state(leavePage, ms)
  await pass()
  expect(host.navigations).toHaveLength(1)

  const covered = mountPage(useWayOut)
  covered.hide()
  covered.state(leavePage, ms)
  await pass()
  expect(host.navigations).toHaveLength(1)
  covered.show()
  await pass()
  expect(host.navigations).toHaveLength(2)
})

it('shows whoever has gone back what was saved, and tells him once where only the next page would have', async () => {
  vi.useFakeTimers()
  const load = vi.fn()
  const list = mountPage(() => loadOnShow(load))
  const openForm = () => {
    list.hide()
    return mountPage(useWayOut)
  }
  const goBack = (form: ReturnType<typeof openForm>) => {
    form.unload()
    list.show()
    load.mockClear()
  }

  const slow = openForm()
  goBack(slow)
  slow.state(leavePage, 0, '预约成功')
  await pass()
  expect([load.mock.calls.length, toastTexts()]).toEqual([1, ['预约成功']])

  const quick = openForm()
  quick.state(leavePage, 1500, '修改成功')
  await vi.advanceTimersByTimeAsync(1000)
  goBack(quick)
  await pass()
  expect(toastTexts()).toEqual(['预约成功', '修改成功'])

  const patient = openForm()
  patient.state(leavePage, 1500, '打卡成功')
  await pass()
  goBack(patient)
  await pass()
  expect(toastTexts()).toHaveLength(2)
})
