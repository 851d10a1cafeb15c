import { expect, it } from 'vitest'
import { storage } from '@/utils/storage'
import { BloodFatType, VitalSignType } from './metricCodes'
import { dedupeAbnormalPoints, getSugarStatusText, getValueStatusText, toBpAbnormalPoint } from './valueStatus'

it.each<[VitalSignType | string, Record<string, number[]>, (number | string)?, number?]>([
  ['1', { 心动过缓: [49], 正常: [50, 100], 心动过速: [101] }],
  [VitalSignType.BloodOxygen, { 低血氧症: [89], 供氧不足: [90, 94], 正常: [95] }],
  [VitalSignType.Respiration, { 呼吸过缓: [5, 11], 正常: [12, 24], 呼吸过速: [25, 70] }],
  [VitalSignType.Temperature, { 无效值: [34], 正常: [34.1, 37.2], 低热: [37.3, 38], 中热: [38.5, 39], 高热: [41], 超高热: [41.1, 43] }],
  [VitalSignType.BloodPressure, { 低血压: [89, 89.5], 正常: [90, 139.5], 一级高血压: [140, 159.5], 二级高血压: [160, 179.5], 三级高血压: [180] }],
  [VitalSignType.Glucose, { 低血糖: [3.9], 正常: [4, 11.1], 高血糖: [11.2] }],
  [VitalSignType.UricAcid, { 正常: [420], 高尿酸: [421] }, '1'],
  [VitalSignType.UricAcid, { 正常: [359], 高尿酸: [360] }],
  [VitalSignType.BloodFat, { 正常: [5.2], 异常: [5.21] }, 1, BloodFatType.Tc],
  [VitalSignType.BloodFat, { 正常: [1.69], 异常: [1.7] }, 1, BloodFatType.Tg],
  [VitalSignType.BloodFat, { 正常: [0.93], 异常: [0.92] }, 1, BloodFatType.Hdl],
  [VitalSignType.BloodFat, { 正常: [3.12], 异常: [3.13] }, 1, 0],
])('grades sign %s as %j', (sign, valuesByText, sex?, fat?) => {
  for (const [text, values] of Object.entries(valuesByText))
    expect(values.map(value => getValueStatusText(sign, value, sex, fat))).toEqual(values.map(() => text))
})

it('has no grade for steps', () => {
  expect(getValueStatusText(VitalSignType.Steps, 100)).toBeUndefined()
})

it('grades glucose by the stored bounds', () => {
  storage.set('sugarMin', 0)
  storage.set('sugarMax', '10.0')
  expect([3, 10.5].map(getSugarStatusText)).toEqual(['正常', '高血糖'])
})

it('drops a reading only when its time and its values repeat', () => {
  const points = [[150, 9], [150, 3], [150, 9], [151, 9]].map(([high, time]) => toBpAbnormalPoint({ high, low: 95, time }))
  expect(dedupeAbnormalPoints(points)).toEqual([{ values: '150/95', time: 9 }, { values: '150/95', time: 3 }, { values: '151/95', time: 9 }])
})
