// The tables that compare two periods of a watch's readings: values, and how often they were normal.
import type { BloodFatCompareStats, CompareStats, Prefixed, SleepCompareAnswer, SleepCompareStats, Suffixed } from './compareAnswers'
import type { ComparePeriods } from './comparePeriods'
import type { CompareResult, CompareRow } from './compareTable'
import { BloodFatIndex, PeriodType } from '@/domain/vitals/metricCodes'
import { hasValue } from '@/utils/numbers'
import { comparedFats } from './bloodFats'
import { changeBetween, emptyTableOf, NO_CHANGE_KNOWN } from './compareTable'

/** None for a period without readings. */
type Side = number | null | undefined

/**
 * Without `figure` a value is shown as it came. Without `difference` the wording of the change is
 * left to `changeBetween`.
 */
interface Format {
  figure?: (value: number) => number | string
  difference?: (difference: number) => string
}

const TIMES = '次'

const oneDecimal = (value: number) => value.toFixed(1)

/** Only a zero has the unit. */
export const formatMinutesAsHours = (minutes?: number | null) => minutes ? oneDecimal(Math.abs(minutes) / 60) : '0h'

/**
 * Written as a type guard so that `rowOf` can treat a side as a number after the check.
 */
const isKnown = (side: Side): side is number => hasValue(side)

function rowOf(title: string, unit: string, [chosen, compared]: Side[], { figure = value => value, difference }: Format = {}): CompareRow {
  const shown = (side: Side) => isKnown(side) ? figure(Number(side)) : '-'
  // A change needs both sides. If one is unknown, the other is still shown, but no difference is
  // worked out from it.
  const change = isKnown(chosen) && isKnown(compared) ? changeBetween(Number(chosen), Number(compared), difference) : NO_CHANGE_KNOWN
  return { title, unit, value: shown(chosen), valueCompare: shown(compared), ...change }
}

function tableOf(periods: ComparePeriods, valueList: CompareRow[], frequencyList: CompareRow[]): CompareResult {
  // The spread comes first so that the filled lists replace the empty ones. Each list takes its
  // unit from its first row, so rows of different units must not share a list; an empty list has
  // the unit ''.
  return { ...emptyTableOf(periods), valueList, valueUnit: valueList[0]?.unit ?? '', frequencyList, frequencyUnit: frequencyList[0]?.unit ?? '' }
}

/** The field of the chosen period, and that of the compared one. */
type Pair = [keyof CompareStats, keyof CompareStats]

/**
 * Gives `avg` and `compareAvg` for 'avg'. The cast is needed because the compiler sees the built
 * name as a plain string, so it will not notice a field that does not exist. The charts use these
 * pairs for their bounds too.
 */
export const prefixed = (field: Prefixed): Pair => [field, `compare${field[0].toUpperCase()}${field.slice(1)}` as keyof CompareStats]
/**
 * The other naming in the same statistics: 'tachycardia' is paired with `tachycardiaCompare`.
 */
const suffixed = (field: Suffixed): Pair => [field, `${field}Compare`]

interface SignRows {
  unit: string
  /** By name: the fields of the average, the highest and the lowest value. */
  values: Record<string, [Prefixed, Prefixed, Prefixed]>
  /**
   * By row title: the counts that follow the total and the normal one.
   */
  abnormal: Record<string, Pair>
  /**
   * Kept apart from `extremes` because an average may need other rounding, as for temperature.
   */
  average?: Format
  extremes?: Format
}

/**
 * The order is average, highest, lowest. `buildReportCompareData` takes them by position, so a
 * swap would put figures under the wrong titles.
 */
const PLAIN_FIELDS: [Prefixed, Prefixed, Prefixed] = ['avg', 'max', 'min']
const IN_TENTHS: Format = { difference: oneDecimal }

export type SignKey = 'hr' | 'so' | 'resp' | 'temp' | 'dbp' | 'sugar' | 'uric'

/**
 * The keys of `values` and `abnormal` become row titles, and their order is the order of the rows.
 * Temperature's abnormal count is written out as a pair because its compared field has the prefix,
 * while the other signs use the suffix.
 */
const signRows: Record<SignKey, SignRows> = {
  hr: { unit: '次/分', values: { 心率: PLAIN_FIELDS }, abnormal: { 心动过速: suffixed('tachycardia'), 心动过缓: suffixed('bradycardia') } },
  so: { unit: '%', values: { 血氧: PLAIN_FIELDS }, abnormal: { 供氧不足: suffixed('deficiency'), 低血氧: suffixed('hyoxemia') } },
  resp: { unit: '次/分', values: { 呼吸率: PLAIN_FIELDS }, abnormal: { 呼吸过速: suffixed('tachypnea'), 呼吸过缓: suffixed('oligopnea') } },
  temp: { unit: '℃', values: { 体温: PLAIN_FIELDS }, abnormal: { 高温: ['high', 'compareHigh'] }, average: IN_TENTHS, extremes: { ...IN_TENTHS, figure: oneDecimal } },
  dbp: { unit: 'mmHg', values: { 收缩压: ['highAvg', 'highMax', 'highMin'], 舒张压: ['lowAvg', 'lowMax', 'lowMin'] }, abnormal: { 高血压: suffixed('high'), 低血压: suffixed('low') } },
  sugar: { unit: 'mmol/L', values: { 血糖: ['sugarAvg', 'sugarMax', 'sugarMin'] }, abnormal: { 高血糖: suffixed('high'), 低血糖: suffixed('low') }, average: IN_TENTHS, extremes: IN_TENTHS },
  uric: { unit: 'μmol/L', values: { 尿酸: ['avgData', 'maxData', 'minData'] }, abnormal: { 高尿酸: suffixed('high') } },
}

export function buildReportCompareData(key: SignKey, stats: CompareStats, periods: ComparePeriods) {
  const { unit, values, abnormal, average, extremes } = signRows[key]
  // A count that is 0, missing or not a number makes that period's side undefined, so a 0 sent for
  // an empty period is not taken for a reading. Each side is judged by its own count.
  const sides = ([chosen, compared]: Pair) => [Number(stats.count) ? stats[chosen] : undefined, Number(stats.compareCount) ? stats[compared] : undefined]
  const countRows = (pairs: Record<string, Pair>) => Object.entries(pairs).map(([title, pair]) => rowOf(title, TIMES, sides(pair)))

  // A day of uric acid has no values.
  if (key === 'uric' && periods.type === PeriodType.Day)
    return tableOf(periods, [], countRows({ 累计次数: prefixed('count'), ...abnormal }))

  // Each name gives three rows. Blood pressure has two names and so six rows, the systolic ones
  // first.
  const valueRows = Object.entries(values).flatMap(([name, [avg, max, min]]) => [
    rowOf(`平均${name}`, unit, sides(prefixed(avg)), average),
    rowOf(`最高${name}`, unit, sides(prefixed(max)), extremes),
    rowOf(`最低${name}`, unit, sides(prefixed(min)), extremes),
  ])
  return tableOf(periods, valueRows, countRows({ 累计次数: prefixed('count'), 正常次数: prefixed('normal'), ...abnormal }))
}

/**
 * Figures and differences are both in minutes, so one formatter serves both: a difference of 60
 * reads 1.0.
 */
const IN_HOURS: Format = { figure: formatMinutesAsHours, difference: formatMinutesAsHours }

/** The time awake does not count. */
export const minutesSlept = (night: SleepCompareStats['model']) => Number(night?.deepSleepTotal ?? 0) + Number(night?.lightSleepTotal ?? 0)

/**
 * A day is worked out from the single night's `model`, and longer periods from statistics already
 * made. The two branches therefore decide differently whether a side is known: by minutes slept,
 * or by the count of days.
 */
export function buildSleepCompareData({ sleepMap, sleepCompareMap }: SleepCompareAnswer, periods: ComparePeriods): CompareResult {
  const hours = (title: string, sides: Side[]) => rowOf(title, 'h', sides, IN_HOURS)

  if (periods.type === PeriodType.Day) {
    // A night with neither deep nor light sleep counts as not recorded, even if it has times
    // awake. A missing night comes to 0 minutes and ends the same way.
    const nights = [sleepMap?.model, sleepCompareMap?.model].map(night => minutesSlept(night) > 0 ? night : undefined)
    // An unrecorded night stays undefined and gets a dash. Within a recorded night a missing field
    // becomes 0, which is shown as a figure.
    const sides = (field: keyof NonNullable<SleepCompareStats['model']>) => nights.map(night => night && (night[field] || 0))
    return tableOf(
      periods,
      [hours('总时长', nights.map(night => night && minutesSlept(night))), hours('深睡时长', sides('deepSleepTotal')), hours('浅睡时长', sides('lightSleepTotal'))],
      [rowOf('清醒次数', TIMES, sides('soberSleepCount'))],
    )
  }

  // The assertion holds because a count other than 0 can only come from statistics that exist.
  const sides = (field: Exclude<keyof SleepCompareStats, 'model' | 'value' | 'list'>) => [sleepMap, sleepCompareMap].map(stats => Number(stats?.count) ? stats![field] : undefined)
  const table = tableOf(
    periods,
    [hours('平均时长', sides('avg')), hours('最长时长', sides('max')), hours('最短时长', sides('min')), hours('平均深睡', sides('deepAvg')), hours('平均浅睡', sides('lightAvg'))],
    [rowOf('睡眠不足', TIMES, sides('sleepLackCount')), rowOf('睡眠过多', TIMES, sides('sleepMuchCount'))],
  )
  // The total is added here because `tableOf` fills only the value and frequency lists. Its row
  // has no unit, as the table carries it.
  return { ...table, totalList: [rowOf('累计天数', '', sides('count'))], totalUnit: '天' }
}

export function buildBloodFatCompareData(chosen: BloodFatCompareStats, compared: BloodFatCompareStats, periods: ComparePeriods, index: BloodFatIndex) {
  const { key, suffix, name } = comparedFats[index]
  // The two periods come as separate objects with the same field names, so no pairs are needed. An
  // empty period is again told by its count.
  const sides = (field: keyof BloodFatCompareStats) => [chosen, compared].map(stats => Number(stats.count) ? stats[field] : undefined)
  const countRow = (title: string, field: keyof BloodFatCompareStats) => rowOf(title, TIMES, sides(field))

  /** A value shows whenever it is above 0; only its change goes by the counts of readings. */
  function valueRow(title: string, statistic: 'avg' | 'max' | 'min'): CompareRow {
    // 'avg' and the suffix 'Hdl' give `avgHdl`. `as const` keeps the exact names in the type, so
    // the compiler can check the field.
    const field = `${statistic}${suffix}` as const
    const [value, valueCompare] = [chosen, compared].map(stats => Number(stats[field]) > 0 ? stats[field]! : '-')
    // The shown values must follow the spread to replace those of `rowOf`, which go by the count.
    // A period with a count of 0 but an average of 5.1 shows 5.1, with no change known.
    return { ...rowOf(`${title}${name}`, 'mmol/L', sides(field), { difference: difference => difference.toFixed(2) }), value, valueCompare }
  }

  // For `Hdl` the abnormal count is titled as too low, for the other fats as too high.
  const grades = [countRow('正常次数', `${key}Normal`), countRow(index === BloodFatIndex.Hdl ? '偏低次数' : '偏高次数', `${key}Abnormal`)]
  // A day leaves out the extremes and the total count, so its table has one value row and two
  // counts.
  return periods.type === PeriodType.Day
    ? tableOf(periods, [valueRow('平均', 'avg')], grades)
    : tableOf(periods, [valueRow('平均', 'avg'), valueRow('最高', 'max'), valueRow('最低', 'min')], [countRow('累计次数', 'count'), ...grades])
}
