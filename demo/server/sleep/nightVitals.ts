// Heart and oxygen while someone slept.
import type { Person } from '../data/people'
import type { Night } from '../data/readings'
import type { Grade } from './nightAnalysis'
import type { SleepDaySummary, SleepHeartRate, SleepHrMetrics, SleepHrv, SleepOxygen, SleepVitalPoint } from '@/domain/sleep/sleepAnswers'
import { hrvRange } from '@/domain/vitals/hrv'
import { bloodOxygenRange, getBloodOxygenStatus, heartRateRange } from '@/domain/vitals/vitalSignBands'
import { watchReadingsOf } from '../data/readings'
import { clockText, HOUR } from '../data/readings/calendar'
import { mean } from '../vitals/monitorPeriods'
import { APNOEA_NAMES, apnoeaLevelOf } from './apnoea'
import { graded, gradeOn, metricsOf } from './nightAnalysis'

type NumericMetric = 'heartRate' | 'bloodOxygen' | 'hrv'

/**
 * Half an hour in milliseconds, the width of one point in a trend.
 */
const SLOT = HOUR / 2

const gradeOf: Record<NumericMetric, (value: number) => Grade> = {
  heartRate: value => gradeOn({ range: [heartRateRange.min, heartRateRange.max], high: '偏高' }, value),
  // A value above the range also carries the status 正常, as high oxygen is no finding.
  bloodOxygen: value => gradeOn({ range: [bloodOxygenRange.min, bloodOxygenRange.max], high: '正常' }, value),
  hrv: value => gradeOn({ range: [hrvRange.min, hrvRange.max], high: '偏高' }, value),
}

/**
 * Gives undefined when there are no readings, and the callers turn that into null or leave their
 * fields out.
 */
function statisticsOf(person: Person, metric: NumericMetric, { start, end }: Pick<Night, 'start' | 'end'>) {
  // One millisecond less keeps a reading taken exactly at `end` out. The waking hours end where
  // the night starts, so that reading counts for the night alone.
  const readings = watchReadingsOf(person, metric, start, end - 1)
  // Without this, `Math.min` and `Math.max` of nothing would give infinities.
  if (!readings.length)
    return
  const slots = new Map<number, number[]>()
  for (const { time, value } of readings) {
    // Rounds down to the start of the half hour, so 23:47 falls into the slot of 23:30.
    const slot = Math.floor(time / SLOT) * SLOT
    // `push` returns the new length, which is never nullish, so `set` runs just for a slot that
    // isn't there yet.
    slots.get(slot)?.push(value) ?? slots.set(slot, [value])
  }
  // A Map keeps the order of insertion, so the points come in the order of the readings. A half
  // hour without readings has no point.
  const trendList = [...slots].map(([time, values]): SleepVitalPoint => {
    const value = Math.round(mean(values))
    return { time: clockText(time).slice(-5), value, ...gradeOf[metric](value) }
  })
  // The average is taken over the readings, not over the slots. With 60 and 62 in one slot and 70
  // in another it is 64, where the mean of the slots would be 65.5.
  const values = readings.map(({ value }) => value)
  return { trendList, values, average: Math.round(mean(values)), min: Math.min(...values), max: Math.max(...values) }
}

/** The means of the night, and of the waking hours before it. */
export function meanVitalsOf(person: Person, night: Night): Partial<SleepDaySummary> {
  const asleep = statisticsOf(person, 'heartRate', night)?.average
  // For a night that starts at 23:00 this covers 09:00 to 23:00.
  const awake = statisticsOf(person, 'heartRate', { start: night.start - 14 * HOUR, end: night.start })?.average
  const oxygen = statisticsOf(person, 'bloodOxygen', night)?.average
  // The heart fields need both averages, since the trend compares them: 58 asleep against 74 awake
  // gives -1. A missing average spreads nothing, so its fields are absent rather than null.
  return {
    ...asleep && awake && { avgSleepHeartRate: asleep, avgDayHeartRate: awake, heartRateTrend: Math.sign(asleep - awake), ...graded('heartRate', gradeOf.heartRate(asleep)) },
    ...oxygen && { avgSleepBloodOxygen: oxygen, ...graded('bloodOxygen', gradeOf.bloodOxygen(oxygen)) },
  }
}

function heartRateOf(person: Person, night: Night): SleepHeartRate | null {
  const rate = statisticsOf(person, 'heartRate', night)
  if (!rate)
    return null
  const [average, min, max] = [rate.average, rate.min, rate.max].map(gradeOf.heartRate)
  return {
    trendList: rate.trendList,
    sleepAvgHrValue: rate.average,
    ...graded('sleepAvgHrValue', average),
    minHrValue: rate.min,
    ...graded('minHrValue', min),
    maxHrValue: rate.max,
    ...graded('maxHrValue', max),
    conclusion: average.status === '正常' ? '睡眠期间平均心率在正常范围内，心脏得到了充分休息。' : `睡眠期间平均心率${average.status}，如伴有胸闷、头晕，请及时就医。`,
  }
}

function oxygenOf(person: Person, night: Night): SleepOxygen | null {
  const oxygen = statisticsOf(person, 'bloodOxygen', night)
  if (!oxygen)
    return null
  const [average, min, max] = [oxygen.average, oxygen.min, oxygen.max].map(gradeOf.bloodOxygen)
  // Counts single readings, not half hours: status 1 goes to `hypoxemiaCount`, status 2 to
  // `insufficientCount`. The conclusion adds the two up.
  const [hypoxemiaCount, insufficientCount] = [1, 2].map(grade => oxygen.values.filter(value => getBloodOxygenStatus(value) === grade).length)
  const lowCount = hypoxemiaCount + insufficientCount
  return {
    trendList: oxygen.trendList,
    avgSpO2: oxygen.average,
    ...graded('avgSpO2', average),
    minSpO2: oxygen.min,
    ...graded('minSpO2', min),
    maxSpO2: oxygen.max,
    ...graded('maxSpO2', max),
    hypoxemiaCount,
    insufficientCount,
    conclusion: lowCount ? `睡眠期间有${lowCount}次血氧低于${bloodOxygenRange.min}%，最低${oxygen.min}%，建议侧卧睡眠并继续观察。` : '睡眠期间血氧平稳，供氧充足。',
  }
}

function hrvOf(person: Person, night: Night): SleepHrv | null {
  const hrv = statisticsOf(person, 'hrv', night)
  return hrv ? { trendList: hrv.trendList, avgHrv: hrv.average, minHrv: hrv.min, maxHrValue: hrv.max } : null
}

function riskOf(night: Night) {
  // The level counts for nothing unless the night has the `osa` metric, which is checked before it
  // is used. An index of 17 gives level 2, and from there on the advice is to see a hospital;
  // level 0 takes the last text.
  const level = apnoeaLevelOf(night)
  if (!metricsOf(night).includes('osa'))
    return '本次睡眠未完成呼吸暂停分析，请继续佩戴手表入睡。'
  return level
    ? `本次睡眠平均每小时出现呼吸暂停或低通气${night.apnoeaIndex}次，${APNOEA_NAMES[level]}睡眠呼吸暂停。${level > 1 ? '建议戒酒、侧卧睡眠，并到医院做睡眠监测。' : '建议侧卧睡眠，睡前避免饮酒。'}`
    : '本次睡眠呼吸平稳，未见睡眠呼吸暂停风险，请继续保持规律作息。'
}

/**
 * A part is null when the watch took no readings for it. The HRV part is also null when the night
 * lacks the `hrv` metric, even if readings exist.
 */
export function nightVitalsOf(person: Person, night: Night): SleepHrMetrics {
  return {
    finalConclusion: riskOf(night),
    sleepHrStats: heartRateOf(person, night),
    sleepSpO2Stats: oxygenOf(person, night),
    sleepHrvStatsVO: metricsOf(night).includes('hrv') ? hrvOf(person, night) : null,
  }
}
