import type { ClockInViewProps } from './useClockInDay'
import type { Paged } from '@/api/types'
import type { AppEvents } from '@/events'
import { reactive } from 'vue'
import { usePagedList } from '@/hooks/usePagedList'
import { useClockInDay } from './useClockInDay'

type DayRequest<Item> = (query: { dates: string, pageNum: number, pageSize: number }) => Promise<{ data: Paged<Item> | null }>

/** The chosen day of a view whose `records` come page by page. */
export function useDayRecords<Item>(view: ClockInViewProps, request: DayRequest<Item>, reloadOn?: (keyof AppEvents)[]) {
  let dates: string
  const list = usePagedList(page => request({ dates, ...page }))

  function load(day: string) {
    dates = day
    return list.restart()
  }

  return { ...useClockInDay(view, { load, reload: list.reload, reloadOn }), records: reactive(list) }
}
