// All that the four calibrations differ in, besides their checks.
import type { CalibrationKindName, ReferenceReading, ValueKey } from './checks'
import type { Paged, ResponseEnvelope } from '@/api/types'
import type { CalibrationFigure, CalibrationQuery, CalibrationRecord, WatchEstimate, WatchReadingQuery } from '@/domain/vitals/calibration'
import { ApiModel } from '@/api/model'

interface CalibrationField {
  key: ValueKey
  label: string
  /** Where the watch's estimate and a record hold this value, and what it is called there. */
  estimate: [key: keyof WatchEstimate, label: string]
  record: [key: CalibrationFigure, label: string]
}

export interface CalibrationKind {
  name: string
  unit: string
  timeLabel: string
  fields: CalibrationField[]
  /** Its values are typed with up to two decimals. */
  hasDecimals?: true
  /** Its stored values are shown with exactly two. */
  showsTwoDecimals?: true
  /** The first is that of a new card. */
  tags?: string[]
  cardLimit: number
  limitText: string
  /** Until the back end has completed the calibration. */
  waitingTime: string
  guidePicture: string
  recordPage: string
  loadEstimate: (query: WatchReadingQuery) => Promise<ResponseEnvelope<WatchEstimate | null>>
  submit: (targetUserId: number | string, readings: ReferenceReading[]) => Promise<unknown>
  loadRecords: (query: CalibrationQuery) => Promise<ResponseEnvelope<Paged<CalibrationRecord>>>
  deleteRecords: (params: { ids: string }) => Promise<unknown>
}

const { health, main } = ApiModel

/** For a value that has one name everywhere. */
function field(key: ValueKey & CalibrationFigure & keyof WatchEstimate, label: string): CalibrationField {
  return { key, label, estimate: [key, label], record: [key, `${label}：`] }
}

export const withSeconds = (minute: string) => `${minute}:00`

export const calibrationKinds: Record<CalibrationKindName, CalibrationKind> = {
  dbp: {
    name: '血压',
    unit: 'mmHg',
    timeLabel: '时间',
    fields: [
      { key: 'higthDbp', label: '收缩压(高压)', estimate: ['gdbp', '高压值'], record: ['highDbp', '收缩压（高压）'] },
      { key: 'lowDbp', label: '舒张压(低压)', estimate: ['ddbp', '低压值'], record: ['lowDbp', '舒张压（低压）'] },
    ],
    cardLimit: 4,
    limitText: '最多只能添加4条',
    waitingTime: '30分钟',
    guidePicture: 'dac7155222d77afb67d34a54bcda0284.png',
    recordPage: '/package-health/pages/dbp-calib-record/index',
    loadEstimate: health.GetBloodMeasureRecord,
    submit: (targetUserId, readings) => health.DbpCalibration({
      targetUserId,
      calibrations: readings.map(({ higthDbp, lowDbp, mearsureTime }) => ({ hsbp: higthDbp, hdbp: lowDbp, bpTime: withSeconds(mearsureTime) })),
    }),
    loadRecords: main.calibrationDbpHisto,
    deleteRecords: main.deleteDbpCalibration,
  },
  sugar: {
    name: '血糖',
    unit: 'mmol/L',
    timeLabel: '时间',
    fields: [field('bloodsugar', '血糖值')],
    hasDecimals: true,
    tags: ['空腹', '餐前', '餐后', '睡前'],
    cardLimit: 21,
    limitText: '血糖校准最多添加21条',
    waitingTime: '1个小时',
    guidePicture: 'img_sugar_adjust_tips.png',
    recordPage: '/package-health/pages/sugar-calib-record/index',
    loadEstimate: health.GetSugarMeasureRecord,
    submit: (targetUserId, readings) => health.SugarCalibration({
      targetUserId,
      bloodsugarModels: readings.map(({ tag, bloodsugar, mearsureTime }) => ({ tag, bloodsugar, hour: withSeconds(mearsureTime) })),
    }),
    loadRecords: main.getBloodSugarAdjustHistory,
    deleteRecords: main.deleteBloodSugarAdjustRecord,
  },
  uric: {
    name: '尿酸',
    unit: 'μmol/L',
    timeLabel: '测量时间',
    fields: [field('uaValue', '尿酸数值')],
    cardLimit: 10,
    limitText: '尿酸校准最多添加10条',
    waitingTime: '30分钟',
    guidePicture: '0c03da118eaf2205a48c40d133c2cac8.png',
    recordPage: '/package-health/pages/uric-calib-record/index',
    loadEstimate: health.GetUricMeasureRecord,
    submit: (targetUserId, readings) => health.UricCalibration({
      targetUserId,
      list: readings.map(({ uaValue, mearsureTime }) => ({ uaValue, bpTime: withSeconds(mearsureTime) })),
    }),
    loadRecords: main.getUricAcidAdjustHistory,
    deleteRecords: main.deleteUricAcidCalibration,
  },
  bloodFat: {
    name: '血脂',
    unit: 'mmol/L',
    timeLabel: '测量时间',
    fields: [field('tc', '总胆固醇'), field('tg', '甘油三酯'), field('hdl', '高密度脂蛋白'), field('ldl', '低密度脂蛋白')],
    hasDecimals: true,
    showsTwoDecimals: true,
    cardLimit: 10,
    limitText: '血脂校准最多添加10条',
    waitingTime: '30分钟',
    guidePicture: '666305ae913df9dbacef5ce6bcd11c00.png',
    recordPage: '/package-health/pages/bloodfat-calib-record/index',
    loadEstimate: health.GetBloodFatMeasureRecord,
    submit: (targetUserId, readings) => health.BloodFatCalibration({
      targetUserId,
      list: readings.map(({ tc, tg, hdl, ldl, mearsureTime }) => ({ tc, tg, hdl, ldl, bpTime: withSeconds(mearsureTime) })),
    }),
    loadRecords: main.getBloodFatAdjustRecord,
    deleteRecords: main.deleteBloodFatAdjustRecrod,
  },
}
