import { describe, expect, it } from 'vitest'
import { storage } from '@/utils/storage'
import { FATHER, MOTHER } from '~demo/server/data/cast'
import { signInAs } from '~tests/unit/session'
import * as signs from './vitalSigns'

describe('the fixed bands', () => {
  it.each([
    ['heart rate', signs.getHeartRateStatus, signs.getHeartRateStatusText, { 心动过缓: [49.9], 正常: [50, '100', 'abc'], 心动过速: [100.1] }],
    ['temperature', signs.getTemperatureStatus, signs.getTemperatureStatusText, { 无效值: [34, 43, null], 正常: [34.1, 37.2], 低热: [37.3, 38], 中热: [38.1, 39], 高热: [39.1, 41], 超高热: [41.5, 42.9] }],
    ['respiration', signs.getRespirationStatus, signs.getRespirationStatusText, { 无效数据: [7.9, 61], 呼吸过缓: [8, 11.9], 正常: [12, 24], 呼吸过速: [25, 60] }],
    ['blood oxygen', signs.getBloodOxygenStatus, signs.getBloodOxygenStatusText, { 低血氧: [89.9], 供氧不足: [90, 94.9], 正常: [95] }],
  ])('of %s', (_, grade, textOf, valuesByText) => {
    for (const [text, values] of Object.entries(valuesByText))
      expect(values.map((value: signs.Figure) => textOf(grade(value)))).toEqual(values.map(() => text))
  })

  it.each([
    ['90/60', 0],
    ['139/89', 0],
    ['140/80', 2],
    ['159/99', 2],
    ['160/80', 3],
    ['180/70', 4],
    ['120/110', 4],
    ['185/95', 4],
    ['185/55', 4],
    ['85/100', 3],
    ['120/55', 1],
  ])('grade a blood pressure of %s as %i', (pair, status) => {
    const [systolic, diastolic] = pair.split('/')
    expect(signs.getBloodPressureStatus(systolic, diastolic)).toBe(status)
  })
})

describe('the bounds that differ by person', () => {
  it('grades glucose by the stored range, else from 4 to 11.1', () => {
    storage.set('sugarMax', 0)
    expect([3.9, 4, 11.1, 11.2, null].map(value => signs.getBloodSugarStatus(value))).toEqual([1, 0, 0, 2, 2])
    storage.set('sugarMin', '3.9')
    storage.set('sugarMax', 6.1)
    expect([3.9, 6.5].map(value => signs.getBloodSugarStatus(value))).toEqual([0, 2])
  })

  it('grades uric acid by the sex of the person measured, else by the user\'s', () => {
    const grades = (sex?: signs.Figure) => [359, 360, 420, 421].map(value => signs.getUricAcidStatus(value, sex))
    const [ofMan, ofWoman] = [[1, 1, 1, 2], [1, 2, 2, 2]]
    expect(grades()).toEqual(ofMan)
    signInAs(MOTHER)
    expect([grades(), grades(1)]).toEqual([ofWoman, ofMan])
    signInAs(FATHER)
    expect([grades(), grades('2')]).toEqual([ofMan, ofWoman])
  })

  it('lets a blood fat fail only by a bound that is stored', () => {
    expect(signs.getBloodFatStatus(99, 'tc')).toBe(0)
    storage.set('bloodFatStandardValue', { minHdl: 1, maxHdl: null, minTg: 0, maxTg: '1.7' })
    expect([0.9, 1, 9].map(value => signs.getBloodFatStatus(value, 'hdl'))).toEqual([1, 0, 0])
    expect([1.7, 1.8].map(value => signs.getBloodFatStatus(value, 'tg'))).toEqual([0, 1])
    expect([signs.bloodFatRangeText('tg'), signs.bloodFatRangeText('hdl')]).toEqual(['正常范围：0-1.7mmol/L', '正常范围：--mmol/L'])
  })
})
