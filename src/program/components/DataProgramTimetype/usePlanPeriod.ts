import type { ListedPeriod, PeriodKind } from '@/components/pickers/periodKinds'
import { computed, ref } from 'vue'
import { keepCurrent } from '@/hooks/keepCurrent'
import { formatDateTime, getWeekBounds, getWeekOptions, today } from '@/utils/DateUtils'

export interface PlanRange {
  /** The day shown first, and after every change of kind. */
  lastDate: string
  /** The plan's first and last day. A time of day may follow. */
  startTime?: string
  endTime?: string
}

export type DateType = 'date' | 'week' | 'year-month'

const DATE_TYPES: Partial<Record<PeriodKind, DateType>> = { day: 'date', week: 'week', month: 'year-month' }

/** The weeks that the days touch, the latest first. */
function weeksBetween(first: string, last: string): ListedPeriod[] {
  const count = getWeekBounds(last).startOfWeek.diff(getWeekBounds(first).startOfWeek, 'week') + 1
  return getWeekOptions(last, count).map(({ value }) => ({ text: value.join('至'), start: value[0] }))
}

/** `onMove` hears of a new period that the user has not chosen: the plan's day has moved on under an open page. */
export function usePlanPeriod(props: PlanRange, onMove: (change: { chooseDate: string }) => void = () => {}) {
  /** The last one that could be read. */
  const range = computed<{ min: string, max: string } | undefined>((known) => {
    const [min, max] = [props.startTime, props.endTime].map(time => formatDateTime(time))
    return min && max ? { min, max } : known
  })
  const limits = computed(() => range.value ?? { min: '1970-02-01', max: today.value })

  const kind = ref<PeriodKind>('day')
  const weeks = computed(() => kind.value !== 'week' ? undefined : range.value ? weeksBetween(range.value.min, range.value.max) : [])

  /** The period of the last date. */
  const lastPeriod = computed(() => {
    const { lastDate } = props
    if (!weeks.value)
      return kind.value === 'month' ? formatDateTime(lastDate, 'YYYY-MM') : lastDate
    const holding = weeks.value.find(({ start, text }) => start <= lastDate && lastDate <= text.split('至')[1])
    return (holding ?? weeks.value[0])?.text ?? ''
  })
  /** "2026-03-09", "2026-03-09至2026-03-15" or "2026-03". */
  const chooseDate = ref(lastPeriod.value)
  keepCurrent(chooseDate, () => lastPeriod.value, (period) => {
    chooseDate.value = period
    onMove({ chooseDate: period })
  })

  /** Gives what to tell the host, as `pick` does. */
  function switchTo(next: PeriodKind) {
    kind.value = next
    chooseDate.value = lastPeriod.value
    return { dateType: DATE_TYPES[next]!, chooseDate: chooseDate.value }
  }

  function pick(start: string) {
    chooseDate.value = weeks.value?.find(week => week.start === start)?.text ?? start
    return { chooseDate: chooseDate.value }
  }

  return { kind, chooseDate, start: computed(() => chooseDate.value.split('至')[0]), weeks, limits, switchTo, pick }
}
