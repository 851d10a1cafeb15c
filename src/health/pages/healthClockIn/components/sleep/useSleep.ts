import type { ManualSleepValue } from '@/domain/sleep/nightFigures'
import type { ClockInViewProps } from '@/health/pages/healthClockIn/useClockInDay'
import { computed, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { RecordOrder } from '@/domain/records/records'
import { nightFiguresOf, nightGradesOf } from '@/domain/sleep/nightFigures'
import { frameOf, sleepSegmentsOf } from '@/domain/sleep/sleepSegments'
import { useClockInDay } from '@/health/pages/healthClockIn/useClockInDay'
import { useLoaded } from '@/hooks/useLoaded'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { numberOrZero } from '@/utils/numbers'
import { openPage } from '@/utils/route'

export function useSleep(view: ClockInViewProps) {
  const { userId, dataType } = view

  async function measuredOn(date: string) {
    const { data } = await ApiModel.main.getSleepData({ id: userId, date })
    if (!data?.value?.length)
      return
    const { startTime, endTime } = frameOf(sleepSegmentsOf(data.value))
    return { date, figures: nightFiguresOf(data), hasTimes: !!startTime && !!endTime }
  }

  async function enteredOn(dates: string) {
    const { data } = await ApiModel.main.getHealthDataList({ userId, dataType, dates, orderSort: RecordOrder.ByMeasuring, pageNum: 1, pageSize: 20 })
    const record = data?.records?.[0]
    if (!record)
      return
    const { sleepTotal, star }: ManualSleepValue = JSON.parse(String(record.dataValue))
    return { total: numberOrZero(sleepTotal), stars: numberOrZero(star), createTime: record.createTime }
  }

  const { answer: sleep, status, choose, reload } = usePeriodAnswer(async (date: string) => {
    const measured = await measuredOn(date)
    return { measured, entered: measured ? undefined : await enteredOn(date) }
  })
  const { day, calendar, refresh } = useClockInDay(view, { load: choose, reload, reloadOn: ['addDataRefresh-sleep'] })

  // The figures don't wait for the chart, nor fail with it.
  const { data: summary, status: summaryStatus, load: loadSummary } = useLoaded(async () => {
    const night = sleep.value?.measured
    return night?.hasTimes ? ApiModel.program.getSleepDataByDay({ userId, date: night.date }) : { data: null }
  })
  watch(sleep, () => {
    summary.value = undefined
    summaryStatus.value = 'loading'
    loadSummary()
  })

  /** None before the night's own have come: a grade must not change under the reader's eyes. */
  const grades = computed(() => {
    const figures = sleep.value?.measured?.figures
    return figures && summaryStatus.value === 'loaded' ? nightGradesOf(figures, summary.value) : undefined
  })

  const enterByHand = () => openPage('/health/pages/addSleepClockin/addSleepClockin', { userId, date: day.value })

  return { calendar, sleep, grades, status, refresh, summary, summaryStatus, loadSummary, enterByHand }
}
