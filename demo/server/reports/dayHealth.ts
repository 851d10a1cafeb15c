// How each day of a report went, for the body as a whole and for each organ.
import type { Person } from '../data/people'
import type { Metric, Reading } from '../data/readings'
import type { ReportDay } from './reportDays'
import { HealthStatusCode } from '@/domain/reports/healthStatus'
import { firstDayOf } from '../data/readings/wear'
import { countBands, reportMetricOf } from '../vitals/bandCounts'
import { readingsByDay } from './reportDays'

/** The share of abnormal readings from which a metric gives cause for worry. Estimates vary more than what is measured. */
const WORRYING = { heartRate: 0.1, bloodOxygen: 0.1, respiration: 0.1, temperature: 0.1, bloodPressure: 0.25, glucose: 0.1, uricAcid: 0.35, bloodFat: 0.4 } satisfies Partial<Record<Metric, number>>
export type GradedMetric = keyof typeof WORRYING
export const gradedMetrics = Object.keys(WORRYING) as GradedMetric[]

/** The metrics that tell of an organ, by its code. */
const SIGNS_OF_ORGANS: GradedMetric[][] = [
  ['heartRate', 'bloodPressure'],
  ['temperature', 'bloodFat'],
  ['uricAcid'],
  ['uricAcid', 'bloodPressure'],
  ['heartRate', 'bloodOxygen'],
  ['temperature'],
  ['bloodFat'],
  ['bloodFat', 'uricAcid'],
  ['bloodOxygen', 'respiration'],
  ['temperature', 'respiration'],
  ['glucose'],
  ['glucose', 'bloodFat'],
]

const MODELLING_DAYS = 7
/** Fewer heart rates than in half a day tell too little. */
const LEAST_HEART_RATES = 12

/** What a trend shows of a day before the registration or yet to come. */
export const NOT_ON_RECORD = -2

export interface Tally {
  count: number
  abnormal: number
}
type Tallies = Record<GradedMetric, Tally>

/** Of a day, or of several together. */
export interface Health {
  /** A `HealthStatusCode`, or -2. */
  status: number
  stars: number
  /** The metrics that give cause for worry, the worst first. */
  worries: GradedMetric[]
  /** The status of each organ, by its code. */
  organs: number[]
}

type DayHealth = ReportDay & Health & { tallies: Tallies }

const talliesOf = (tallyOf: (metric: GradedMetric) => Tally) => Object.fromEntries(gradedMetrics.map(metric => [metric, tallyOf(metric)])) as Tallies

export function tallyOf<M extends GradedMetric>(person: Person, metric: M, readings: Reading<M>[]): Tally {
  const { count, [reportMetricOf(metric).bands[0].field]: normal } = countBands(person, metric, readings)
  return { count, abnormal: count - normal }
}

/** 1 and more is worrying. */
const strainOf = (metric: GradedMetric, { count, abnormal }: Tally) => count ? abnormal / count / WORRYING[metric] : 0

export const isWorrying = (metric: GradedMetric, tally: Tally) => strainOf(metric, tally) >= 1

function healthFrom(tallies: Tallies): Health {
  const strains = gradedMetrics.map(metric => ({ metric, strain: strainOf(metric, tallies[metric]) }))
  const worries = strains.filter(({ strain }) => strain >= 1).sort((a, b) => b.strain - a.strain).map(({ metric }) => metric)
  const isIll = worries.length > 2 || worries.includes('temperature')
  return {
    status: isIll ? HealthStatusCode.Ill : worries.length ? HealthStatusCode.SubHealthy : HealthStatusCode.Healthy,
    stars: Math.max(1, 5 - worries.length),
    worries,
    organs: SIGNS_OF_ORGANS.map((signs) => {
      const strain = Math.max(...signs.map(metric => strainOf(metric, tallies[metric])))
      return strain >= 1.7 ? HealthStatusCode.Ill : strain >= 1 ? HealthStatusCode.SubHealthy : HealthStatusCode.Healthy
    }),
  }
}

const withoutGrade = (status: number): Health => ({ status, stars: 0, worries: [], organs: SIGNS_OF_ORGANS.map(() => status) })

/** Nothing for a day that can be graded. */
function reasonForNoGrade(person: Person, { day, from }: ReportDay, heartRates: number) {
  const daysSince = day - firstDayOf(person)
  if (daysSince < 0 || from > Date.now())
    return NOT_ON_RECORD
  if (heartRates < LEAST_HEART_RATES)
    return HealthStatusCode.TooLittleData
  return daysSince < MODELLING_DAYS ? HealthStatusCode.Modelling : undefined
}

export function dayHealthOf(person: Person, days: ReportDay[]): DayHealth[] {
  const lists = Object.fromEntries(gradedMetrics.map(metric => [metric, readingsByDay(person, metric, days)]))
  return days.map((reportDay, index) => {
    const tallies = talliesOf(metric => tallyOf(person, metric, lists[metric][index]))
    const reason = reasonForNoGrade(person, reportDay, tallies.heartRate.count)
    return { ...reportDay, tallies, ...reason === undefined ? healthFrom(tallies) : withoutGrade(reason) }
  })
}

/** From the days that have a grade; without any, the last reason why there is none. */
export function healthOver(days: DayHealth[]): Health {
  const graded = days.filter(({ status }) => status >= HealthStatusCode.Healthy)
  if (!graded.length)
    return withoutGrade(days.filter(({ status }) => status !== NOT_ON_RECORD).at(-1)?.status ?? NOT_ON_RECORD)
  const sumOf = (metric: GradedMetric, part: keyof Tally) => graded.reduce((sum, { tallies }) => sum + tallies[metric][part], 0)
  return healthFrom(talliesOf(metric => ({ count: sumOf(metric, 'count'), abnormal: sumOf(metric, 'abnormal') })))
}
