// The periods that the glucose pages choose. Unlike those of other comparisons, they start on the one that is running.
import type { DateMode } from '@/components/pickers/dateWheels'
import type { PeriodKind } from '@/components/pickers/periodKinds'
import type { DateValue } from '@/utils/DateUtils'
import { formatDateByPattern, getOffsetTimestamp, getWeekBounds, toDateText } from '@/utils/DateUtils'

/** "2026-03-09" for a day and for a week's Monday, "2026-03" or "2026". Only a week has an end. */
export interface SugarPeriod {
  start: string
  end: string
}

export const PERIOD_KINDS: PeriodKind[] = ['day', 'week', 'month', 'year']

const START_PATTERNS = { day: 'YYYY-MM-DD', month: 'YYYY-MM', year: 'YYYY' }

/** The period of this kind in which the moment lies. */
export function periodAround(kind: PeriodKind, moment: DateValue): SugarPeriod {
  if (kind !== 'week')
    return { start: formatDateByPattern(moment, START_PATTERNS[kind]), end: '' }
  const { startOfWeek, endOfWeek } = getWeekBounds(moment)
  return { start: toDateText(startOfWeek), end: toDateText(endOfWeek) }
}

export const periodText = ({ start, end }: SugarPeriod) => end ? [start, end].map(day => formatDateByPattern(day, 'MM.DD')).join('至') : start

/** A week is picked by one of its days. */
export const pickerModeOf = (kind: PeriodKind): DateMode => kind === 'day' || kind === 'week' ? 'date' : kind

/** These pages set no limits, but a wheel must end somewhere. */
export const lastPickableDay = () => getOffsetTimestamp(0, 0, 10)
