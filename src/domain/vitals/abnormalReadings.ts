import type { BloodFatKey, Figure, Norms, VitalSignStatus } from './vitalSigns'
import { BloodFatType, VitalSignType } from './metricCodes'
import { bloodFatRangeText, bloodOxygenRange, getBloodOxygenStatus, getBloodPressureStatus, getBloodSugarStatus, getHeartRateStatus, getRespirationStatus, getTemperatureStatus, getUricAcidStatus, heartRateRange, isMan, normsOf, rangeText, respirationRange, temperatureRange, uricAcidRange } from './vitalSigns'

/** One reading of a period report. It carries the field of its own sign only; `time` is in seconds. */
export type PeriodReading = { time: number } & Partial<Record<'hrData' | 'soData' | 'respiratory' | 'temp' | 'highDbp' | 'lowDbp' | 'xtDate' | 'uaValue' | 'value', Figure>>

/** An abnormal reading as it is shown, such as "150/95". Those that the back end lists itself may have `value` instead. */
export interface ExceptionPoint {
  values?: Figure
  value?: Figure
  time: number
}

interface Sorting {
  grade: (reading: PeriodReading, norms: Norms) => VitalSignStatus
  shown: (reading: PeriodReading) => Figure
  low: VitalSignStatus[]
  high: VitalSignStatus[]
}

/** An empty value can be graded abnormal, and must not read "null". */
const asText = (figure: Figure) => String(figure ?? '--')

const sortings: Partial<Record<VitalSignType, Sorting>> = {
  [VitalSignType.HeartRate]: { grade: r => getHeartRateStatus(r.hrData), shown: r => r.hrData, low: [1], high: [2] },
  // Both lists hold low readings: the "high" one those from 90 to below 95.
  [VitalSignType.BloodOxygen]: { grade: r => getBloodOxygenStatus(r.soData), shown: r => r.soData, low: [1], high: [2] },
  [VitalSignType.Respiration]: { grade: r => getRespirationStatus(r.respiratory), shown: r => r.respiratory, low: [1], high: [2] },
  [VitalSignType.Temperature]: { grade: r => getTemperatureStatus(r.temp), shown: r => r.temp, low: [], high: [1, 2, 3, 4] },
  [VitalSignType.BloodPressure]: { grade: r => getBloodPressureStatus(r.highDbp, r.lowDbp), shown: r => `${asText(r.highDbp)}/${asText(r.lowDbp)}`, low: [1], high: [2, 3, 4] },
  [VitalSignType.Glucose]: { grade: (r, { sugarBounds }) => getBloodSugarStatus(r.xtDate, sugarBounds), shown: r => asText(r.xtDate), low: [1], high: [2] },
  [VitalSignType.UricAcid]: { grade: (r, { sex }) => getUricAcidStatus(r.uaValue, sex), shown: r => asText(r.uaValue), low: [], high: [2] },
}

/** A report's abnormal readings, in its order. `sex` is that of the person measured. Blood fat is sorted by the back end. */
export function splitExceptionLists(report: { model?: PeriodReading[] | null }, type: VitalSignType, sex?: Figure) {
  const sorting = sortings[type]
  const norms = normsOf(sex)
  const listOf = (side: 'low' | 'high'): ExceptionPoint[] => sorting
    ? (report.model ?? [])
        .filter(reading => sorting[side].includes(sorting.grade(reading, norms)))
        .map(reading => ({ values: sorting.shown(reading), time: reading.time }))
    : []
  return { lowList: listOf('low'), hightList: listOf('high') }
}

const fixedRangeTexts: Partial<Record<VitalSignType, string>> = {
  [VitalSignType.HeartRate]: `正常心率: ${rangeText(heartRateRange)}次/分`,
  [VitalSignType.BloodOxygen]: `正常血氧: ${rangeText(bloodOxygenRange)}%`,
  [VitalSignType.Respiration]: `正常呼吸率: ${rangeText(respirationRange)}次/分`,
  [VitalSignType.Temperature]: `正常体温: ${rangeText(temperatureRange)}℃`,
}

const bloodFatKeys: Record<number, BloodFatKey | undefined> = { [BloodFatType.Tc]: 'tc', [BloodFatType.Tg]: 'tg', [BloodFatType.Hdl]: 'hdl', [BloodFatType.Ldl]: 'ldl' }

/** The caption of a chart of abnormal readings; not every sign has one. `sex` is that of the person measured. */
export function normalRangeCaption(type: VitalSignType, sex?: Figure, bloodFatType?: BloodFatType) {
  if (type === VitalSignType.UricAcid)
    return `正常尿酸: ${rangeText(uricAcidRange(isMan(sex)))}μmol/L`
  const bloodFat = type === VitalSignType.BloodFat && bloodFatKeys[bloodFatType ?? 0]
  return bloodFat ? bloodFatRangeText(bloodFat) : fixedRangeTexts[type] ?? ''
}
