// The eight metrics that a report counts by bands: their names, bands, colours and the pages of their abnormal readings.
import { RecordType, WatchSignType } from '@/domain/vitals/metricCodes'

export interface ReportMetric {
  title: string
  /** The `type` under which a person's function list names the metric. */
  sourceType: string
  /** Begins the key of the metric's card. */
  keyPrefix: string
  /** Where an answer holds the metric's counts. */
  group: string
  recordType: RecordType
  unit: string
  /** The normal band first. Its place is also that of its colour. */
  bands: { name: string, field: string }[]
  abnormalPage: string
  /** What a page of abnormal readings is told to ask the watch for. */
  signType: WatchSignType
}

function metric(title: string, sourceType: string, group: string, unit: string, recordType: RecordType, [page, signType]: [string, WatchSignType], bands: Record<string, string>, keyPrefix = sourceType): ReportMetric {
  const abnormalPage = `/subpage/pages/${page}ReportException/${page}ReportException`
  return { title, sourceType, keyPrefix, group, unit, recordType, abnormalPage, signType, bands: Object.entries(bands).map(([field, name]) => ({ name, field })) }
}

export const reportMetrics = [
  metric('心率', 'hr', 'hrMean', '次/分', RecordType.HeartRate, ['xl', WatchSignType.HeartRate], { normal: '正常', bradycardia: '心动过缓', tachycardia: '心动过速' }),
  metric('血氧', 'so', 'soMean', '%', RecordType.BloodOxygen, ['so', WatchSignType.BloodOxygen], { normal: '正常', deficiency: '供氧不足', hyoxemia: '低血氧' }),
  metric('呼吸率', 'resp', 'respiratoryMean', '次/分', RecordType.Respiration, ['resp', WatchSignType.Respiration], { normal: '正常', oligopnea: '呼吸过缓', tachypnea: '呼吸过速' }),
  metric('体温', 'temp', 'tempMean', '℃', RecordType.Temperature, ['temp', WatchSignType.Temperature], { normal: '正常', low: '低热', centre: '中热', tall: '高热', ultrahyperpyexia: '超高热' }),
  metric('血压', 'dbp', 'dbMean', 'mmHg', RecordType.BloodPressure, ['dbp', WatchSignType.BloodPressure], { normal: '正常', hypotension: '低血压', first: '一级高血压', two: '二级高血压', three: '三级高血压' }),
  metric('血糖', 'sugar', 'bloodsugar', 'mmol/L', RecordType.Glucose, ['bloodSugar', WatchSignType.Glucose], { bloodsugarNormal: '正常', bloodsugarHigh: '血糖过高', bloodsugarLow: '血糖过低' }),
  metric('尿酸', 'uric', 'uricAcid', 'μmol/L', RecordType.UricAcid, ['uricAcid', WatchSignType.UricAcid], { normal: '正常', high: '高尿酸' }, 'uricAcid'),
  metric('血脂', 'bloodFat', 'bloodFat', 'mmol/L', RecordType.BloodFat, ['bloodFat', WatchSignType.BloodFat], { normal: '正常', abnormal: '异常' }),
]

/** One line of a ring's legend. A metric without readings has "--". */
export interface BandRow {
  name: string
  count: number | string
  ratio: number | string
  bgColor: string
}

/** By the place of a band. The reports come in two generations, each with its colours; a ring and its legend share them. */
export const newReportBandColors = ['#16C495', '#FADB14', '#FFAF00', '#FA8C16', '#FC7867', '#3BA272']
export const olderReportBandColors = ['#3AD9BD', '#FCB96D', '#FDA481', '#718EFF', '#9BC800', '#3BA272']

/** In percent with one decimal; the number 0 when there is no reading at all. */
export function divide(part: number, total: number) {
  return total === 0 ? 0 : (part / total * 100).toFixed(1)
}

const LETTERS = 'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ'
const LETTERS_AND_DIGITS = `${LETTERS}0123456789`
const drawFrom = (characters: string) => characters[Math.floor(Math.random() * characters.length)]

/** Seven random characters, which begin and end with a letter. */
export function getUUID() {
  return [LETTERS, ...Array.from<string>({ length: 5 }).fill(LETTERS_AND_DIGITS), LETTERS].map(drawFrom).join('')
}
