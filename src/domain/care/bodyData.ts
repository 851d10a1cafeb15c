// What the vital-sign monitor reports of the person in bed.
import type { Figure } from '@/domain/vitals/vitalSigns'
import { formatDateByPattern } from '@/utils/DateUtils'

export enum MovementState {
  Nobody,
  Slight,
  Frequent,
  Still,
}

export interface BodySample<Value = Figure> {
  /** In seconds. */
  time: number
  value: Value
}

export interface ElderlyBodyData {
  hrList?: BodySample[] | null
  respList?: BodySample[] | null
  moveStateList?: BodySample<MovementState>[] | null
  /** In seconds, as is `sleepStart`. */
  onBedTime?: number | string | null
  sleepStart?: number | string | null
  movmentStatus?: MovementState | null
}

export interface VitalChartData {
  xData: string[]
  seriesData: Figure[]
  yAxisConfig?: { min: number, max: number }
}

export const sampleTimeText = (seconds: number | string, pattern = 'HH:mm:ss') => formatDateByPattern(Number(seconds) * 1000, pattern)

function liveAxis(values: Figure[], fallbackMax: number) {
  const numbers = values.map(Number).filter(Number.isFinite)
  if (!numbers.length)
    return { min: 0, max: fallbackMax }
  const [lowest, highest] = [Math.min(...numbers), Math.max(...numbers)]
  const pad = Math.max(2, Math.ceil((highest - lowest) / 10))
  const min = Math.max(0, Math.floor(lowest - pad))
  return { min, max: Math.max(min + 1, Math.ceil(highest + pad)) }
}

/** `fallbackMax` ends the axis when no sample is a number. */
export function liveSeries(samples: BodySample[], fallbackMax: number): VitalChartData {
  const seriesData = samples.map(sample => sample.value)
  return { seriesData, xData: samples.map(sample => sampleTimeText(sample.time)), yAxisConfig: liveAxis(seriesData, fallbackMax) }
}

/** The seconds of six samples, evenly spread from the first to the last. */
export function movementLabels(samples: BodySample[]) {
  const count = samples.length
  const positions = count > 1 ? [...[0, 1, 2, 3, 4].map(fifth => Math.floor(fifth * count / 5)), count - 1] : count ? [0] : []
  return positions.map(position => ({ position, text: sampleTimeText(samples[position].time, 'ss') }))
}
