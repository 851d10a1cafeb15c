/*
 * Drives the settings through the same invoke call that takes a method name and params, against a
 * simulated watch behind a mocked SDK. Each test starts its own connection, then either lets the
 * simulated watch remember what was written or replaces the answer of one SDK function. The checks
 * cover the round trip of values, the records handed to the SDK, answers that don't confirm a
 * command, and defaults for absent fields. The last tests cover what a model refuses and how the
 * goals survive a failed write and a new link.
 */
import { describe, expect, it, vi } from 'vitest'
import { dropNow } from '~demo/devices/switches'
import { invoke, replyWith, startWithVeepoo } from '~tests/unit/veepoo'
import { connectAndReport, runFor, settled } from '~tests/unit/watches'

/**
 * The cast lets the tables below pass method names as plain strings.
 */
const call = (method: string, params?: unknown) => settled(invoke({ method, params } as never))

/**
 * Resolves after the first connection and report, so a mock that a test replaces afterwards
 * affects the tested command and not the set-up.
 */
async function connected(model = 'X5') {
  const bed = startWithVeepoo(model)
  await connectAndReport()
  return bed
}

const reminder = (intervalTime: number) => ({ enabled: true, startTime: '07:30', endTime: '21:15', intervalTime })

// Both models run the same cases because the sedentary reminder goes through different commands on
// each, yet has to look the same to a page.
describe.each(['X5', 'ET620'])('the %s', (model) => {
  it('gives back every setting as it was written', async () => {
    await connected(model)
    const settings = Object.entries({
      SedentaryReminder: reminder(45),
      DrinkingReminder: reminder(30),
      MedicationReminder: reminder(240),
      HeartRateWarning: { enabled: true, high: 142, low: 45 },
      TemperatureWarning: { enabled: true },
      BloodOxygenWarning: { enabled: true },
      RaiseWristScreen: { enabled: false, startTime: '06:00', endTime: '23:00', deviceLevel: 8 },
      ScreenOffDuration: { duration: 25 },
    })
    for (const [name, value] of settings) {
      // The value must differ before the write. Otherwise the later read would pass even if the
      // write did nothing.
      expect(await call(`get${name}`), name).not.toEqual(value)
      await call(`set${name}`, value)
    }
    // Reads back only after the whole round of writes. Settings that share a command, such as the
    // drinking and medication reminders or the two warning switches, would show here if one
    // overwrote the other.
    for (const [name, value] of settings)
      expect(await call(`get${name}`), name).toEqual(value)

    for (const [name, value] of settings) {
      // The screen-off duration has no switch to flip.
      if (!('enabled' in value))
        continue
      // Writes the opposite state too, so that both on and off make the round trip for each
      // switch.
      const flipped = { ...value, enabled: !value.enabled }
      await call(`set${name}`, flipped)
      expect(await call(`get${name}`), name).toEqual(flipped)
    }
    expect(await call('getFirmwareVersion')).toBe('01.02.08')
  })

  it('adds, changes and deletes alarms', async () => {
    await connected(model)
    const alarm = { alarmId: 2, time: '06:45', alarmRepeat: { Monday: true }, name: '吃药' }
    await call('setAlarmClock', { ...alarm, alarmId: 1, switch: true })
    // Alarm 2 is written twice under one id, and the second write has to replace the first. Alarm
    // 1 is deleted, so one alarm is left, switched off.
    await call('setAlarmClock', { ...alarm, switch: true })
    await call('setAlarmClock', { ...alarm, switch: false })
    await call('deleteAlarmClock', { ...alarm, alarmId: 1 })
    // The state is written as switch but read back as alarmSwitch.
    expect(await call('getAlarmClock')).toEqual([{ ...alarm, alarmSwitch: false }])
  })
})

// The rows pin the form that the SDK gets: booleans become words such as start and stop, and the
// heart rate limits and the duration become strings. The duration is passed as a string here to
// show that pages may do so.
it.each([
  ['setDrinkingReminder', reminder(30), 'veepooSendHealthToastFeatureDataManager', { switch: 'start', startTime: '07:30', endTime: '21:15', intervalTime: 30, deviceControl: 'setup', deviceType: '喝水' }],
  ['setHeartRateWarning', { enabled: false, high: 120, low: 50 }, 'veepooSendHeartRateAlarmIntervalDataManager', { switch: 'stop', maxHeartRate: '120', minHeartRate: '50' }],
  ['setBloodOxygenWarning', { enabled: false }, 'veepooSendAutoTestSwitchDataManager', { lowOxygen: 'stop' }],
  ['setScreenOffDuration', { duration: '15' }, 'veepooSendLightUpTimeDataManager', { switch: 'setup', duration: '15' }],
] as const)('%s gives the SDK its record', async (method, params, sdkCall, record) => {
  const { recordsOf } = await connected()
  await call(method, params)
  // Comparing with a list of one also proves that the command reached the SDK once.
  expect(recordsOf(sdkCall)).toEqual([record])
})

// The rows differ in how the confirmation is missing. Some answers carry a failure mark, some lack
// content, and some repeat another value, such as a low limit of 48 where 50 was asked. The alarm
// row gets the answer to a write, which a read has to ignore, so that call ends in the timeout.
it.each([
  ['setSedentaryReminder', reminder(45), 'veepooSendHealthToastFeatureDataManager', { type: 26, deviceAck: 'fail', content: { deviceType: '久坐' } }, '设置久坐提醒失败'],
  ['setHeartRateWarning', { enabled: false, high: 120, low: 50 }, 'veepooSendHeartRateAlarmIntervalDataManager', { type: 20, content: { state: 0, maxHeartRate: 120, minHeartRate: 48 } }, '设置心率预警失败'],
  ['getTemperatureWarning', undefined, 'veepooSendReadDeviceUnitSettingDataManager', { type: 11, content: { VPSettingAutomaticTemperatureTest: 'noThisFeature' } }, '设备不支持该功能'],
  ['setTemperatureWarning', { enabled: true }, 'veepooSendAutoTestSwitchDataManager', { type: 11, settingStatus: false }, '设置体温预警开关失败'],
  ['getScreenOffDuration', undefined, 'veepooSendLightUpTimeDataManager', { type: 19 }, '读取自动熄屏失败'],
  ['setScreenOffDuration', { duration: 20 }, 'veepooSendLightUpTimeDataManager', { type: 19, content: { currentDuration: 10 } }, '设置自动熄屏失败'],
  ['getAlarmClock', undefined, 'veepooSendReadAlarmClockDataManager', { type: 13, name: '设置文字闹钟', content: [] }, '设备指令执行超时'],
  ['clearDeviceHistoryData', undefined, 'veepooSendResettingTheDeviceDataManager', { type: 90, deviceAck: 'fail' }, '设备恢复出厂设置失败'],
] as const)('%s fails when the watch does not confirm it', async (method, params, sdkCall, answer, message) => {
  const { answers } = await connected()
  answers[sdkCall].mockImplementation(replyWith(answer))
  await expect(call(method, params)).rejects.toThrow(message)
})

// A 0 counts as left out: an interval of 0 reads as 60 minutes and a high limit of 0 as 128. The
// rows also show that the acknowledgement may be in capitals, that a state of '1' means on, and
// that defaultLevel stands in for a missing deviceLevel.
it.each([
  ['getDrinkingReminder', 'veepooSendHealthToastFeatureDataManager', { type: 26, deviceAck: 'SUCCESS', content: { deviceType: '喝水', intervalTime: 0 } }, { enabled: false, startTime: '08:00', endTime: '20:00', intervalTime: 60 }],
  ['getHeartRateWarning', 'veepooSendHeartRateAlarmIntervalDataManager', { type: 20, content: { state: '1', maxHeartRate: 0 } }, { enabled: true, high: 128, low: 48 }],
  ['getRaiseWristScreen', 'veepooSendTurnWristBrightScreenDataManger', { type: 25, deviceAck: 'success', content: { defaultLevel: '7' } }, { enabled: false, startTime: '00:00', endTime: '23:59', deviceLevel: 7 }],
] as const)('%s fills in what the watch leaves out', async (method, sdkCall, answer, setting) => {
  const { answers } = await connected()
  answers[sdkCall].mockImplementation(replyWith(answer))
  expect(await call(method)).toEqual(setting)
})

it('passes on what the SDK throws, and goes on working', async () => {
  const { answers } = await connected()
  // Throws once only, so the second call meets the usual answer and shows that the failed command
  // doesn't block the next.
  answers.veepooSendLightUpTimeDataManager.mockImplementationOnce(() => {
    throw new Error('busy')
  })
  await expect(call('getScreenOffDuration')).rejects.toThrow('busy')
  expect(await call('getScreenOffDuration')).toEqual({ duration: 10 })
})

it('sends nothing for what an X5 can\'t do', async () => {
  const { answers } = await connected()
  // 2 and 61 lie just outside the limits, 10.5 is not whole, and 'long' turns into NaN.
  for (const duration of [2, 61, 10.5, 'long'])
    await expect(call('setScreenOffDuration', { duration })).rejects.toThrow(RangeError)
  // The range check has to come before the command, so the SDK function must stay untouched.
  expect(answers.veepooSendLightUpTimeDataManager).not.toHaveBeenCalled()
  await expect(call('setMovingTarget', { targetSteps: 5000 })).rejects.toThrow('当前设备暂不支持目标设置')

  for (const method of ['startOta', 'stopOta']) {
    const onFail = vi.fn()
    // An update that the model doesn't support resolves with false and reports through onFail. It
    // doesn't reject as the goals do.
    expect(await call(method, { onFail })).toBe(false)
    expect(onFail).toHaveBeenCalledWith(expect.objectContaining({ code: 'OTA_DEVICE_UNSUPPORTED' }))
  }
})

it('keeps the goals of an ET620 only when the watch has taken them, and sends them on every new link', async () => {
  const { watch, answers } = await connected('ET620')
  await call('setMovingTarget', { targetSteps: 8000, targetSleep: 7 })
  // Steps of 0 leave the 8000 of the call before, while the sleep goal moves from 7 to 7.5.
  expect(await call('setMovingTarget', { targetSteps: 0, targetSleep: 7.5 })).toEqual({ targetSteps: 8000, targetSleep: 7.5 })

  answers.veepooSynchronizingPersonalInformationManager.mockImplementationOnce(replyWith({ type: 3, content: { settingState: false } }))
  await expect(call('setMovingTarget', { targetSteps: 3000 })).rejects.toThrow('设置 ET620 运动目标失败')
  // The refused 3000 must not remain in storage, or the next link would send it.
  expect(await call('getMovingTarget')).toEqual({ targetSteps: 8000, targetSleep: 7.5 })

  // With the memory emptied, the goals found below can only have come over the new link.
  watch.memory = {}
  dropNow()
  await runFor(5000)
  // The watch gets the sleep goal in minutes, so 7.5 hours arrive as '450'.
  expect(watch.memory.wearer).toMatchObject({ steps: '8000', sleep: '450' })
})
