import type { SegmentImpedances } from '../business/records'
import { expect, it } from 'vitest'
import { EightElectrodesScale } from '~demo/devices/scales/dual/eightElectrodes'
import { weighPerson } from '~demo/devices/scales/person'
import { connectScale } from '~tests/unit/scales'
import { runFor, runUntil } from '~tests/unit/virtualTime'

const MAC = 'E4:15:F6:70:2C:8D'

function segmentsOf({ leftArm, rightArm, leftLeg, rightLeg, trunk } = weighPerson().segments): SegmentImpedances {
  return {
    resistance20_left_arm: leftArm[0],
    resistance100_left_arm: leftArm[1],
    resistance20_right_arm: rightArm[0],
    resistance100_right_arm: rightArm[1],
    resistance20_left_leg: leftLeg[0],
    resistance100_left_leg: leftLeg[1],
    resistance20_right_leg: rightLeg[0],
    resistance100_right_leg: rightLeg[1],
    resistance20_trunk: trunk[0],
    resistance100_trunk: trunk[1],
  }
}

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
  await call('writeResistance', { user_index: 1, ...segmentsOf() })
  await runUntil(() => heard('onWriteResistanceResult')[0])
  await call('writeWeight', { user_index: 1, weight: 60.3 })
  await runUntil(() => heard('onWriteWeightResult')[0])
  await call('notifyDeviceDelayOffScreen')
  const { leftLeg, rightLeg, leftArm, rightArm, trunk } = weighPerson().segments
  expect(scale.impedances.get(1)).toEqual([leftLeg, rightLeg, leftArm, rightArm, trunk].flat())
  expect([scale.weights.get(1), scale.staysLit, scale.refused]).toEqual([expect.closeTo(60.3), true, []])

  await call('writeResistance', { user_index: 7, ...segmentsOf() })
  await runFor(1000)
  expect(heard('onWriteResistanceResult')).toEqual([1, 0])
})
