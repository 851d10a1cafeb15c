/*
 * Runs the T1 driver against a simulated watch and a simulated back end, through the same entry
 * points as the app. A test starts with a watch, may record what is written to it, and then shows
 * the app, which connects and reports by itself. Results are read from three places: the bytes
 * written, the readings uploaded and the status store. Switches for range, silence, Bluetooth and
 * drops spoil the connection at a chosen moment.
 */
import type { T1AlarmClock } from './types'
import type { MeasuredType } from '~demo/server/data/readings/measurement'
import { describe, expect, it, vi } from 'vitest'
import { requestWatchConnect } from '@/services/watchConnection'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { storedIn } from '~demo/devices/sensors'
import { dropNow, setBluetooth, setOutOfRange, setSilent } from '~demo/devices/switches'
import { setSystem } from '~demo/phone/profile'
import { DAUGHTER, FATHER } from '~demo/server/data/people'
import { uploadedReadings } from '~demo/server/data/readings/uploaded'
import { bluetoothLog } from '~demo/server/watch/routes'
import { host, toastTexts } from '~tests/unit/host'
import { connectAndReport, recordWrites, reportsAnnounced, runFor, runUntil, settled, showApp, START, startWithWatch, uploadedBy } from '~tests/unit/watches'
import { unbindWatchDevice, watchInvoker } from '../runtime'
import { T1WatchManager } from './T1WatchManager'

const COMMON_TYPES: MeasuredType[] = ['heartRate', 'bloodOxygen', 'bloodPressure', 'temperature', 'steps', 'sleep']

const invoke = watchInvoker<T1WatchManager>()
/**
 * Keeps the first byte of each write, so `['55 00', '66 01']` becomes `'55 66'`.
 */
const codesOf = (writes: string[]) => writes.map(write => write.slice(0, 2)).join(' ')
/**
 * Waits until a record whose message contains the text has arrived at the back end.
 */
const loggedOnBackEnd = (message: string) => runUntil(() => bluetoothLog.find(record => record.message.includes(message)))

describe('a connection', () => {
  // The fourth column lists the codes that must follow `13 01 15`, in this order. It differs by
  // model: Q2, Q3 and Q5 get 62 where the others get 65, Q3 also gets 69 and Q5 ends with 5F.
  it.each<[string, 'android' | 'ios' | 'harmony', number, string, MeasuredType[]]>([
    ['T1', 'android', FATHER, '55 66 56 65 52 53', []],
    ['J2203', 'harmony', FATHER, '55 66 56 65 52 53', []],
    ['2203', 'ios', DAUGHTER, '55 66 56 65 52 53', []],
    ['Q2', 'harmony', FATHER, '55 66 56 62 52 53', []],
    ['Q3', 'ios', FATHER, '55 66 56 62 69 52 53', ['sleepTemperature']],
    ['Q5', 'android', DAUGHTER, '55 66 56 62 52 53 5F', ['apnoea']],
  ])('brings what a %s has measured to the back end, on %s', async (model, system, personId, reads, ownTypes) => {
    setSystem(system)
    const watch = startWithWatch(model, personId)
    // Started before the connection, or the first writes would be missed.
    const writes = recordWrites(watch)
    await connectAndReport()

    expect(Date.now() - START).toBeLessThan(15_000)
    // Compares the whole sequence, so a command that is repeated, left out or moved fails the
    // test.
    expect(codesOf(writes)).toBe(`13 01 15 ${reads}`)
    expect(useWatchStatusStore()).toMatchObject({ isConnected: true, powerLevel: 82 })
    for (const type of [...COMMON_TYPES, ...ownTypes]) {
      // Without this, a type of which the watch holds nothing would pass the next check with two
      // empty lists.
      expect(storedIn(watch, type), type).not.toEqual([])
      expect(uploadedBy(watch, type), type).toEqual(storedIn(watch, type))
    }
    // Everything uploaded belongs to the person who is signed in, also for the rows with the
    // daughter.
    expect(new Set(uploadedReadings.map(row => row.personId))).toEqual(new Set([personId]))
    expect(toastTexts()).toEqual([])
    await loggedOnBackEnd('健康数据上报流程完成')
  })

  it('gives the watch the weather: now, lowest, highest, the humidity and the city', async () => {
    const writes = recordWrites(startWithWatch('T1'))
    const data = { weather: '小雪', temperature: '-2', maxTemperature: 3, minTemperature: -7, humidity: 64, city: '北京' }
    // Answers only the request for the weather and returns `undefined` for others.
    host.intercept = ({ url }) => url.includes('weather/get') ? { statusCode: 200, data: { code: 0, data } } : undefined
    await connectAndReport()
    // Negative degrees are written in two's complement: -2 is FE and -7 is F9. Then come 03 for 3,
    // 40 for 64 percent and, at the end, 06 before the six UTF-8 bytes of 北京. The temperature
    // arrives as the text '-2' and must still become a number.
    expect(writes).toContain('15 16 FE F9 03 40 00 06 E5 8C 97 E4 BA AC')
  })

  // The codes are taken from the start, the middle and the end of the sequence for a T1, so the
  // link breaks in different phases.
  it.each(['13', '01', '15', '55', '65', '53'])('makes up for a drop right after the write %s', async (code) => {
    const watch = startWithWatch('T1')
    const writes = recordWrites(watch)
    await showApp()
    await runUntil(() => writes.some(write => write.startsWith(code)))
    dropNow()
    await runFor(900)
    // Shortly after the drop nothing may have been uploaded, not even the part already read.
    expect([reportsAnnounced(), uploadedReadings]).toEqual([0, []])

    // The test does nothing to reconnect: the app has to do so and then deliver the complete data.
    await runUntil(reportsAnnounced)
    for (const type of COMMON_TYPES)
      expect(uploadedBy(watch, type), type).toEqual(storedIn(watch, type))
  })

  it('stays up but reports nothing when the watch does not tell its battery', async () => {
    const watch = startWithWatch('T1')
    const writes = recordWrites(watch)
    await showApp()
    setSilent(true)
    await runFor(3000)
    // The watch answers again before the long wait, so a report that was merely postponed would
    // show up in those 30 seconds.
    setSilent(false)
    await loggedOnBackEnd('设备指令执行失败')
    await runFor(30_000)
    expect([writes, useWatchStatusStore().isConnected, reportsAnnounced()]).toEqual([[], true, 0])
  })

  // The last column holds the toasts. With Bluetooth off there must be none, as the dialog already
  // tells the user.
  it.each([
    ['the watch is out of reach', () => setOutOfRange(true), ['连接失败，设备请靠近手机']],
    ['Bluetooth is off, which a dialog explains', () => setBluetooth(false), []],
  ])('fails when %s', async (_, spoil, toasts) => {
    startWithWatch('T1')
    // Comes before `showApp`, which starts the connection.
    spoil()
    await showApp()
    expect([useWatchStatusStore().isConnected, toastTexts()]).toEqual([false, toasts])
  })

  it.each(['android', 'ios'] as const)('after binding, uploads nothing of a former wearer on %s', async (system) => {
    setSystem(system)
    const watch = startWithWatch('T1')
    await settled(requestWatchConnect({ clearHistoryAfterConnect: true, deviceId: watch.mac }))
    await runUntil(reportsAnnounced)
    // One reading from after the start must arrive; otherwise the next check would also pass if
    // nothing were uploaded at all.
    expect(uploadedBy(watch, 'heartRate')).toHaveLength(1)
    expect(uploadedReadings.filter(({ time }) => time < START)).toEqual([])
  })

  it('empties the watch when it is unbound', async () => {
    const watch = startWithWatch('T1')
    await connectAndReport()
    // Recorded only from here, so that the list holds nothing but the writes of the unbinding.
    const writes = recordWrites(watch)
    await settled(unbindWatchDevice(watch.mac))
    // A single command of sixteen bytes: 61, fourteen times 00, and 61 again. The link is closed
    // afterwards.
    expect([writes, useWatchStatusStore().isConnected]).toEqual([[`61${' 00'.repeat(14)} 61`], false])
  })

  it('has one driver until that is destroyed', async () => {
    const driver = new T1WatchManager()
    // `new` hands back the living instance, so state set on one reference is seen through the
    // other.
    expect(new T1WatchManager()).toBe(driver)
    await expect(driver.connectDevice({ deviceId: '' })).rejects.toThrow('设备 MAC 地址不能为空，无法重新连接')
    await driver.destroy()
    const next = new T1WatchManager()
    expect(next).not.toBe(driver)
    // Leaves no instance behind that a later `new` would return.
    await next.destroy()
  })
})

describe('the settings', () => {
  const WEEKEND = [1, 0, 0, 0, 0, 0, 1]
  const reminder = { startHour: 10, startMinute: 15, endHour: 21, endMinute: 45, weekDays: WEEKEND, reminderInterval: 90, minSteps: 50, sportSwitch: 1 }
  // 70,000 steps exceed 65,535, so the target survives the round trip only if more than two bytes
  // carry it.
  const targets = { targetSteps: 70_000, targetTime: 45, targetDistance: 6, targetCalories: 320, targetSleep: 480 }
  // Six alarms that differ in id and hour, from '3' to '18', and are switched on and off in turn,
  // so a mix-up between them shows.
  const alarms = [1, 2, 3, 4, 5, 6].map(id => ({ id, enable: id % 2, type: 2, hour: String(id * 3), minute: '5', weekEnable: WEEKEND }))

  // The columns are the setting, what is written and what is read, which may differ in names and
  // form: `dialPlate` 131 is 128 + 3 and comes back as 3.
  it.each([
    ['WatchBasicInfo', { WRSFlag: 0, SBLevel: 2, timeFlag: 0, dialPlate: 131 }, { raiseHandCheck: false, brightnessLevel: 2, timeFormat: 0, dialInterface: 3 }],
    ['OsaStatus', { enabled: false }, { status: false }],
    ['SedentaryReminder', reminder, reminder],
    ['StepTarget', targets, targets],
    ['AlarmClock', alarms, alarms],
  ] as const)('writes %s and reads it back', async (setting, params, read) => {
    startWithWatch('Q5')
    await connectAndReport()
    // The watch must not hold the value yet, or a write without effect would go unnoticed.
    expect(await settled(invoke({ method: `get${setting}` }))).not.toMatchObject(read)
    await settled(invoke({ method: `set${setting}`, params: params as never }))
    expect(await settled(invoke({ method: `get${setting}` }))).toMatchObject(read)
  })

  it('takes back a list of alarms as it was read, and an empty one', async () => {
    startWithWatch('T1')
    await connectAndReport()
    async function writeAndRead(params: T1AlarmClock[]) {
      await settled(invoke({ method: 'setAlarmClock', params }))
      return settled(invoke({ method: 'getAlarmClock' }))
    }
    // The first alarm has no `enable` and is read as switched on; '07' and '00' lose their leading
    // zeros. The ids 0 and 4 show that gaps are kept.
    const read = await writeAndRead([{ id: 0, type: 3, hour: '07', minute: '00', weekEnable: WEEKEND, text: '喝水' }, { id: 4, type: 1, hour: '23', minute: '59', weekEnable: WEEKEND }])
    expect(read).toMatchObject([{ id: 0, enable: 1, hour: '7', minute: '0' }, { id: 4, hour: '23', minute: '59' }])
    // What was read is itself valid input and comes back unchanged.
    expect(await writeAndRead(read)).toEqual(read)
    expect(await writeAndRead([])).toEqual([])
  })

  it('tells its version and its id, and has no upgrade yet', async () => {
    const { mac } = startWithWatch('T1')
    await connectAndReport()
    const onFail = vi.fn()
    expect(await settled(invoke({ method: 'getFirmwareVersion' }))).toBe('1.0.3.12')
    expect(await invoke({ method: 'getOtaDeviceInfo' })).toEqual({ deviceId: mac })
    // An upgrade is refused with false and a call of `onFail`, not with a rejection.
    expect(await invoke({ method: 'startOta', params: { deviceId: mac, firmwareUrl: '', onFail } })).toBe(false)
    expect(onFail).toHaveBeenCalledWith(expect.objectContaining({ code: 'OTA_DEVICE_UNSUPPORTED' }))
  })

  it('waits for a running report, and fails when the watch does not answer', async () => {
    const writes = recordWrites(startWithWatch('T1'))
    await showApp()
    // The first 55 marks a report that has begun but still has reads to send.
    await runUntil(() => writes.at(-1)?.startsWith('55'))
    await settled(invoke({ method: 'getStepTarget' }))
    // 4B comes after the last read of the report, so the setting waits its turn instead of cutting
    // in.
    expect(codesOf(writes)).toMatch(/55 66 56 65 52 53 4B$/)

    // Silent only now, so the failure comes from the missing answer and not from the connection.
    setSilent(true)
    await expect(settled(invoke({ method: 'setStepTarget', params: targets }))).rejects.toMatchObject({ name: 'CommandError', code: 30101 })
  })
})
