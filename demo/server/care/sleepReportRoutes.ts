/*
 * Builds the monitor's day, week and month sleep reports from the stays of bedStaysOn. The day
 * report passes the stays on as they are. For the other two, daysFrom gathers the stays day by
 * day, and small helpers sum them or find their range; dailyFigures makes the part that both
 * share. Durations stay in seconds throughout.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { BedStay } from './bedStays'
import type { ElderlySleepRange, SleepMonthReport, SleepWeekReport } from '@/domain/care/sleepReport'
import { clockText, dayOf, timeOn } from '../data/readings/calendar'
import { refuse } from '../endpoint'
import { bedStaysOn, TURN } from './bedStays'
import { sensorOf, VITAL_SIGN_MONITOR } from './sensors'

/**
 * The offset is written out so that a date means midnight at +08:00, whatever zone the server runs
 * in.
 */
const dayFrom = (date: string) => dayOf(Date.parse(`${date}T00:00+08:00`))
const sumOf = (values: number[]) => values.reduce((sum, value) => sum + value, 0)
const total = (stays: BedStay[], field: 'deepTime' | 'lightTime' | 'soberTime') => sumOf(stays.map(stay => stay[field]))
/**
 * Deep and light only; lying awake and being out of bed don't count.
 */
const timeAsleep = (stays: BedStay[]) => total(stays, 'deepTime') + total(stays, 'lightTime')
/**
 * From going to bed to leaving it, so it also includes the time awake and the time spent up in
 * between.
 */
const timeInBed = (stays: BedStay[]) => sumOf(stays.map(stay => stay.leaveBed - stay.goBed))
const valuesOf = (stays: BedStay[], list: 'heartRateList' | 'respList' | 'bodyMovementList') => stays.flatMap(stay => stay[list].map(sample => sample.value))

/**
 * No values give an empty object, since the minimum of nothing would be Infinity and the average
 * NaN.
 */
function rangeOf(values: number[]): ElderlySleepRange {
  return values.length ? { min: Math.min(...values), avg: Math.round(sumOf(values) / values.length), max: Math.max(...values) } : {}
}

/**
 * A day without stays keeps its entry with an empty list, so that the lists of a week still have
 * seven places.
 */
function daysFrom(person: Person, first: number, count: number) {
  return Array.from({ length: count }, (_, index) => ({ date: clockText(timeOn(first + index)).slice(0, 10), stays: bedStaysOn(person, first + index) }))
}

type Days = ReturnType<typeof daysFrom>

const staysOf = (days: Days) => days.flatMap(day => day.stays)
/**
 * Drops days without stays, which would otherwise pull averages and minimums down to 0.
 */
const sleptIn = (days: Days) => days.filter(day => day.stays.length)
const totalsOf = (stays: BedStay[]) => ({ totalSleepTime: timeAsleep(stays), deepTime: total(stays, 'deepTime'), lightTime: total(stays, 'lightTime') })

/**
 * A day without stays has 0 turns and just a date in the other two lists. respMap and hrMap range
 * over all samples together, so a long night weighs more in the average than a short one.
 */
function dailyFigures(days: Days) {
  return {
    turnRespList: days.map(({ date, stays }) => ({ date, count: valuesOf(stays, 'bodyMovementList').filter(strength => strength >= TURN).length })),
    respiratoryRespList: days.map(({ date, stays }) => ({ date, ...rangeOf(valuesOf(stays, 'respList')) })),
    hrRespList: days.map(({ date, stays }) => ({ date, ...rangeOf(valuesOf(stays, 'heartRateList')) })),
    respMap: rangeOf(valuesOf(staysOf(days), 'respList')),
    hrMap: rangeOf(valuesOf(staysOf(days), 'heartRateList')),
  }
}

/**
 * Takes the number of the week's first day; the week before starts 7 lower.
 */
function weekReport(person: Person, monday: number): SleepWeekReport {
  const days = daysFrom(person, monday, 7)
  return {
    ...totalsOf(staysOf(days)),
    ...dailyFigures(days),
    previonusWeek: totalsOf(staysOf(daysFrom(person, monday - 7, 7))),
    sleepRespList: days.map(({ stays }) => ({ deep: total(stays, 'deepTime'), light: total(stays, 'lightTime'), sober: total(stays, 'soberTime') })),
    bedRespList: days.map(({ stays }) => stays.length ? { time: timeInBed(stays) } : {}),
    bedMap: rangeOf(sleptIn(days).map(day => timeInBed(day.stays))),
  }
}

function monthReport(person: Person, month: string): SleepMonthReport {
  const first = dayFrom(`${month}-01`)
  // At most 31 days, and none after today: on the 10th of the current month there are 10. In a
  // month of 30 days the 31st falls into the next month, and the filter removes it. For a month
  // still ahead the count is below 1, which gives an empty list.
  const days = daysFrom(person, first, Math.min(31, dayOf(Date.now()) - first + 1)).filter(day => day.date.startsWith(month))
  const figures = dailyFigures(days)
  // The first stay of a day is its night, so a nap doesn't affect the evaluation.
  const evaluationList = sleptIn(days).map(({ date, stays }) => ({ date, value: stays[0].evaluation }))
  // In a month without any sleep rangeOf gives no figures, and these become 0.
  const { min = 0, avg = 0, max = 0 } = rangeOf(sleptIn(days).map(day => timeAsleep(day.stays)))
  return {
    ...figures,
    evaluationList,
    avgEvaluation: rangeOf(evaluationList.map(day => day.value)).avg,
    avgSleepTime: avg,
    minSleepTime: min,
    maxSleepTime: max,
    turnMap: { max: rangeOf(figures.turnRespList.map(day => day.count)).max },
  }
}

export const careSleepReports: Routes = {
  'POST customer/elderlyDevice/getSleepReport': ({ user, params: { id, type, date } }) => {
    if (sensorOf(user, id).id !== VITAL_SIGN_MONITOR)
      refuse('该设备没有睡眠报告')
    // The type comes as text. A day or week report takes a full date, the month report only
    // YYYY-MM.
    if (type === '1')
      return { itemList: bedStaysOn(user, dayFrom(date)) }
    return type === '2' ? weekReport(user, dayFrom(date)) : monthReport(user, date)
  },
}
