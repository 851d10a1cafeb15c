/*
 * Checks the rows and captions of the table that compares two periods' averages. Each row is built
 * from one average per period, and its state is an icon address, so the tests match only a part of
 * it.
 */
import type { CompareKey } from './compareTable'
import { expect, it } from 'vitest'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { buildCompareData } from './compareTable'

// The difference is unsigned and the icon gives the direction. 64.7 - 65.4 leaves binary noise
// that is rounded to 0.7, while temperature and glucose keep two decimals. An average of 0 or
// undefined counts as no data.
it.each([
  ['hr', 72, 68, { value: 72, valueCompare: 68, diffValue: '4' }, 'compare_up'],
  ['weight', 64.7, 65.4, { diffValue: '0.7' }, 'compare_down'],
  ['temp', 36.5, 36.8, { diffValue: '0.30', unit: '°C' }, 'compare_down'],
  ['sugar', 5.6, 5.6, { diffValue: '0.00' }, 'compare_equality'],
  ['so', 0, 97, { value: '-', valueCompare: 97, diffValue: '-' }, 'compare_gray'],
  ['uric', 400, undefined, { value: 400, valueCompare: '-', diffValue: '-' }, 'compare_gray'],
] as const)('compares %s of %s with %s', (key, chosen, compared, row, picture) => {
  const { valueList } = buildCompareData(key, { avg: chosen }, PeriodType.Day, '2024-03-05', '2024-03-04', { avg: compared })
  expect(valueList).toMatchObject([{ ...row, state: expect.stringContaining(picture) }])
})

it('captions two weeks of blood pressure, systolic first', () => {
  // The last days of both weeks come at the end of the arguments, after the compared averages.
  expect(buildCompareData('dbp', { avgHigh: 135, avgLow: 80 }, PeriodType.Week, '2024-03-04', '2024-02-26', { avgHigh: 130, avgLow: 88 }, '2024-03-10', '2024-03-03')).toMatchObject({
    titleValue: '选择周',
    titleValueCompare: '对比周',
    date: '2024-03-04 至 2024-03-10',
    compareDate: '2024-02-26 至 2024-03-03',
    valueUnit: 'mmHg',
    valueList: [{ title: '收缩压', diffValue: '5' }, { title: '舒张压', diffValue: '8' }],
  })
})

it('has no rows for an unknown metric', () => {
  // The cast lets a key through that the type forbids, which reaches the fallback without rows.
  expect(buildCompareData('steps' as CompareKey, {}, PeriodType.Year, '2024', '2023', {})).toMatchObject({ date: '2024', valueList: [], valueUnit: '' })
})
