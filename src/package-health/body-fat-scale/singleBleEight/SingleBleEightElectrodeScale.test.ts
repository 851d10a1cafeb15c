/*
 * Drives the eight-electrode protocol in virtual time, against a simulated scale that sends
 * packets and takes the app's commands. The first two tests let that scale speak for itself, and
 * compare what the app emits with what was weighed or stored. The last one hands in packets byte
 * by byte, so that gaps, cut ends, repetitions and overlaps come in a known order.
 */
import { expect, it } from 'vitest'
import { EightScale } from '~demo/devices/scales/eight'
import { weighPerson } from '~demo/devices/scales/person'
import { setSystem } from '~demo/phone/profile'
import { host } from '~tests/unit/host'
import { connectScale, segmentsOf } from '~tests/unit/scales'
import { runFor, runUntil, START } from '~tests/unit/virtualTime'

const MAC = 'E4:15:F6:70:2C:8D'

it.each([['android', true], ['ios', false]] as const)('measures arms, legs and trunk, as %s', async (system, weighsHundredths) => {
  setSystem(system)
  const scale = new EightScale(MAC, { weighsHundredths })
  const { heard, errors } = await connectScale(scale, { unit: 'st' })
  const { measure } = await runUntil(() => heard('onGetScaleData')[0])

  const { weight, segments } = scale.lastWeighing!
  expect(heard('onGetRawScaleData')).toMatchObject([{ weight, ...segmentsOf(segments), resistance50: 0, resistance500: 0, userFlag: false }])
  expect(measure).toMatchObject({ weight, bodyfat: expect.any(Number) })
  expect(heard('onGetUnsteadyWeight').at(-1)).toEqual({ weight })
  expect(host.requests.at(-1)).toMatchObject({ url: expect.stringContaining('calc_eight'), data: { category: 1 } })
  expect([scale.unit, scale.user, heard('onSyncSettingsResult'), heard('onSyncTimeResult')]).toEqual([10, { height: 171, age: 68, isMan: true }, [true], [true]])

  // A second result from the same weighing would show up in this time.
  await runFor(8000)
  expect(heard('onGetScaleData')).toHaveLength(1)
  expect([errors, scale.refused]).toEqual([[], []])
})

it('reads the weighings that the scale has kept, with their times', async () => {
  const scale = new EightScale(MAC)
  await connectScale(new EightScale(MAC))
  const { segments } = weighPerson()
  const kept = [{ time: START - 3_600_000, weight: 70.5, segments }, { time: START - 60_000, weight: 8.2, segments: { ...segments, trunk: [0, 0] as [number, number] } }]
  scale.stored.push(...kept)
  const { heard } = await connectScale(scale)
  const [records] = await runUntil(() => heard('onGetStoredDatas')[0] && heard('onGetStoredDatas'))
  expect(records).toMatchObject(kept.map(({ weight, segments }) => ({ measure: { weight }, scaleData: segmentsOf(segments) })))
  // The scale's clock is two seconds late, and knows whole seconds only.
  records.forEach(({ measure }, index) => expect(Math.abs(measure.time.getTime() - kept[index].time)).toBeLessThanOrEqual(3000))
})

it('takes no packet twice, and makes no result of half a message', async () => {
  const { api, device, heard } = await connectScale(new EightScale(MAC))
  await runUntil(() => heard('onGetUnsteadyWeight').length === 5)
  await runFor(1000)
  const receive = (...data: number[]) => api.onCharacteristicValueChange({ deviceId: device.deviceId, serviceId: '', characteristicId: '', data })
  // Bytes 3 and 4 are the weight, 0x1B58 = 7000 hundredths or 70 kg, and byte 5 is not 0, so
  // impedances follow. The number 0x21 means the first of two, 0x22 the second. `decode` needs
  // index 16, so 16 bytes are one too few.
  const packet = (number: number, length = 17) => [0x10, 0x12, 0x50, 0x1B, 0x58, 1, number, ...Array.from<number>({ length: 10 }).fill(0x0C)].slice(0, length)
  const settling = [0x10, 0x08, 0x50, 0x1B, 0x58, 0, 0x11]

  await receive(...packet(0x22))
  await Promise.all([receive(...packet(0x21, 16)), receive(...packet(0x22))])
  await receive(...packet(0x21))
  // A settling weight empties the packets gathered so far, so the whole first half above can't
  // join the second half below.
  await receive(...settling)
  await receive(...packet(0x22))
  expect(heard('onGetRawScaleData')).toEqual([])

  // Whoever steps off at once keeps his result.
  await receive(...packet(0x21))
  await Promise.all([receive(...packet(0x22)), receive(...settling)])
  expect(heard('onGetRawScaleData')).toHaveLength(1)

  const before = heard('onGetUnsteadyWeight').length
  // The first is noted before its write is awaited, so its twin counts as a repetition, and six
  // bytes lack the numbering. After the write the note is forgotten, and the same bytes are a new
  // weight.
  await Promise.all([receive(...settling), receive(...settling), receive(...settling.slice(0, 6))])
  await receive(...settling)
  expect(heard('onGetUnsteadyWeight').slice(before)).toEqual([{ weight: 70 }, { weight: 70 }])
})
