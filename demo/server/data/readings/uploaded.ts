import type { MeasuredType, Measurement } from './measurement'
import type { Night } from './sleep'
import { table } from '../../state'
import { MINUTE } from './calendar'

interface UploadOrigin {
  personId: number
  /** The watch, as its uploads name it. */
  deviceId: string
  dataType: string
}

export const uploadedReadings = table<Measurement & UploadOrigin>()

/** A record may rightly arrive twice: one is kept for each person, watch, type and time. */
export function keepUploaded(origin: UploadOrigin, measurements: Measurement[]) {
  const keyOf = ({ type, time }: Measurement) => `${type} ${time}`
  const known = new Map(uploadedFrom(origin).map(row => [keyOf(row), row]))
  for (const measurement of measurements) {
    const row = { ...origin, ...measurement }
    if (known.has(keyOf(row))) {
      Object.assign(known.get(keyOf(row))!, row)
    }
    else {
      known.set(keyOf(row), row)
      uploadedReadings.push(row)
    }
  }
}

export function uploadedFrom({ personId, deviceId }: Omit<UploadOrigin, 'dataType'>) {
  return uploadedReadings.filter(row => row.personId === personId && row.deviceId === deviceId)
}

/** From any of the person's watches: one for each time, oldest first. */
export function uploadedOf<Type extends MeasuredType>(personId: number, type: Type) {
  const rows = uploadedReadings.filter(row => row.personId === personId && row.type === type)
  const byTime = new Map(rows.map(({ time, value }) => [time, { type, time, value } as Measurement<Type>]))
  return [...byTime.values()].sort((a, b) => a.time - b.time)
}

/** Stretches of sleep that follow each other without a gap are one night. */
export function uploadedNights(personId: number) {
  const nights: Night[] = []
  for (const { time: start, value: { stage, minutes } } of uploadedOf(personId, 'sleep')) {
    if (start > (nights.at(-1)?.end ?? 0))
      nights.push({ start, end: start, stages: [], apnoeaIndex: 0 })
    const night = nights.at(-1)!
    const end = start + minutes * MINUTE
    if (end > night.end) {
      night.stages.push({ stage, start: night.end, end })
      night.end = end
    }
  }
  const apnoeas = uploadedOf(personId, 'apnoea')
  return nights.map(night => ({ ...night, apnoeaIndex: apnoeas.find(({ time }) => night.start <= time && time <= night.end)?.value ?? 0 }))
}
