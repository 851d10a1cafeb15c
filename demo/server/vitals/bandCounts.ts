// How many of a person's readings lie in each band of a report, sorted as the page of abnormal readings lists them.
import type { Person } from '../data/people'
import type { Metric, Values } from '../data/readings/metrics'
import { reportMetrics } from '@/domain/reports/reportMetrics'
import { metricOfKind } from '../records/records'
import { sortAbnormal } from './abnormal'

/** Where a list of abnormal readings has another name than its band. */
const LISTS: Record<string, string> = { centre: 'center', ultrahyperpyexia: 'superelevation', first: 'one', bloodsugarHigh: 'high', bloodsugarLow: 'low' }

/** Every metric but weight, steps and the like has one. */
export const reportMetricOf = (metric: Metric) => reportMetrics.find(({ recordType }) => metricOfKind[recordType as keyof typeof metricOfKind] === metric)!

/** The fields of the metric's group in a report: `count`, and one for each band. */
export function countBands<M extends Metric>(person: Person, metric: M, readings: { time: number, value: Values[M] }[]) {
  const { bands: [normal, ...others] } = reportMetricOf(metric)
  const lists = sortAbnormal(person, metric, readings)
  const listed = Object.values(lists).flatMap(list => list!.map(({ time }) => time))
  // One blood test may be listed under several fats.
  const abnormal = metric === 'bloodFat' ? new Set(listed).size : listed.length
  return {
    count: readings.length,
    [normal.field]: readings.length - abnormal,
    ...Object.fromEntries(others.map(({ field }) => [field, field === 'abnormal' ? abnormal : lists[LISTS[field] ?? field]!.length])),
  }
}
