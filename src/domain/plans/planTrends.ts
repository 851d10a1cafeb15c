import type { UnitType } from '../vitals/chartSeries'
import type { ServicePlan, ServicePlanTrend, ServicePlanTrendPoint } from './servicePlan'
import { formatDateByPattern, toDateText, today } from '@/utils/DateUtils'
import { RecordType } from '../vitals/metricCodes'

/** One chart of a section: what it draws, and where its bounds are. */
interface PlanChart {
  caption: string
  value: keyof Omit<ServicePlanTrendPoint, 'time'>
  bound: '' | 'Bmi' | 'Tc' | 'Tg' | 'Hdl' | 'Ldl'
  unitType: UnitType
}

export interface PlanTrendSection {
  title: string
  recordType: RecordType
  charts: PlanChart[]
}

const lipid = (caption: string, bound: 'Tc' | 'Tg' | 'Hdl' | 'Ldl'): PlanChart => ({ caption, value: `avg${bound}`, bound, unitType: 9 })

/** What was measured while a service plan ran. Blood pressure has a chart of its own. */
export const planTrendSections: PlanTrendSection[] = [
  { title: '血压数据趋势', recordType: RecordType.BloodPressure, charts: [] },
  { title: '血糖数据趋势', recordType: RecordType.Glucose, charts: [{ caption: '', value: 'dataValue', bound: '', unitType: 7 }] },
  { title: '尿酸数据趋势', recordType: RecordType.UricAcid, charts: [{ caption: '', value: 'dataValue', bound: '', unitType: 8 }] },
  {
    title: '血脂数据趋势',
    recordType: RecordType.BloodFat,
    charts: [lipid('总胆固醇', 'Tc'), lipid('甘油三酯', 'Tg'), lipid('高密度脂蛋白', 'Hdl'), lipid('低密度脂蛋白', 'Ldl')],
  },
  {
    title: '体重数据趋势',
    recordType: RecordType.Weight,
    charts: [{ caption: '', value: 'dataValue', bound: '', unitType: 10 }, { caption: 'BMI数据趋势', value: 'bmi', bound: 'Bmi', unitType: 11 }],
  },
]

export const TREND_PERIOD = { DAY: 1, WEEK: 2, MONTH: 3 } as const

/** Only a week of points without a time of day is labelled by days. */
function labelsOf(points: ServicePlanTrendPoint[], hasTime: boolean) {
  return points.map(({ time }) => formatDateByPattern(time * 1000, hasTime ? 'MM-DD\nHH:mm' : 'MM-DD'))
}

export function planSeries({ model, value }: ServicePlanTrend, chart: PlanChart, period: number) {
  const points = model ?? []
  return {
    xData: labelsOf(points, period !== TREND_PERIOD.WEEK),
    seriesData: points.map(point => point[chart.value] ?? Number.NaN),
    seriesCompareData: [],
    min: value?.[`min${chart.bound}`] ?? 0,
    max: value?.[`max${chart.bound}`] ?? 0,
    unitType: chart.unitType,
  }
}

/** The systolic and the diastolic pressures, with room above and below. */
export function planBloodPressures({ model, value }: ServicePlanTrend) {
  const points = model ?? []
  const { minHigh = 0, minLow = 0, maxHigh = 0, maxLow = 0 } = value ?? {}
  return {
    xData: labelsOf(points, true),
    seriesData: points.map(({ high }) => high ?? Number.NaN),
    seriesCompareData: points.map(({ low }) => low ?? Number.NaN),
    min: Math.max(0, Math.min(minHigh, minLow) - 10),
    max: Math.max(maxHigh, maxLow) + 10,
    unitType: 6 as const,
  }
}

/** The day that a plan's data open on: its last one, today while it runs, or the first of one that has yet to begin. */
export function lastDateOf({ startTime, endTime }: Partial<ServicePlan>, now = today.value) {
  const [start, end] = [startTime, endTime].map(time => time ? toDateText(time) : '')
  if (!start || !end || start.includes('Invalid') || end.includes('Invalid'))
    return now
  return now > end ? end : now < start ? start : now
}

const CYCLE_UNITS: Record<number, string> = { 1: '天', 2: '周' }

/** "1周/3次" */
export const cycleText = ({ cycleNum, cycleType, num }: { cycleNum: number, cycleType: number, num: number }) => `${cycleNum}${CYCLE_UNITS[cycleType] ?? '月'}/${num}次`
