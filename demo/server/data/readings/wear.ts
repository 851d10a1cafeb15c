// Since when a person has worn a watch, and on which days he left it off.
import type { Life } from './lives'
import { REPORT_DAY_START } from '@/domain/reports/reportPeriods'
import { onWorldReset } from '../../state'
import { REGISTERED_DAYS_AGO } from '../cast'
import { DAY, dayOf, daysSince, HOUR } from './calendar'

/** The past is counted back from the day on which it is first asked for, so that it stays the same while the demo runs. */
let beginning: number | undefined
const demoBegan = () => beginning ??= dayOf(Date.now())
onWorldReset(() => {
  beginning = undefined
})

/** The back end thins out what is older to one reading an hour. */
const DETAILED_DAYS = 95

/** The report day that a moment belongs to: it ends at eleven in the morning. */
export const reportDayOf = (time: number) => dayOf(time + DAY - REPORT_DAY_START * HOUR)

/** The day on which the person registered and put his watch on. */
export const firstDayOf = (life: Life) => demoBegan() - REGISTERED_DAYS_AGO[life.id]

/** The days since then that a span touches, oldest first; none for someone without a watch. */
export const watchDays = (life: Life, from?: number, to?: number) => life.wearsWatch ? daysSince(firstDayOf(life), from, to) : []

export const isWorn = (life: Life, time: number) => !life.daysWithoutWatch?.includes(demoBegan() - reportDayOf(time))

export const isThinnedOut = (day: number) => day < demoBegan() - DETAILED_DAYS
