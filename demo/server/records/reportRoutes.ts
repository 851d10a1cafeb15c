// The report on a person's health records of a week, a month or a year.
import type { Person } from '../data/people'
import type { Metric, Values } from '../data/readings/metrics'
import type { Routes } from '../endpoint'
import type { HealthDataReport, ReportCounts } from '@/domain/reports/packageReport'
import { reportMetrics } from '@/domain/reports/reportMetrics'
import { profileOf } from '../data/people'
import { personShown } from '../family/family'
import { bmiOf } from '../scale/bodyComposition'
import { countBands } from '../vitals/bandCounts'
import { mean, spanOfPeriod } from '../vitals/monitorPeriods'
import { recordsOf } from './records'
import { metricAsked } from './routes'

/** How the fields of a metric's figures end, and what they are taken from. Most metrics have one figure and no ending. */
const figures: { [M in Metric]?: Record<string, (value: Values[M]) => number> } = {
  bloodPressure: { High: ({ systolic }) => systolic, Low: ({ diastolic }) => diastolic },
  bloodFat: { Tc: ({ tc }) => tc, Tg: ({ tg }) => tg, Hdl: ({ hdl }) => hdl, Ldl: ({ ldl }) => ldl },
}

const DECIMALS: Partial<Record<Metric, number>> = { glucose: 1, temperature: 1, weight: 1, bloodFat: 2 }
const average = (values: number[], decimals = 0) => Number(mean(values).toFixed(decimals))

function groupOf<M extends Metric>(person: Person, metric: M, span: [from: number, to: number]) {
  const records = recordsOf(person, metric, ...span)
  if (!records.length)
    return null
  const partsOfValue: Record<string, (value: Values[M]) => number> = figures[metric] ?? { '': Number }
  const bounds = Object.entries(partsOfValue).map(([ending, of]) => {
    const values = records.map(({ value }) => of(value))
    return { [`avg${ending}`]: average(values, DECIMALS[metric]), [`min${ending}`]: Math.min(...values), [`max${ending}`]: Math.max(...values) }
  })
  return Object.assign({}, ...bounds, countBands(person, metric, records))
}

function weightOf(person: Person, span: [from: number, to: number]) {
  const records = recordsOf(person, 'weight', ...span)
  const height = person.height
  return records.length ? { avgWeight: average(records.map(({ value }) => value), 1), avgBmi: height && average(records.map(({ value }) => bmiOf(value, height)), 1) } : null
}

export const recordReport: Routes = {
  'POST customer/healthData/report': ({ user, params: { id, type, date, endDate } }): HealthDataReport => {
    const person = personShown(user, id)
    const span = spanOfPeriod({ type: Number(type), date, endDate })
    const percentage: ReportCounts = Object.fromEntries(reportMetrics.map(({ group, recordType }) => [group, groupOf(person, metricAsked(recordType), span)]))
    return { user: profileOf(person), percentage: { ...percentage, weight: weightOf(person, span) } }
  },
}
