import type { CalendarRange } from './months'
import { computed, shallowRef } from 'vue'
import { buildMonths } from './months'

/** The months of `range`, for a `MonthCalendar`; none without a range. The lunar names follow once they have arrived. */
export function useMonths(range: () => CalendarRange | undefined) {
  const lunarName = shallowRef<(day: string) => string>()
  import('./lunarDayName').then((module) => {
    lunarName.value = module.lunarDayName
  }).catch(failure => console.warn('农历加载失败', failure))

  return computed(() => {
    const asked = range()
    return asked ? buildMonths(asked, lunarName.value) : []
  })
}
