/*
 * Runs the ordinary scale's code against a simulated scale in virtual time, from connecting to
 * results, stored records, network set-up, firmware and unit choice. Where the simulation drives
 * the exchange, a case waits until an event or a state turns up, then compares what the app heard
 * with what the scale measured or was told. Packets that are cut short or repeated are fed in by
 * hand instead.
 */
import { expect, it } from 'vitest'
import { OrdinaryScale } from '~demo/devices/scales/ordinary'
import { stepOnScale } from '~demo/devices/scales/person'
import { setSystem } from '~demo/phone/profile'
import { connectScale } from '~tests/unit/scales'
import { runFor, runUntil, START } from '~tests/unit/virtualTime'
import { chooseUnitCode } from './units'

const MAC = 'E4:15:F6:70:2C:8D'

it.each([['newer', 'android'], ['older', 'ios']] as const)('measures on the %s chip, as %s', async (chip, system) => {
  setSystem(system)
  const scale = new OrdinaryScale(MAC, { chip })
  const { heard, errors, device } = await connectScale(scale)
  const { measure, scaleData } = await runUntil(() => heard('onGetScaleData')[0])

  const { weight, resistance50, resistance500 } = scale.lastWeighing!
  expect(scaleData).toMatchObject({ weight, resistance50, resistance500, hasResistance: 1 })
  expect(measure).toMatchObject({ weight, device: { mac: MAC, modelId: '0113', displayName: 'Ferlo 家用体脂秤' } })
  expect(measure.bodyfat).toBeGreaterThan(10)
  expect(heard('onGetUnsteadyWeight').at(-1)).toEqual({ weight })
  // On Android the device id is the MAC address itself; on iOS it isn't, yet the result above must
  // still carry the address.
  expect(device.deviceId === MAC).toBe(system === 'android')

  await runFor(8000)
  expect(heard('onGetScaleData')).toHaveLength(1)
  expect([errors, scale.refused]).toEqual([[], []])
})

it('tells a scale that shows them the body fat and the BMI', async () => {
  const scale = new OrdinaryScale(MAC, { showsBodyFat: true })
  const { heard } = await connectScale(scale)
  // The scale is told its figures after the result has been worked out, so the event is there by
  // then.
  await runUntil(() => scale.shown)
  const [{ measure }] = heard('onGetScaleData')
  expect(scale.shown).toEqual({ bodyFat: measure.bodyfat, bmi: measure.bmi })
})

it('gives the weight alone to someone with shoes on', async () => {
  // The weight must arrive while the body fat stays undefined.
  stepOnScale({ wearsShoes: true, weight: 71.3 })
  const { heard } = await connectScale(new OrdinaryScale(MAC))
  const { measure } = await runUntil(() => heard('onGetScaleData')[0])
  expect([measure.weight, measure.bodyfat]).toEqual([71.3, undefined])
})

it('reads the weighings that the scale has kept, with their times', async () => {
  const scale = new OrdinaryScale(MAC)
  const time = START - 3_600_000
  scale.stored.push({ time, weight: 70.5, resistance50: 512, resistance500: 440, heartRate: 0 }, { time, weight: 8.2, resistance50: 0, resistance500: 0, heartRate: 0 })
  const { heard, call } = await connectScale(scale)
  await runUntil(() => scale.clockError !== undefined)
  await call('doReadStoredData')
  await runUntil(() => heard('onGetNormalBleScaleStoredData').length === 2)
  // The scale knows whole seconds only, and is a little late.
  const atTime = expect.toSatisfy((told: number) => Math.abs(told - time) <= 1000)
  expect(heard('onGetNormalBleScaleStoredData')).toEqual([
    { totalCNT: 2, curCNT: 1, data: { weight: 70.5, heartRate: 0, time: atTime } },
    { totalCNT: 2, curCNT: 2, data: { weight: 8.2, heartRate: 0, time: atTime } },
  ])
  // The resistances come with the raw event only; the strict comparison above would fail on extra
  // fields.
  expect(heard('onGetNormalBleScaleRawStoredData')[0].data).toMatchObject({ resistance50: 512, resistance500: 440 })
})

it.each([['家里的无线网-5G', 'a password of 24 letters'], ['open', '']])('brings the scale into the network "%s"', async (wifiSsid, wifiPwd) => {
  const scale = new OrdinaryScale(MAC)
  const { heard, errors } = await connectScale(scale, { action: 'set_wifi', wifiSsid, wifiPwd })
  await runUntil(() => heard('onGetServerConnectResult')[0])
  // Without a password the scale is expected to be given 'openwifi'.
  expect(scale.wifi.network).toEqual({ name: wifiSsid, password: wifiPwd || 'openwifi' })
  expect([heard('onGetSetWifiResult'), errors, scale.refused]).toEqual([[true], [], []])
})

it('refuses names and passwords that no scale takes', async () => {
  const { call } = await connectScale(new OrdinaryScale(MAC))
  for (const wifiSsid of ['', 'n'.repeat(33)])
    await expect(call('doSetWifi', { wifiSsid })).rejects.toMatchObject({ detail: { code: 'WIFI_SSID_ERROR' } })
  await expect(call('doSetWifi', { wifiSsid: 'home', wifiPwd: 'p'.repeat(65) })).rejects.toMatchObject({ detail: { code: 'WIFI_PASSWORD_ERROR' } })
})

it('loads new firmware', async () => {
  const scale = new OrdinaryScale(MAC)
  const { call } = await connectScale(scale)
  await runUntil(() => scale.clockError !== undefined)
  // 33 bytes don't fill whole blocks of 16, so the loaded image ends in 15 bytes of 0xFF, 48 in
  // all.
  const image = Array.from({ length: 33 }, (_, index) => index * 7 % 256)
  await call('doOta', image)
  expect(scale.firmware.image).toEqual([...image, ...Array.from<number>({ length: 15 }).fill(0xFF)])
})

it('passes a steady weight on once, and none that arrived cut short', async () => {
  const scale = new OrdinaryScale(MAC)
  const { api, device, heard } = await connectScale(scale)
  await runUntil(() => heard('onGetUnsteadyWeight')[0])
  const receive = (...data: number[]) => api.onCharacteristicValueChange({ deviceId: device.deviceId, serviceId: '', characteristicId: '', data })
  // A time request of a single byte has no scale type in it, so the answer must go out with the
  // type known before.
  await receive(0x14)
  expect(scale.refused).toEqual([])
  // 0x1B58 is 7000, or 70 kg at a scale of 100. Status 1 is steady, and 0x0200 is a resistance of
  // 512.
  const steady = [0x10, 0x0C, 0x02, 0x1B, 0x58, 1, 0x02, 0x00, 0x01, 0xB8]
  const before = heard('onGetUnsteadyWeight').length
  // One packet ends before the status, the other one byte before the end of the second resistance.
  // Neither may count as the weighing, or the whole one below would be dropped.
  await Promise.all([receive(0x10, 0x0C, 0x02, 0x1B, 0x58), receive(...steady.slice(0, 9))])
  expect([heard('onGetUnsteadyWeight').length, heard('onGetRawScaleData')]).toEqual([before, []])
  // Both are under way at once, so the second must be turned away before the first has finished
  // writing.
  await Promise.all([receive(...steady), receive(...steady)])
  expect(heard('onGetRawScaleData').map(({ weight, resistance50 }) => [weight, resistance50])).toEqual([[70, 512]])
})

const all = { kg: true, lb: true, jin: true, st: true, stlb: true }

// Rows take units away from the full set by overriding the spread. The last supports none and
// still expects code 1.
it.each([
  ['st', all, 10],
  ['kg', { ...all, kg: false, jin: false }, 2],
  ['st', { ...all, st: false }, 2],
  ['jin', { ...all, jin: false }, 1],
  ['stlb', { ...all, lb: false, st: false, stlb: false }, 1],
  ['g', { ...all, kg: false }, 4],
  ['kg', { kg: false, lb: false, jin: false, st: false, stlb: false }, 1],
] as const)('shows %s, or the next best unit', (unit, isSupported, code) => {
  expect(chooseUnitCode(unit, isSupported)).toBe(code)
})
