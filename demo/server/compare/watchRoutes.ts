// The monitor's comparisons: the same readings as its reports, graded alike.
import type { Person } from '../data/people'
import type { Metric, Reading } from '../data/readings'
import type { Call, Routes } from '../endpoint'
import type { Quantity } from './figures'
import type { BloodFatCompareAnswer, CompareAnswer } from '@/domain/compare/compareAnswers'
import { comparedFats } from '@/domain/compare/bloodFats'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { personShown } from '../family/family'
import { sortAbnormal } from '../vitals/abnormal'
import { chartEntries, conclusionOf, quantities, readingsOfBoth, statisticsOf } from './figures'

/**
 * Describes how one metric's answer is named, so that a single handler can serve several metrics.
 */
interface Sign<M extends Metric> {
  /** By the field of a chart's entry. */
  fields: Record<string, Quantity<M>>
  /** What "avg", "max" and "min" of a field are called. */
  statisticName?: (statistic: string, field: string) => string
  /** Each count of the answer, with the lists of abnormal readings that make it up. */
  abnormal: Record<string, string[]>
}

const capital = (word: string) => word[0].toUpperCase() + word.slice(1)
/**
 * Names each count after the one list it comes from: `high` becomes a count `high` of the list
 * `high`.
 */
const each = (...lists: string[]) => Object.fromEntries(lists.map(list => [list, [list]]))

function abnormalCounts<M extends Metric>(person: Person, metric: M, readings: Reading<M>[], wanted: Sign<M>['abnormal']) {
  const lists: Record<string, unknown[] | null | undefined> = sortAbnormal(person, metric, readings)
  // Several lists may add up to one count: blood pressure lists of 2, 1 and 0 readings make `high`
  // 3. A list that is null or absent counts as none.
  return Object.entries(wanted).map(([name, keys]) => [name, keys.flatMap(key => lists[key] ?? []).length] as const)
}

/**
 * With 12 measurements and 10 normal ones, the text names 2 outside the range. The wording for 0
 * is never seen, as conclusionOf answers an empty period before using it.
 */
const shareText = (normal: number, count: number) => normal === count ? `${count}次测量全部正常。` : `${count}次测量中有${count - normal}次不在正常范围，请继续关注，如有不适请及时就医。`

/**
 * Returns the handler for one metric. Both periods go through the same steps, and only then are
 * the compared names changed so that the two sets fit in one object.
 */
function comparison<M extends Metric>(metric: M, { fields, statisticName = statistic => statistic, abnormal }: Sign<M>) {
  return ({ user, params }: Call<Person>): CompareAnswer => {
    const person = personShown(user, params.id)
    const periods = readingsOfBoth(person, metric, params)
    const [chosen, compared] = periods.map((readings) => {
      const counts = abnormalCounts(person, metric, readings, abnormal)
      // An empty period adds no statistics, so its answer holds only the counts.
      const statistics = Object.entries(fields).flatMap(([field, quantity]) =>
        Object.entries(statisticsOf(readings, quantity) ?? {}).map(([statistic, value]) => [statisticName(statistic, field), value]))
      // What is left after taking away the abnormal counts is normal. This holds only while a
      // reading is in at most one of the wanted lists, as it would otherwise be subtracted twice.
      return { count: readings.length, normal: counts.reduce((rest, [, count]) => rest - count, readings.length), ...Object.fromEntries([...counts, ...statistics]) }
    })
    // Abnormal counts take the word at the end, other names at the front: `tachycardia` becomes
    // tachycardiaCompare and `avg` becomes compareAvg. Temperature puts it in front for its count
    // too, giving compareHigh.
    const comparedName = (name: string) => name in abnormal && metric !== 'temperature' ? `${name}Compare` : `compare${capital(name)}`
    const [model, modelCompare] = periods.map(readings => chartEntries(readings, params.type, fields))
    return {
      value: { ...chosen, ...Object.fromEntries(Object.entries(compared).map(([name, value]) => [comparedName(name), value])) },
      model,
      modelCompare,
      comprehensiveContent: conclusionOf(periods, Object.values(fields), shareText(chosen.normal, chosen.count)),
    }
  }
}

/**
 * Blood fat has a handler of its own because each fat is graded separately: a reading may be
 * normal in one and abnormal in another. The periods stay in two objects, so no names need
 * changing.
 */
function bloodFatComparison({ user, params }: Call<Person>): BloodFatCompareAnswer {
  const person = personShown(user, params.id)
  const periods = readingsOfBoth(person, 'bloodFat', params)
  const [value, valueCompare] = periods.map((readings) => {
    // The list of a fat is found under its key with List added, so `tc` counts the readings in
    // tcList.
    const counts = abnormalCounts(person, 'bloodFat', readings, Object.fromEntries(comparedFats.map(({ key }) => [key, [`${key}List`]])))
    return Object.fromEntries([
      ['count', readings.length],
      ...counts.flatMap(([key, count]) => [[`${key}Normal`, readings.length - count], [`${key}Abnormal`, count]]),
      ...comparedFats.flatMap(({ key, suffix }) => Object.entries(statisticsOf(readings, quantities[key]) ?? {}).map(([statistic, figure]) => [statistic + suffix, figure])),
    ])
  })
  const fields = Object.fromEntries(comparedFats.map(({ key }) => [key, quantities[key]]))
  const [model, modelCompare] = periods.map(readings => chartEntries(readings, params.type, fields))
  // Each fat gets a conclusion with its own share of normal readings. The overall conclusion joins
  // the figures of all the fats and leaves that share out.
  const contents = comparedFats.map(({ key }) => [`${key}Content`, conclusionOf(periods, [quantities[key]], shareText(value[`${key}Normal`], value.count))])
  return { value, valueCompare, model, modelCompare, ...Object.fromEntries(contents), comprehensiveContent: conclusionOf(periods, Object.values(fields)) }
}

/**
 * The names here are those of the answers, while the abnormal lists must match the keys that
 * sortAbnormal returns. A misspelt list would silently count 0.
 */
export const watchComparisons: Routes = {
  'POST customer/watchHr/findComparData': comparison('heartRate', { fields: { value: quantities.heartRate }, abnormal: each('tachycardia', 'bradycardia') }),
  'POST customer/watchSo/findComparData': comparison('bloodOxygen', { fields: { value: quantities.bloodOxygen }, abnormal: each('deficiency', 'hyoxemia') }),
  'POST customer/watchResp/findComparData': comparison('respiration', { fields: { value: quantities.respiration }, abnormal: each('tachypnea', 'oligopnea') }),
  'POST customer/watchTemp/findComparData': comparison('temperature', { fields: { value: quantities.temperature }, abnormal: { high: ['low', 'center', 'tall', 'superelevation'] } }),
  'POST customer/watchDbp/findComparData': comparison('bloodPressure', {
    fields: { highDbp: quantities.systolic, lowDbp: quantities.diastolic },
    // Two figures share the answer, so the field takes part in the name: `avg` of highDbp becomes
    // highAvg, and `max` of lowDbp becomes lowMax.
    statisticName: (statistic, field) => field.replace('Dbp', capital(statistic)),
    abnormal: { high: ['one', 'two', 'three'], low: ['hypotension'] },
  }),
  'POST customer/bloodsugar/findComparData': comparison('glucose', {
    fields: { value: quantities.glucose },
    statisticName: statistic => `sugar${capital(statistic)}`,
    abnormal: each('high', 'low'),
  }),
  // A day's chart reads `uaValue`, the others `value`.
  'POST customer/uricAcid/findComparData': call => comparison('uricAcid', {
    fields: { [call.params.type === PeriodType.Day ? 'uaValue' : 'value']: quantities.uricAcid },
    // The average is thus called avgData, and compareAvgData for the compared period. This handler
    // is built anew at each call, because its chart field depends on the period type asked for.
    statisticName: statistic => `${statistic}Data`,
    abnormal: each('high'),
  })(call),
  'POST customer/bloodfat/findComparData': bloodFatComparison,
}
