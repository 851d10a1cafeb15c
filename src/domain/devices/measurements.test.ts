/*
 * Checks how records from meters are turned into text, charts and rows. The records carry their
 * reading as JSON in `info`, so several cases pass broken or empty JSON and expect blanks instead
 * of an error. The trends and the latest record also treat 0 as "not measured", which shows as a
 * gap or dashes.
 */
import { expect, it } from 'vitest'
import { formatNow } from '@/utils/DateUtils'
import { latestOf, measuredValueOf, mixedRowsOf, trendChartsOf } from './measurements'
import { MeterKind } from './meters'

const { BloodPressureMeter, Glucometer, Scale, ContinuousGlucoseMonitor } = MeterKind
/**
 * Month 2 is March, as months count from 0. The division turns milliseconds into the seconds a
 * trend uses.
 */
const time = new Date(2026, 2, 9, 8, 5).getTime() / 1000

// Cut-off JSON, the JSON value null and a missing `info` must all read as empty. Unrounded glucose
// keeps the text as sent, and a number sent as text is rounded too.
it.each([
  [BloodPressureMeter, '{"highDbp":128,"lowDbp":82}', true, '128/82'],
  [BloodPressureMeter, '{"highDbp":', true, ''],
  [BloodPressureMeter, 'null', true, ''],
  [Glucometer, '{"bloodsugar":5.6}', true, '5.60'],
  [Glucometer, '{"bloodsugar":5.6}', false, '5.6'],
  [ContinuousGlucoseMonitor, '{"bloodsugar":"7"}', true, '7.00'],
  [Glucometer, undefined, true, ''],
])('reads kind %i with %s (rounded: %s) as "%s"', (kind, info, isRounded, text) => {
  expect(measuredValueOf(kind, { id: 1, info }, { isRounded }).values).toBe(text)
})

// The margin of 10 turns 60 into 50, but would take 8 below 0, so 8 stays.
it.each([[8, 8], [60, 50]])('gives a lowest pressure of %i the bound %i', (minLow, min) => {
  const [{ series }] = trendChartsOf(BloodPressureMeter, { list: [{ time, high: 130, low: minLow }], minHigh: 130, maxHigh: 130, minLow, maxLow: minLow })
  expect(series).toMatchObject({ xData: ['03-09\n08:05'], seriesData: [130], seriesCompareData: [minLow], min, max: 140 })
})

it('leaves a gap for a weighing without body fat, and no chart when none has it', () => {
  // Index 2 is the body fat chart, after weight and BMI.
  const bodyFatOf = (...rates: number[]) => trendChartsOf(Scale, { list: rates.map(pbf => ({ time, dataValue: 70, bmi: 23, pbf })) })[2].series?.seriesData
  expect([bodyFatOf(21, 0, 22), bodyFatOf(0, 0)]).toEqual([[21, Number.NaN, 22], undefined])
})

it('shows dashes for what the latest record lacks, and dates a missing one today', () => {
  // A record without a time gets dashes, while no record at all gets the current date.
  expect(latestOf(Scale, { id: 1, weight: 70.5, pbf: 0 })).toMatchObject({ figures: [{ value: '--' }, { value: '70.50' }], date: '--', time: '--' })
  expect(latestOf(Glucometer)).toMatchObject({ figures: [{ value: '--' }], date: formatNow('YYYY-MM-DD') })
})

it('heads each month of a mixed history once, and names a row by what was measured', () => {
  // The third record is again from a December, but of another year, so it needs its own heading.
  // Type 3 has no case of its own, so its glucose is not shown.
  const rows = mixedRowsOf([
    { id: 1, typeId: 1, time: '2024-12-09 08:00:00', info: '{"bloodsugar":5.6}' },
    { id: 2, typeId: 2, time: '2024-12-02 08:00:00', info: '{"highDbp":128,"lowDbp":82,"pul":66}' },
    { id: 3, typeId: 4, time: '2023-12-02 08:00:00', info: 'broken' },
    { id: 4, typeId: 3, time: '2023-12-01 08:00:00', info: '{"bloodsugar":5.6}' },
  ])
  expect(rows.map(({ heading, name, value, unit, pulse }) => [heading, name, value, unit, pulse].join('|')))
    .toEqual(['2024年12月|血糖|5.6|mmol/L|', '|血压|128/82|mmHg|66', '2023年12月|尿酸||μmol/L|', '|血糖：||mmol/L|'])
})
