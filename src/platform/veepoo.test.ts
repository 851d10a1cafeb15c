import { afterEach, expect, it, vi } from 'vitest'
import { silenceVeepooLogger, veepooFeature, veepooSdkBridge } from './veepoo'

afterEach(() => void vi.unstubAllGlobals())

it('lets a driver be built without the plug-in, and fails at the first call to the watch', () => {
  silenceVeepooLogger()
  expect(() => veepooSdkBridge.handoverService({ deviceId: 'A' }, () => {})).toThrow('当前版本不支持连接该型号的手表')
})

it('passes a call and its result through', () => {
  vi.stubGlobal('plus', {})
  vi.stubGlobal('uni', { ...uni, requireNativePlugin: () => ({ veepooGetDiseaseTextManager: JSON.stringify }) })
  expect(veepooFeature.veepooGetDiseaseTextManager({ heartRate: 70 })).toBe('{"heartRate":70}')
})
