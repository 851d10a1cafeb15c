// What meters have sent to the back end, and how it reads.
import type { ChartSeriesData, UnitType } from '@/domain/vitals/chartSeries'
import { RecordType, VitalSignType } from '@/domain/vitals/metricCodes'
import { formatDateTime } from '@/utils/DateUtils'
import { MeterKind } from './meters'

interface Measurement {
  id: number
  /** When it was measured. */
  time?: string | null
  createTime?: string | null
}

export interface DeviceMeasureRecord extends Measurement {
  /** A `Reading` as JSON. */
  info?: string | null
  /** What a meter of several purposes has measured. Here 1 is glucose, unlike in `MeterKind`. */
  typeId?: RecordType
}

/** Its `id` is that of its report. */
export interface BodyFatRecord extends Measurement {
  weight?: number | null
  height?: number | null
  /** Null or 0 when only the weight was taken. */
  pbf?: number | null
}

export type MeasureRecord = DeviceMeasureRecord & BodyFatRecord

export interface MeasureQuery {
  userId?: number
  pageNum: number
  pageSize: number
  /** Four digits and two; empty or null for all months. */
  year?: string | null
  month?: string | null
}

type Reading = Partial<Record<'highDbp' | 'lowDbp' | 'pul' | 'bloodsugar' | 'uricAcid', number | string | null>>

function readingOf({ info }: DeviceMeasureRecord): Reading {
  try {
    return JSON.parse(info ?? '') ?? {}
  }
  catch {
    return {}
  }
}

export const isGlucoseMeter = (kind: MeterKind) => kind === MeterKind.Glucometer || kind === MeterKind.ContinuousGlucoseMonitor

const pressureText = ({ highDbp, lowDbp }: Reading) => highDbp && lowDbp ? `${highDbp}/${lowDbp}` : ''

/** The value is empty when the record can't be read. */
export function measuredValueOf(kind: MeterKind, record: DeviceMeasureRecord, { isRounded = true } = {}) {
  const reading = readingOf(record)
  if (kind === MeterKind.BloodPressureMeter)
    return { typeName: '血压：', values: pressureText(reading), unit: 'mmHg' }
  const sent = isGlucoseMeter(kind) ? String(reading.bloodsugar ?? '') : ''
  const glucose = Number.parseFloat(sent)
  const rounded = Number.isNaN(glucose) ? '' : glucose.toFixed(2)
  return { typeName: '血糖：', values: isRounded ? rounded : sent, unit: 'mmol/L' }
}

function mixedValueOf(record: DeviceMeasureRecord): { name: string, value: string, unit: string, pulse?: string } {
  const reading = readingOf(record)
  switch (Number(record.typeId)) {
    case RecordType.Glucose:
      return { name: '血糖', value: String(reading.bloodsugar ?? ''), unit: 'mmol/L' }
    case RecordType.BloodPressure:
      return { name: '血压', value: pressureText(reading), unit: 'mmHg', pulse: String(reading.pul ?? '') }
    case RecordType.UricAcid:
      return { name: '尿酸', value: String(reading.uricAcid ?? ''), unit: 'μmol/L' }
    default:
      return { name: '血糖：', value: '', unit: 'mmol/L' }
  }
}

/** The history of a meter of several purposes. Only the first row of a month has a heading. */
export function mixedRowsOf(records: DeviceMeasureRecord[]) {
  const months = records.map(({ time }) => formatDateTime(time, 'YYYY年MM月'))
  return records.map((record, index) => ({ ...record, ...mixedValueOf(record), heading: months[index] === months[index - 1] ? '' : months[index] }))
}

type Bound = 'min' | 'max' | `${'min' | 'max'}${'High' | 'Low' | 'Bmi' | 'Pbf'}`
type TrendValue = 'high' | 'low' | 'dataValue' | 'bmi' | 'pbf'

export interface MeasureTrend extends Partial<Record<Bound, number>> {
  /** `time` is in seconds. */
  list?: ({ time: number } & Partial<Record<TrendValue, number | string | null>>)[] | null
}

export interface TrendChart {
  title: string
  /** Missing when there is nothing to draw. */
  series?: ChartSeriesData
}

const PRESSURE_MARGIN = 10
const [KILOGRAMS, NO_UNIT, PERCENT] = [10, 11, VitalSignType.BloodOxygen] as const

export function trendChartsOf(kind: MeterKind, trend: MeasureTrend = {}): TrendChart[] {
  const points = trend.list ?? []
  const xData = points.map(({ time }) => formatDateTime(time, 'MM-DD\nHH:mm'))
  // None of these can be 0: that stands for "not measured", and is a gap.
  const valuesOf = (key: TrendValue) => points.map(point => Number(point[key]) || Number.NaN)

  function chart(title: string, unitType: UnitType, [min = 0, max = 0]: (number | undefined)[], key: TrendValue, compareKey?: TrendValue) {
    const series = { xData, seriesData: valuesOf(key), seriesCompareData: compareKey ? valuesOf(compareKey) : [], min, max, unitType }
    return { title, series: series.seriesData.some(Boolean) ? series : undefined }
  }

  if (kind === MeterKind.BloodPressureMeter) {
    const lowest = Math.min(trend.minHigh ?? 0, trend.minLow ?? 0)
    const highest = Math.max(trend.maxHigh ?? 0, trend.maxLow ?? 0)
    const bounds = [lowest < PRESSURE_MARGIN ? lowest : lowest - PRESSURE_MARGIN, highest + PRESSURE_MARGIN]
    return [chart('血压数据趋势', VitalSignType.BloodPressure, bounds, 'high', 'low')]
  }
  if (kind === MeterKind.Scale) {
    return [
      chart('体重数据趋势', KILOGRAMS, [trend.min, trend.max], 'dataValue'),
      chart('BMI数据趋势', NO_UNIT, [trend.minBmi, trend.maxBmi], 'bmi'),
      chart('体脂率数据趋势', PERCENT, [trend.minPbf, trend.maxPbf], 'pbf'),
    ]
  }
  return [chart('血糖数据趋势', VitalSignType.Glucose, [trend.min, trend.max], 'dataValue')]
}

/** What the circles of the data card show. Without a record they are dated now. */
export function latestOf(kind: MeterKind, record?: MeasureRecord) {
  const moment = record ? record.time : new Date()
  const { pbf, weight } = record ?? {}
  const figures = kind === MeterKind.Scale
    ? [{ value: Number(pbf) > 0 ? String(pbf) : '--', caption: '体脂(%)' }, { value: Number(weight) > 0 ? Number(weight).toFixed(2) : '--', caption: '体重(kg)' }]
    : [{ value: (record && measuredValueOf(kind, record).values) || '--', caption: '' }]
  return { figures, date: formatDateTime(moment) || '--', time: formatDateTime(moment, 'HH:mm') || '--' }
}
