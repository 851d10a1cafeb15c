// The value axis of the monitor's charts, and the stretch of the x axis that they show first.
import type { BloodFatKey, Figure } from './vitalSigns'
import { VitalSignType } from './metricCodes'

export interface AxisRange {
  min: number
  max: number
  interval: number
}

interface AxisRule {
  /** The axis of a chart without values. */
  empty: [min: number, max: number]
  /** The room below the smallest and above the largest value. */
  room: [below: number, above: number]
  /** The ends are multiples of this. */
  grid: number
  ceiling?: number
}

const INTERVALS = 5

const rules: Partial<Record<VitalSignType, AxisRule>> = {
  [VitalSignType.HeartRate]: { empty: [40, 120], room: [10, 10], grid: 5 },
  [VitalSignType.BloodOxygen]: { empty: [80, 100], room: [3, 3], grid: 5, ceiling: 100 },
  [VitalSignType.Respiration]: { empty: [10, 30], room: [4, 4], grid: 5 },
  [VitalSignType.Temperature]: { empty: [35, 40], room: [0.5, 0.5], grid: 1 },
  [VitalSignType.BloodPressure]: { empty: [40, 160], room: [30, 20], grid: 5 },
  [VitalSignType.Glucose]: { empty: [2, 12], room: [0.4, 1], grid: 1 },
  [VitalSignType.UricAcid]: { empty: [0, 700], room: [10, 10], grid: 5 },
  [VitalSignType.BloodFat]: { empty: [0, 10], room: [0.5, 0.5], grid: 1 },
}
const ruleOf = (type: VitalSignType): AxisRule => rules[type] ?? { empty: [0, 100], room: [10, 10], grid: 1 }

export function getDefaultAxisRange(type: VitalSignType, key?: BloodFatKey): AxisRange {
  const isSmallFat = type === VitalSignType.BloodFat && (key === 'tg' || key === 'hdl' || key === 'ldl')
  const [min, max] = isSmallFat ? [0, 5] : ruleOf(type).empty
  return { min, max, interval: (max - min) / INTERVALS }
}

/** Makes it five intervals of at least 1 between round ends, in place. */
export function normalizeAxisRange(range: AxisRange, type: VitalSignType) {
  const { grid } = ruleOf(type)
  const top = Math.ceil((range.max > range.min ? range.max : range.min + INTERVALS) / grid) * grid
  range.min = Math.floor(range.min / grid) * grid
  range.interval = Math.max(1, Number(((top - range.min) / INTERVALS).toFixed(2)))
  range.max = range.min + Math.round(INTERVALS * range.interval)
  return range
}

export function getAxisRangeByData(values: Figure[], type: VitalSignType, key?: BloodFatKey) {
  const numbers = values.filter(value => value !== null).map(Number).filter(value => !Number.isNaN(value))
  if (!numbers.length)
    return getDefaultAxisRange(type, key)
  const { room: [below, above], ceiling = Infinity } = ruleOf(type)
  return normalizeAxisRange({ min: Math.max(0, Math.min(...numbers) - below), max: Math.min(ceiling, Math.max(...numbers) + above), interval: 0 }, type)
}

interface Plotted {
  xData?: string[]
  yData?: Figure[]
  seriesCompareData?: Figure[]
  visiblePointCount?: number
}

/** The first and the last position to show: the newest readings, or a few of them in the middle. */
export function getInitialZoomWindow({ xData = [], yData = [], seriesCompareData = [], visiblePointCount = 7 }: Plotted) {
  if (!xData.length)
    return undefined
  const visible = Math.max(1, Math.floor(visiblePointCount) || 7)
  const valued = xData.map((_, index) => index).filter(index => Number(yData[index]) > 0 || Number(seriesCompareData[index]) > 0)
  const endingAt = (endValue: number) => ({ startValue: Math.max(0, endValue - visible + 1), endValue })
  if (!valued.length)
    return endingAt(xData.length - 1)

  const [first, last] = [valued[0], valued[valued.length - 1]]
  if (last - first + 1 >= visible)
    return endingAt(last)
  const start = Math.max(0, Math.floor((first + last) / 2) - Math.floor(visible / 2))
  return endingAt(Math.min(xData.length - 1, start + visible - 1))
}
