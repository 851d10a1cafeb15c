/*
 * Runs the driver for the scale with eight electrodes against the demo's simulated scale, on a
 * virtual clock. One test follows a weighing up to the result on the scale's display, the other
 * follows writes into the scale's user slots.
 */
import { expect, it } from 'vitest'
import { EightElectrodesScale } from '~demo/devices/scales/dual/eightElectrodes'
import { weighPerson } from '~demo/devices/scales/person'
import { connectScale, segmentsOf } from '~tests/unit/scales'
import { runFor, runUntil } from '~tests/unit/virtualTime'

const MAC = 'E4:15:F6:70:2C:8D'

it('reads arms, legs and trunk, and shows a visitor the cloud\'s result', async () => {
  const scale = new EightElectrodesScale(MAC)
  const { heard } = await connectScale(scale)
  await runUntil(() => scale.shown)
  expect(heard('onGetRawScaleData')).toMatchObject([segmentsOf(scale.lastWeighing!.segments)])
  const [{ measure }] = heard('onGetScaleData')
  expect(scale.shown).toEqual({ bodyFat: measure.bodyfat, bmi: measure.bmi, muscle: measure.muscle })
})

it('writes impedances and a weight into a user\'s slot', async () => {
  const scale = new EightElectrodesScale(MAC)
  scale.users.register(1)
  const { heard, call } = await connectScale(scale)
  await runUntil(() => heard('onGetUnsteadyWeight')[0])
  await call('writeResistance', { user_index: 1, ...segmentsOf(weighPerson().segments) })
  await runUntil(() => heard('onWriteResistanceResult')[0])
  await call('writeWeight', { user_index: 1, weight: 60.3 })
  await runUntil(() => heard('onWriteWeightResult')[0])
  await call('notifyDeviceDelayOffScreen')
  const { leftLeg, rightLeg, leftArm, rightArm, trunk } = weighPerson().segments
  // The simulated scale keeps legs before arms, and the trunk last.
  expect(scale.impedances.get(1)).toEqual([leftLeg, rightLeg, leftArm, rightArm, trunk].flat())
  // The weight travels as a count of 0.05 kg steps, 60.3 / 0.05 = 1206, so it is compared with a
  // tolerance.
  expect([scale.weights.get(1), scale.staysLit, scale.refused]).toEqual([expect.closeTo(60.3), true, []])

  // Slot 7 was not registered, so this write ends in a 0 after the 1 of the first.
  await call('writeResistance', { user_index: 7, ...segmentsOf(weighPerson().segments) })
  await runFor(1000)
  expect(heard('onWriteResistanceResult')).toEqual([1, 0])
})
