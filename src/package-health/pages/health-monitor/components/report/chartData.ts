import type { VitalSignType } from '@/domain/vitals/metricCodes'
import type { ChartSlot } from '@/domain/vitals/monitorSlots'
import type { BloodFatKey, Figure } from '@/domain/vitals/vitalSigns'
import { vitalSignUnits } from '@/domain/vitals/metricCodes'
import { getAxisRangeByData } from '@/domain/vitals/monitorAxis'

/** An empty record means no chart. */
export interface MonitorChartData {
  xData?: string[]
  /** One for each label; NaN or nothing is a gap. */
  yData?: Figure[]
  /** The diastolic pressures. */
  seriesCompareData?: Figure[]
  min?: number
  max?: number
  Yinterval?: number
  unit?: string
  /** The grade of a point, for its tooltip. */
  statusText?: string | ((value: Figure, compareValue?: Figure) => string)
}

/** Slots that carry a `compareValue` make a second series. `key` says which blood fat it is. */
export function chartDataOf(slots: (ChartSlot & { compareValue?: Figure })[], type: VitalSignType, statusText: MonitorChartData['statusText'], key?: BloodFatKey): MonitorChartData {
  if (!slots.length)
    return {}
  const yData = slots.map(slot => slot.value)
  const seriesCompareData = slots.some(slot => slot.compareValue !== undefined) ? slots.map(slot => slot.compareValue) : []
  const { min, max, interval } = getAxisRangeByData([...yData, ...seriesCompareData], type, key)
  return { xData: slots.map(slot => slot.time), yData, seriesCompareData, min, max, Yinterval: interval, unit: vitalSignUnits[type], statusText }
}
