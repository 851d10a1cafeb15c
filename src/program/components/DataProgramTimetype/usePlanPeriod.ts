import type { ListedPeriod, PeriodKind } from '@/components/pickers/periodKinds'
import { computed, ref, watch } from 'vue'
import { formatDateTime, getWeekBounds, getWeekOptions } from '@/utils/DateUtils'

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

export function usePlanPeriod(props: PlanRange) {
  const range = computed(() => {
    const [min, max] = [props.startTime, props.endTime].map(time => formatDateTime(time))
    return min && max ? { min, max } : undefined
  })
  const limits = ref({ min: '1970-02-01', max: formatDateTime(Date.now()) })

  const kind = ref<PeriodKind>('day')
  /** "2026-03-09", "2026-03-09至2026-03-15" or "2026-03". */
  const chooseDate = ref('')
  const weeks = computed(() => kind.value !== 'week' ? undefined : range.value ? weeksBetween(range.value.min, range.value.max) : [])

  function showLastDate() {
    const { lastDate } = props
    if (weeks.value) {
      const holding = weeks.value.find(({ start, text }) => start <= lastDate && lastDate <= text.split('至')[1])
      chooseDate.value = (holding ?? weeks.value[0])?.text ?? ''
    }
    else {
      chooseDate.value = kind.value === 'month' ? formatDateTime(lastDate, 'YYYY-MM') : lastDate
    }
  }

  watch(() => props.lastDate, lastDate => lastDate && showLastDate(), { immediate: true })
  watch(range, (usable) => {
    limits.value = usable ?? limits.value
    if (usable && kind.value === 'week')
      showLastDate()
  }, { immediate: true })

  /** Gives what to tell the host, as `pick` does. */
  function switchTo(next: PeriodKind) {
    kind.value = next
    showLastDate()
    return { dateType: DATE_TYPES[next]!, chooseDate: chooseDate.value }
  }

  function pick(start: string) {
    chooseDate.value = weeks.value?.find(week => week.start === start)?.text ?? start
    return { chooseDate: chooseDate.value }
  }

  return { kind, chooseDate, start: computed(() => chooseDate.value.split('至')[0]), weeks, limits, switchTo, pick }
}
