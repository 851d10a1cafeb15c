import { RecordSource } from '@/domain/records/records'
import { formatNow, today } from '@/utils/DateUtils'

export const isToday = (day: string) => day === today.value

/** The `time` of a clock-in that is made now for a day: the present moment for today, else that day's beginning. */
export function clockInTimeOn(day: string) {
  return isToday(day) ? formatNow('YYYY-MM-DD HH:mm:ss') : `${day} 00:00:00`
}

/** The time of a meal or a user-defined record: the present time of day on that day, or today. */
export function presentTimeOn(day?: string) {
  return `${day || today.value} ${formatNow('HH:mm:ss')}`
}

/** The `upType` of a clock-in that the user makes for a person. */
export function clockInSource(personId: number, userId: number | undefined) {
  return personId === userId ? RecordSource.Own : RecordSource.Family
}
