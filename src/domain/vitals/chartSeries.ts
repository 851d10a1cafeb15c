import type { VitalSignType } from './metricCodes'
import type { Figure } from './vitalSigns'
import { hasFraction, numberOrZero } from '@/utils/numbers'
import { vitalSignUnits } from './metricCodes'

/** The vital signs, then weight and BMI. */
export type UnitType = VitalSignType | 10 | 11

const chartUnits: Record<UnitType, string> = { ...vitalSignUnits, 10: 'kg', 11: '' }

export const chartUnitOf = (unitType: UnitType) => chartUnits[unitType] ?? ''

/** What a line or bar chart draws. NaN is a gap. */
export interface ChartSeriesData<Value = Figure> {
  /** A label may hold a line break. */
  xData: string[]
  seriesData: Value[]
  /** Empty when nothing is compared. */
  seriesCompareData: Value[]
  /** The bounds of the data, not of the axis. */
  min: number
  max: number
  unitType: UnitType
}

/** Without the noise of binary fractions: 3.9 - 0.2 is 3.6999999999999997. */
export const toHundredths = (value: number) => Number(value.toFixed(2))

/** An axis of exactly `steps` whole intervals, with a little room around the data. */
export function chartAxisRange(least: Figure, most: Figure, steps: number) {
  const [min, max] = [least, most].map(numberOrZero)
  const roomAt = (bound: number) => hasFraction(bound) ? 0.2 : 1
  const lower = toHundredths(min < roomAt(min) ? min : min - roomAt(min))
  const step = Math.trunc(toHundredths(max + roomAt(max) - lower) / steps) + 1
  return { min: lower, max: toHundredths(lower + steps * step), interval: Math.abs(step) }
}
