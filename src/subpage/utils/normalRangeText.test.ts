/*
 * Checks that a glucose caption follows stored bounds and a uric acid caption follows the sex.
 */
import { expect, it } from 'vitest'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { storage } from '@/utils/storage'
import { getNormalRangeText } from './normalRangeText'

it('words glucose by the stored bounds, or by the usual ones', () => {
  expect(getNormalRangeText(VitalSignType.Glucose)).toBe('正常血糖：4 - 11.1mmol/L')
  // With nothing stored, the call above fell back to 4 and 11.1; each bound has its own key.
  storage.set('sugarMin', 4.4)
  storage.set('sugarMax', 9)
  expect(getNormalRangeText(VitalSignType.Glucose)).toBe('正常血糖：4.4 - 9mmol/L')
})

it.each([[1, '150-420'], ['1', '150-420'], [2, '89-359'], [undefined, '89-359']])('captions the uric acid of sex %j', (sex, range) => {
  expect(getNormalRangeText(VitalSignType.UricAcid, sex)).toBe(`正常尿酸: ${range}μmol/L`)
})
