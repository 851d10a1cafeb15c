/*
 * Turns a person's weight records into a chart of one body metric and its summary. The route
 * settles the span of time, picks the asked value out of each record and then gives either the
 * single points or the means by day or month. The summary is worked out from the single
 * measurements, not from those means.
 */
import type { Routes } from '../endpoint'
import type { StoredRecord } from '../records/records'
import type { WeightTrendAnswer } from '@/domain/scale/weightTrend'
import dayjs from 'dayjs'
import { bodyMetrics, WeightTrendPeriod } from '@/domain/scale/weightTrend'
import { toHundredths } from '@/domain/vitals/chartSeries'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { recordsOf } from '../records/records'
import { bmiOf } from './bodyComposition'

/**
 * Time is in milliseconds here; only the points of the recent chart go out in seconds.
 */
interface Measured { time: number, value: number }

/** A weight that was entered by hand has the first two values only. */
function valuesOf({ value, height, body }: StoredRecord<'weight'>): (number | undefined)[] {
  // The position is `weightType - 1`. `slice(2)` drops the body's own weight and BMI, so type 3 is
  // the body fat. This rests on the order of keys in which the body was saved; moving one there
  // would shift the metrics here.
  return [value, height && bmiOf(value, height), ...Object.values(body ?? {}).slice(2)]
}

/**
 * Null for an empty slot, so a day without a weighing is not taken for a 0.
 */
const meanOf = (measured: Measured[]) => measured.length ? toHundredths(measured.reduce((sum, { value }) => sum + value, 0) / measured.length) : null

/**
 * Both ends count, hence the 1: from the 1st to the 31st the difference is 30 days and there are
 * 31 slots.
 */
function meansBy(unit: 'day' | 'month', measured: Measured[], from: dayjs.Dayjs, to: dayjs.Dayjs) {
  return Array.from({ length: to.diff(from, unit) + 1 }, (_, index) => from.add(index, unit)).map(slot => ({
    time: slot.format(unit === 'day' ? 'YYYY-MM-DD' : 'YYYY-MM'),
    dataValue: meanOf(measured.filter(({ time }) => slot.isSame(time, unit))),
  }))
}

/**
 * `absValue` keeps its sign: it is the last value minus the first, so 74 followed by 73.4 gives
 * -0.6. The values must be in order of time.
 */
function figuresOf(measured: Measured[]) {
  const values = measured.map(({ value }) => value)
  return values.length
    ? { max: Math.max(...values), min: Math.min(...values), avg: meanOf(measured), absValue: toHundredths(values.at(-1)! - values[0]) }
    : { max: 0, min: 0, avg: 0, absValue: null }
}

export const weightTrend: Routes = {
  'POST customer/healthData/findWeightDate': ({ user, params }): WeightTrendAnswer => {
    const { id, type, date, endDate, weightType } = params
    // Types count from 1; a 0 or one past the end finds no metric and is refused.
    if (!bodyMetrics[weightType - 1])
      refuse('不支持的数据类型')
    const isYear = type === WeightTrendPeriod.Year
    const from = dayjs(date)
    // A long chart opens on its last points, so a month or a year that is not over ends now.
    const to = endDate ? dayjs(endDate).endOf('day') : dayjs(Math.min(Date.now(), +from.endOf(isYear ? 'year' : 'month')))
    const measured = recordsOf(personShown(user, id), 'weight', +from, +to).flatMap((record) => {
      const value = valuesOf(record)[weightType - 1]
      // Records without this value are left out, and so is a value of 0.
      return value ? [{ time: record.time, value }] : []
    })
    const model = type === WeightTrendPeriod.Recent
      ? measured.map(({ time, value }) => ({ time: Math.floor(time / 1000), dataValue: value }))
      : meansBy(isYear ? 'month' : 'day', measured, from, to)
    return { model, value: figuresOf(measured) }
  },
}
