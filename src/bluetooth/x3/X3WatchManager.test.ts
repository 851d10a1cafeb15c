/*
 * Tests the life of a link to a simulated X3 and the commands sent over it. The first group
 * connects under varying conditions and compares the commands written, by group and key, with the
 * expected sequence. The second calls the manager's methods through watchInvoker and checks the
 * answers, the memory of the watch or the raw frames. Nearly everything runs on a simulated clock,
 * so a call to the watch settles only while a helper such as settled or runFor moves the time on.
 */
import type { X3WatchManager } from './X3WatchManager'
import type { SimulatedX3 } from '~demo/devices/x3'
import { describe, expect, it, vi } from 'vitest'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { linkTo } from '~demo/devices/central'
import { storedIn } from '~demo/devices/sensors'
import { dropNow, setBluetooth, setOutOfRange } from '~demo/devices/switches'
import { deviceOf } from '~demo/devices/watches'
import { setX3Modes } from '~demo/devices/x3'
import { setSystem } from '~demo/phone/profile'
import { MOTHER, personById } from '~demo/server/data/people'
import { toastTexts } from '~tests/unit/host'
import { connectAndReport, recordWrites, reportsAnnounced, runFor, runUntil, settled, showApp, startWithWatch, uploadedBy } from '~tests/unit/watches'
import { commandsIn } from '~tests/unit/x3'
import { bytesToHex, hexToBytes } from '../hex'
import { watchInvoker } from '../runtime'

const invoke = watchInvoker<X3WatchManager>()

/**
 * Recording begins after the connection and its report, so writes starts empty and holds only what
 * the test itself causes.
 */
async function connected() {
  const watch = startWithWatch('X3', MOTHER)
  await connectAndReport()
  return { watch, writes: recordWrites(watch), notify: (hex: string) => linkTo(watch.mac)!.notify('FF03', hexToBytes(hex)) }
}

describe('a new link', () => {
  it('is told the time and who wears the watch, and acknowledges all that the watch sends', async () => {
    const watch = startWithWatch('X3', MOTHER)
    // The birthday settles the first byte of the profile below: 0x42 is 66. Next come 0x9E for 158
    // cm and 0x0E80, which is 3712 or 58 × 64, for 58 kg.
    personById(MOTHER).birthday = '1960-01-20'
    const writes = recordWrites(watch)
    await connectAndReport(15_000)

    expect(commandsIn(writes)).toEqual(['2/1', '3/3', '2/16', '5/1', '5/28'])
    expect(watch.memory.userId).toBe(String(MOTHER))
    // A woman of 66, 158 cm, 58 kg.
    expect(bytesToHex(watch.memory.profile)).toBe('42 9E 0E 80')
    expect(useWatchStatusStore()).toMatchObject({ isConnected: true, deviceType: 'X3', powerLevel: 76, isReporting: false })
    expect((deviceOf(watch) as SimulatedX3).unacknowledged.size).toBe(0)
  })

  it.each(['ios', 'harmony'] as const)('is made on %s too, where the first command need not wait', async (system) => {
    setSystem(system)
    const watch = startWithWatch('X3', MOTHER)
    const writes = recordWrites(watch)
    await showApp()
    // The limit of 500 ms is the point here: the first command has to go out without the wait that
    // Android gets.
    await runUntil(() => writes.length, 500)
    await runUntil(reportsAnnounced)
    expect(uploadedBy(watch, 'heartRate')).toEqual(storedIn(watch, 'heartRate'))
  })

  // Columns: how the watch behaves, the commands it gets, and the number of reports announced. One
  // request to bind again is met with 3/7 and the sequence goes on. A second one, or a refused
  // login, ends it before the profile and the history.
  it.each([
    [{ rebindsAsked: 1 }, ['2/1', '3/3', '3/7', '2/16', '5/1', '5/28'], 1],
    [{ rebindsAsked: 2 }, ['2/1', '3/3', '3/7'], 0],
    [{ refusesLogin: true }, ['2/1', '3/3'], 0],
  ])('with %j gets %j, and stays up', async (modes, commands, reports) => {
    const writes = recordWrites(startWithWatch('X3', MOTHER))
    setX3Modes(modes)
    await showApp()
    await runFor(30_000)
    expect(commandsIn(writes)).toEqual(commands)
    expect(reportsAnnounced()).toBe(reports)
    // An answer proves that the link outlived the failed login.
    expect(await settled(invoke({ method: 'getFirmwareVersion' }))).toBe('01.08.26.00')
  })

  it('that drops during Android’s wait is sent nothing, and the next is initialised once', async () => {
    const writes = recordWrites(startWithWatch('X3', MOTHER))
    await showApp()
    // Falls within the wait before the first command, so the drop hits a link that has not been
    // written to.
    await runFor(100)
    dropNow()
    await runFor(2500)
    // A timer left over from the dropped link would have written by now.
    expect(writes).toEqual([])
    await runUntil(reportsAnnounced)
    // The list is exact: had both links been initialised, the commands would appear twice.
    expect(commandsIn(writes)).toEqual(['2/1', '3/3', '2/16', '5/1', '5/28'])
  })

  // With Bluetooth off the list of toasts has to be empty, since a dialog already tells the user.
  it.each([
    ['out of range', () => setOutOfRange(true), ['连接失败，设备请靠近手机']],
    ['with Bluetooth off', () => setBluetooth(false), []],
  ])('that fails %s says so only where no dialog does', async (_, hinder, toasts) => {
    startWithWatch('X3', MOTHER)
    hinder()
    await showApp()
    expect(useWatchStatusStore().isConnected).toBe(false)
    expect(toastTexts()).toEqual(toasts)
  })
})

describe('settings', () => {
  it('are written and read back', async () => {
    const { watch } = await connected()
    // Goes into the setter and is expected back unchanged, so a field lost or swapped on the way
    // shows up.
    const hours = { threshold: 300, startTime: 9, endTime: 21, dayFlag: 127 }
    await settled(invoke({ method: 'setSedentaryReminder', params: { switchFlag: 1, sedentaryTime: 45, ...hours } }))
    await settled(invoke({ method: 'setHeartRateWarning', params: { warningSwitch: 1, threshold: 135 } }))
    // Hour and minute may be text or numbers. A reminder without dayFlags gets 127, all seven
    // bits, and the ids count from 1 in the order given.
    await settled(invoke({ method: 'setMedicineReminder', params: [{ hour: '07', minute: '30' }, { hour: 19, minute: 5, dayFlags: 0x1F }] }))

    expect(await settled(invoke({ method: 'getSedentaryReminder' }))).toEqual({ reserve: 0, enable: 1, idleTime: 45, ...hours })
    expect(await settled(invoke({ method: 'getHeartRateWarning' }))).toEqual({ reserve: 0, warningSwitch: 1, threshold: 135 })
    expect(await settled(invoke({ method: 'getMedicineReminder' }))).toMatchObject([{ id: 1, time: '07:30', dayFlags: 127 }, { id: 2, time: '19:05', dayFlags: 0x1F }])
    // An empty list has to delete the reminders on the watch, not leave the old ones standing.
    await settled(invoke({ method: 'setMedicineReminder', params: [] }))
    expect(await settled(invoke({ method: 'getMedicineReminder' }))).toEqual([])

    for (const [enabled, value] of [[true, '04 00 02 01 7D'], [false, '04 00 00 00 00']] as const) {
      // The setting is checked in the memory of the watch itself. Switched off, the bytes after
      // the first are all zero.
      await settled(invoke({ method: 'setBodyTemperatureWarning', params: { enabled } }))
      expect(bytesToHex(watch.memory.temperatureWarning)).toBe(value)
    }
  })

  it('name the watch for an upgrade, which is refused without a word to it', async () => {
    const { watch, writes } = await connected()
    const onFail = vi.fn()
    expect(await settled(invoke({ method: 'getOtaDeviceInfo' }))).toEqual({ deviceId: watch.mac })
    expect(await settled(invoke({ method: 'startOta', params: { deviceId: '', firmwareUrl: '', onFail } }))).toBe(false)
    expect(await settled(invoke({ method: 'stopOta', params: { onFail } }))).toBe(false)
    expect(onFail.mock.calls.map(([{ code }]) => code)).toEqual(['OTA_DEVICE_UNSUPPORTED', 'OTA_DEVICE_UNSUPPORTED'])
    // Both calls are turned down in the app: they give false and call onFail, and no frame goes
    // out.
    expect(writes).toEqual([])
  })

  it('take only a sound frame of their own group for the answer, while every frame is acknowledged', async () => {
    const { watch, notify } = await connected()
    // Silences the simulated watch, so that the question stays open until the test answers it.
    deviceOf(watch)!.onWrite = () => {}
    const writes = recordWrites(watch)
    const onAnswer = vi.fn()
    void invoke({ method: 'getHeartRateWarning' }).then(onAnswer)
    await runUntil(() => writes.length)

    // Five frames that must not count as the answer: an acknowledgement, a sound frame of group
    // 05, the right answer with a wrong checksum, one that announces 7 bytes but brings 3, and a
    // stump.
    notify('AB 10 00 00 00 00 00 01')
    notify('AB 00 00 05 C0 9D 00 02 05 00 01 00 00')
    notify('AB 00 00 07 FF FF 00 03 02 00 75 00 02 01 78')
    notify('AB 00 00 07 79 0E 00 04 02 00 75')
    notify('AB 00 00')
    await runFor(200)
    expect(onAnswer).not.toHaveBeenCalled()
    // The first write is the question itself. The acknowledgements repeat the numbers 02, 03 and
    // 04 of the frames, damaged or not. The acknowledgement 01 gets none in return, and the stump
    // has no number to repeat.
    expect(writes.slice(1)).toEqual(['AB 10 00 00 00 00 00 02', 'AB 10 00 00 00 00 00 03', 'AB 10 00 00 00 00 00 04'])

    // The same answer with a matching checksum: the last two bytes give switch 1 and threshold
    // 0x78, which is 120.
    notify('AB 00 00 07 79 0E 00 05 02 00 75 00 02 01 78')
    await runFor(200)
    expect(onAnswer).toHaveBeenCalledWith({ reserve: 0, warningSwitch: 1, threshold: 120 })
  })

  it('fail when the link drops under them', async () => {
    await connected()
    // The catch turns the rejection into a value at once, so it does not count as unhandled when
    // the drop comes before the expect.
    const asking = invoke({ method: 'getSedentaryReminder' }).catch(error => error)
    await runFor(1)
    dropNow()
    expect(await settled(asking)).toMatchObject({ code: 30107 })
  })
})
