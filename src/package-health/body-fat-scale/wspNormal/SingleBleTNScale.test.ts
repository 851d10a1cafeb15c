import { expect, it } from 'vitest'
import { weighPerson } from '~demo/devices/scales/person'
import { FourSlotScale } from '~demo/devices/scales/slots/four'
import { setSystem } from '~demo/phone/profile'
import { host } from '~tests/unit/host'
import { connectScale, fatherOnScale, ownIndicesOf } from '~tests/unit/scales'
import { runUntil, START } from '~tests/unit/virtualTime'

const MAC = 'E4:15:F6:70:2C:8D'
const FATHER = { key: 0x1234, isMan: true, age: 68, height: 171, algorithm: 3 }
const MOTHER = { key: 7, isMan: false, age: 65, height: 160, algorithm: 3 }

it.each([['android', false], ['ios', true]] as const)('passes on what the scale has measured and worked out, as %s', async (system, tellsRates) => {
  setSystem(system)
  const scale = new FourSlotScale(MAC, { tellsRates })
  const { heard, errors } = await connectScale(scale)
  const { measure } = await runUntil(() => heard('onGetScaleData')[0])
  const { weight, resistance50, resistance500, heartRate } = scale.lastWeighing!
  const { muscleMass, bone, lbm, ...indices } = ownIndicesOf(scale.lastIndices!)
  const [reading] = heard('onGetRawScaleData')
  expect(reading).toMatchObject({ ...indices, weight, resistance50, resistance500, heartRate, hasResistance: 1 })
  // In percent of the weight, they lose a little.
  expect([reading.muscleMass, reading.bone, reading.lbm].map((mass, index) => Math.abs(mass! - [muscleMass, bone, lbm][index]) <= (tellsRates ? 0.11 : 0))).toEqual([true, true, true])
  expect(measure).toMatchObject({ weight, bodyfat: expect.closeTo(indices.bodyfat, 0) })
  expect(host.requests.at(-1)!.data).toMatchObject({ wsp_flag: 1, measurements: { weight, bodyfat: indices.bodyfat } })
  expect([errors, scale.refused]).toEqual([[], []])
})

it('deletes users, registers one, and reads what the scale has kept of him', async () => {
  const scale = new FourSlotScale(MAC)
  scale.users.set(1, FATHER).set(2, MOTHER).set(3, MOTHER)
  await connectScale(new FourSlotScale(MAC))
  const weighing = weighPerson()
  const kept = [{ ...weighing, time: START - 3_600_000, weight: 70.5, slot: 2 }, { ...weighing, time: START - 60_000, slot: 2 }, { ...weighing, time: START, slot: 1 }]
  scale.stored.push(...kept)
  const { heard, errors } = await connectScale(scale, { deletedUserIndexArr: [2, 3], isRegisterUser: true, userKey: 0x4321, user: { ...fatherOnScale(), isSport: true } })
  const records = await runUntil(() => heard('onGetStoredDatas')[0])
  expect(heard('onGetRegisterUserResult')).toEqual([{ isSuccess: true, userIndex: 2 }])
  expect([1, 2, 3].map(slot => scale.users.get(slot))).toEqual([FATHER, { ...FATHER, key: 0x4321, algorithm: 13 }, undefined])
  expect(records).toMatchObject(kept.slice(0, 2).map(({ weight, resistance50, resistance500 }) => ({
    measure: { weight, bodyfat: expect.any(Number), user: { gender: 1, age: 68, height: 171 } },
    scaleData: { resistance50, resistance500, userFlag: true, userId: 2, userIndex: 2 },
  })))
  records.forEach(({ measure }, index) => expect(Math.abs(measure.time.getTime() - kept[index].time)).toBeLessThanOrEqual(1000))
  expect([errors, scale.refused]).toEqual([[], []])
})

it.each([
  ['VISIT_USER_FAILED', { userIndex: 1, userKey: 1 }],
  ['REGISTER_USER_FAILED', { isRegisterUser: true }],
])('ends with %s when the scale refuses the user', async (code, operation) => {
  const scale = new FourSlotScale(MAC)
  for (let slot = 1; slot <= 8; slot++)
    scale.users.set(slot, MOTHER)
  const { heard, errors } = await connectScale(scale, operation)
  await runUntil(() => errors.length)
  expect(errors).toMatchObject([{ detail: { code } }])
  expect(heard('onGetRegisterUserResult')).toEqual([{ isSuccess: false }])
})

it('lists the scale\'s users, and switches its buzzer', async () => {
  const scale = new FourSlotScale(MAC)
  scale.users.set(1, FATHER).set(3, MOTHER)
  const { heard, call } = await connectScale(scale, { action: 'measure_weight_and_get_userinfo' })
  const users = await runUntil(() => heard('onGetUserinfoList')[0])
  expect(users).toEqual([
    { id: 1, key: 0x1234, sex: 1, age: 68, height: 171, algorithm: 3, weight: 0 },
    { id: 3, key: 7, sex: 0, age: 65, height: 160, algorithm: 3, weight: 0 },
  ])
  await call('doSetControl', { control: 0 })
  await runUntil(() => heard('onGetControlData').length)
  expect([scale.isBuzzerOn, heard('onGetControlData')]).toEqual([false, [0]])
})

it('makes neither a weight nor a record of what arrives cut short', async () => {
  const { api, device, heard } = await connectScale(new FourSlotScale(MAC))
  await runUntil(() => heard('onGetScaleData')[0])
  const told = heard('onGetUnsteadyWeight').length
  const receive = (...data: number[]) => api.onCharacteristicValueChange({ deviceId: device.deviceId, serviceId: '', characteristicId: '', data })
  const packet = (code: number, length = 19) => [code, length, 0x61, 1, 1, 0x1B, 0x58, ...Array.from<number>({ length: 13 }).fill(1)].slice(0, length)
  const steady = [0x10, 15, 0x61, 0, 2, ...packet(0).slice(5, 14)]
  const halves = [[0x10, 6, 0x61, 0, 0, 0x1B], steady.slice(0, 12), packet(0x15), packet(0x16), steady, packet(0x16), packet(0x23, 17), packet(0x24), packet(0x25)]
  for (const data of halves)
    await receive(...data)
  expect([heard('onGetUnsteadyWeight').length, heard('onGetRawScaleData').length, heard('onGetStoredDatas')]).toEqual([told, 1, [[]]])
  for (const data of [packet(0x23), packet(0x24), steady, packet(0x25), packet(0x15), packet(0x16)])
    await receive(...data)
  expect([heard('onGetRawScaleData').length, heard('onGetStoredDatas')[1]]).toMatchObject([2, [{ scaleData: { userIndex: 0x1B } }]])
  // A record without a number is none, and doesn't fill up the one before it.
  const unnumbered = packet(0x23).fill(0, 3, 5)
  for (const data of [packet(0x23), unnumbered, packet(0x24), packet(0x25)])
    await receive(...data)
  expect(heard('onGetStoredDatas').at(-1)).toEqual([])
})
