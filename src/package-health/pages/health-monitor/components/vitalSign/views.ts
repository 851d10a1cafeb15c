// All that the seven views of a vital sign differ in.
import type { Latest } from './latest'
import type { PeriodReading } from '@/domain/vitals/abnormalReadings'
import type { PeriodReport, PeriodReportParams, StatisticKey } from '@/domain/vitals/monitorReports'
import type { Figure, Norms, VitalSignStatus } from '@/domain/vitals/vitalSigns'
import { ApiModel } from '@/api/model'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { HOURLY } from '@/domain/vitals/monitorSlots'
import * as grades from '@/domain/vitals/vitalSigns'
import { latestBloodPressure, latestEstimate, latestGlucose, latestReading } from './latest'

type Field = Exclude<keyof PeriodReading, 'time'>

export interface VitalSignViewRow {
  dataType: VitalSignType
  /** As in "当前心率", "心率情况" and "平均心率". */
  name: string
  loadLatest: (id: number | string) => Promise<Latest>
  loadReport: (params: PeriodReportParams) => Promise<{ data: PeriodReport | null }>
  /** Where a report's readings carry the value, and the second value of a pair. */
  fields: [Field, Field?]
  grade: (value: Figure, secondValue: Figure, norms: Norms) => VitalSignStatus
  gradeText: (status: VitalSignStatus) => string
  /** 0 unless given. */
  normalGrade?: VitalSignStatus
  /** The labels of the abnormal counts. */
  hightList: string
  lowList?: string
  /** The keys of the average, the highest and the lowest value; two each for a pair. */
  statistics?: StatisticKey[][]
  scopeDesc?: (sex: Figure) => string
  dayInterval?: number
  /** The picture of the grading table, below `imgUrl`. */
  grading?: { picture: string, title?: string }
}

const { health } = ApiModel
const PLAIN_STATISTICS: StatisticKey[][] = [['avg'], ['max'], ['min']]

const TempData: VitalSignViewRow = {
  dataType: VitalSignType.Temperature,
  name: '体温',
  loadLatest: async id => latestReading((await health.GetTempLastData({ id })).data, 'esTemp'),
  loadReport: health.GetTempReportData,
  fields: ['temp'],
  grade: grades.getTemperatureStatus,
  gradeText: grades.getTemperatureStatusText,
  hightList: '高温',
  statistics: PLAIN_STATISTICS,
  scopeDesc: () => `正常体温: ${grades.rangeText(grades.temperatureRange)}℃`,
}

const HrData: VitalSignViewRow = {
  dataType: VitalSignType.HeartRate,
  name: '心率',
  loadLatest: async id => latestReading((await health.GetHrLastData({ id })).data, 'hrData'),
  loadReport: health.GetHrReportData,
  fields: ['hrData'],
  grade: grades.getHeartRateStatus,
  gradeText: grades.getHeartRateStatusText,
  hightList: '心动过速',
  lowList: '心动过缓',
  statistics: PLAIN_STATISTICS,
  scopeDesc: () => `正常心率： ${grades.rangeText(grades.heartRateRange)}次/分`,
}

const SoData: VitalSignViewRow = {
  dataType: VitalSignType.BloodOxygen,
  name: '血氧',
  loadLatest: async id => latestReading((await health.GetSoLastData({ id })).data, 'soData'),
  loadReport: health.GetSoReportData,
  fields: ['soData'],
  grade: grades.getBloodOxygenStatus,
  gradeText: grades.getBloodOxygenStatusText,
  hightList: '供氧不足',
  lowList: '低血氧',
  statistics: PLAIN_STATISTICS,
  scopeDesc: () => `正常血氧：${grades.bloodOxygenRange.min}%-${grades.bloodOxygenRange.max}%`,
}

const RespData: VitalSignViewRow = {
  dataType: VitalSignType.Respiration,
  name: '呼吸率',
  loadLatest: async id => latestReading((await health.GetRespLastData({ id })).data, 'respiratory'),
  loadReport: health.GetRespReportData,
  fields: ['respiratory'],
  grade: grades.getRespirationStatus,
  gradeText: grades.getRespirationStatusText,
  hightList: '呼吸过速',
  lowList: '呼吸过缓',
  statistics: PLAIN_STATISTICS,
  scopeDesc: () => `正常呼吸率：${grades.rangeText(grades.respirationRange)}次/分`,
}

const DbpData: VitalSignViewRow = {
  dataType: VitalSignType.BloodPressure,
  name: '血压',
  loadLatest: async id => latestBloodPressure((await health.GetDbpLastData({ id })).data),
  loadReport: health.GetDbpReportData,
  fields: ['highDbp', 'lowDbp'],
  grade: grades.getBloodPressureStatus,
  gradeText: grades.getBloodPressureStatusText,
  hightList: '高血压',
  lowList: '低血压',
  statistics: [['highAvg', 'lowAvg'], ['highMax', 'lowMax'], ['highMin', 'lowMin']],
  grading: { title: '血压分级', picture: '/WeChat/images/bg_dbp_desc.png' },
}

const SugarData: VitalSignViewRow = {
  dataType: VitalSignType.Glucose,
  name: '血糖',
  loadLatest: async userId => latestGlucose((await health.GetSugarLastData({ userId })).data),
  loadReport: health.GetSugarReportData,
  fields: ['xtDate'],
  grade: (value, _, { sugarBounds }) => grades.getBloodSugarStatus(value, sugarBounds),
  gradeText: grades.getBloodSugarStatusText,
  hightList: '高血糖',
  lowList: '低血糖',
  statistics: [['sugarAvg'], ['sugarMax'], ['sugarMin']],
  dayInterval: HOURLY,
  grading: { picture: '/WeChat/images/bg_sugar_desc.png' },
}

/** This page has always given a man's range one lower than the others do. */
function uricAcidScope(isMan: boolean) {
  const { min, max } = grades.uricAcidRange(isMan)
  return isMan ? `${min - 1}-${max - 1}` : `${min}-${max}`
}

const UricData: VitalSignViewRow = {
  dataType: VitalSignType.UricAcid,
  name: '尿酸',
  loadLatest: async id => latestEstimate((await health.GetUricLastData({ id })).data, 'uaValue'),
  // A reading may carry its value under any of three names.
  async loadReport(params) {
    const { data } = await health.GetUricReportData(params)
    return { data: { model: data?.model?.map(({ time, uaValue, value, xtDate }) => ({ time, uaValue: [uaValue, value, xtDate].find(Number) })) } }
  },
  fields: ['uaValue'],
  grade: (value, _, { sex }) => grades.getUricAcidStatus(value, sex),
  gradeText: grades.getUricAcidStatusText,
  normalGrade: 1,
  hightList: '高尿酸',
  scopeDesc: sex => `正常尿酸：${uricAcidScope(grades.isMan(sex))}μmol/L`,
}

/** By the `type` of the monitor's tab. */
export const vitalSignViews = { temp: TempData, hr: HrData, so: SoData, resp: RespData, dbp: DbpData, sugar: SugarData, uric: UricData }

export type VitalSignTab = keyof typeof vitalSignViews

export const vitalSignTabs = Object.keys(vitalSignViews) as VitalSignTab[]
