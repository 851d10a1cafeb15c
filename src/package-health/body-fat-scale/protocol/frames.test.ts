// What goes over the air, byte by byte: a simulated scale might share a misunderstanding with the SDK.
import type { ScaleOperation } from '../api/config'
import type { ScaleProtocol } from './ScaleProtocol'
import type { ProtocolContext } from './ScaleProtocolBase'
import { expect, it, vi } from 'vitest'
import { listenToScale } from '~tests/unit/scales'
import { defaultConfig, defaultOperation } from '../api/config'
import { EightElectrodeScale } from '../eightElectrode/EightElectrodeScale'
import { CP30BHeightWeightScale } from '../heightWeight/CP30BHeightWeightScale'
import { NonWspDualScale } from '../nonWspDual/NonWspDualScale'
import { SingleBleEightElectrodeScale } from '../singleBleEight/SingleBleEightElectrodeScale'
import { SingleBleEightElectrodeUserScale } from '../userEight/SingleBleEightElectrodeUserScale'
import { bytesToSpacedHex } from '../vocabulary/bytes'
import { ScaleUuid } from '../vocabulary/uuids'
import { WspDualScale } from '../wspDual/WspDualScale'
import { SingleBleTNScale } from '../wspNormal/SingleBleTNScale'

/**
 * Keeps the family's own type, so that a test can call methods that the base class lacks.
 */
type Family<Protocol> = new (context: ProtocolContext) => Protocol

/** Without a scale, the cloud and the vendor's configuration. */
function protocolAlone<Protocol extends ScaleProtocol>(Family: Family<Protocol>, operation: Partial<ScaleOperation> = {}) {
  const { listener, events } = listenToScale()
  const frames: string[] = []
  const bleNative = {
    enableNotify: async () => {},
    // Records the whole frame as it would be sent, any checksum included. Nothing answers, so a
    // dialogue goes no further than its own writes.
    writeData: async (_device: string, _service: string, _characteristic: string, frame: number[]) => frames.push(bytesToSpacedHex(frame)),
  }
  // The cast hides that the bridge has just two methods; a protocol that calls another one throws.
  // A `user` in `operation` replaces the default one whole, so its missing fields stay missing.
  const scale = new Family({
    bleNative,
    listener,
    config: { ...defaultConfig(), protocols: [], useServerAlgorithm: false },
    operation: { ...defaultOperation(), user: { height: 175, gender: 1, birthday: '1994-01-15', age: 30 }, ...operation },
    bleDevice: { deviceId: 'scale' },
  } as unknown as ProtocolContext)
  // The tests call the protocol's methods directly, without the `prepare` that would do this.
  scale.instanceScaleBiz()
  return { scale, frames, events }
}

async function written<Protocol extends ScaleProtocol>(Family: Family<Protocol>, write: (scale: Protocol) => unknown, operation?: Partial<ScaleOperation>) {
  const { scale, frames } = protocolAlone(Family, operation)
  // Frames of work that `write` starts but does not return may come too late to be seen.
  await write(scale)
  return frames
}

const packet = (data: number[], characteristicId = '') => ({ deviceId: 'scale', serviceId: '', characteristicId, data })

it('tells the time in UTC, in a week that begins with Monday', async () => {
  // A Monday, hence the `01` after the time. `E8 07` is 2024 with the low byte first, and `08 1E
  // 0F` is 08:30:15.
  vi.useFakeTimers({ now: Date.parse('2024-05-06T08:30:15Z') })
  expect(await written(WspDualScale, scale => scale.doSyncTimeCmd())).toEqual(['E8 07 05 06 08 1E 0F 01 00 00'])
  // A Sunday, which must give 7 and not the 0 of `getUTCDay`.
  vi.setSystemTime(Date.parse('2024-05-05T08:30:15Z'))
  expect(await written(EightElectrodeScale, scale => scale.doSyncTimeCmd())).toEqual(['E8 07 05 05 08 1E 0F 07 00 00'])
  // This scale gets no weekday, but a length and a checksum: `0A` counts all ten bytes, and `DD`
  // is the low byte of the other nine's sum, 0x1DD.
  vi.setSystemTime(Date.parse('2024-03-05T10:20:30Z'))
  expect(await written(NonWspDualScale, scale => scale.doSyncTime())).toEqual(['A0 0A E8 07 03 05 0A 14 1E DD'])
})

const NOTHING = Array.from<number>({ length: 10 }).fill(0)
/**
 * Byte 10 is 0, which `readFeatures` takes as no jin, no st and raw weights in tenths.
 */
const INFO = [0x12, 18, 0x52, ...NOTHING, 0, 0, 0, 0]
/**
 * The height of 170 goes out as 1700 mm, `06 A4`, and the key with its high byte first, `FF EE`.
 */
const VISITOR = { userIndex: 254, userKey: 0xFFEE, user: { height: 170, gender: 1, birthday: '1994-01-15', age: 30 } }

/** With what follows a pause. */
async function later(work: Promise<unknown>) {
  // The pauses run on the faked clock, so awaiting the work first would never end.
  await vi.runAllTimersAsync()
  await work
}

const athlete = { height: 175, gender: 1, birthday: '1994-01-15', isSport: true, method: 2 }

// Each case names what is written, writes it and lists the exact frames. The writing is a function
// so that it starts after the clock is set. User data such as `AF 00` has no checksum, while a
// vendor command has one: `03 00 02` ends with `05`.
it.each<[string, () => Promise<string[]>, string[]]>([
  ['a visitor', () => written(EightElectrodeScale, scale => scale.doVisitUser()), ['02 AA 0F 27']],
  ['a visitor, with all about him', () => written(NonWspDualScale, scale => scale.prepareUser()), ['A2 0C 02 AA 0F 27 00 D6 06 1E 03 8D']],
  ['the user\'s data', () => written(EightElectrodeScale, scale => scale.doSyncUserInfo()), ['00', 'AF 00', 'CA 07 01 0F', '1E', '07 00']],
  ['an athlete\'s algorithm', () => written(WspDualScale, scale => scale.doSyncAlgorithm(), { user: athlete }), ['0D 00']],
  ['slots to delete', () => written(WspDualScale, scale => scale.doDeleteUser(), { deletedUserIndexArr: [1, 3] }), ['05 05 00 0A']],
  ['a unit that has the code of another', () => written(EightElectrodeScale, scale => scale.doSyncUnit(), { unit: 'st' }), ['03 00 02 05']],
  ['a unit that the scale lacks', () => written(NonWspDualScale, scale => scale.doSyncUnit(), { unit: 'g' }), ['A6 05 00 00 AB']],
  ['a weight', () => written(EightElectrodeScale, scale => scale.writeWeight({ user_index: 1, weight: 60.3 })), ['07 01 B6 04 C2']],
  ['an empty key', () => written(NonWspDualScale, scale => scale.sendEncryptKey()), ['72 04 00 76']],
  ['that a result has arrived', () => written(CP30BHeightWeightScale, scale => scale.decode(packet([0x10, 0x11, 0x01, 0x1B, 0x8A, 1, 0, 0, 0, 0, 0, 0, 0]))), ['1F 05 01 10 35']],
  ['that a measurement has failed', () => written(CP30BHeightWeightScale, scale => scale.decode(packet([0x11, 0x11, 0x01, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 5]))), ['1F 05 01 02 27']],
  ['a unit and the user', () => written(SingleBleEightElectrodeScale, scale => later(scale.decode(packet(INFO)))), ['13 09 50 01 05 AF 1E 00 3F', '20 08 50 FE F0 53 65 1E']],
  ['that half a weighing has arrived', () => written(SingleBleEightElectrodeScale, scale => scale.decode(packet([0x10, 18, 0x50, 0x1B, 0x58, 1, 0x21, ...NOTHING]))), ['1F 06 50 10 21 A6']],
  ['that records are wanted', () => written(SingleBleEightElectrodeScale, scale => scale.decode(packet([0x21, 5, 0x50, 1]))), ['22 04 50 76']],
  ['a unit to a scale of a newer type', () => written(SingleBleEightElectrodeUserScale, scale => scale.decode(packet(INFO))), ['13 09 51 01 10 00 00 00 7E']],
  ['who visits', () => written(SingleBleEightElectrodeUserScale, scale => scale.doSyncUserInfo(), VISITOR), ['A0 0D 02 FE FF EE 00 1E 06 A4 07 01 6A']],
  ['that a visitor\'s records are wanted', () => written(SingleBleEightElectrodeUserScale, scale => scale.getHistoryRecords(), VISITOR), ['22 06 51 00 01 7A']],
  ['a unit to a scale with four electrodes', () => written(SingleBleTNScale, scale => scale.decode(packet(INFO))), ['13 09 61 01 10 00 00 00 8E']],
  ['a switch', () => written(SingleBleTNScale, scale => scale.doSetControl({ control: 1 })), ['19 05 61 03 82']],
])('writes %s', async (_, write, frames) => {
  // Fixed, since the time command among the frames holds the seconds of the clock.
  vi.useFakeTimers({ now: 1_700_000_000_000 })
  expect(await write()).toEqual(frames)
})

/**
 * 0x0578 is 1400 steps of 0.05, so 70. Then come 2024-05-06 08:30:15, slot 1 and a BMI of 24.
 * These 13 bytes are the fewest from which `handleWeightPacket` takes a weighing.
 */
const weight = (flags: number) => packet([flags, 0x78, 0x05, 0xE8, 0x07, 5, 6, 8, 30, 15, 1, 0xF0, 0], ScaleUuid.WEIGHT_MEASUREMENT)
/**
 * Filled with its own length, so that packets of different lengths differ and two of the same
 * length look like a repeat.
 */
const body = (length: number) => packet(Array.from<number>({ length }).fill(length), ScaleUuid.BODY_COMPOSITION_MEASUREMENT)

// Cutting a weight to 12 bytes removes byte 12, so the weighing is lost while the flags still
// count. A repeated body packet leaves the composition incomplete, and no event follows.
it.each([
  ['a weight that settles', [weight(0)], ['onGetUnsteadyWeight']],
  ['a steady one', [weight(0x20)], []],
  ['a measurement that begins', [weight(0xE0)], ['onStartMeasureFat', 'onMeasuringFat']],
  ['a weight that was cut short', [{ ...weight(0x40), data: weight(0x40).data.slice(0, 12) }], ['onStartMeasureFat', 'onMeasuringFat']],
  ['a body composition', [weight(0x20), body(20), body(17)], ['onGetRawScaleData']],
  ['one that is too short until the next packet', [weight(0x20), body(16), body(20), body(17)], ['onGetRawScaleData']],
  ['one whose first packet came twice', [weight(0x20), body(20), body(20)], []],
  ['one whose weight changes meanwhile', [weight(0x20), body(20), weight(0x20), body(20)], []],
])('hears of %s', async (_, packets, names) => {
  const { scale, events } = protocolAlone(WspDualScale)
  // One after the other, since the scale gathers body packets between the calls.
  for (const packet of packets)
    await scale.decode(packet)
  expect(events.map(({ name }) => name)).toEqual(names)
})

it('takes the scale\'s request for more impedances, though writing them then fails', async () => {
  vi.useFakeTimers()
  const { scale, frames } = protocolAlone(SingleBleEightElectrodeUserScale)
  const begun = scale.writeResistance({ user_index: 1 })
  await vi.runAllTimersAsync()
  await begun
  // Set after the first frame was written, so calls are counted from here. The rejected call does
  // not reach `frames`.
  const write = vi.spyOn(scale.bleNative, 'writeData').mockRejectedValueOnce(new Error('out of range'))
  await scale.decode(packet([0xA5, 4, 0x21]))
  await vi.runAllTimersAsync()
  // One frame from before the failure and one attempt after it: the failed write neither makes
  // `decode` reject nor is tried again.
  expect([frames.length, write.mock.calls.length]).toEqual([1, 1])
})
