import type { ManualSleepValue } from '@/domain/sleep/nightFigures'
import type { ClockInViewProps } from '@/health/pages/healthClockIn/useClockInDay'
import { computed, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { RecordOrder } from '@/domain/records/records'
import { nightFiguresOf, nightGradesOf } from '@/domain/sleep/nightFigures'
import { frameOf, sleepSegmentsOf } from '@/domain/sleep/sleepSegments'
import { emitAppEvent } from '@/events'
import { useClockInDay } from '@/health/pages/healthClockIn/useClockInDay'
import { useLoaded } from '@/hooks/useLoaded'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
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
    return { id: record.id, total: numberOrZero(sleepTotal), stars: numberOrZero(star), createTime: record.createTime }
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

  /** A night that was entered wrongly can be entered anew once it is gone. */
  const { trigger: remove } = useSubmitGuard(async ({ lock, unlock }) => {
    const night = sleep.value?.entered
    if (!night || !(await uni.showModal({ title: '提示', content: '删除后该睡眠记录将无法恢复，请确认是否删除？' })).confirm)
      return
    lock()
    try {
      await ApiModel.main.deleteHealthData({ ids: String(night.id) })
      emitAppEvent('addDataRefresh-home')
      emitAppEvent('addDataRefresh-sleep')
    }
    catch (failure) {
      console.warn('删除睡眠记录失败', failure)
    }
    finally {
      unlock()
    }
  })

  return { calendar, sleep, grades, status, refresh, summary, summaryStatus, loadSummary, enterByHand, remove }
}
