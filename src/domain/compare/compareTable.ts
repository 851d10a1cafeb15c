// The table that sets two periods against each other, and its rows for the averages of records.
import type { ComparePeriods } from './comparePeriods'
import { toHundredths } from '@/domain/vitals/chartSeries'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { imgUrl } from '@/utils/envConfig'
import { captionOf } from './comparePeriods'

type Statistic = `${'avg' | 'min' | 'max'}${'' | 'High' | 'Low'}` | `${'avg' | 'max'}${'Tc' | 'Tg' | 'Hdl' | 'Ldl'}`

/** "High" is the systolic pressure, "Low" the diastolic. A period whose average is not above 0 has no data. */
export type PeriodStatistics = Partial<Record<Statistic, number | null>>

export interface CompareRow {
  title: string
  /** "-" for a period without data. */
  value: number | string
  valueCompare: number | string
  /** One of `compareStateIcons`. */
  state: string
  unit: string
  diffValue: string
}

export interface CompareResult {
  titleValue?: string
  titleValueCompare?: string
  date: string
  compareDate: string
  valueList: CompareRow[]
  valueUnit: string
  /** Rows that compare counts. */
  frequencyList: CompareRow[]
  frequencyUnit: string
  /** Of sleep: the days that have any. */
  totalList: CompareRow[]
  totalUnit: string
}

/** By state: equal, up, down, and either period without data. */
export const compareStateIcons = [
  `${imgUrl}/WeChat/images/icon_compare_equality_new.png`,
  `${imgUrl}/WeChat/images/icon_compare_up_new.png`,
  `${imgUrl}/WeChat/images/icon_compare_down_new.png`,
  `${imgUrl}/WeChat/images/icon_compare_gray_equality_new.png`,
]

export const NO_CHANGE_KNOWN = { state: compareStateIcons[3], diffValue: '-' }

/** Without the noise of binary fractions. */
const plainDifference = (difference: number) => String(toHundredths(difference))

/** The state carries the direction, so the difference has no sign. One that is rounded to nothing is none. */
export function changeBetween(chosen: number, compared: number, write = plainDifference) {
  const diffValue = write(Math.abs(chosen - compared))
  return Number.parseFloat(diffValue) === 0
    ? { state: compareStateIcons[0], diffValue: write(0) }
    : { state: compareStateIcons[chosen > compared ? 1 : 2], diffValue }
}

export const BLANK_TABLE: CompareResult = { date: '', compareDate: '', valueList: [], valueUnit: '', frequencyList: [], frequencyUnit: '', totalList: [], totalUnit: '' }

/** A table that names its periods and has no rows yet. */
export function emptyTableOf({ type, date, endDate, compareDate, compareEndDate }: ComparePeriods): CompareResult {
  const isWeek = type === PeriodType.Week
  return {
    ...BLANK_TABLE,
    titleValue: captionOf(type, 'chosen'),
    titleValueCompare: captionOf(type, 'compared'),
    date: isWeek ? `${date} 至 ${endDate}` : date,
    compareDate: isWeek ? `${compareDate} 至 ${compareEndDate}` : compareDate,
  }
}

export type CompareKey = 'hr' | 'so' | 'resp' | 'temp' | 'dbp' | 'sugar' | 'uric' | 'weight' | 'bloodFat'

interface ComparedMetric {
  rows: Record<string, Statistic>
  unit: string
  /** The difference reads 0.30, not 0.3. */
  keepsZeros?: true
}

const metrics: Record<CompareKey, ComparedMetric> = {
  hr: { rows: { 心率值: 'avg' }, unit: '次/分' },
  so: { rows: { 血氧值: 'avg' }, unit: '%' },
  resp: { rows: { 呼吸率值: 'avg' }, unit: '次/分' },
  temp: { rows: { 体温值: 'avg' }, unit: '°C', keepsZeros: true },
  dbp: { rows: { 收缩压: 'avgHigh', 舒张压: 'avgLow' }, unit: 'mmHg' },
  sugar: { rows: { 血糖值: 'avg' }, unit: 'mmol/L', keepsZeros: true },
  uric: { rows: { 尿酸值: 'avg' }, unit: 'μmol/L' },
  weight: { rows: { 体重值: 'avg' }, unit: 'kg' },
  bloodFat: { rows: { 总胆固醇: 'avgTc', 甘油三酯: 'avgTg', 高密度脂蛋白: 'avgHdl', 低密度脂蛋白: 'avgLdl' }, unit: 'mmol/L', keepsZeros: true },
}

function rowOf(title: string, chosen: number, compared: number, { unit, keepsZeros }: ComparedMetric): CompareRow {
  const change = chosen > 0 && compared > 0 ? changeBetween(chosen, compared, keepsZeros && (difference => difference.toFixed(2))) : NO_CHANGE_KNOWN
  return { title, unit, value: chosen > 0 ? chosen : '-', valueCompare: compared > 0 ? compared : '-', ...change }
}

/** Of a week, `date` and `compareDate` are the first days; only weeks need the last two. */
export function buildCompareData(key: CompareKey, chosen: PeriodStatistics, timeType: PeriodType, date: string, compareDate: string, compared: PeriodStatistics, endDate = '', compareEndDate = ''): CompareResult {
  const metric = metrics[key] ?? { rows: {}, unit: '' }
  return {
    ...emptyTableOf({ type: timeType, date, endDate, compareDate, compareEndDate }),
    valueList: Object.entries(metric.rows).map(([title, field]) => rowOf(title, Number(chosen[field]), Number(compared[field]), metric)),
    valueUnit: metric.unit,
  }
}
