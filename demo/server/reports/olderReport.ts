// The reports of the first generation. They hold the same figures and grades as the new ones, in other records.
import type { Person } from '../data/people'
import type { Night } from '../data/readings'
import type { GradedMetric, Health } from './dayHealth'
import type { ReportDay, ReportPeriod } from './reportDays'
import type { MotionAnalysis } from '@/domain/reports/motionAnalysis'
import type { HealthReportInfo, ReportSignData } from '@/domain/reports/olderReport'
import type { MetricStatistics } from '@/domain/reports/physiologicalMetrics'
import { HealthStatusCode } from '@/domain/reports/healthStatus'
import { organPeriods } from '@/domain/reports/organs'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { REPORT_DAY_START } from '@/utils/DateUtils'
import { profileOf } from '../data/people'
import { minutesAsleep, nightsOf, scoreOfNight, wearOf } from '../data/readings'
import { timeOn } from '../data/readings/calendar'
import { timeText } from '../records/recordAnswer'
import { deep, light, segmentsOf } from '../sleep/watchNight'
import { mean } from '../vitals/monitorPeriods'
import { analysisTextsOf, analysisWithoutFigures } from './analysisTexts'
import { dayHealthOf, healthOver } from './dayHealth'
import { physiologicalMetricsOf } from './metrics'
import { blocksOf, readingsByDay, reportDaysOf, spanOf } from './reportDays'
import { motionAnalysisOf, stepsByDay } from './steps'

/**
 * Looser than the report's own type, so that groups can be read without a check. That holds
 * because physiologicalMetricsOf fills in each group, if only with a count of 0.
 */
type Metrics = Record<string, MetricStatistics>

const average = (values: number[]) => Math.round(mean(values))
/** These reports have no code for days that are not on record. */
const codeOf = (status: number) => Math.max(status, status === HealthStatusCode.Modelling ? status : HealthStatusCode.TooLittleData)

/**
 * Needs at least one night, or the shortest and longest would be infinite. Lengths are in minutes;
 * averageTexts turns the mean into hours.
 */
function sleepFigures(nights: Night[]) {
  const lengths = nights.map(minutesAsleep)
  return { avgTime: average(lengths), minTime: Math.min(...lengths), maxTime: Math.max(...lengths), avgDeep: average(nights.map(deep)), avgLight: average(nights.map(light)), count: nights.length }
}

/**
 * Uric acid and blood fat count the days with a reading, while the other metrics keep their number
 * of readings. Blood fat is passed on whole, since its averages have names of their own.
 */
function signDataOf(person: Person, days: ReportDay[], metrics: Metrics, { avgSteps }: MotionAnalysis, nights: Night[]): ReportSignData {
  const figuresOf = ({ avg, min, max, count }: MetricStatistics) => ({ avg, min, max, count })
  const daysWith = (metric: GradedMetric) => readingsByDay(person, metric, days).filter(({ length }) => length).length
  // Drops the days without step readings but keeps a day of 0 steps, so the minimum and the count
  // are those of days with readings.
  const steps = stepsByDay(person, days).flatMap(steps => steps ?? [])
  // Spreading the 0 of an empty list adds nothing, so the step and sleep entries are missing
  // altogether when there is nothing to tell.
  return {
    hr: figuresOf(metrics.hrMean),
    so: figuresOf(metrics.soMean),
    respiratory: figuresOf(metrics.respiratoryMean),
    temp: figuresOf(metrics.tempMean),
    dbp: figuresOf(metrics.dbMean),
    bloodSugar: figuresOf(metrics.bloodsugar),
    uricAcid: { ...figuresOf(metrics.uricAcid), count: daysWith('uricAcid') },
    bloodFat: { ...metrics.bloodFat, count: daysWith('bloodFat') },
    ...steps.length && { step: { step: avgSteps }, stepData: { avg: avgSteps, min: Math.min(...steps), max: Math.max(...steps), count: steps.length } },
    ...nights.length && { sleep: sleepFigures(nights) },
  }
}

/** Ready texts. What was not measured is left out. */
function averageTexts({ hr, so, respiratory, temp, dbp, bloodSugar, uricAcid, bloodFat, step, sleep }: ReportSignData) {
  // Pairs of a value and its unit. A mean sleep of 437 minutes becomes 7.3 hours; without nights
  // the value stays undefined.
  const texts = {
    hr: [hr?.avg, '次/分'],
    so: [so?.avg, '%'],
    respiratory: [respiratory?.avg, '次/分'],
    temp: [temp?.avg, '℃'],
    exerciseStep: [step?.step, '步'],
    sleep: [sleep && (Number(sleep.avgTime) / 60).toFixed(1), '小时'],
    dbp: [dbp?.avg, 'mmHg'],
    bloodsugar: [bloodSugar?.avg, 'mmol/L'],
    uricAcid: [uricAcid?.avg, 'μmol/L'],
    tc: [bloodFat?.tcAvg, 'mmol/L'],
    tg: [bloodFat?.tgAvg, 'mmol/L'],
    hdl: [bloodFat?.hdlAvg, 'mmol/L'],
    ldl: [bloodFat?.ldlAvg, 'mmol/L'],
  }
  // The test is on the value alone, before the unit is joined to it. A numeric average of 0 is
  // dropped as well.
  return Object.fromEntries(Object.entries(texts).filter(([, [value]]) => value).map(([name, parts]) => [name, parts.join('')]))
}

/**
 * An organ's code is its place in organPeriods and also its index in the organs of a Health, so
 * that list must keep the order of SIGNS_OF_ORGANS in dayHealth. A different order would give
 * organs each other's status.
 */
function organRecord({ organs }: Health, blocks: ({ date: string } & Health)[]): HealthReportInfo['organ'] {
  return Object.fromEntries(organPeriods.flatMap(({ modelKey }, code) => [
    [modelKey, { model: { idHealth: codeOf(organs[code]) } }],
    [`${modelKey}ListData`, blocks.map(({ date, organs }) => ({ createTime: `${date} 00:00:00`, date, result: codeOf(organs[code]), idHealth: codeOf(organs[code]) }))],
  ]))
}

/**
 * Without a night the record keeps its shape, with an empty list and zeros.
 */
function sleepRecord(night: Night | undefined): HealthReportInfo['sleep'] {
  return night
    ? { value: segmentsOf(night), model: { soberSleepCount: night.stages.filter(({ stage }) => stage === 'awake').length, deepSleepTotal: deep(night), lightSleepTotal: light(night) } }
    : { value: [], model: { soberSleepCount: 0, deepSleepTotal: 0, lightSleepTotal: 0 } }
}

/**
 * The person is the one the figures belong to; the visitor is the one who asks, and matters only
 * for the analysis texts.
 */
export function olderReportOf(person: Person, visitor: Person, period: ReportPeriod): HealthReportInfo {
  // Graded days keep the fields of a ReportDay, so this one list also serves the metrics, steps,
  // nights and blocks below. It holds at least one day, which the first and last lookups rely on.
  const days = dayHealthOf(person, reportDaysOf(period))
  const health = healthOver(days)
  // A period wholly off the record gets the code for too little data here, while health.status
  // keeps the raw value.
  const status = codeOf(health.status)
  const metrics = physiologicalMetricsOf(person, days) as Metrics
  const motion = motionAnalysisOf(person, days, period)
  const nights = nightsOf(person, ...spanOf(days))
  const signData = signDataOf(person, days, metrics, motion, nights)
  // Takes no period, so the wearing figures are the same whichever period is asked for.
  const wear = wearOf(person)
  // In a year each month is graded anew from the summed tallies of its graded days, not from a
  // mean of their grades.
  const blocks = blocksOf(days, period).map(({ date, rows }) => ({ date, ...healthOver(rows) }))
  const isYear = Number(period.dateType) === ReportInfoType.Year
  // The time given is the end of the 24 hours, or else eleven o'clock on the last day. The totals
  // compare raw statuses, so days not on record fall under none of the five codes and the counts
  // may add up to less than the period; the trend does show such days, as too little data.
  // Analysis texts with figures need a graded status.
  return {
    user: profileOf(person),
    healthy: { result: status, createTime: timeText(Number(period.dateType) === ReportInfoType.Hour ? days[0].to : timeOn(days.at(-1)!.day, REPORT_DAY_START)) },
    analyse: { status, ...averageTexts(signData) },
    healthTotal: [HealthStatusCode.Modelling, HealthStatusCode.TooLittleData, HealthStatusCode.Healthy, HealthStatusCode.SubHealthy, HealthStatusCode.Ill]
      .map(result => ({ result, count: days.filter(day => day.status === result).length })),
    healthTrend: blocks.map(({ date, status }) => ({ createTime: `${date} 00:00:00`, date: isYear ? date.slice(0, 7) : date, result: codeOf(status), userId: person.id })),
    signData,
    sleep: sleepRecord(nights.at(-1)),
    adorn: { wearCount: wear.days, activeWear: wear.activeDays, dormancy: wear.days - wear.activeDays },
    organ: organRecord(health, blocks),
    analysis: status > HealthStatusCode.TooLittleData
      ? analysisTextsOf(visitor, health, metrics, nights.length ? average(nights.map(scoreOfNight)) : undefined, motion)
      : analysisWithoutFigures,
    star: health.stars,
  }
}
