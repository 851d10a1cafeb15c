/*
 * Checks which navigation backAfterBind picks for a given page stack, and when its toast follows.
 * The host stub supplies the stack and records navigations and toasts, while fake timers step
 * through the delay.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { host, toastTexts } from '~tests/unit/host'
import { backAfterBind } from './backAfterBind'

const TAB = 'pages/health/index'
const LIST = 'package-health-self/pages/device-list/index'

beforeEach(() => void vi.useFakeTimers())

// The list at index 1 lies two pages below the last one, hence delta 2. With only the tab in the
// stack it is switchTab, and with neither page the passed default of 3 applies.
it.each([
  [[TAB, LIST, 'detail', 'binding'], 'navigateBack 2'],
  [[TAB, 'plan', 'binding'], `switchTab /${TAB}`],
  [['pages/home/index', 'a', 'b', 'binding'], 'navigateBack 3'],
])('leaves %j by "%s", and only then says why', async (routes, navigation) => {
  host.pages = routes.map(route => ({ route }))
  backAfterBind('绑定成功', { defaultDelta: 3 })
  await vi.advanceTimersByTimeAsync(599)
  expect([host.navigations, host.toasts]).toEqual([[navigation], []])
  await vi.advanceTimersByTimeAsync(1)
  expect(host.toasts).toEqual([{ title: '绑定成功', icon: 'success', duration: 2000 }])
})

it('says nothing without a message, and leaves the word on a 4G watch to the page that it returns to', async () => {
  const handleFourGDeviceBindSuccess = vi.fn()
  backAfterBind('')
  // The second page has no handler, which must neither throw nor bring the toast back.
  for (const $vm of [{ handleFourGDeviceBindSuccess }, {}]) {
    host.pages = [Object.assign({ route: LIST }, { $vm }), { route: 'form' }]
    backAfterBind('绑定成功', { isBindedFourG: true })
  }
  await vi.advanceTimersByTimeAsync(1000)
  expect(handleFourGDeviceBindSuccess).toHaveBeenCalledOnce()
  expect(toastTexts()).toEqual([])
})
