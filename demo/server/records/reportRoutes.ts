// The report on a person's health records of a week, a month or a year.
import type { Quantity } from '../compare/figures'
import type { Person } from '../data/people'
import type { Reading } from '../data/readings'
import type { Routes } from '../endpoint'
import type { GradedMetric } from '../reports/dayHealth'
import type { HealthDataReport } from '@/domain/reports/packageReport'
import type { ReportMetric } from '@/domain/reports/reportMetrics'
import { reportMetrics } from '@/domain/reports/reportMetrics'
import { quantities, statisticsOf } from '../compare/figures'
import { profileOf } from '../data/people'
import { personShown } from '../family/family'
import { bmiOf } from '../scale/bodyComposition'
import { countBands } from '../vitals/bandCounts'
import { spanOfPeriod } from '../vitals/monitorPeriods'
import { recordsOf } from './records'
import { metricAsked } from './routes'

type Span = [from: number, to: number]

const { systolic, diastolic, tc, tg, hdl, ldl } = quantities
/** How the names of a metric's figures end. Most metrics have one figure, and no ending. */
const figures = { ...quantities, bloodPressure: { High: systolic, Low: diastolic }, bloodFat: { Tc: tc, Tg: tg, Hdl: hdl, Ldl: ldl } }

/**
 * Gives one metric's statistics and band counts over the span, in a flat object, or null if
 * nothing was recorded. That early return is also why statisticsOf can be taken to have a result
 * further down.
 */
function groupOf(person: Person, kind: ReportMetric, span: Span) {
  const metric = metricAsked(kind.recordType) as GradedMetric
  const records: Reading<GradedMetric>[] = recordsOf(person, metric, ...span)
  if (!records.length)
    return null
  const ofMetric = figures[metric]
  // A quantity has a name of its own, while a group of them has only endings as keys. Wrapping the
  // single one under an empty ending lets both take the same path: for blood pressure max becomes
  // maxHigh and maxLow, for heart rate it stays max.
  const byEnding = ('name' in ofMetric ? { '': ofMetric } : ofMetric) as Record<string, Quantity<GradedMetric>>
  const statistics = Object.entries(byEnding).flatMap(([ending, quantity]) => Object.entries(statisticsOf(records, quantity)!).map(([name, value]) => [name + ending, value]))
  return { ...Object.fromEntries(statistics), ...countBands(person, metric, records) }
}

function weightOf(person: Person, span: Span) {
  // The span may hold no weight, in which case there is no average and the whole entry is null.
  const weight = statisticsOf(recordsOf(person, 'weight', ...span), quantities.weight)?.avg
  // The BMI comes from the average weight and the height in the profile now, not the height stored
  // with each record. Without a height avgBmi is just that empty value.
  return weight ? { avgWeight: weight, avgBmi: person.height && bmiOf(weight, person.height) } : null
}

export const recordReport: Routes = {
  'POST customer/healthData/report': ({ user, params: { id, type, date, endDate } }): HealthDataReport => {
    const person = personShown(user, id)
    const span = spanOfPeriod({ type: Number(type), date, endDate })
    // Each metric stands under its group name from reportMetrics. Weight is added last, so it
    // would replace a group of the same name.
    return {
      user: profileOf(person),
      percentage: { ...Object.fromEntries(reportMetrics.map(kind => [kind.group, groupOf(person, kind, span)])), weight: weightOf(person, span) },
    }
  },
}
