// The cards of the two kinds that a home meter measures. They begin with the latest reading and count a period's grades.
import type { HealthDataRecord } from '@/domain/records/records'
import type { HealthDataPeriod, TrendPeriod, TrendQuery } from '@/domain/records/trendAnswers'
import type { AbnormalAnswer } from '@/domain/vitals/abnormalAnswer'
import type { ExceptionPoint } from '@/domain/vitals/abnormalReadings'
import type { ChartSeriesData } from '@/domain/vitals/chartSeries'
import { ApiModel } from '@/api/model'
import { MeterKind } from '@/domain/devices/meters'
import { ownBloodPressureGrade, regradedBloodPressures } from '@/domain/records/readingLevels'
import { bloodPressureChartOf, glucoseChartOf } from '@/domain/records/trends'
import { PeriodType, RecordType, VitalSignType } from '@/domain/vitals/metricCodes'
import { dedupeAbnormalPoints, toBpAbnormalPoint } from '@/domain/vitals/valueStatus'

export type MeterCardKind = RecordType.BloodPressure | RecordType.Glucose
export type Side = 'high' | 'low'

interface MeterCardView {
  sign: VitalSignType
  meter: MeterKind
  latestOf: (record: HealthDataRecord) => { value: string, grade: string }
  askTrend: (query: TrendQuery) => Promise<{ data: HealthDataPeriod | null }>
  chartOf: (trend: HealthDataPeriod, period: TrendPeriod) => ChartSeriesData | undefined
  abnormalOf: (side: Side, abnormal: AbnormalAnswer, trend: HealthDataPeriod) => { count: number, list: ExceptionPoint[] }
  grading: { picture: string, unitText?: string }
}

const bloodPressure: MeterCardView = {
  sign: VitalSignType.BloodPressure,
  meter: MeterKind.BloodPressureMeter,
  latestOf: record => ({ value: record.dataValue.replace(/,/g, '/'), grade: ownBloodPressureGrade(record)?.text ?? record.statusName ?? '' }),
  askTrend: query => query.type === PeriodType.Day ? ApiModel.main.findHealthDataDate(query) : ApiModel.main.findHealthDataDateV2(query),
  chartOf: bloodPressureChartOf,
  abnormalOf(side, abnormal) {
    const lists = regradedBloodPressures(abnormal)
    const entries = (side === 'low' ? ['hypotension'] : ['one', 'two', 'three']).flatMap(key => lists[key] ?? [])
    const points = entries.map(({ high, low, time }) => toBpAbnormalPoint({ high: Number(high), low: Number(low), time }))
    const list = dedupeAbnormalPoints(points).sort((a, b) => a.time - b.time)
    return { count: list.length, list }
  },
  grading: { picture: '/WeChat/images/bg_dbp_level.png', unitText: '单位: mmHg' },
}

const glucose: MeterCardView = {
  sign: VitalSignType.Glucose,
  meter: MeterKind.Glucometer,
  latestOf: ({ dataValue, statusName }) => ({ value: dataValue, grade: statusName ?? '' }),
  askTrend: query => ApiModel.main.findHealthDataDate(query),
  chartOf: glucoseChartOf,
  abnormalOf(side, abnormal, { total }) {
    const list = (abnormal[side] ?? []).map(({ data, time }) => ({ values: String(data), time }))
    return { count: total?.[side] ?? list.length, list }
  },
  grading: { picture: '/WeChat/images/bg_sugar_grading.png' },
}

export const meterCards = { [RecordType.BloodPressure]: bloodPressure, [RecordType.Glucose]: glucose }

export const isMeterCard = (type: number): type is MeterCardKind => type in meterCards
