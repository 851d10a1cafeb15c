/*
 * Holds the days of a week picker, which start as the workdays unless the query brings a list, and
 * emits them after each toggle.
 */
import type { WeekDayItem } from '@/domain/watch/timesOfDay'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { weekListOf, WORKDAYS } from '@/domain/watch/timesOfDay'
import { emitAppEvent } from '@/events'
import { readJsonQuery, readQuery } from '@/utils/route'

/** There is no button to confirm: the opener has the days after each tap. */
export function useWeekPicker() {
  const days = ref(weekListOf(WORKDAYS))

  onLoad((rawQuery) => {
    const { title, weekList } = readQuery(rawQuery)
    if (title)
      uni.setNavigationBarTitle({ title })
    const given = readJsonQuery<WeekDayItem[]>(weekList)
    // Anything but an array leaves the workdays in place.
    if (Array.isArray(given))
      days.value = weekListOf(given.map(({ value }) => Number(value)))
  })

  function toggle(day: WeekDayItem) {
    day.value = day.value ? 0 : 1
    // Copies go out, so a listener can't change the page's own days.
    emitAppEvent('updateSelectWeek', days.value.map(each => ({ ...each })))
  }

  return { days, toggle }
}
