import type { ClockInViewProps } from './useClockInDay'
import type { Paged } from '@/api/types'
import type { AppEvents } from '@/events'
import { reactive } from 'vue'
import { usePagedList } from '@/hooks/usePagedList'
import { useClockInDay } from './useClockInDay'

interface DayRecords<Item> {
  request: (query: { dates: string, pageNum: number, pageSize: number }) => Promise<{ data: Paged<Item> | null }>
  /** A `usePeriodAnswer` for what else the view shows of the day. */
  beside?: { choose: (day: string) => unknown, reload: () => unknown }
  reloadOn?: (keyof AppEvents)[]
}

/** The chosen day of a view whose `records` come page by page. */
export function useDayRecords<Item>(view: ClockInViewProps, { request, beside, reloadOn }: DayRecords<Item>) {
  let dates: string
  const list = usePagedList(page => request({ dates, ...page }))

  function load(day: string) {
    dates = day
    return Promise.all([list.restart(), beside?.choose(day)])
  }
  const reload = () => Promise.all([list.reload(), beside?.reload()])

  return { ...useClockInDay(view, { load, reload, reloadOn }), records: reactive(list) }
}
