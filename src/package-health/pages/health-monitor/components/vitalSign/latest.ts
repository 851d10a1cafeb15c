import type { LatestEstimate, LatestGlucose, LatestReading } from '@/domain/vitals/monitorReports'
import type { Figure } from '@/domain/vitals/vitalSigns'
import { formatDateTime, formatNow } from '@/utils/DateUtils'

/** What a view's circle shows. */
export interface Latest {
  value?: Figure
  date?: string
  time?: string
  modelStatus?: number
  isAbnormal?: boolean
}

const format = (time: number | undefined, pattern: string) => time ? formatDateTime(time, pattern) : ''

/** An estimate without a time is dated now. */
function orNow(latest: Latest): Latest {
  return latest.date || latest.time ? latest : { ...latest, date: formatNow('YYYY-MM-DD'), time: formatNow('HH:mm') }
}

export function latestReading<Field extends string>(reading: LatestReading<Field> | null | undefined, field: Field): Latest {
  return { value: reading?.[field], date: reading?.timeDay, time: format(reading?.time, 'HH:mm') }
}

export function latestBloodPressure(reading: LatestReading<'gdbp' | 'ddbp'> | null): Latest {
  const { gdbp, ddbp, time } = reading ?? {}
  return { value: Number(gdbp) && Number(ddbp) ? `${gdbp}/${ddbp}` : '--/--', date: format(time, 'YYYY-MM-DD'), time: format(time, 'HH:mm') }
}

export function latestGlucose(reading: LatestGlucose | null): Latest {
  const [date, time] = (reading?.time ?? '').split(' ')
  return orNow({ value: reading?.bloodsugar, date, time, modelStatus: reading?.model })
}

export function latestEstimate<Field extends string>(estimate: LatestEstimate<Field> | null | undefined, field: Field): Latest {
  return orNow({ ...latestReading(estimate?.data, field), modelStatus: estimate?.status })
}
