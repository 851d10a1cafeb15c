import type { EstimateRecords, MonitorRecords } from '@/domain/vitals/healthIndex'
import type { Figure, VitalSignStatus } from '@/domain/vitals/vitalSigns'
import { bloodPressureGrade } from '@/domain/records/readingLevels'
import { RecordType } from '@/domain/vitals/metricCodes'
import { bandOfPressure } from '@/domain/vitals/pressure'
import { getBloodFatStatus, getBloodOxygenStatus, getBloodSugarStatus, getHeartRateStatus, getRespirationStatus, getTemperatureStatus, getUricAcidStatus, hasBloodFatBounds, isLowTemperature } from '@/domain/vitals/vitalSigns'
import { isAbnormalFigure } from '@/features/records/result/abnormalFigures'
import { formatDateTime } from '@/utils/DateUtils'
import { hasValue, splitMinutes } from '@/utils/numbers'

export interface Grade {
  statusText: string
  tone: 'good' | 'calm' | 'caution' | 'high' | 'danger' | 'pending'
}

interface ValuePart {
  /** A word that stands before the figure. */
  prefix?: string
  value: number | string
  unit: string
}

export interface MonitorTile {
  title: string
  /** Its name in the device's function list, and the monitor's `tabType`. */
  type: string
  dataKey: string
  unit: string
  icon: string
  value: ValuePart[]
  time: string
  grade?: Grade
  /** The watch can't estimate this metric yet. */
  isModelling?: boolean
}

interface Reading {
  /** One figure in the tile's unit, or parts with units of their own. */
  value: number | string | ValuePart[]
  time: unknown
  grade?: Grade
  isModelling?: boolean
}

/** A tile's entry, whose `read` gets the record under its `dataKey`. */
type Kind<Records> = {
  [Key in keyof Records & string]: Pick<MonitorTile, 'title' | 'type' | 'unit' | 'icon'> & { dataKey: Key, read: (record: NonNullable<Records[Key]>, sex?: Figure) => Reading }
}[keyof Records & string]

export const NO_VALUE = '--'
const NORMAL: Grade = { statusText: '正常', tone: 'good' }
const ABNORMAL: Grade = { statusText: '异常', tone: 'caution' }
const SUSPECT: Grade = { statusText: '疑似异常', tone: 'caution' }
const MODELLING: Grade = { statusText: '建模中', tone: 'pending' }
const UNKNOWN: Grade = { statusText: NO_VALUE, tone: 'pending' }
const APNOEA_GRADES: Grade[] = [NORMAL, { statusText: '轻度', tone: 'caution' }, { statusText: '中度', tone: 'caution' }, { statusText: '重度', tone: 'danger' }]
const STRESS_GRADES: Record<number, Grade> = {
  1: { statusText: '放松', tone: 'calm' },
  2: NORMAL,
  3: { statusText: '中度', tone: 'caution' },
  4: { statusText: '偏高', tone: 'high' },
}

const figure = (value: Figure) => Number(value) || NO_VALUE
const decimal = (value: Figure) => Number.parseFloat(String(value)) || NO_VALUE
const normalIf = (isNormal: boolean) => isNormal ? NORMAL : ABNORMAL
const byMessage = (message?: string) => message && message !== '无' ? normalIf(message.includes('正常')) : undefined
/** What was not measured has no grade, whatever the message says. */
const worded = (value: number | string, message?: string) => ({ value, grade: value === NO_VALUE ? undefined : byMessage(message) })

function sleepParts(total: Figure): ValuePart[] {
  const [hours, minutes] = splitMinutes(Number(total) || 0)
  return [{ value: hours || NO_VALUE, unit: '小时' }, { value: hours ? minutes : minutes || NO_VALUE, unit: '分' }]
}

const pulseWaveGrade = (result: number) => result > 1 ? SUSPECT : result > 0 ? NORMAL : undefined

function readApnoea(record: NonNullable<MonitorRecords['osaData']>): Reading {
  if (!hasValue(record.osaRiskLevel))
    return { value: NO_VALUE, time: record.time }
  const level = APNOEA_GRADES[Number(record.osaRiskLevel)] ? Number(record.osaRiskLevel) : 0
  const [min, max] = [figure(record.osaRiskRangeMin), figure(record.osaRiskRangeMax)]
  const range = level === 0 ? `AHI<${max}` : level === 3 ? `AHI>${min}` : `${min}≤AHI<${max}`
  return { value: [{ value: range, unit: '' }], time: record.time, grade: APNOEA_GRADES[level] }
}

/** Grading a missing estimate would call it too low or too high. */
function estimate(given: Figure, isNormal: boolean) {
  const value = decimal(given)
  return { value, grade: value === NO_VALUE ? undefined : normalIf(isNormal) }
}

function readBloodFat(cholesterol: Figure): Pick<Reading, 'value' | 'grade'> {
  const { value, grade } = estimate(cholesterol, getBloodFatStatus(cholesterol, 'tc') === 0)
  return { value, grade: hasBloodFatBounds('tc') ? grade : undefined }
}

function readBloodPressure(record: NonNullable<EstimateRecords['dbpData']>): Reading {
  const [systolic, diastolic] = [figure(record.GDbp), figure(record.DDbp)]
  const { grade } = worded(systolic === NO_VALUE ? diastolic : systolic, record.DbpMessage)
  // The back end may call a high pressure normal, or say nothing of it.
  return { value: `${systolic}/${diastolic}`, time: record.DbpTime, grade: bloodPressureGrade(systolic, diastolic).level === 'high' ? ABNORMAL : grade }
}

const measuredKinds: Kind<MonitorRecords>[] = [
  { title: '心率', type: 'hr', dataKey: 'hrData', unit: '次/分', icon: 'icon_xinlv_new.png', read: r => ({ ...worded(figure(r.hr), r.hrMessage), time: r.hrTime }) },
  { title: '血氧', type: 'so', dataKey: 'soData', unit: '%', icon: 'icon_oo_new.png', read: r => ({ ...worded(figure(r.so), r.soMessage), time: r.soTime }) },
  { title: '体温', type: 'temp', dataKey: 'tempData', unit: '°C', icon: 'icon_temp_new.png', read: r => ({ ...worded(decimal(r.esTemp), r.tempMessage), time: r.tempTime }) },
  { title: '睡眠', type: 'sleep', dataKey: 'sleepData', unit: '', icon: 'icon_h_sleep_new.png', read: r => ({ value: sleepParts(r.sleep), time: r.sleepTime }) },
  { title: '步数', type: 'step', dataKey: 'stepData', unit: '步', icon: 'icon_steps_new.png', read: r => ({ value: figure(r.step), time: r.stepTime }) },
  {
    title: '呼吸率',
    type: 'resp',
    dataKey: 'respiratoryData',
    unit: '次/分',
    icon: 'icon_h_breath_new.png',
    read: r => ({ ...worded(figure(r.respiratory), r.respiratoryMessage), time: r.respiratoryTime }),
  },
  { title: '心电', type: 'ecg', dataKey: 'heartData', unit: '次/分', icon: 'icon_ecg_new.png', read: r => ({ value: figure(r.hrData), time: r.heartTime }) },
  {
    title: '脉搏波',
    type: 'arrhythmia',
    dataKey: 'arrhythmiaData',
    unit: '次',
    icon: 'icon_arrhythmia_new.png',
    read: r => ({ value: [{ prefix: '已采集', value: figure(r.measureCount), unit: '次' }], time: r.time, grade: pulseWaveGrade(Number(r.measureResult)) }),
  },
  { title: '睡眠呼吸暂停', type: 'osa', dataKey: 'osaData', unit: '次', icon: 'icon_osa_new.png', read: readApnoea },
  { title: '压力', type: 'pressure', dataKey: 'pressureData', unit: '', icon: 'icon_presure_new.png', read: r => ({ value: figure(r.pressure), time: r.time, grade: STRESS_GRADES[r.level] }) },
  { title: 'HRV', type: 'hrv', dataKey: 'hrvData', unit: 'ms', icon: 'icon_hrv_new.png', read: r => ({ value: figure(r.hrvValue), time: r.hrvTime }) },
]

const estimatedKinds: Kind<EstimateRecords>[] = [
  { title: '血压', type: 'dbp', dataKey: 'dbpData', unit: 'mmHg', icon: 'icon_xya_new.png', read: readBloodPressure },
  {
    title: '血糖',
    type: 'sugar',
    dataKey: 'bloodSugarData',
    unit: 'mmol/L',
    icon: 'icon_bloodsugar_new.png',
    read: r => ({ ...estimate(r.bloodsugar, getBloodSugarStatus(r.bloodsugar) === 0), time: r.time, isModelling: Number(r.model) === 1 }),
  },
  {
    title: '尿酸',
    type: 'uric',
    dataKey: 'uricAcidData',
    unit: 'μmol/L',
    icon: 'icon_niaosuan_new.png',
    read: (r, sex) => ({ ...estimate(r.value, getUricAcidStatus(r.value, sex) === 1), time: r.time, isModelling: Number(r.status) === 1 }),
  },
  {
    title: '血脂',
    type: 'bloodFat',
    dataKey: 'bloodFatData',
    unit: 'mmol/L',
    icon: 'icon_fat_new.png',
    read: r => ({ ...readBloodFat(r.value), time: r.time, isModelling: Number(r.status) === 1 }),
  },
]

function tileOf<Records>({ read, ...entry }: Kind<Records>, records: Records, sex?: Figure): MonitorTile {
  const blank = { ...entry, value: [{ value: NO_VALUE, unit: entry.unit }], time: NO_VALUE }
  const record = records[entry.dataKey]
  if (!record)
    return blank
  try {
    const { value, time, grade, isModelling } = read(record, sex)
    return {
      ...entry,
      value: Array.isArray(value) ? value : [{ value, unit: entry.unit }],
      time: formatDateTime(time, 'YYYY-MM-DD HH:mm'),
      grade: isModelling ? MODELLING : grade,
      isModelling,
    }
  }
  catch (error) {
    console.error(`解析 ${entry.dataKey} 数据出错:`, error)
    return blank
  }
}

function tilesOf<Records>(kinds: Kind<Records>[], records: Records, types: string[], sex?: Figure) {
  return types.flatMap(type => kinds.filter(kind => kind.type === type)).map(kind => tileOf(kind, records, sex))
}

const WARNING_TONES: Grade['tone'][] = ['caution', 'high', 'danger']
/** For a figure of which the back end says nothing. */
const FIXED_BANDS: Partial<Record<string, (value: Figure) => VitalSignStatus | boolean>> = {
  hr: getHeartRateStatus,
  so: getBloodOxygenStatus,
  temp: getTemperatureStatus,
  resp: getRespirationStatus,
  pressure: value => (bandOfPressure(value)?.level ?? 0) > 2,
  bloodFat: value => isAbnormalFigure(RecordType.BloodFat, { tc: value }),
}

const isMeasured = ({ value: [{ value }] }: MonitorTile) => value !== NO_VALUE

function isWorrying(tile: MonitorTile) {
  const { type, value: [{ value }], grade } = tile
  return grade ? WARNING_TONES.includes(grade.tone) : isMeasured(tile) && !!FIXED_BANDS[type]?.(value)
}

/** Whether a tile holds an abnormal figure. `undefined` where that can't be told, or where nobody should be praised although each tile says "正常". */
export function hasAbnormalTile(tiles: MonitorTile[], areFatsNormal: boolean) {
  const isDoubtful = ({ type, value: [{ value }], grade }: MonitorTile) => grade === UNKNOWN
    // A wrist is often colder than 35 °C.
    || (type === 'temp' && isLowTemperature(value))
  return tiles.some(isWorrying) || (!areFatsNormal || tiles.some(isDoubtful) ? undefined : false)
}

/** The tiles of what the watch measures, in the order of `types`. */
export const measuredTiles = (records: MonitorRecords, types: string[]) => tilesOf(measuredKinds, records, types)

/** The tiles of what it estimates, graded by the stored bounds and by the sex of the person shown. Those of `ungraded` types wait for their bounds. */
export function estimatedTiles(records: EstimateRecords, types: string[], sex?: Figure, ungraded: string[] = []) {
  return tilesOf(estimatedKinds, records, types, sex)
    .map(tile => isMeasured(tile) && !tile.isModelling && ungraded.includes(tile.type) ? { ...tile, grade: UNKNOWN } : tile)
}
