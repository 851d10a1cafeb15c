// Since when a person has worn a watch, and on which days he left it off.
import type { Life } from './lives'
import { onWorldReset } from '../../state'
import { REGISTERED_DAYS_AGO } from '../cast'
import { dayOf, daysSince, REPORT_DAY_LEAD } from './calendar'

/** The past is counted back from the day on which it is first asked for, so that it stays the same while the demo runs. */
let beginning: number | undefined
const demoBegan = () => beginning ??= dayOf(Date.now())
onWorldReset(() => {
  beginning = undefined
})

/** The back end thins out what is older to one reading an hour. */
const DETAILED_DAYS = 95

/** The day on which someone registered; for the wearers also that on which they put their watch on. */
export const firstDayOf = ({ id }: { id: number }) => demoBegan() - (REGISTERED_DAYS_AGO[id] ?? 0)

/** The days since then that a span touches, oldest first; none for someone without a watch. */
export const watchDays = (life: Life, from?: number, to?: number) => life.wearsWatch ? daysSince(firstDayOf(life), from, to) : []

export const isWorn = (life: Life, time: number) => !life.daysWithoutWatch?.includes(demoBegan() - dayOf(time + REPORT_DAY_LEAD))

export const isThinnedOut = (day: number) => day < demoBegan() - DETAILED_DAYS
