/*
 * Checks that calls are forwarded to the SDK, and that they throw when there is none.
 */
import { expect, it } from 'vitest'
import { offerPlugin } from '~demo/phone/plugin'
import { silenceVeepooLogger, veepooFeature, veepooSdkBridge } from './veepoo'

it('lets a driver be built without the SDK, and fails at the first call to the watch', () => {
  silenceVeepooLogger()
  expect(() => veepooSdkBridge.handoverService({ deviceId: 'A' }, () => {})).toThrow('当前版本不支持连接该型号的手表')
})

it('passes a call and its result through', () => {
  // `JSON.stringify` returns its argument as text, so one comparison covers both the argument and
  // the result.
  offerPlugin('Veepoo', { veepooGetDiseaseTextManager: JSON.stringify })
  expect(veepooFeature.veepooGetDiseaseTextManager({ heartRate: 70 })).toBe('{"heartRate":70}')
})
