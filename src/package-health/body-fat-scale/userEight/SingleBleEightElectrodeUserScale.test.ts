/*
 * Checks the eight-electrode scale with user slots against a simulated one, in virtual time. The
 * first three tests follow whole exchanges: a visitor's weighing up to the result on the display,
 * a user's weighing, and values written into a slot. The last two hand in packets themselves,
 * because what counts there is which packet came before and how long it was.
 */
import { expect, it } from 'vitest'
import { stepOnScale, weighPerson } from '~demo/devices/scales/person'
import { EightSlotScale } from '~demo/devices/scales/slots/eight'
import { host } from '~tests/unit/host'
import { connectScale, ownIndicesOf, segmentsOf } from '~tests/unit/scales'
import { runFor, runUntil } from '~tests/unit/virtualTime'

const MAC = 'E4:15:F6:70:2C:8D'

/** The scale tells tenths of an ohm, and the reading holds whole ones. */
const inWholeOhms = (segments: ReturnType<typeof segmentsOf>) => Object.fromEntries(Object.entries(segments).map(([name, ohms]) => [name, Math.round(ohms)]))

it('measures arms, legs and trunk of a visitor, and shows him the cloud\'s result', async () => {
  const scale = new EightSlotScale(MAC)
  const { heard, errors } = await connectScale(scale)
  await runUntil(() => scale.shown)
  const { weight, segments, heartRate } = scale.lastWeighing!
  const ohms = inWholeOhms(segmentsOf(segments))
  // The raw reading carries the indices that the scale found, while `onGetScaleData` below carries
  // the cloud's.
  expect(heard('onGetRawScaleData')).toMatchObject([{
    ...ownIndicesOf(scale.lastIndices!),
    heartRate,
    ...ohms,
    resistance50: ohms.resistance20_left_leg + ohms.resistance20_right_leg,
    hasResistance: 1,
    userFlag: true,
  }])
  const [{ measure }] = heard('onGetScaleData')
  const { bodyfat: bodyFat, bmi, muscle, water, muscleMass, bone, visfat: visceralFat } = measure
  expect(scale.shown).toEqual({ bodyFat, bmi, muscle, water, muscleMass, bone, visceralFat })
  expect(heard('onGetUnsteadyWeight').at(-1)).toEqual({ weight })
  expect([errors, scale.refused]).toEqual([[], []])
})

it('opens a user\'s slot without his key, and sends the cloud what the scale has found', async () => {
  // With rates told, the muscle mass has to be worked out from a rounded percentage, hence the
  // loose comparison below, which allows a difference under 0.5.
  const scale = new EightSlotScale(MAC, { tellsRates: true })
  scale.users.set(8, { key: 1, isMan: true, age: 68, height: 171, algorithm: 7 })
  const { heard } = await connectScale(scale, { userIndex: 8, userKey: 2, userDirectAccess: true, deletedUserIndexArr: [8], syncMethod: 5 })
  await runUntil(() => heard('onGetScaleData')[0])
  const { bodyFat, muscleMass } = scale.lastIndices!
  const { measurements } = host.requests.at(-1)!.data
  // A tenth of a percent of the weight is less than 0.1 kg.
  expect(measurements).toMatchObject({ bodyfat: bodyFat, sinew: expect.closeTo(muscleMass, 0) })
  // `syncMethod` 5 goes before the default algorithm 7. Nothing is shown, since only a visitor's
  // result is written back.
  expect([scale.users.get(8)!.algorithm, scale.shown, scale.refused]).toEqual([5, undefined, []])
})

it('writes impedances and a weight into a user\'s slot', async () => {
  const scale = new EightSlotScale(MAC)
  scale.users.set(1, { key: 1, isMan: true, age: 68, height: 171, algorithm: 7 })
  const { heard, call } = await connectScale(scale)
  await runUntil(() => heard('onGetUnsteadyWeight')[0])
  const { segments } = weighPerson()
  // Ten impedances go out as two packets of five, numbered 0x21 and 0x22. The second waits until
  // the scale has confirmed the first, and only its own confirmation gives the result 1.
  await call('writeResistance', { user_index: 1, ...segmentsOf(segments) })
  await runUntil(() => heard('onWriteResistanceResult')[0])
  await call('writeWeight', { user_index: 1, weight: 65.3 })
  await runUntil(() => heard('onWriteWeightResult')[0])
  const { leftLeg, rightLeg, leftArm, rightArm, trunk } = segments
  expect([scale.impedances.get(1), scale.weights.get(1)]).toEqual([[leftLeg, rightLeg, leftArm, rightArm, trunk].flat(), 65.3])

  // A weight of 0 returns before anything is written, so no slot gets one. Slot 7 has no user, and
  // the scale's refusal arrives as the result 0.
  await call('writeWeight', { user_index: 2, weight: 0 })
  await call('writeResistance', { user_index: 7, ...segmentsOf(segments) })
  await runFor(1000)
  expect([heard('onWriteResistanceResult'), scale.weights.size, scale.refused]).toEqual([[1, 0], 1, []])
})

it('never takes half an impedance for the state of a weight, and makes no result of half a message', async () => {
  stepOnScale({ wearsShoes: true })
  const scale = new EightSlotScale(MAC)
  const { api, device, heard } = await connectScale(scale)
  await runUntil(() => heard('onGetScaleData')[0])
  // Without an impedance, the third steady packet begins with zeros.
  expect(heard('onGetUnsteadyWeight').at(-1)).toEqual({ weight: scale.lastWeighing!.weight })

  const told = heard('onGetUnsteadyWeight').length
  const receive = (...data: number[]) => api.onCharacteristicValueChange({ deviceId: device.deviceId, serviceId: '', characteristicId: '', data })
  // The state 2 is neither settling nor measuring fat, so these packets add no unsteady weight. In
  // the number, the high half 3 means steady and the low half is the place, so 0x32 is the second
  // of the steady packets.
  const packet = (code: number, number = 0, length = 20) => [code, length, 0x52, 2, number, 0x1B, 0x58, ...Array.from<number>({ length: 13 }).fill(1)].slice(0, length)
  const indices = [packet(0x15), packet(0x16)]
  const wholes = [packet(0x10, 0x31), packet(0x10, 0x32), packet(0x10, 0x33)]
  // In turn: the second steady packet is missing; it is there but ends before index 18; the first
  // index packet is missing; it is cut to 14 bytes; and a settling weight lacks its last byte,
  // which would otherwise raise the count of unsteady weights.
  const halves = [
    [wholes[0], wholes[2], ...indices],
    [wholes[0], packet(0x10, 0x32, 18), wholes[2], ...indices],
    [...wholes, indices[1]],
    [...wholes, packet(0x15, 0, 14), indices[1]],
    [[0x10, 6, 0x52, 0, 0, 0x1B]],
  ]
  for (const data of halves.flat())
    await receive(...data)
  expect([heard('onGetRawScaleData').length, heard('onGetUnsteadyWeight').length]).toEqual([1, told])
  // A repeated first packet starts the weighing anew, and a repeated third is ignored because
  // three are already held. One result must still come of it.
  for (const data of [wholes[0], ...wholes, wholes[2], ...indices])
    await receive(...data)
  expect(heard('onGetRawScaleData')).toHaveLength(2)
})

it('answers a scale that describes itself twice only once, unless the first time was cut short', async () => {
  const { api, device, heard } = await connectScale(new EightSlotScale(MAC))
  // By now a weight has followed the description sent on connecting, so the next description isn't
  // taken for its repetition.
  await runUntil(() => heard('onGetUnsteadyWeight')[0])
  const receive = (...data: number[]) => api.onCharacteristicValueChange({ deviceId: device.deviceId, serviceId: '', characteristicId: '', data })
  const description = [0x12, 0x13, 0x52, 0, 0, 0, 0, 0, 0, 6, 1, 5, 0, 0, 0, 0, 0, 0]
  // Eight bytes don't reach index 11, so this one isn't remembered as the last packet. The whole
  // one after it is answered, and the third dropped, which with the one from connecting makes two.
  await receive(...description.slice(0, 8))
  await receive(...description)
  await receive(...description)
  expect(heard('onGetDeviceInfo')).toHaveLength(2)
})
