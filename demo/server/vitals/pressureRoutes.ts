/*
 * Answers one query about a person's stress readings, for a day, week, month or year. A day is
 * sent as points in steps of ten minutes; longer periods are sent as a series of averages with a
 * comparison to the period before. Levels come from the same bands throughout, so points, averages
 * and statistics can't disagree about a value. The handler returns early when the period has no
 * readings, and the helpers for comparison and statistics count on that.
 */
import type { Reading } from '../data/readings'
import type { Routes } from '../endpoint'
import type { PressureQuery, PressureQueryData } from '@/domain/vitals/pressure'
import dayjs from 'dayjs'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { bandOfPressure, pressureBands } from '@/domain/vitals/pressure'
import { clockText } from '../data/readings/calendar'
import { personShown } from '../family/family'
import { mean, readingsOfPeriod, tenMinuteSteps } from './monitorPeriods'

type Readings = Reading<'stress'>[]

/** How long each kind of period is, and how its dates are written. */
const PERIODS = {
  [PeriodType.Day]: { unit: 'day', pattern: 'YYYY-MM-DD' },
  [PeriodType.Week]: { unit: 'week', pattern: 'YYYY-MM-DD' },
  [PeriodType.Month]: { unit: 'month', pattern: 'YYYY-MM' },
  [PeriodType.Year]: { unit: 'year', pattern: 'YYYY' },
} as const

/**
 * Null stands for no readings, which keeps an empty day apart from a pressure of 0. Readings of
 * 40, 41 and 43 give 41, or 41.3 with one decimal.
 */
const averageOf = (readings: Readings, decimals = 0) => readings.length ? Number(mean(readings.map(({ value }) => value)).toFixed(decimals)) : null

function levelOf(pressure: number | null) {
  const band = bandOfPressure(pressure)
  return { level: band?.level, levelDesc: band?.label }
}

/**
 * A null value still makes a point, with its time and a pressure of null.
 */
const pointOf = ({ time, value }: { time: number, value: number | null }) => ({ ts: time, pressure: value, ...levelOf(value) })

/** Every day of a week or a month, or every month of a year, whether it has readings or not. */
function seriesOf(readings: Readings, { startTime, timeType }: PressureQuery) {
  const start = dayjs(startTime)
  // A year is divided into months, a week or a month into days.
  const step = timeType === PeriodType.Year ? PeriodType.Month : PeriodType.Day
  const { unit, pattern } = PERIODS[step]
  // The clock text is cut to the length of the pattern, so 2026-02-24 becomes 2026-02 when the
  // steps are months. It then equals the formatted period below.
  const dated = readings.map(reading => ({ ...reading, period: clockText(reading.time).slice(0, pattern.length) }))
  // The count follows the calendar: from 1 February 2026 to one month later are 28 days, and a
  // year gives 12 months.
  return Array.from({ length: start.add(1, PERIODS[timeType].unit).diff(start, unit) }, (_, index) => {
    const period = start.add(index, unit).format(pattern)
    const average = averageOf(dated.filter(reading => reading.period === period))
    return { period, average, ...levelOf(average) }
  })
}

function compare(readings: Readings, earlier: Readings) {
  // One decimal is kept so that small changes count: 41.3 after 41.2 is a rise, though both round
  // to 41. `readings` must not be empty, whereas `earlier` may be.
  const [currentAverage, previousAverage] = [averageOf(readings, 1)!, averageOf(earlier, 1)]
  if (previousAverage === null)
    return { compareStatusCode: 4, compareStatus: '暂无对比数据' }
  const [compareStatusCode, compareStatus] = currentAverage > previousAverage ? [1, '上升'] : currentAverage < previousAverage ? [3, '下降'] : [2, '持平']
  return { compareStatusCode, compareStatus, currentAverage, previousAverage }
}

function statisticsOf(readings: Readings) {
  const values = readings.map(({ value }) => value)
  return {
    maxPressure: Math.max(...values),
    minPressure: Math.min(...values),
    levelStats: pressureBands.map(({ level, label, min, max }) => {
      // Counting through `levelOf` leaves the limits of the bands to one place. 36 of 144 values
      // give a ratio of "25.0", as a text.
      const count = values.filter(value => levelOf(value).level === level).length
      return { level, desc: label, min, max, count, ratio: (count / values.length * 100).toFixed(1) }
    }),
  }
}

export const pressure: Routes = {
  'POST v2/user/healthmanage/pressure-met/query': ({ user, params }): PressureQueryData => {
    const query = params as PressureQuery
    const person = personShown(user, query.userId)
    const dates = [query.startTime, query.endTime]
    // Used for the period asked for and again for the one before it, with the same person and
    // type.
    const readingsIn = ([date, endDate]: string[]) => readingsOfPeriod(person, 'stress', { type: query.timeType, date, endDate })

    const readings = readingsIn(dates)
    if (!readings.length)
      return { points: [], series: [] }

    // The unit moves both dates back by one period, and the pattern writes them as the query must
    // have them: 2026-03 becomes 2026-02, without a day.
    const { unit, pattern } = PERIODS[query.timeType]
    const averageValue = averageOf(readings)
    const { level, levelDesc } = levelOf(averageValue)
    return {
      ...query.timeType === PeriodType.Day
        ? { points: tenMinuteSteps(readings).map(pointOf) }
        : { series: seriesOf(readings, query), compare: compare(readings, readingsIn(dates.map(date => dayjs(date).subtract(1, unit).format(pattern)))) },
      latest: pointOf(readings.at(-1)!),
      averageValue,
      averageLevel: level,
      averageLevelDesc: levelDesc,
      statistics: statisticsOf(readings),
    }
  },
}
