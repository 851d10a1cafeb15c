import type { AppEvents } from '@/events'
import { computed, reactive, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { keepCurrent } from '@/hooks/keepCurrent'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageTimer } from '@/hooks/usePageTimer'
import { getAdjacentMonths, today } from '@/utils/DateUtils'
import { calendarGrid } from './calendarGrid'

/** What the page gives each of its views. A view lives and ends with one person, but its kind may change. */
export interface ClockInViewProps {
  userId: number
  dataType: number
}

interface DayContent {
  /** For the first day, another day or another kind: what was shown must go. */
  load: (day: string) => unknown
  /** After a clock-in was saved or deleted: what is shown stays until the answer comes. */
  reload: () => unknown
  /** The events that tell of one. */
  reloadOn?: (keyof AppEvents)[]
  /** For a kind that the clock-in service counts, under this type of its own. */
  clockInType?: number
}

/** The chosen day of a view, and the `calendar` for its `ClockInFrame`. */
export function useClockInDay(view: ClockInViewProps, { load, reload, reloadOn = [], clockInType }: DayContent) {
  const day = ref(today.value)
  keepCurrent(day, () => today.value)
  const month = computed(() => day.value.slice(0, 7))
  const marksKey = computed(() => `${view.dataType} ${month.value}`)

  const marks = useLoaded(async () => {
    const key = marksKey.value
    const { data } = await (clockInType
      ? ApiModel.main.getClockInTotal({ type: clockInType, date: month.value, id: view.userId })
      : ApiModel.main.getClockTotal({ dataType: view.dataType, month: month.value, userId: view.userId }))
    return { data: { key, days: data ?? [] } }
  })
  const getClockTotalFn = marks.load

  /** After a save, and for a retry: what failed the records has mostly failed the marks too. */
  function refresh() {
    return Promise.all([reload(), getClockTotalFn()])
  }

  // One save may send several of the events.
  const timer = usePageTimer()
  for (const name of reloadOn) {
    useAppEvent(name, () => {
      timer.cancelAll()
      timer.after(0, refresh)
    })
  }

  watch(marksKey, getClockTotalFn, { immediate: true })
  watch([day, () => view.dataType], () => load(day.value), { immediate: true })

  function pick(picked: string) {
    // Within a month nothing else would ask again for marks that have failed.
    if (marks.status.value === 'failed' && picked.startsWith(month.value))
      getClockTotalFn()
    day.value = picked
  }

  const isCurrentMonth = computed(() => today.value.startsWith(month.value))
  const calendar = reactive({
    day,
    isCurrentMonth,
    title: computed(() => `${month.value.replace('-', '年')}月`),
    weeks: computed(() => calendarGrid(month.value, today.value, marks.data.value?.key === marksKey.value ? marks.data.value.days : undefined)),
    pick,
    stepMonth(direction: -1 | 1) {
      if (direction < 0 || !isCurrentMonth.value)
        day.value = getAdjacentMonths(month.value, direction < 0 ? 1 : 2)[1]
    },
    backToToday() {
      // Another month's marks are loaded by the change of the day.
      if (isCurrentMonth.value)
        getClockTotalFn()
      day.value = today.value
    },
  })

  return { day, calendar, refresh }
}

export type ClockInCalendarState = ReturnType<typeof useClockInDay>['calendar']
