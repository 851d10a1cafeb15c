/*
 * Pins the monitor charts' value axis and first zoom window to worked numbers. Tables of readings
 * go through getAxisRangeByData, and positions turned into sparse series go through
 * getInitialZoomWindow. The cases share no state and can run in any order.
 */
import type { BloodFatKey, Figure } from './vitalSigns'
import { expect, it } from 'vitest'
import { VitalSignType } from './metricCodes'
import { getAxisRangeByData, getInitialZoomWindow } from './monitorAxis'

const { HeartRate, BloodOxygen, Respiration, Temperature, BloodPressure, Glucose, UricAcid, BloodFat, Steps } = VitalSignType

// Glucose 4.6 and 11.2 become 4.2 and 12.2 with their room, then 4 and 13 on the grid, so the
// interval is 1.8. A blank text counts as 0 and pulls the axis down, while null is dropped.
it.each<[VitalSignType, Figure[], number[], BloodFatKey?]>([
  [HeartRate, [72, Number.NaN, '88', null, undefined], [60, 100, 8]],
  [HeartRate, [72, ''], [0, 85, 17]],
  [BloodPressure, [120, 130, 80, 85], [50, 150, 20]],
  [BloodOxygen, [97, 99], [90, 100, 2]],
  [BloodOxygen, [100], [95, 100, 1]],
  [Temperature, [36.5], [36, 41, 1]],
  [Glucose, [5.6, 7.2], [5, 10, 1]],
  [Glucose, [4.6, 11.2], [4, 13, 1.8]],
  [Respiration, [16, 20], [10, 25, 3]],
  [UricAcid, [420], [410, 430, 4]],
  [BloodFat, [4.2, 6.8], [3, 8, 1], 'tc'],
  [HeartRate, [Number.NaN], [40, 120, 16]],
  [Glucose, [], [2, 12, 2]],
  [BloodFat, [], [0, 10, 2], 'tc'],
  [BloodFat, [], [0, 5, 1], 'hdl'],
  [Steps, [], [0, 100, 20]],
])('gives sign %i with the values %j the axis %j', (type, values, [min, max, interval], key) => {
  expect(getAxisRangeByData(values, type, key)).toEqual({ min, max, interval })
})

it.each([
  ['centres a few readings', 144, [50, 52], [48, 54]],
  ['keeps its width at the start', 144, [0], [0, 6]],
  ['keeps its width at the end', 144, [143], [137, 143]],
  ['ends on the newest of many', 31, [2, 19], [13, 19]],
  ['shows the end of an axis without values', 144, [], [137, 143]],
  ['shows a short axis whole', 3, [1], [0, 2]],
])('the first window %s', (_, length, valued: number[], [startValue, endValue]) => {
  const xData = Array.from({ length }, () => '')
  // NaN, 0 and a blank all fail the test for above zero, so only the positions in `valued` steer
  // the window.
  const values = xData.map((_, index) => valued.includes(index) ? '70' : [Number.NaN, 0, ''][index % 3])
  expect(getInitialZoomWindow({ xData, yData: values })).toEqual({ startValue, endValue })
  expect(getInitialZoomWindow({ xData, seriesCompareData: values })).toEqual({ startValue, endValue })
})

it('has no window without labels', () => {
  expect(getInitialZoomWindow({ yData: [70] })).toBeUndefined()
})
