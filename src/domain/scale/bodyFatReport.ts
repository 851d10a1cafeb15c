import { RecordSource } from '@/domain/records/records'
import { bandPosition } from './bandPosition'

/** One index of a report, with the advice that its own page shows. */
export interface PbfLabel {
  label: string
  labelValue?: number | null
  labelUnit?: string | null
  labelLevelName?: string | null
  color?: string | null
  /** The upper ends of its bands, lowest first. */
  levelIntervalList?: { endValue?: number | null }[] | null
  labelContent?: string | null
  labelDietaryAdvice?: string | null
  labelSportsAdvice?: string | null
}

/** What the back end makes of a scale's measurement. */
export interface PbfInterpretation {
  bodyStyleText?: string | null
  bodyAdviceText?: string | null
  /** Only the BMI when the scale got no body-fat rate. */
  labelList?: PbfLabel[] | null
}

/** A weight, from the back end or as a record list holds it. */
export interface PbfInfo {
  /** Of the weight's record. */
  id?: number | null
  userId?: number | null
  upType?: RecordSource | null
  time?: string | null

  avatarUrl?: string | null
  userName?: string | null
  phone?: string | null
  /** "1" is a man. */
  sex?: string | number | null
  age?: number | null
  /** -1 no watch, 0 over Bluetooth, 1 with a SIM card. */
  watchType?: number | null
  deviceType?: string | null

  /** The weight in a list's row; else it stands in `weight`. */
  result?: string | number | null
  weight?: string | number | null
  unit?: string | null
  height?: string | number | null
  waist?: string | number | null
  hipSize?: string | number | null
  bmi?: string | number | null
  /** The body-fat rate in per cent. */
  pbf?: string | number | null
  /** The skeletal-muscle rate in per cent. */
  muscle?: string | number | null
  /** In kg. */
  bone?: string | number | null

  /** A `PbfInterpretation` as JSON. A weight that was entered by hand has none, but a `bmiInfo`. */
  interpretInfo?: string | null
  bmiInfo?: { bmi: number, levelName?: string | null, color?: string | null, levelIntervalList?: PbfLabel['levelIntervalList'] } | null
}

interface BarRule {
  name: string
  unit: string
  /** The names of its bands. */
  levels: string[]
  /** The index that it follows. */
  label: string
  field: 'bmi' | 'pbf' | 'muscle' | 'bone'
  /** Of the bands' ends, which else stand as they came. */
  decimals?: number
}

const BMI_BAR: BarRule = { name: 'BMI', unit: '', levels: ['偏瘦', '理想', '偏胖', '肥胖'], label: 'BMI', field: 'bmi' }

const SCALE_BARS: BarRule[] = [
  { ...BMI_BAR, decimals: 2 },
  { name: '体脂率', unit: '%', levels: ['偏低', '理想', '偏高', '超高'], label: '体脂率', field: 'pbf' },
  { name: '骨骼肌率', unit: '%', levels: ['偏低', '标准', '理想'], label: '肌肉量', field: 'muscle', decimals: 2 },
  { name: '骨量', unit: 'kg', levels: ['偏低', '理想'], label: '骨量', field: 'bone' },
]

function barOf({ name, unit, levels, label, field, decimals }: BarRule, record: PbfInfo, labels: PbfLabel[]) {
  const index = labels.find(each => each.label === label)
  const intervals = index?.levelIntervalList ?? []
  const ends = intervals.length < levels.length ? [] : intervals.slice(0, levels.length - 1).map(({ endValue }) => Number(endValue))
  return {
    name,
    unit,
    levels,
    value: record[field] || index?.labelValue || '--',
    ends: ends.map(end => `${decimals ? end.toFixed(decimals) : end}${unit}`),
    position: bandPosition(index?.labelValue ?? Number.NaN, ends),
  }
}

export type ReportBar = ReturnType<typeof barOf>

function readInterpretation(text: string): PbfInterpretation | undefined {
  try {
    return JSON.parse(text) ?? {}
  }
  catch (failure) {
    console.warn('解析体脂报告失败', failure)
  }
}

/** A weight as its report shows it. */
export function bodyFatReportOf(record: PbfInfo) {
  const { interpretInfo, bmiInfo } = record
  const interpretation = interpretInfo ? readInterpretation(interpretInfo) : {}
  const bmiAlone = bmiInfo ? [{ ...bmiInfo, label: 'BMI', labelValue: bmiInfo.bmi, labelLevelName: bmiInfo.levelName }] : []
  const labels: PbfLabel[] = (interpretInfo ? interpretation?.labelList : bmiAlone) ?? []
  return {
    weight: weightTextOf(record),
    bars: (interpretInfo ? SCALE_BARS : [BMI_BAR]).map(rule => barOf(rule, record, labels)),
    labels,
    noCompositionData: !!interpretation && labels.length < 2,
    bodyTexts: labels.length < 2 ? [] : [interpretation?.bodyStyleText, interpretation?.bodyAdviceText].flatMap(text => text || []),
  }
}

function weightTextOf({ result, weight }: PbfInfo) {
  const value = Number(result || weight)
  return value > 0 ? value.toFixed(2) : '--'
}

/** The record as the entry form corrects it; nothing when there is none to correct. */
export function correctedRowOf(record: PbfInfo) {
  const { id, height, waist, hipSize, time, upType } = record
  const dataValue = weightTextOf(record)
  return id && dataValue !== '--' ? { dataValue, height, waist, hipSize, time, id, upType: upType ?? RecordSource.Device } : undefined
}
