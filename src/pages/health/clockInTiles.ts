import type { HealthManageItem } from '@/domain/clockIn/clockIn'
import { RecordType } from '@/domain/vitals/metricCodes'
import { formatDateTime } from '@/utils/DateUtils'
import { splitMinutes } from '@/utils/numbers'

/** The tiles travel whole to the clock-in page and to its report: every field is part of those routes. */
export interface ClockInTile extends HealthManageItem {
  isCustomType: boolean
  pageType: number
  bgImg: string
  timeFormat: string
  unit: string
  clockedMainText: string | number
  showKcalUnit: boolean
  itemValue: string
  showStatuImg: boolean
  /** Of sleep only. */
  hours?: number | string
  minutes?: number | string
}

interface Kind {
  picture: string
  unit: string | ((times: number) => string)
  pageType?: number
}

const NONE = '--'
const DONE = '已打卡'
const CUSTOM_KIND: Kind = { picture: 'customer', unit: '' }

const builtInKinds: Record<RecordType, Kind> = {
  [RecordType.Glucose]: { picture: 'sugar', unit: 'mmol/L', pageType: 1 },
  [RecordType.BloodPressure]: { picture: 'dbp', unit: 'mmHg', pageType: 0 },
  [RecordType.Weight]: { picture: 'weight', unit: 'kg', pageType: 2 },
  [RecordType.UricAcid]: { picture: 'uricacid', unit: 'μmol/L', pageType: 4 },
  [RecordType.BloodFat]: { picture: 'fat', unit: 'mmol/L', pageType: 6 },
  [RecordType.HeartRate]: { picture: 'hr', unit: '次/分', pageType: 7 },
  [RecordType.Temperature]: { picture: 'temp', unit: '°C', pageType: 3 },
  [RecordType.BloodOxygen]: { picture: 'so', unit: '%', pageType: 5 },
  [RecordType.Respiration]: { picture: 'resp', unit: '次/分', pageType: 8 },
  [RecordType.Diet]: { picture: 'eat', unit: '已摄入' },
  [RecordType.Sleep]: { picture: 'sleep', unit: score => `评分:${score}分` },
  [RecordType.Water]: { picture: 'drink_water', unit: times => `${times}次` },
  [RecordType.Exercise]: { picture: 'exercise', unit: '已消耗' },
  [RecordType.Nutrients]: { picture: 'nutruent', unit: DONE },
  [RecordType.BowelMovement]: { picture: 'defecate', unit: '次' },
  [RecordType.BowelCleansing]: { picture: 'gutpurge', unit: '次' },
}

function valueText({ type, value }: HealthManageItem) {
  if (type === RecordType.BloodPressure)
    return value === '0/0' ? `${NONE}/${NONE}` : value
  if (value === '0')
    return NONE
  return type === RecordType.Weight ? Number(value).toFixed(2) : value
}

function timeAsleep(value: string) {
  const total = Number.parseInt(value)
  const [hours, minutes] = total > 0 ? splitMinutes(total) : [NONE, NONE]
  return { hours, minutes }
}

export function clockInTileOf(item: HealthManageItem): ClockInTile {
  const { type, value, times } = item
  const kind: Kind = builtInKinds[type as RecordType] ?? CUSTOM_KIND
  const isCustomType = kind === CUSTOM_KIND
  const isOnlyTickedOff = isCustomType || type === RecordType.Nutrients
  return {
    ...item,
    isCustomType,
    pageType: kind.pageType ?? 0,
    bgImg: `bg_health_${item.status === 1 ? 'clock_in' : kind.picture}.png`,
    timeFormat: formatDateTime(item.time ?? Date.now()),
    unit: typeof kind.unit === 'string' ? kind.unit : kind.unit(times),
    clockedMainText: isOnlyTickedOff ? DONE : type === RecordType.BowelCleansing ? times : value,
    showKcalUnit: type === RecordType.Diet || type === RecordType.Exercise,
    itemValue: isOnlyTickedOff || type === RecordType.Sleep ? '' : valueText(item),
    showStatuImg: type !== RecordType.Weight && value !== '0' && value !== '0/0',
    ...type === RecordType.Sleep ? timeAsleep(value) : {},
  }
}

/** A night without a score has nothing to say under its value, and the nutrients' unit would only repeat theirs. */
export function hidesUnit({ type, times }: ClockInTile) {
  return type === RecordType.Nutrients || (type === RecordType.Sleep && times === 0)
}
