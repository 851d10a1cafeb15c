/*
 * Loads the sleep report of one day and describes one of its segments. A new day and a picked
 * segment both go through `choose`: undefined starts with the first segment, while a pick builds
 * on the day already shown. Each of them asks the server for `date`, so `loadDayReport` sets that
 * ref before it calls `choose`.
 */
import type { SleepDayReport } from '@/domain/care/sleepReport'
import { ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { describeSegment } from '@/domain/care/sleepDay'
import { keepCurrent } from '@/hooks/keepCurrent'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { today } from '@/utils/DateUtils'

interface ShownDay {
  segmentOptions: string[]
  /** None on a day without sleep. */
  index?: number
  segment: ReturnType<typeof describeSegment>
}

/**
 * Counts from one: index 0 gives 第1段睡眠, and no index gives 第--段睡眠.
 */
export const segmentName = (index?: number) => `第${index === undefined ? '--' : index + 1}段睡眠`

export function useSleepDay(deviceId: () => number | string) {
  const date = ref(today.value)

  const { answer: day, status, choose, reload } = usePeriodAnswer(async (picked?: { index: number, from: ShownDay }): Promise<ShownDay> => {
    const id = deviceId()
    // Without a device id nothing is requested, and the day is treated as one without sleep.
    const report = id ? (await ApiModel.main.getSleepReport({ type: '1', id, date: date.value })).data as SleepDayReport | null : null
    const segments = report?.itemList ?? []
    if (!segments.length)
      return { segmentOptions: [], segment: describeSegment() }
    if (!picked)
      return { segmentOptions: segments.map((_, index) => segmentName(index)), index: 0, segment: describeSegment(segments[0]) }
    // When the picked segment has gone meanwhile, the former one stays, under its own number.
    const { index, from } = picked
    // Only a picked segment has its times with seconds. `from` also carries the option names, so
    // they stay as first loaded even when the new answer has fewer segments.
    return segments[index] ? { ...from, index, segment: describeSegment(segments[index], 'HH:mm:ss') } : { ...from }
  })

  function loadDayReport(picked = date.value) {
    date.value = picked
    return choose(undefined)
  }

  // With no day shown there is nothing to build on, so the pick turns into undefined and loads the
  // first segment.
  const showChosenSegment = (index: number) => choose(day.value && { index, from: day.value })

  watch(deviceId, () => loadDayReport(), { immediate: true })
  keepCurrent(date, () => today.value, loadDayReport)

  return { date, day, status, reload, loadDayReport, showChosenSegment }
}
