/*
 * Runs the height and weight scale's driver against a simulated scale on a virtual clock. Most
 * tests connect, wait until an event is heard, then compare what the app was told with what the
 * simulated scale measured or stored. The last one feeds packets to the driver by hand, to control
 * where they end.
 */
import { expect, it } from 'vitest'
import { HeightWeightScale } from '~demo/devices/scales/heightWeight'
import { stepOnScale, weighPerson } from '~demo/devices/scales/person'
import { setSystem } from '~demo/phone/profile'
import { connectScale } from '~tests/unit/scales'
import { runFor, runUntil, START } from '~tests/unit/virtualTime'
import { scaleSettings } from '../settings'

const MAC = 'E4:15:F6:70:2C:8D'
const kinds = [{ kind: 'simple' }, { kind: 'full' }] as const

// Four cases instead of eight: each kind meets both systems and both ways of sending impedances,
// and each system meets both ways. `system` is taken out, and the remaining features configure the
// simulated scale.
it.each([
  { kind: 'simple', scramblesImpedances: false, system: 'ios' },
  { kind: 'simple', scramblesImpedances: true, system: 'android' },
  { kind: 'full', scramblesImpedances: false, system: 'android' },
  { kind: 'full', scramblesImpedances: true, system: 'ios' },
] as const)('measures weight, height and impedances on a $kind scale (scrambled: $scramblesImpedances)', async ({ system, ...features }) => {
  setSystem(system)
  const scale = new HeightWeightScale(MAC, features)
  const { heard, errors, device } = await connectScale(scale)
  const { measure } = await runUntil(() => heard('onGetScaleData')[0])
  const { weight, height, resistance50, resistance500 } = scale.lastWeighing!
  expect(heard('onGetRawScaleData')).toMatchObject([{ weight, height, resistance50, resistance500, needResistance: true }])
  expect(measure).toMatchObject({ weight, stature: height, bodyfat: expect.any(Number) })
  expect([heard('onGetUnsteadyWeight').at(-1), heard('onGetUnsteadyHeight').at(-1)]).toEqual([{ weight }, { height }])
  expect(device).toMatchObject({ modelId: '0530', sn: '017' })
  await runFor(8000)
  // Eight more seconds must bring no second result for the same weighing.
  expect([heard('onGetScaleData').length, errors, scale.refused]).toEqual([1, [], []])
})

// Shoes leave no impedance to work with, so a result still comes, but without body fat.
it.each(kinds)('gives the weight alone to someone with shoes on a $kind scale', async ({ kind }) => {
  stepOnScale({ wearsShoes: true, weight: 71.3 })
  const { heard } = await connectScale(new HeightWeightScale(MAC, { kind }))
  const { measure } = await runUntil(() => heard('onGetScaleData')[0])
  expect([measure.weight, measure.bodyfat]).toEqual([71.3, undefined])
})

it('reads the weighings that the scale has kept, with their times', async () => {
  const scale = new HeightWeightScale(MAC, { scramblesImpedances: true })
  const weighing = { ...weighPerson(), weight: 70.5, height: 165 }
  const [earlier, later] = [START - 7_200_000, START - 3_600_000]
  // The second record has no impedance at 50 kHz, though it keeps the one at 500.
  scale.stored.push({ ...weighing, time: earlier }, { ...weighing, weight: 71, resistance50: 0, time: later })
  const { heard } = await connectScale(scale)
  const records = await runUntil(() => heard('onGetStoredDatas')[0])
  const { height, resistance50, resistance500 } = weighing
  // The BMI is worked out from the stored weight and height: 70.5 / 1.65² = 25.9.
  expect(records).toMatchObject([
    { measure: { weight: 70.5, height, bmi: 25.9 }, scaleData: { resistance50, resistance500 } },
    { measure: { weight: 71 } },
  ])
  // Without the first impedance neither is handed on, so the object is empty.
  expect(records[1].scaleData).toEqual({})
  // The scale knows whole seconds only.
  records.forEach(({ measure }, index) => expect(Math.abs(measure.time.getTime() - [earlier, later][index])).toBeLessThanOrEqual(1000))
})

it.each(kinds)('brings a $kind scale into a network', async ({ kind }) => {
  const scale = new HeightWeightScale(MAC, { kind })
  // The name has 12 characters but takes 28 bytes in UTF-8, so a length counted in characters
  // would cut it short.
  const wifi = { wifiSsid: '家里的无线网-5G-客厅', wifiPwd: 'a password of 24 letters' }
  const { heard, errors, call } = await connectScale(scale, { action: 'set_wifi', ...wifi })
  await runUntil(() => heard('onGetSetWifiResult')[0])
  expect(scale.wifi.settings).toEqual({
    name: wifi.wifiSsid,
    password: wifi.wifiPwd,
    dataServer: expect.stringMatching(/^http:.*\/wifi_api\/aios\?code=$/),
    firmwareServer: scaleSettings.firmwareUrl,
    key: scaleSettings.payloadKey,
  })
  // An open network has an empty password, which is accepted; an empty name is refused with an
  // error.
  await call('doPrepareSetWifi', { wifiSsid: 'open', wifiPwd: '' })
  await runUntil(() => heard('onGetSetWifiResult')[1])
  expect(scale.wifi.settings).toMatchObject({ name: 'open', password: '' })
  await expect(call('doPrepareSetWifi', { wifiSsid: '' })).rejects.toMatchObject({ detail: { code: 'WIFI_SSID_ERROR' } })
  // Setting up the network must not start a weighing.
  expect([errors, scale.refused, scale.lastWeighing]).toEqual([[], [], undefined])
})

it('shows a QR code, and tells which codes the scale has read', async () => {
  const scale = new HeightWeightScale(MAC, { kind: 'simple' })
  const { heard, call } = await connectScale(scale, { action: 'set_scan_code' })
  // Waits until the scale has been given its unit before the code is sent.
  await runUntil(() => scale.unit)
  await call('doSetQrCodeData', 'https://kestova.demo/members/1001')
  // Waits for the end of the text, so that the whole code is compared.
  await runUntil(() => scale.qrCode.endsWith('1001'))
  expect(scale.qrCode).toBe('https://kestova.demo/members/1001')
  for (const code of ['6901234567892', 'https://kestova.demo/members/1002']) {
    scale.scan(code)
    await runUntil(() => heard('onGetScanData').at(-1) === code)
  }
  expect([heard('onGetScanData').length, scale.refused]).toEqual([2, []])
})

it('sets the user mode of a full scale', async () => {
  const scale = new HeightWeightScale(MAC)
  const { heard, call } = await connectScale(scale)
  await runUntil(() => heard('onGetDeviceWorkSetStatus')[0])
  await call('doSetScaleUseMode', 3)
  // The reported mode is still the 1 from connecting; the 3 is read from the simulated scale
  // itself.
  expect([heard('onGetDeviceInfo'), scale.userMode]).toMatchObject([[{ info: { userMode: 1, workMode: 0, isSupportSwitchMode: 1 } }], 3])
})

/**
 * In all three packets 0x1B58 is 7000, expected below as 70 kg. The other two also hold 0x01F4,
 * the 500 expected as `resistance50`.
 */
const settling = [0x10, 0x11, 0x50, 0x1B, 0x58, 0]
const final = [0x10, 0x11, 0x50, 0x1B, 0x58, 1, 0x01, 0xF4, 0x01, 0xAE, 0, 0x06, 0xAE]
const finished = [0x11, 0x12, 0x50, 0x1B, 0x58, 0x06, 0xAE, 0x01, 0xF4, 0x01, 0xAE, 0, 0, 240, 4, 0, 2]

it('takes no packet that was cut short for a weight or a result', async () => {
  const { api, device, heard } = await connectScale(new HeightWeightScale(MAC))
  const receive = (...data: number[]) => api.onCharacteristicValueChange({ deviceId: device.deviceId, serviceId: '', characteristicId: '', data })
  const told = () => [heard('onGetUnsteadyWeight'), heard('onGetRawScaleData').map(({ weight, resistance50 }) => [weight, resistance50])]
  await runFor(4000)
  // Each packet lacks just its last byte, the hardest cut to notice, and none may reach the app.
  await Promise.all([settling, final, finished].map(packet => receive(...packet.slice(0, -1))))
  expect(told()).toEqual([[], []])
  // Not awaited: the virtual clock moves on only with the next line.
  void [settling, final, finished].map(packet => receive(...packet))
  await runFor(400)
  // The settling packet gives the one unsteady weight; the final and the finished one give a raw
  // reading each.
  expect(told()).toEqual([[{ weight: 70 }], [[70, 500], [70, 500]]])
})
