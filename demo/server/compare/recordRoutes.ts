/*
 * Compares the records of one metric over two periods. The metric is taken from the data type
 * asked for and decides the figures, and these name the fields of both statistics and charts. The
 * readings are filtered once, so statistics, charts and conclusion rest on the same records.
 */
import type { Metric, Reading } from '../data/readings'
import type { Routes } from '../endpoint'
import type { Quantity } from './figures'
import type { RecordComparison } from '@/domain/compare/recordComparison'
import { personShown } from '../family/family'
import { metricAsked } from '../records/routes'
import { chartEntries, conclusionOf, quantities, readingsOfBoth, statisticsOf } from './figures'

/** Each figure of a kind: its field in a chart's entry, and what follows "avg", "min" and "max" in the statistics. */
function figuresOf(metric: ReturnType<typeof metricAsked>) {
  const { systolic, diastolic, tc, tg, hdl, ldl } = quantities
  switch (metric) {
    case 'bloodPressure': return [['high', 'High', systolic], ['low', 'Low', diastolic]]
    case 'bloodFat': return [['avgTc', 'Tc', tc], ['avgTg', 'Tg', tg], ['avgHdl', 'Hdl', hdl], ['avgLdl', 'Ldl', ldl]]
    // Looks the quantity up by the metric's own name, so a further metric needs an entry under
    // that name or a case above.
    default: return [['dataValue', '', quantities[metric]]]
  }
}

export const recordComparison: Routes = {
  'POST customer/healthData/findComparData': ({ user, params }): RecordComparison => {
    const metric = metricAsked(params.dataType)
    const figures = figuresOf(metric) as [field: string, suffix: string, quantity: Quantity][]
    // Readings without a `record` mark are left out before anything is counted or averaged.
    const periods = readingsOfBoth<Metric>(personShown(user, params.id), metric, params).map(readings => readings.filter(reading => reading.record))

    function statistics(readings: Reading<Metric>[]) {
      // The suffix is joined to the statistic's name: a mean systolic pressure of 128 becomes
      // avgHigh. An empty period gives an average of 0 for each figure and no min or max.
      return Object.fromEntries(figures.flatMap(([, suffix, quantity]) =>
        Object.entries(statisticsOf(readings, quantity) ?? { avg: 0 }).map(([name, value]) => [name + suffix, value])))
    }

    const [value, valueCompare] = periods.map(statistics)
    // Here the figures are keyed by their chart field, so blood pressure entries hold `high` and
    // `low` beside the time.
    const [model, modelCompare] = periods.map(readings => chartEntries(readings, params.type, Object.fromEntries(figures.map(([field, , quantity]) => [field, quantity]))))
    return { value, valueCompare, model, modelCompare, comprehensiveContent: conclusionOf(periods, figures.map(figure => figure[2])) }
  },
}
