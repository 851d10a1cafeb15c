/*
 * Checks which single code comes out of the phone's switches and permissions, and when the user is
 * asked or shown a dialog. The tests set the state of a simulated phone and then read the code,
 * through `probed`, which asks nothing, or `checked`, which may ask. The memory of refused
 * permissions lives in the module, so it is cleared before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as permissions from '#phone/permissions'
import { setBluetooth } from '~demo/devices/switches'
import { permissionLog, setLocationService, setPermission } from '~demo/phone/permissions'
import { setSystem } from '~demo/phone/profile'
import { host } from '~tests/unit/host'
import { checkBleEnvironment, forgetAskedPermissions, probeBleEnvironment } from './environment'
import { showBleEnvironmentPrompt } from './environmentPrompt'
import { BleError } from './errors'

const probed = async () => (await probeBleEnvironment()).code
const checked = async () => (await checkBleEnvironment()).code
const asked = () => permissionLog().androidRequests.map(name => name.replace('android.permission.', ''))

beforeEach(forgetAskedPermissions)

// COARSE is enough on 28 but not on 30, where only FINE counts. On 33 the part 'BLUETOOTH' covers
// both SCAN and CONNECT, while 'BLUETOOTH_SCAN' leaves CONNECT missing. With nothing held the
// location is reported first. An SDK level of 0 is treated as one that needs the Bluetooth
// permissions.
it.each([
  [28, ['COARSE'], 20600],
  [30, ['COARSE'], 20608],
  [30, ['FINE'], 20600],
  [33, ['COARSE', 'BLUETOOTH'], 20600],
  [33, ['FINE', 'BLUETOOTH_SCAN'], 20607],
  [33, [], 20608],
  [0, ['FINE'], 20607],
])('judges Android SDK %i with %o', async (androidSdkLevel, held, code) => {
  setSystem('android', { androidSdkLevel })
  vi.spyOn(permissions, 'hasAndroidPermission').mockImplementation(name => held.some(part => name.includes(part)))
  expect(await probed()).toBe(code)
})

it.each([['android', 20602], ['harmony', 20602], ['ios', 20600]] as const)('minds the switches on %s', async (system, withoutLocation) => {
  setSystem(system)
  expect(await checked()).toBe(20600)
  setLocationService(false)
  expect(await probed()).toBe(withoutLocation)
  // The location is still off here, so this also shows that the Bluetooth switch is reported
  // first.
  setBluetooth(false)
  expect(await probed()).toBe(20601)
})

it('asks once for two callers, and after a refusal not again until a check has passed', async () => {
  setPermission('bluetooth', 'denied')
  // The first two calls share one running request; the third finds the code among those already
  // asked for.
  expect([...await Promise.all([checked(), checked()]), await checked()]).toEqual([20607, 20607, 20607])
  expect(asked()).toEqual(['ACCESS_FINE_LOCATION', 'ACCESS_COARSE_LOCATION', 'BLUETOOTH_SCAN', 'BLUETOOTH_CONNECT'])
  setPermission('bluetooth', 'granted')
  // This check passes and clears that memory, which is why the next one may ask again.
  await checked()
  setPermission('bluetooth', 'unasked')
  expect(await checked()).toBe(20600)
})

it('brings up the dialog of iOS in a check, never in a probe', async () => {
  setSystem('ios')
  expect([await probed(), await probed(), await checked()]).toEqual([20607, 20607, 20600])
})

it('does not look for Android permissions in WeChat, where it would find none', async () => {
  setSystem('android', { uniPlatform: 'mp-weixin' })
  expect(await probed()).toBe(20600)
})

it('shows one dialog at a time, and none for other errors', async () => {
  // 10003 opens nothing, and the second 20601 comes while the dialog of the first is still open.
  for (const code of [10003, 20601, 20601])
    showBleEnvironmentPrompt(new BleError(code, 'test'))
  expect(host.modals).toMatchObject([{ title: '温馨提示', confirmText: '好的', showCancel: false }])
})
