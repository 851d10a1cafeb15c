/*
 * Loads the sleep report of a month written as YYYY-MM and turns it into graded days, four
 * statistics and charts. `step` works out the neighbouring month and hands it to `show`, which
 * sets `month` before it loads. The calendar therefore moves to the new month at once and takes
 * its grades from `report`.
 */
import type { SleepMonthReport } from '@/domain/care/sleepReport'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { buildMonthCalendar, gradeMonthEvaluations } from '@/domain/care/sleepMonth'
import { splitSeconds } from '@/domain/care/sleepReport'
import { keepCurrent } from '@/hooks/keepCurrent'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { subtractDate, today } from '@/utils/DateUtils'
import { monthBodyCharts } from './sleepCharts'

const thisMonth = () => today.value.slice(0, 7)

function statisticsOf(report: SleepMonthReport) {
  return [
    { name: '平均睡眠质量', value: report.avgEvaluation ?? '--' },
    { name: '平均睡眠时长', value: splitSeconds(report.avgSleepTime).shortText },
    { name: '最短睡眠时长', value: splitSeconds(report.minSleepTime).shortText },
    { name: '最长睡眠时长', value: splitSeconds(report.maxSleepTime).shortText },
  ]
}

export function useSleepMonth(deviceId: () => number | string) {
  const month = ref(thisMonth())
  // Comparing as text works because the year comes first and months have two digits: '2025-12'
  // sorts before '2026-01'.
  const isCurrent = computed(() => month.value >= thisMonth())

  const { answer: report, status, choose: loadMonthReport, reload } = usePeriodAnswer(async (date: string) => {
    const { data } = await ApiModel.main.getSleepReport({ type: '3', id: deviceId(), date })
    // An answer without data becomes an empty report, whose average quality shows as '--'.
    const answer = (data ?? {}) as SleepMonthReport
    return { ...gradeMonthEvaluations(date, answer.evaluationList), statistics: statisticsOf(answer), body: monthBodyCharts(answer) }
  })

  const calendar = computed(() => buildMonthCalendar(month.value, report.value?.grades))

  function show(chosen: string) {
    month.value = chosen
    return loadMonthReport(chosen)
  }

  function step(months: -1 | 1) {
    if (months > 0 && isCurrent.value)
      return
    // The sign is turned because the helper subtracts: a step of -1 from '2026-01' subtracts one
    // month and gives '2025-12'.
    return show(subtractDate(month.value, -months, 'month', 'YYYY-MM'))
  }

  loadMonthReport(month.value)
  keepCurrent(month, thisMonth, show)

  return { month, isCurrent, calendar, report, status, reload, step }
}
