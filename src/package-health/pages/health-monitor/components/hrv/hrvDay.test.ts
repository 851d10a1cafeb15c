/*
 * Checks how a day's HRV answer is made ready for display when values are missing, malformed or
 * out of range.
 */
import { expect, it } from 'vitest'
import { describeHrvDay, scalePosition } from './hrvDay'

it('shows dashes and no curve for a day without readings', () => {
  // Zero counts as no reading, which also drops the time from the label of the latest value.
  expect(describeHrvDay({ curveData: [], dayAverage: 0, dayLatest: 0, dayLatestTime: '00:00', dayMax: null }))
    .toMatchObject({ curve: undefined, average: '--', latest: '--', latestLabel: '最新值', extremes: [{ value: '--' }, { value: '--' }] })
})

it('leaves a gap, not a zero, where a step has no number', () => {
  // A number sent as text is converted; the other three become gaps.
  const curveData = ['41', 'abc', null, undefined].map(averageValue => ({ time: '08:10', averageValue }))
  expect(describeHrvDay({ curveData }).curve?.yData?.map(point => point.value)).toEqual([41, null, null, null])
})

it('gives a finding a whole number of stars, five at most', () => {
  // 7 is cut to 5, text and negatives give 0, and 2.5 is rounded down.
  const starIndexData = [7, 'x', -1, '3', 2.5].map(starIndex => ({ key: '', typeName: '', typeValue: '', starIndex }))
  expect(describeHrvDay({ starIndexData }).findings.map(finding => finding.stars)).toEqual([5, 0, 0, 3, 2])
})

it('gives each level of the index a third of the scale', () => {
  // 20 is half of the first level, so half of a third: 17 after rounding.
  expect([-5, 'x', 20, 40, 50, 60, 80, 100, 150].map(index => Math.round(scalePosition(index)))).toEqual([0, 0, 17, 33, 50, 67, 83, 100, 100])
})
