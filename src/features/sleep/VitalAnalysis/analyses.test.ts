/*
 * Checks how `describeVital` treats zeros, missing values and numbers that come as text.
 */
import { expect, it } from 'vitest'
import { describeVital } from './analyses'

const trendList = [0, null, '61'].map((value, hour) => ({ time: `0${hour}:00`, value }))
const valuesOf = (kind: 'heartRate' | 'hrvRisk') => describeVital(kind, { trendList }).chart.chartData.data.map(point => point.value)

it('takes a heart rate of 0 for a gap, but not a variability', () => {
  expect([valuesOf('heartRate'), valuesOf('hrvRisk')]).toEqual([[null, null, '61'], [0, null, '61']])
})

// A count of 0 is a real count and adds up, but a missing one makes the whole sum unknown.
it.each([[2, 3, 5], [0, 0, 0], [2, null, null]])('adds up %s and %s low readings to %s', (hypoxemiaCount, insufficientCount, sum) => {
  expect(describeVital('oxygenRisk', { hypoxemiaCount, insufficientCount }).tiles[0].values[0].num).toBe(sum)
})

// Only 195 exceeds the usual end of 180; the text '120' is read as a number and changes nothing.
it('raises the axis to the highest value', () => {
  expect([{}, { maxHrValue: 195 }, { maxHrValue: '120' }].map(stats => describeVital('heartRate', stats).chart.yAxisMax)).toEqual([180, 195, 180])
})
