/*
 * Runs measureWithMeter for demo users with and without a bound meter, then with answers that hold
 * no list. The outcome shows in the modal mock, the recorded navigations and the error log.
 */
import { expect, it, vi } from 'vitest'
import { MeterKind } from '@/domain/devices/meters'
import { FATHER, MOTHER } from '~demo/server/data/cast'
import { envelope, host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { measureWithMeter } from './measureWithMeter'

it('names the bound meter of the kind, or leads to binding one', async () => {
  const showModal = vi.fn()
  // Only the first pair finds a meter, so the modal opens once. The other two navigate, with types
  // 2 and 1 in that order.
  for (const [person, kind] of [[MOTHER, MeterKind.Glucometer], [FATHER, MeterKind.Glucometer], [MOTHER, MeterKind.BloodPressureMeter]]) {
    signInAs(person)
    await measureWithMeter(kind, showModal)
  }
  expect(showModal.mock.calls).toMatchObject([[{ title: '温馨提示', confirmText: '知道了', content: expect.stringContaining('设备号：G2604110386，') }]])
  expect(host.navigations).toEqual([2, 1].map(type => `navigateTo /setting/pages/bindBloodMonitor/bindBloodMonitor?type=${type}`))
})

// Both answers must end in the catch: leading to the binding page would tell an owner that he has
// no meter.
it.each([{ code: 500 }, { data: null }])('does not take the answer %j for having none', async (answer) => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  signInAs(MOTHER)
  host.intercept = () => envelope(answer)
  await measureWithMeter(MeterKind.Glucometer, vi.fn())
  expect([host.navigations, logged.mock.lastCall?.[0]]).toEqual([[], '获取设备列表失败:'])
})
