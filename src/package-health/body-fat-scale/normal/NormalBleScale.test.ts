import { expect, it } from 'vitest'
import { OrdinaryScale } from '~demo/devices/scales/ordinary'
import { setSystem } from '~demo/phone/profile'
import { connectScale } from '~tests/unit/scales'
import { runFor, runUntil } from '~tests/unit/virtualTime'

const MAC = 'E4:15:F6:70:2C:8D'

it.each([['newer', 'android'], ['older', 'ios']] as const)('measures on the %s chip, as %s', async (chip, system) => {
  setSystem(system)
  const scale = new OrdinaryScale(MAC, { chip })
  const { heard, errors, device } = await connectScale(scale)
  const result = await runUntil(() => heard('onGetScaleData')[0])

  const { weight, resistance50, resistance500 } = scale.lastWeighing!
  expect(result.scaleData).toMatchObject({ weight, resistance50, resistance500, hasResistance: 1 })
  expect(result.measure).toMatchObject({ weight, device: { mac: MAC, modelId: '0113', displayName: 'Ferlo 家用体脂秤' } })
  expect(result.measure.bodyfat).toBeGreaterThan(10)
  expect(heard('onGetUnsteadyWeight').at(-1)).toEqual({ weight })
  expect(device.deviceId === MAC).toBe(system === 'android')

  await runFor(8000)
  expect(heard('onGetScaleData')).toHaveLength(1)
  expect([errors, scale.refused]).toEqual([[], []])
})
