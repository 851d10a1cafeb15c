import type { HealthManageItem } from '@/domain/clockIn/clockIn'
import type { Figure } from '@/domain/vitals/vitalSignBands'
import { RecordType } from '@/domain/vitals/metricCodes'
import { cardPictureOf } from '@/features/clockIn/cardPictures'
import { isAbnormalFigure } from '@/features/records/result/abnormalFigures'
import { formatDateTime } from '@/utils/DateUtils'
import { splitMinutes, withNumbers } from '@/utils/numbers'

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
  unit: string | ((times: number) => string)
  pageType?: number
}

const NONE = '--'
const DONE = '已打卡'
const CUSTOM_KIND: Kind = { unit: '' }

const builtInKinds: Record<RecordType, Kind> = {
  [RecordType.Glucose]: { unit: 'mmol/L', pageType: 1 },
  [RecordType.BloodPressure]: { unit: 'mmHg', pageType: 0 },
  [RecordType.Weight]: { unit: 'kg', pageType: 2 },
  [RecordType.UricAcid]: { unit: 'μmol/L', pageType: 4 },
  [RecordType.BloodFat]: { unit: 'mmol/L', pageType: 6 },
  [RecordType.HeartRate]: { unit: '次/分', pageType: 7 },
  [RecordType.Temperature]: { unit: '°C', pageType: 3 },
  [RecordType.BloodOxygen]: { unit: '%', pageType: 5 },
  [RecordType.Respiration]: { unit: '次/分', pageType: 8 },
  [RecordType.Diet]: { unit: '已摄入' },
  [RecordType.Sleep]: { unit: score => `评分:${score}分` },
  [RecordType.Water]: { unit: times => `${times}次` },
  [RecordType.Exercise]: { unit: '已消耗' },
  [RecordType.Nutrients]: { unit: DONE },
  [RecordType.BowelMovement]: { unit: '次' },
  [RecordType.BowelCleansing]: { unit: '次' },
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

export function clockInTileOf(sent: HealthManageItem): ClockInTile {
  const item = withNumbers(sent, 'type', 'times', 'status')
  const { type, value, times } = item
  const kind: Kind = builtInKinds[type as RecordType] ?? CUSTOM_KIND
  const isCustomType = kind === CUSTOM_KIND
  const isOnlyTickedOff = isCustomType || type === RecordType.Nutrients
  return {
    ...item,
    isCustomType,
    pageType: kind.pageType ?? 0,
    bgImg: item.status === 1 ? 'bg_health_clock_in.png' : cardPictureOf(type),
    timeFormat: formatDateTime(item.time ?? Date.now()),
    unit: typeof kind.unit === 'string' ? kind.unit : kind.unit(times),
    clockedMainText: isOnlyTickedOff ? DONE : type === RecordType.BowelCleansing ? times : value,
    showKcalUnit: type === RecordType.Diet || type === RecordType.Exercise,
    itemValue: isOnlyTickedOff || type === RecordType.Sleep ? '' : valueText(item),
    showStatuImg: type !== RecordType.Weight && value !== '0' && value !== '0/0',
    ...type === RecordType.Sleep ? timeAsleep(value) : {},
  }
}

/** Whether it holds a reading of today for which nobody should be praised. `sex` is that of the person shown, whose bounds are in storage. */
export function isAbnormalClockIn({ type, value, status }: HealthManageItem, sex: Figure) {
  // A part that is 0 or missing was not measured.
  const [main, low] = String(value).split('/').map(part => Number(part) ? part : undefined)
  return status === 1 && !!main && isAbnormalFigure(type, { value: main, low, uricAcid: main, tc: main }, sex)
}

/** A night without a score has nothing to say under its value, and the nutrients' unit would only repeat theirs. */
export function hidesUnit({ type, times }: ClockInTile) {
  return type === RecordType.Nutrients || (type === RecordType.Sleep && times === 0)
}
