/*
 * Exercises the API against simulated scales, a simulated phone and virtual time, from start-up
 * through discovery and connection to stop and release. `findScale` leaves a discovery running and
 * one scale found but not connected, while `heard` keeps the listener's events in their order.
 * Failures are compared by their code. Work that has to wait is driven by `settled`, `runFor` or
 * `runUntil`, not merely awaited.
 */
import type { ScaleNativeDevice, ScaleProtocolClass } from './device'
import { expect, it, vi } from 'vitest'
import { putInAir } from '~demo/devices/central'
import { OrdinaryScale } from '~demo/devices/scales/ordinary'
import { dropNow, setBluetooth, setOutOfRange } from '~demo/devices/switches'
import { failBleCall, getAdapterState } from '~demo/phone/ble'
import { host } from '~tests/unit/host'
import { connectScale, listenToScale, startScaleApi } from '~tests/unit/scales'
import { runFor, runUntil, settled } from '~tests/unit/virtualTime'
import { normalBleScaleRule } from '../normal/rule'
import { findProtocol } from './device'

const MAC = 'E4:15:F6:70:2C:8D'

/**
 * Turns a failure into its code as a plain value, so work left running while the test does
 * something else causes no unhandled rejection.
 */
const outcomeOf = (work: Promise<unknown>) => work.then(() => 'done', error => error.detail.code)
const codeOf = (work: Promise<unknown>) => settled(outcomeOf(work))

/** The SDK, and the scale that it has found. */
async function findScale() {
  const { api, errors } = await startScaleApi()
  putInAir(new OrdinaryScale(MAC))
  const heard: string[] = []
  const note = (name: string) => (event?: { deviceId?: string }) => heard.push([name, event?.deviceId ?? ''].join(' ').trim())
  const onBleDeviceFound = vi.fn()
  api.setBleEventListener({ onBleDeviceFound, onConnected: note('connected'), onDisconnected: note('disconnected'), onConnectOverTime: note('timed out'), onStopDiscoveryDevice: note('stopped') })
  await settled(api.startBleDeviceDiscovery())
  const [device] = await runUntil(() => onBleDeviceFound.mock.calls.find(([{ mac }]) => mac === MAC))
  return { api, errors, device, heard, connect: () => api.createBleConnection(device, listenToScale().listener) }
}

it('asks the families by their order, and those of one order as they are listed', () => {
  const family = (name: string, order: number, accepts = true) => ({ name, bleProfile: { ...normalBleScaleRule, order, isTargetDevice: () => accepts, isCommonRuleTargetDevice: undefined } }) as unknown as ScaleProtocolClass
  // The family of order 0 comes first but refuses; the two of order 5 then tie, and their place in
  // the list puts `first` before `second`.
  const families = [family('last', 99), family('refuses', 0, false), family('first', 5), family('second', 5)]
  expect(findProtocol({} as ScaleNativeDevice, families, true)).toMatchObject({ name: 'first' })
})

it('needs Bluetooth and the vendor\'s configuration to begin', async () => {
  // The body is plain text with no `code` of 20000, which `fetchSdkConfig` takes for a failure.
  host.intercept = ({ url }) => url.includes('get_business_models') ? { statusCode: 503, data: 'Service Unavailable' } : undefined
  expect(await codeOf(startScaleApi())).toBe('FETCH_SDK_INFO_FAILED')
  host.intercept = undefined
  setBluetooth(false)
  expect(await codeOf(startScaleApi())).toBe('OPEN_BLE_ADAPTER_FAILED')
})

it('refuses to search or to connect while Bluetooth is off', async () => {
  const { api, connect } = await findScale()
  setBluetooth(false)
  await runFor(100)
  // Both show the code of the Bluetooth check, not that of the call, because an error that already
  // carries a code keeps it.
  expect([await codeOf(api.startBleDeviceDiscovery()), await codeOf(connect())]).toEqual(['BLE_STATUS_DISABLED', 'BLE_STATUS_DISABLED'])
})

it('tells of a connection that takes too long, and can try again', async () => {
  const { api, connect, heard } = await findScale()
  setOutOfRange(true)
  await settled(connect())
  // A time-out does not reject: the call resolves, the listener is told, and the protocol is
  // already gone, which lets the second attempt start afresh.
  expect([heard, api.getConnectedDevice(MAC)]).toEqual([['stopped', `timed out ${MAC}`], null])
  setOutOfRange(false)
  await settled(connect())
  expect(heard.at(-1)).toBe(`connected ${MAC}`)
  dropNow()
  await runFor(100)
  expect([heard.at(-1), api.getConnectedDevice(MAC)]).toEqual([`disconnected ${MAC}`, null])
})

it('forgets a scale that the phone fails to connect', async () => {
  const { api, connect, errors } = await findScale()
  failBleCall('connect', 10003)
  expect(await codeOf(connect())).toBe('CREATE_CONNECTION_FAILED')
  expect([api.protocolManager.size, errors.length]).toEqual([0, 1])
})

it('prepares a scale whose link was up before anyone asked for it', async () => {
  const { api, connect, heard } = await findScale()
  await settled(connect())
  // Drops the protocol but not the phone's link, so the second connect mounts a new one and
  // depends on the adapter to report the old link again.
  api.unmountProtocol(MAC)
  await settled(connect())
  expect(heard.filter(event => event.startsWith('connected'))).toHaveLength(2)
})

// Ending the discovery is followed by a 200 ms pause, so 0 and 150 come before the phone is asked
// to connect, while 230 and 290 lie beyond the length of that pause.
it.each([0, 150, 230, 290])('leaves neither a link nor a discovery when it is stopped %i ms into a connect', async (delay) => {
  const { api, connect, heard } = await findScale()
  const connecting = outcomeOf(connect())
  await runFor(delay)
  await settled(api.stop())
  expect(await settled(connecting)).toBe('CREATE_CONNECTION_FAILED')
  await runFor(20_000)
  expect(heard.filter(event => event.startsWith('connected'))).toEqual([])
  expect([api.protocolManager.size, (await getAdapterState()).discovering]).toEqual([0, false])
})

it('ends a discovery that begins only after the stop', async () => {
  const { api } = await startScaleApi()
  // Runs up to its first wait, and so has noted the count of stops before `stop` raises it.
  const starting = outcomeOf(api.startBleDeviceDiscovery())
  await settled(api.stop())
  expect([await settled(starting), (await getAdapterState()).discovering]).toEqual(['START_BLEDEVICE_DISCOVERY_FAILED', false])
})

it('closes what it has connected, and hears nothing more of the phone once it is released', async () => {
  const { api, device, heard } = await connectScale(new OrdinaryScale(MAC))
  await runUntil(() => heard('onGetUnsteadyWeight')[0])
  await settled(api.stop())
  await api.releaseBleSource()
  expect(api.getConnectedDevice(device.deviceId)).toBeNull()
  const onBluetoothEnableChange = vi.fn()
  api.setBleEventListener({ onBluetoothEnableChange })
  // Switched only after the release, when the adapter has given up its subscriptions and passes
  // nothing on.
  setBluetooth(false)
  await runFor(100)
  expect(onBluetoothEnableChange).not.toHaveBeenCalled()
})

it('calls what a protocol can do by its name', async () => {
  const { call, api, device } = await connectScale(new OrdinaryScale(MAC))
  await expect(call('doFly')).rejects.toThrow(`protocol method doFly on deviceId: ${device.deviceId} not exist`)
  // The synchronous call returns undefined for the same missing method that makes the asynchronous
  // one reject.
  expect(api.callProtocolMethod(device.deviceId, 'doFly')).toBeUndefined()
})
