/*
 * Compares the nights of two periods. Each period becomes a span of time, the span yields its
 * nights, and the nights yield an answer whose shape depends on the period type. A single day
 * shows the stages of its night, while longer periods show statistics and a list by day or month.
 * The conclusion is drawn from the nights themselves and not from those answers.
 */
import type { Night } from '../data/readings'
import type { Routes } from '../endpoint'
import type { SleepCompareAnswer, SleepCompareStats, SleepItem } from '@/domain/compare/compareAnswers'
import { TOO_LITTLE_DATA } from '@/domain/compare/compareAnswers'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { minutesAsleep, nightsOf } from '../data/readings'
import { clockText, DAY } from '../data/readings/calendar'
import { personShown } from '../family/family'
import { deep, light, segmentsOf } from '../sleep/watchNight'
import { mean, spanOfPeriod } from '../vitals/monitorPeriods'
import { bothPeriods, rounded } from './figures'

/** In minutes. */
const [TOO_LITTLE, TOO_MUCH] = [7 * 60, 9 * 60]

/**
 * Gives 0 and not NaN for no nights, as days without sleep need. Nights of 430 and 445 minutes
 * average 438.
 */
const average = (nights: Night[], minutesOf: (night: Night) => number) => nights.length ? Math.round(mean(nights.map(minutesOf))) : 0

/**
 * Reads only the first night and needs at least one. Waking is counted in spells, not minutes.
 */
function dayOfSleep([night]: Night[]): SleepCompareStats {
  return {
    model: { deepSleepTotal: deep(night), lightSleepTotal: light(night), soberSleepCount: night.stages.filter(({ stage }) => stage === 'awake').length },
    value: segmentsOf(night),
  }
}

/** The chart pairs items by position, so each day or month until today has one, with sleep or without. */
function itemsOf(nights: Night[], type: PeriodType, [from, to]: number[]): SleepItem[] {
  const slotOf = (time: number) => clockText(time).slice(0, type === PeriodType.Year ? 7 : 10)
  // A day already begun counts: from Monday midnight to Wednesday 10:00 is about 2.4 days, rounded
  // up to 3. A span that starts in the future has a negative length, which Array.from treats as
  // none.
  const days = Array.from({ length: Math.ceil((Math.min(to, Date.now()) - from) / DAY) }, (_, day) => from + day * DAY)
  // For a year the days of a month share one text, and the Set reduces them to one item without
  // changing their order.
  return [...new Set(days.map(slotOf))].map((date) => {
    const own = nights.filter(night => slotOf(night.end) === date)
    return { date, deep: average(own, deep), light: average(own, light) }
  })
}

/**
 * Needs at least one night, as the extremes of an empty list would be infinite. The limits are
 * exclusive, so exactly 7 or 9 hours counts as neither lack nor excess.
 */
function statisticsOf(nights: Night[]): SleepCompareStats {
  const totals = nights.map(minutesAsleep)
  return {
    count: nights.length,
    avg: average(nights, minutesAsleep),
    max: Math.max(...totals),
    min: Math.min(...totals),
    deepAvg: average(nights, deep),
    lightAvg: average(nights, light),
    sleepLackCount: totals.filter(total => total < TOO_LITTLE).length,
    sleepMuchCount: totals.filter(total => total > TOO_MUCH).length,
  }
}

function conclusionOf([chosen, compared]: Night[][]) {
  if (!chosen.length || !compared.length)
    return TOO_LITTLE_DATA
  const clauses = Object.entries({ 睡眠: minutesAsleep, 深睡: deep }).map(([name, minutesOf]) => {
    // Both averages are already whole minutes. With 444 against 424 the clause gives 7.4小时 and
    // 多20分钟.
    const change = average(chosen, minutesOf) - average(compared, minutesOf)
    return `${name}${rounded(average(chosen, minutesOf) / 60, 1)}小时，${change ? `比对比时段${change > 0 ? '多' : '少'}${Math.abs(change)}分钟` : '与对比时段持平'}`
  })
  return `所选时段${chosen.length > 1 ? '平均每晚' : ''}${clauses.join('；')}。`
}

export const sleepComparison: Routes = {
  // A night belongs to the day on which it ends.
  'POST customer/sleep/findComparData': ({ user, params }): SleepCompareAnswer => {
    const person = personShown(user, params.id)
    const spans = bothPeriods(params).map(spanOfPeriod)
    const periods = spans.map(span => nightsOf(person, ...span))
    // An empty period is answered here, which keeps the two functions below from ever receiving no
    // nights.
    const [sleepMap, sleepCompareMap] = periods.map((nights, side) => {
      if (!nights.length)
        return { count: 0, value: [], list: [] }
      return params.type === PeriodType.Day ? dayOfSleep(nights) : { ...statisticsOf(nights), list: itemsOf(nights, params.type, spans[side]) }
    })
    return { sleepMap, sleepCompareMap, comprehensiveContent: conclusionOf(periods) }
  },
}
