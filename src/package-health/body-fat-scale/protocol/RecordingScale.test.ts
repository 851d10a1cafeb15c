import type { ScaleSdkConfig } from '../api/config'
import type { DualScale } from '~demo/devices/scales/dual/DualScale'
import type { WifiReceiver } from '~demo/devices/scales/wifi'
import { expect, it } from 'vitest'
import { EightElectrodesScale } from '~demo/devices/scales/dual/eightElectrodes'
import { FourElectrodesScale } from '~demo/devices/scales/dual/fourElectrodes'
import { VendorServiceScale } from '~demo/devices/scales/dual/vendorService'
import { stepOnScale, weighPerson } from '~demo/devices/scales/person'
import { setSystem } from '~demo/phone/profile'
import { connectScale, fatherOnScale, ownIndicesOf } from '~tests/unit/scales'
import { runUntil, START } from '~tests/unit/virtualTime'
import { scaleSettings } from '../settings'
import { WspDualScale } from '../wspDual/WspDualScale'

const MAC = 'E4:15:F6:70:2C:8D'

interface Family {
  Scale: new (mac: string) => DualScale & { wifi: WifiReceiver }
  system: 'android' | 'ios'
  config?: Partial<ScaleSdkConfig>
}

const families: Family[] = [
  // The app does not list it.
  { Scale: FourElectrodesScale, system: 'ios', config: { protocols: [WspDualScale] } },
  { Scale: EightElectrodesScale, system: 'android' },
  { Scale: VendorServiceScale, system: 'ios' },
]

/** What the scale has worked out, in the SDK's names. The one with eight electrodes tells some rates as masses, to 0.1 kg. */
function indicesOn(scale: DualScale) {
  const indices = ownIndicesOf(scale.lastIndices!)
  const tolerance = scale instanceof EightElectrodesScale ? 0.12 : 0
  const near = (rate: number) => expect.toSatisfy((told: number) => Math.abs(told - rate) <= tolerance)
  return { ...indices, muscle: near(indices.muscle), water: near(indices.water), protein: near(indices.protein) }
}

it.each(families)('passes on what a $Scale.name has measured and worked out', async ({ Scale, config, system }) => {
  setSystem(system)
  const scale = new Scale(MAC)
  const { heard, errors } = await connectScale(scale, {}, config)
  const { measure } = await runUntil(() => heard('onGetScaleData')[0])
  const { weight, resistance50, resistance500 } = scale.lastWeighing!
  expect(heard('onGetRawScaleData')).toMatchObject([{ ...indicesOn(scale), resistance50, resistance500, userIndex: 170, userFlag: true }])
  expect(measure).toMatchObject({ weight, bodyfat: expect.closeTo(scale.lastIndices!.bodyFat, 0) })
  expect(heard('onGetUnsteadyWeight').at(-1)).toEqual({ weight })
  expect([errors, scale.refused]).toEqual([[], []])
})

it.each(families)('gives the weight alone to someone with shoes on a $Scale.name', async ({ Scale, config }) => {
  stepOnScale({ wearsShoes: true, weight: 71.3 })
  const { heard } = await connectScale(new Scale(MAC), {}, config)
  const { measure } = await runUntil(() => heard('onGetScaleData')[0])
  expect([measure.weight, measure.bodyfat]).toEqual([71.3, undefined])
})

it.each(families)('deletes and registers users on a $Scale.name', async ({ Scale, config }) => {
  const scale = new Scale(MAC)
  const others = [1, 2, 3].map(key => scale.users.register(key))
  const { heard, errors } = await connectScale(scale, { deletedUserIndexArr: [2, 3], isRegisterUser: true, userKey: 0x1234 }, config)
  await runUntil(() => heard('onGetScaleData')[0])
  expect([others, heard('onGetDeleteUserResult'), heard('onGetRegisterUserResult')]).toEqual([[1, 2, 3], [{ isSuccess: true }], [{ isSuccess: true, userIndex: 2 }]])
  expect([...scale.users.keys()].sort()).toEqual([1, 170, 2])
  expect(scale.users.get(2)).toMatchObject({ key: 0x1234, isMan: true, height: fatherOnScale().height, age: 68, algorithm: expect.any(Number) })
  expect(heard('onGetRawScaleData')).toMatchObject([{ userIndex: 2 }])
  expect([errors, scale.refused]).toEqual([[], []])
})

it.each(families)('tells when a $Scale.name refuses a user', async ({ Scale, config }) => {
  const scale = new Scale(MAC)
  scale.users.register(1)
  const visit = await connectScale(scale, { userIndex: 1, userKey: 2 }, config)
  await runUntil(() => visit.errors[0])
  expect([visit.heard('onGetVisitUserResult'), visit.errors]).toMatchObject([[{ isSuccess: false }], [{ detail: { code: 'VISIT_USER_FAILED' } }]])

  Array.from({ length: 7 }, () => scale.users.register(1))
  const registration = await connectScale(scale, { isRegisterUser: true }, config)
  await runUntil(() => registration.errors[0])
  expect([registration.heard('onGetRegisterUserResult'), registration.errors]).toMatchObject([[{ isSuccess: false }], [{ detail: { code: 'REGISTER_USER_FAILED' } }]])
})

it.each(families)('tells what a $Scale.name has kept before the live result', async ({ Scale, config }) => {
  const scale = new Scale(MAC)
  const times = [START - 7_200_000, START - 3_600_000]
  scale.stored.push(...times.map((time, index) => ({ ...weighPerson(), weight: 70 + index, time })))
  const { heard, events } = await connectScale(scale, {}, config)
  await runUntil(() => heard('onGetScaleData')[0])
  const [records, ...more] = heard('onGetStoredDatas')
  expect(more).toEqual([])
  // The scale knows whole seconds only.
  expect(records.map(({ measure: { weight, time } }) => [weight, Math.round((time.getTime() - START) / 60_000)])).toEqual([[70, -120], [71, -60]])
  expect(records[0]).toMatchObject({ measure: { bodyfat: expect.any(Number), bone: expect.closeTo(2.6, 0) }, scaleData: { userIndex: 170 } })
  const names = events.map(({ name }) => name)
  expect(names.indexOf('onGetStoredDatas')).toBeLessThan(names.indexOf('onGetRawScaleData'))
  expect(heard('onGetRawScaleData')).toMatchObject([{ weight: scale.lastWeighing!.weight }])
})

it.each(families)('brings a $Scale.name into a network', async ({ Scale, config }) => {
  const scale = new Scale(MAC)
  const { heard, events, errors, call } = await connectScale(scale, { action: 'set_wifi', wifiSsid: '家里的无线网-5G-客厅', wifiPwd: 'a password of 24 letters' }, config)
  await runUntil(() => heard('onGetSetWifiResult')[0])
  const ofVendor = Scale !== EightElectrodesScale
  expect(scale.wifi.settings).toEqual({
    name: '家里的无线网-5G-客厅',
    password: 'a password of 24 letters',
    dataServer: expect.stringMatching(ofVendor ? /wsps\?app_id=kestova-demo&code=$/ : /wsps\?code=$/),
    firmwareServer: scaleSettings.firmwareUrl,
    key: ofVendor ? 'demoscalesecrets' : scaleSettings.payloadKey,
  })

  await call('doScanWifi')
  await runUntil(() => events.some(({ name }) => name === 'onScanWifiFinished'))
  expect(heard('onGetWifiInfo').map(({ ssid }) => ssid)).toEqual(['家里的无线网', 'kestova-guest'])
  await call('doSetWifi', { wifiSsid: 'kestova-guest', wifiPwd: '' })
  await runUntil(() => heard('onGetSetWifiResult')[1])
  expect(scale.wifi.settings).toMatchObject({ name: 'kestova-guest', password: '' })
  expect([errors, scale.refused, scale.lastWeighing]).toEqual([[], [], undefined])
})
