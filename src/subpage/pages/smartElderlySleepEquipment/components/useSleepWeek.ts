/*
 * Loads the sleep report of a week, given by its first and last day, and prepares the charts, the
 * comparison and the summary of time in bed. `show` is the way to another week: it stores the
 * dates in `week`, then requests them. `step` moves from the stored week and does nothing when
 * asked to go past the current one.
 */
import type { SleepWeekReport } from '@/domain/care/sleepReport'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { splitSeconds } from '@/domain/care/sleepReport'
import { compareSleepWeeks, currentSleepWeek } from '@/domain/care/sleepWeek'
import { keepCurrent } from '@/hooks/keepCurrent'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { getDateBefore } from '@/utils/DateUtils'
import { stagesChart, timeInBedChart, weekBodyCharts } from './sleepCharts'

function bedSummary({ bedMap }: SleepWeekReport) {
  // The pairs fix the order shown: shortest, average, longest. Number and unit stay separate
  // parts, and a missing `bedMap` passes undefined on to `splitSeconds`.
  return ([['min', '最短'], ['avg', '平均'], ['max', '最长']] as const).map(([field, name]) => {
    const { hours, minutes } = splitSeconds(bedMap?.[field])
    return { name, parts: [{ value: hours, unit: '小时' }, { value: minutes, unit: '分钟' }] }
  })
}

export function useSleepWeek(deviceId: () => number | string) {
  const week = ref(currentSleepWeek())
  // The first day alone tells two weeks apart.
  const isCurrent = computed(() => week.value.date === currentSleepWeek().date)

  const { answer: report, status, choose: loadWeekReport, reload } = usePeriodAnswer(async (dates: typeof week.value) => {
    const { data } = await ApiModel.main.getSleepReport({ type: '2', id: deviceId(), ...dates })
    const answer = (data ?? {}) as SleepWeekReport
    return { stages: stagesChart(answer), comparison: compareSleepWeeks(answer), timeInBed: timeInBedChart(answer), bedSummary: bedSummary(answer), body: weekBodyCharts(answer) }
  })

  function show(chosen: typeof week.value) {
    week.value = chosen
    return loadWeekReport(chosen)
  }

  function step(weeks: -1 | 1) {
    if (weeks > 0 && isCurrent.value)
      return
    // Both ends move by the same seven days, so the week keeps its length. A step forward asks for
    // the date -7 days before, which is 7 days later.
    const moved = (day: string) => getDateBefore(day, -7 * weeks)
    return show({ date: moved(week.value.date), endDate: moved(week.value.endDate) })
  }

  loadWeekReport(week.value)
  keepCurrent(week, currentSleepWeek, show)

  return { week, isCurrent, report, status, reload, step }
}
