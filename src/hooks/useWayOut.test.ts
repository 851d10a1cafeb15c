import { expect, it, vi } from 'vitest'
import { leavePage } from '@/utils/leavePage'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useWayOut } from './useWayOut'

it.each([0, 1500])('leaves after %i ms for the page that has saved, and for no other', async (ms) => {
  vi.useFakeTimers()
  host.pages = [{ route: 'list' }, { route: 'form' }]
  const pass = () => vi.advanceTimersByTimeAsync(1500)

  mountPage(useWayOut).state(leavePage, ms)
  await pass()
  expect(host.navigations).toEqual(['navigateBack 1'])

  const left = mountPage(useWayOut)
  left.unload()
  left.state(leavePage, ms, '预约成功')
  await pass()
  expect(host.navigations).toHaveLength(1)
  expect([host.events, host.toasts]).toMatchObject([[{ name: 'savedLate' }], [{ title: '预约成功' }]])

  const covered = mountPage(useWayOut)
  covered.hide()
  covered.state(leavePage, ms)
  await pass()
  expect(host.navigations).toHaveLength(1)
  covered.show()
  await pass()
  expect(host.navigations).toHaveLength(2)
})
