/*
 * Runs the Huawei driver against a simulated wear kit, phone and server, from the connect to the
 * uploaded readings. A typical case gives the father a watch, sets up a failure or a change of
 * account, lets the simulated time run and then looks at the kit's calls, the messages to the user
 * and the uploads. The order of the steps matters: a failure has to be set before the call that
 * meets it, and recording starts where the calls of interest begin.
 */
import type { HuaweiWatchManager } from './HuaweiWatchManager'
import { describe, expect, it, vi } from 'vitest'
import { useUserStore } from '@/store/modules/user'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { systemIdOf } from '~demo/devices/central'
import { dropNow, setBluetooth, setOutOfRange } from '~demo/devices/switches'
import { wearWatch } from '~demo/devices/watches'
import { failWearKitCall, wearKitWatch } from '~demo/phone/huaweiWear'
import { setSystem } from '~demo/phone/profile'
import { DAUGHTER, FATHER, MOTHER, watchNameOf } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { uploadedReadings } from '~demo/server/data/readings/uploaded'
import { host, toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { connectAndReport, giveWatch, reportsAnnounced, runFor, runUntil, settled, showApp, startWithWatch } from '~tests/unit/watches'
import { recordKitCalls } from '~tests/unit/wearKit'
import { connectWatch, disconnectWatch, reportWatchData, unbindWatchDevice, watchInvoker } from '../runtime'

/**
 * Calls the manager by method name, as pages do, with the names and parameters checked against its
 * type.
 */
const invoke = watchInvoker<HuaweiWatchManager>()
const isConnected = () => useWatchStatusStore().isConnected
const uploads = () => host.requests.filter(({ url }) => url.includes('data/upload'))
/**
 * The set folds repeated uploads into one entry for each pair of person and device, so a single
 * entry proves that no reading went to another account or came from another watch.
 */
const uploaders = () => [...new Set(uploadedReadings.map(({ personId, deviceId }) => `${personId} ${deviceId}`))]

/**
 * The drop has to be seen first. Without that wait, the second one would pass at once on the old
 * link.
 */
async function reconnect() {
  dropNow()
  await runUntil(() => !isConnected())
  await runUntil(isConnected)
}

describe('the initialisation', () => {
  // The calls are split where the models differ: the full order is FIRST, SLEEP_AND_PULSE, the
  // model's own calls, then LAST. `setPulseWaveSwitch` stands twice because the function and its
  // automatic measurement are two features with one kit method.
  const FIRST = ['connectDevice', 'getBatteryInfo', 'setDeviceUserInfo']
  const SLEEP_AND_PULSE = ['setCoreSleepEnable', 'setPulseWaveSwitch', 'setPulseWaveSwitch']
  const LAST = ['setSleepBreathePauseSwitch', 'setAutoSpo2MeasureEnable', 'setContinueMeasureHeartRateEnable', 'setEnableHwhealth']

  it.each([
    ['HUAWEI_10', 'android', ['setEmotionalHealthSwitch']],
    ['HUAWEI-H9D20', 'ios', ['setStressAutoMeasureEnable', 'setSleepBreathePauseActivate']],
  ] as const)('of a %s on %s is done before the watch counts as connected', async (model, system, own) => {
    setSystem(system)
    const watch = startWithWatch(model)
    const identify = systemIdOf(watch.mac)
    // On iOS the manager may take the identifier for the kit from the profile's `imei`. On Android
    // it must not, and the text put there would show up in the check of `connectDevice` if it did.
    Object.assign(personById(FATHER), { imei: system === 'ios' ? identify : 'not for Android', sex: 2, height: 170, weight: 65, birthday: '1958-03-09' })
    const kit = recordKitCalls()
    await showApp()
    expect(useWatchStatusStore()).toMatchObject({ isConnected: true, powerLevel: 85 })
    expect(kit.of('connectDevice')).toEqual([{ deviceName: watchNameOf(watch), identify }])
    // The kit gets the birthday without its dashes: 1958-03-09 becomes 19580309.
    expect(kit.of('setDeviceUserInfo')).toEqual([{ gender: 2, height: 170, weight: 65, birthday: '19580309' }])
    // Features name the watch by the address in the account on both systems, even where the
    // connect used the system's id.
    expect(kit.of('setPulseWaveSwitch')).toEqual([{ identify: watch.mac, status: 1 }, { identify: watch.mac, status: 1, switchType: 1 }])
    expect(kit.take()).toEqual([...FIRST, ...SLEEP_AND_PULSE, ...own, ...LAST])
  })

  it('sends a feature once a day, but again after it has failed', async () => {
    startWithWatch('HUAWEI_10')
    // The two failures arrive differently: this one through the kit's error callback, the next as
    // a success that carries a failure code. Both must leave the feature due again.
    failWearKitCall('setCoreSleepEnable', { resultCode: 1 })
    failWearKitCall('setEnableHwhealth', { success: { resultCode: 1 } })
    await showApp()
    // Recording starts after the first initialisation, so that only the calls of the reconnects
    // are counted.
    const kit = recordKitCalls()
    await reconnect()
    // Features that succeeded have stored their time and are skipped, so just the two that failed
    // follow the fixed first calls.
    expect(kit.take()).toEqual([...FIRST, 'setCoreSleepEnable', 'setEnableHwhealth'])
    // Each stored time is older than this moment, so a jump of 24 hours makes all the features due
    // again.
    vi.setSystemTime(Date.now() + 86_400_000)
    await reconnect()
    expect(kit.take()).toEqual([...FIRST, ...SLEEP_AND_PULSE, 'setEmotionalHealthSwitch', ...LAST])
  })

  // The drop comes a second after the start, when the link is up and the initialisation is
  // running. Before the link is up, a drop would leave the connect waiting and not end it with
  // this message.
  it.each([
    ['an unanswered command', () => failWearKitCall('getBatteryInfo', 'no answer'), '设备指令执行超时'],
    ['a drop', () => setTimeout(dropNow, 1000), '华为设备在初始化期间断开连接'],
  ])('fails the connect at %s, and the next one works', async (_, disturb, message) => {
    startWithWatch('HUAWEI_10')
    disturb()
    await expect(settled(connectWatch())).rejects.toThrow(message)
    // Half a minute gives a late message or upload from the failed attempt time to show itself
    // before the next connect.
    await runFor(30_000)
    expect([toastTexts(), uploads()]).toEqual([[], []])
    await connectAndReport()
  })
})

describe('a connect that fails', () => {
  it.each([
    [20901, 'device-pair', '&isBind=false'],
    [20902, 'device-ignore', '&deviceType=HUAWEI-H9D20'],
  ])('with %i opens the page %s, once a minute and not over itself', async (resultCode, page, query) => {
    startWithWatch('HUAWEI_10')
    // The failure is set for four calls because four attempts follow, and each has to meet it.
    failWearKitCall('connectDevice', { resultCode }, 4)
    // The account's watch is a HUAWEI_10, but the name holds "h9d20". The name decides, whatever
    // its case, which is why the second page is asked for with HUAWEI-H9D20.
    const attempt = () => expect(settled(connectWatch({ deviceName: '表 h9d20' }))).rejects.toEqual({ resultCode })
    await attempt()
    await attempt()
    // Two attempts within a minute give one navigation, as the second falls into the cool-down.
    expect(host.navigations).toEqual([`navigateTo /package-mine/pages/${page}/index?deviceName=%E8%A1%A8%20h9d20${query}`])
    await runFor(60_000)
    // The minute is over by now, so only the page being on top holds the next attempt back. That
    // attempt stores no new time, and so the one after it may open the page as soon as the page is
    // gone.
    host.pages = [{ route: `package-mine/pages/${page}/index` }]
    await attempt()
    expect(host.navigations).toHaveLength(1)
    host.pages = []
    await attempt()
    expect([host.navigations.length, toastTexts()]).toEqual([2, []])
  })

  // The last two columns are the expected toasts and dialogs. The first row carries its number in
  // `code` and the second in `resultCode`, and the link reads both. The second stays silent
  // because the manager names that code as one to keep quiet about.
  it.each([
    ['for an unknown reason', () => failWearKitCall('connectDevice', { code: 20005 }), ['连接失败，设备请靠近手机'], []],
    ['over a parameter', () => failWearKitCall('connectDevice', { resultCode: 20004 }), [], []],
    ['out of range', () => setOutOfRange(true), ['连接超时，请重试'], []],
    ['without Bluetooth', () => setBluetooth(false), [], ['手机蓝牙未开启，请先打开手机蓝牙']],
    ['on HarmonyOS', () => setSystem('harmony'), [], ['当前平台不支持华为手环设备，请使用 Android 设备连接']],
  ])('%s tells the user once at most', async (_, disturb, toasts, dialogs) => {
    startWithWatch('HUAWEI_10')
    disturb()
    await showApp()
    // Thirty seconds outlast the connect's limit of twenty, so a timeout and what follows it are
    // counted as well.
    await runFor(30_000)
    expect([isConnected(), toastTexts(), host.modals.map(({ content }) => content)]).toEqual([false, toasts, dialogs])
  })

  it('says nothing when the app has called it off', async () => {
    startWithWatch('HUAWEI_10')
    setOutOfRange(true)
    // The catch is attached at once, so that the rejection caused by the disconnect below is
    // already handled when it comes.
    const connecting = connectWatch().catch(() => 'failed')
    await runFor(3000)
    await settled(disconnectWatch())
    // With the watch in reach again, an attempt that was still alive would link it, and the last
    // check would find it.
    setOutOfRange(false)
    await runFor(30_000)
    expect([await connecting, toastTexts(), wearKitWatch()]).toEqual(['failed', [], undefined])
  })
})

it.each([
  ['out of range', setOutOfRange],
  ['without Bluetooth', (isAway: boolean) => setBluetooth(!isAway)],
])('comes back by itself after a minute %s', async (_, setAway) => {
  startWithWatch('HUAWEI_10')
  await connectAndReport()
  setAway(true)
  await runFor(60_000)
  expect(isConnected()).toBe(false)
  setAway(false)
  await runUntil(isConnected)
})

it('reads back every setting that it has written, and rejects one that the watch refuses', async () => {
  startWithWatch('HUAWEI-H9D20')
  await connectAndReport()
  // All five are sent without waiting for one another, so this also covers commands that are
  // issued at the same time.
  await settled(Promise.all([
    invoke({ method: 'setAutoLightScreenSwitch', params: false }),
    invoke({ method: 'setSedentaryReminderSwitch', params: true }),
    invoke({ method: 'setBloodOxygenDownRemind', params: { downLimit: 88, remindEnable: true } }),
    invoke({ method: 'setRestingHeartRateHighAlarm', params: { enable: true, number: 135 } }),
    invoke({ method: 'setRestingHeartRateLowAlarm', params: { enable: false, number: 45 } }),
  ]))
  // The order has to match the expected messages below, which are compared by position.
  const getters = ['getAutoLightScreenSwitch', 'getSedentaryReminderSwitch', 'getBloodOxygenAlarm', 'getRestingHeartRateHighAlarm', 'getRestingHeartRateLowAlarm'] as const
  const results = await settled(Promise.all(getters.map(method => invoke({ method }))))
  // Switches were written as booleans and come back as 0 or 1, each limit beside its switch.
  expect(results.map(({ message }) => message)).toEqual([
    { autoLightScreen: 0 },
    { sedentaryReminder: 1 },
    { bloodOxygenAlarm: 1, bloodOxygenAlarmVal: 88 },
    { maxHeartRateAlarm: 1, maxHeartRateAlarmVal: 135 },
    { minHeartRateAlarm: 0, minHeartRateAlarmVal: 45 },
  ])

  // The kit calls this a success although its code says otherwise. The setter must still reject,
  // with the kit's result kept as the error's `cause`.
  failWearKitCall('setHeartRateRemind', { success: { resultCode: 7 } })
  await expect(settled(invoke({ method: 'setRestingHeartRateLowAlarm', params: { enable: true, number: 30 } }))).rejects.toMatchObject({ cause: { resultCode: 7 } })
})

describe.each(['android', 'ios'] as const)('pairing on %s', (system) => {
  /** The father's account still names his old watch. */
  async function pair() {
    setSystem(system)
    startWithWatch('HUAWEI_10')
    const watch = wearWatch(FATHER, 'HUAWEI-H9D20')
    const deviceId = systemIdOf(watch.mac)
    const kit = recordKitCalls()
    // The system's id stands for the watch here, as the account does not know its address yet.
    await settled(connectWatch({ deviceId, uuid: deviceId, deviceName: watchNameOf(watch), watchType: 0, deviceType: watch.model, isPairing: true }))
    return { watch, deviceId, kit }
  }

  it('leaves the watch alone until it is bound, and from then on treats it like any other', async () => {
    const { watch, deviceId, kit } = await pair()
    // The account still names the old watch, so nothing may be reported from this one, though it
    // is linked.
    await expect(settled(reportWatchData())).rejects.toMatchObject({ code: 30105 })
    await runFor(30_000)
    // Neither the battery query nor the user's data has been sent: a pairing stops once the link
    // is up.
    expect(kit.take()).toEqual(['connectDevice'])
    const { message } = await settled(invoke({ method: 'getDeviceList' }))
    expect(message).toEqual([{ DeviceName: watchNameOf(watch), DeviceSn: watch.serial, DeviceMac: watch.mac }])

    // The order matters: the account gets the watch, the cached profile is refreshed, and only
    // then does the pairing complete. The initialisation refuses a watch that the cached profile
    // does not name. On iOS it is the `imei` that matches, as the linked id is not the address.
    giveWatch(FATHER, watch.model)
    personById(FATHER).imei = deviceId
    await settled(useUserStore().getUserSettings())
    await settled(invoke({ method: 'completePairing' }))
    await runUntil(reportsAnnounced)
    expect(uploaders()).toEqual([`${FATHER} ${watch.serial}`])

    await runFor(360_000)
    // The reconnect repeats the parameters of the pairing. A second report shows that the driver
    // no longer takes it for one.
    await reconnect()
    await runUntil(() => reportsAnnounced() === 2)
  })

  it('lets go of the watch when it is given up', async () => {
    const { deviceId, kit } = await pair()
    await runFor(2000)
    await settled(unbindWatchDevice(deviceId))
    expect([kit.of('unbindDevice'), wearKitWatch(), isConnected()]).toEqual([[{ identify: deviceId }], undefined, false])
  })
})

describe('a disconnect', () => {
  async function connectFor(ms: number) {
    const watch = startWithWatch('HUAWEI_10')
    const kit = recordKitCalls()
    // Some cases end this connect on purpose, so its rejection is swallowed here and the outcome
    // is checked by other means.
    connectWatch().catch(() => {})
    // The milliseconds count from the kit's call, which is close to where the protected two
    // seconds begin.
    await runUntil(() => kit.of('connectDevice').length)
    await runFor(ms)
    return { watch, kit }
  }

  // At 1900 ms the connect is still inside its window of 2000 ms. The refusal must leave it
  // untouched, so a report still follows.
  it('is refused in the first two seconds on Android, and the connect goes on', async () => {
    await connectFor(1900)
    await expect(settled(disconnectWatch())).rejects.toThrow('Huawei SDK 初始化重启保护期内不允许断开连接')
    await runUntil(reportsAnnounced)
  })

  // At 2000 ms the window on Android is over. iOS has none, so 400 ms are enough there.
  it.each([['android', 2000], ['ios', 400]] as const)('passes on %s after %i ms', async (system, ms) => {
    setSystem(system)
    await connectFor(ms)
    await settled(disconnectWatch())
    await runFor(30_000)
    expect([wearKitWatch(), uploads()]).toEqual([undefined, []])
  })

  // At 1000 ms a plain disconnect would be refused, but the reason given for an unbinding skips
  // that check.
  it('is not refused to a user who unbinds the watch', async () => {
    const { watch } = await connectFor(1000)
    await settled(unbindWatchDevice(watch.mac))
    await runFor(30_000)
    expect([wearKitWatch(), isConnected()]).toEqual([undefined, false])
  })

  // The linked watch is no longer the one the account names, so the window does not protect it and
  // the next watch can take its place.
  it('is not refused when the account has another watch by now', async () => {
    await connectFor(1000)
    const next = giveWatch(FATHER, 'HUAWEI-H9D20')
    await showApp()
    expect([wearKitWatch(), isConnected()]).toEqual([next, true])
  })

  // Both moments lie inside the two seconds, so the link outlives the sign-out for a while and has
  // to be gone later.
  it.each([100, 1000])('that was refused at a sign-out after %i ms is made up for', async (ms) => {
    await connectFor(ms)
    await settled(useUserStore().logout())
    await runFor(30_000)
    expect([wearKitWatch(), isConnected(), uploads()]).toEqual([undefined, false, []])
  })

  describe.each([100, 1000])('that was refused at a sign-out after %i ms, with the next user there at once,', (ms) => {
    it.each([['no watch', DAUGHTER], ['the same model', MOTHER]])('who has %s, keeps the two apart', async (_, next) => {
      const { kit } = await connectFor(ms)
      giveWatch(MOTHER, 'HUAWEI_10')
      // The next user signs in with no time in between, while the father's watch may still be
      // linked.
      await settled(useUserStore().logout())
      signInAs(next)
      // Throws away the father's calls, so that what is found below was made under the next user.
      kit.take()
      await runFor(10_000)
      await expect(settled(reportWatchData())).rejects.toMatchObject({ name: 'ReportError' })
      // A drop would set off a reconnect if the driver still held on to the father's watch.
      dropNow()
      await runFor(10_000)
      // No history may be read from his watch for her, and her data must not be written to it.
      expect(kit.take().filter(method => /History|UserInfo/.test(method))).toEqual([])
      expect([wearKitWatch(), uploads()]).toEqual([undefined, []])
    })

    it('gives way to her own watch', async () => {
      await connectFor(ms)
      const hers = giveWatch(MOTHER, 'HUAWEI_10')
      await settled(useUserStore().logout())
      signInAs(MOTHER)
      // Three seconds take the test past the window, so the old link can be ended before hers is
      // opened.
      await runFor(3000)
      await connectAndReport()
      expect([wearKitWatch(), uploaders()]).toEqual([hers, [`${MOTHER} ${hers.serial}`]])
    })
  })
})
