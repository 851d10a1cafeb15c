/*
 * Drives the Veepoo watches through their whole life against a simulated watch, phone and back
 * end: connecting, set-up, dropped links, upgrade and unbinding. Most tests go through the app's
 * runtime, as the screens would, and change one answer or switch before or during the connection.
 * How often the password check was called tells how many links got as far as the SDK, since each
 * new link begins with it.
 */
import { expect, it } from 'vitest'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { linkTo } from '~demo/devices/central'
import { storedIn } from '~demo/devices/sensors'
import { dropNow, setBluetooth, setOutOfRange } from '~demo/devices/switches'
import { setSystem } from '~demo/phone/profile'
import { FATHER, MOTHER } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { bluetoothLog } from '~demo/server/watch/routes'
import { toastTexts } from '~tests/unit/host'
import { invoke, replyWith, startWithVeepoo } from '~tests/unit/veepoo'
import { connectAndReport, reportsAnnounced, runFor, runUntil, settled, showApp, uploadedBy } from '~tests/unit/watches'
import { connectWatch, disconnectWatch, unbindWatchDevice } from '../runtime'
import { VeepooWatchManager } from './VeepooWatchManager'

it.each([
  ['X5', 'android', FATHER, '1'],
  ['ET620', 'ios', MOTHER, '0'],
  ['X5', 'harmony', MOTHER, '0'],
] as const)('connects the %s on %s, sets it up and brings its readings to the back end', async (model, system, personId, sex) => {
  setSystem(system)
  const { watch, recordsOf } = startWithVeepoo(model, personId)
  await connectAndReport(15_000)

  // The profile the app has cached is the source for what the watch should have received. Numbers
  // go over as text, and the sleep target in minutes: 480 is eight hours.
  const { height, weight, age } = appCache.get('user-info') || {}
  expect(useWatchStatusStore()).toMatchObject({ isConnected: true, powerLevel: 76, deviceType: model })
  expect(recordsOf('veepooBlePasswordCheckManager')).toEqual([{ isPair: false }])
  expect(watch.memory).toMatchObject({
    time: { year: 2026, month: '05', day: '12', hour: '15', minute: '04', second: expect.stringMatching(/^0\d$/), format: 2 },
    wearer: { height: `${height}`, weight: `${weight}`, age: `${age}`, sex, steps: '10000', sleep: '480' },
    weatherSwitch: { switch: true, unit: 0 },
    weather: { dateTime: '2026-05-12-15-04' },
  })
  expect(await invoke({ method: 'getOtaDeviceInfo' })).toEqual({ deviceId: linkTo(watch.mac)!.deviceId, firmwareVersion: '01.02.08' })
  for (const type of ['heartRate', 'bloodOxygen', 'bloodPressure', 'temperature', 'steps', 'hrv', 'stress', 'sleep'] as const) {
    // Without this check, two empty lists would pass as equal.
    expect(storedIn(watch, type), type).not.toEqual([])
    expect(uploadedBy(watch, type)).toEqual(storedIn(watch, type))
  }
  expect(toastTexts()).toEqual([])
})

it('keeps all of the profile but the body data out of the uploaded log', async () => {
  startWithVeepoo()
  await connectAndReport()
  await runFor(30_000)
  const log = JSON.stringify(bluetoothLog)
  // Proves that the profile command is in the log at all; otherwise the absent phone number would
  // mean nothing.
  expect(log).toContain('同步设备个人信息')
  expect(log).not.toContain(personById(FATHER).phone)
})

// 'verifyNotPass' is a verdict and fails at once. 'pending' is none, so the command goes on
// waiting until its time is up.
it.each([
  ['refuses the password', [{ type: 1, content: { VPDevicepassword: 'verifyNotPass', VPDeviceVersion: '9' } }], '密钥认证失败'],
  ['gives no verdict on it', [{ type: 1, content: { VPDeviceAck: 'pending' } }], '设备指令执行超时'],
])('closes the link to a watch that %s, and does not try again', async (_, notifications, message) => {
  const { watch, answers } = startWithVeepoo()
  answers.veepooBlePasswordCheckManager.mockImplementation(replyWith(...notifications))
  await expect(settled(connectWatch({ deviceId: watch.mac, watchType: 0, deviceType: 'X5' }))).rejects.toThrow(message)
  // A minute is left for a second attempt, which must not come: the password check stays at one
  // call.
  await runFor(60_000)
  expect(linkTo(watch.mac)).toBeUndefined()
  expect(answers.veepooBlePasswordCheckManager).toHaveBeenCalledOnce()
  expect(answers.veepooReadElectricQuantityManager).not.toHaveBeenCalled()
})

it('understands the other forms of the answers', async () => {
  const { answers } = startWithVeepoo()
  // The first notification is an error without a type and must not end the wait. The second has
  // its type as text and its verdict in the other field.
  answers.veepooBlePasswordCheckManager.mockImplementation(replyWith({ errMsg: 'notify:fail', errCode: 10008 }, { type: '1', content: { VPDevicepassword: 'passTheVerification' } }))
  answers.veepooReadElectricQuantityManager.mockImplementation(replyWith({ type: '2', content: { VPDeviceElectricGrade: 3 } }))
  await connectAndReport()
  expect(useWatchStatusStore().powerLevel).toBe(3)
})

// A setting counts as saved only when `settingState` is exactly true, so the number 1 is a
// refusal.
it.each([
  ['veepooSendSyncTimeManager', { type: 47, content: { message: '设置失败' } }],
  ['veepooSynchronizingPersonalInformationManager', { type: 3, content: { settingState: 1 } }],
] as const)('starts over on a new link when %s is not confirmed', async (call, answer) => {
  const { watch, answers } = startWithVeepoo()
  // Only the first answer is spoilt, so the set-up succeeds on the next link.
  answers[call].mockImplementationOnce(replyWith(answer))
  await showApp()
  // The watch already counts as connected while it is being set up. The failure comes after that,
  // closes the link and puts the battery level back to 0.
  expect(useWatchStatusStore().isConnected).toBe(true)
  await runUntil(() => !linkTo(watch.mac))
  expect(useWatchStatusStore().powerLevel).toBe(0)
  expect(answers.veepooSendReadDailyDataManager).not.toHaveBeenCalled()
  await runUntil(reportsAnnounced)
})

it('fails the connection when the link drops before the watch has accepted the SDK', async () => {
  const { watch, answers } = startWithVeepoo('ET620')
  answers.veepooBlePasswordCheckManager.mockImplementationOnce(dropNow)
  await expect(settled(connectWatch({ deviceId: watch.mac, watchType: 0, deviceType: 'ET620' }))).rejects.toThrow('ET620在业务连接完成前已断开')
  // The failed attempt must leave nothing behind that hinders the next one.
  await connectAndReport()
})

// One step from each stage: battery, set-up and both kinds of reading.
it.each([
  'veepooReadElectricQuantityManager',
  'veepooSynchronizingPersonalInformationManager',
  'veepooSendSettingWeatherForecastInfoManager',
  'veepooSendReadDailyDataManager',
  'veepooSendReadPreciseSleepManager',
] as const)('comes back after a drop at %s, and reports once', async (call) => {
  const { watch, answers } = startWithVeepoo()
  answers[call].mockImplementationOnce(dropNow)
  await connectAndReport()
  await runFor(20_000)
  // Two checks mean two links, the dropped one and its successor. The report broken off on the
  // first must not be announced as well.
  expect(answers.veepooBlePasswordCheckManager).toHaveBeenCalledTimes(2)
  expect(reportsAnnounced()).toBe(1)
  expect(uploadedBy(watch, 'heartRate')).toEqual(storedIn(watch, 'heartRate'))
  expect(uploadedBy(watch, 'sleep')).toEqual(storedIn(watch, 'sleep'))
})

it.each([
  ['asks for a watch that is out of reach', () => setOutOfRange(true), ['连接失败，设备请靠近手机']],
  ['leaves it to the dialog when Bluetooth is off', () => setBluetooth(false), []],
])('%s', async (_, spoil, toasts) => {
  startWithVeepoo()
  spoil()
  await showApp()
  await runFor(100)
  expect(toastTexts()).toEqual(toasts)
})

it('lets a second connect replace the first', async () => {
  const { watch } = startWithVeepoo()
  // A driver of its own, apart from the one the runtime holds, so that both calls surely meet in
  // the same object.
  const driver = new VeepooWatchManager()
  await expect(driver.connectDevice({})).rejects.toThrow('设备 MAC 地址不能为空')
  await showApp()
  await settled(disconnectWatch())

  // Both attempts are for the same watch, so it is the later call that wins and not another
  // address. The loser is rejected without a toast.
  const first = driver.connectDevice({ deviceId: watch.mac })
  const second = driver.connectDevice({ deviceId: watch.mac })
  await expect(first).rejects.toThrow('设备连接已被新的连接会话替换')
  expect(await settled(second)).toMatchObject({ deviceId: watch.mac })
  expect(toastTexts()).toEqual([])
  await driver.destroy()
})

it('leaves the link alone while an upgrade has it', async () => {
  const { answers } = startWithVeepoo()
  await connectAndReport()
  // While this flag is set the driver ignores changes of the link, so the drop brings no new
  // password check.
  useWatchStatusStore().updateStatus({ isupgrade: true })
  dropNow()
  await runFor(5000)
  expect(answers.veepooBlePasswordCheckManager).toHaveBeenCalledOnce()
})

it('ends a running report, resets the watch and disconnects when it is unbound', async () => {
  const { watch, answers } = startWithVeepoo()
  // The sleep read is never answered, which keeps the report running until the unbinding ends it.
  answers.veepooSendReadPreciseSleepManager.mockImplementation(() => {})
  await showApp()
  await runUntil(() => answers.veepooSendReadPreciseSleepManager.mock.calls.length)
  await settled(unbindWatchDevice(watch.mac), 1000)
  await runFor(60_000)
  expect(watch.wasCleared).toBe(true)
  expect(linkTo(watch.mac)).toBeUndefined()
  // What the report had collected before it was ended is discarded, not uploaded.
  expect(uploadedBy(watch, 'heartRate')).toEqual([])
})
