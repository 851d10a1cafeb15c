import type { ClockInViewProps } from '@/health/pages/healthClockIn/useClockInDay'
import { ApiModel } from '@/api/model'
import { clockInSource, clockInTimeOn } from '@/domain/clockIn/entries'
import { RecordOrder } from '@/domain/records/records'
import { useEarnedPoints } from '@/features/points/useEarnedPoints'
import { useClockInDay } from '@/health/pages/healthClockIn/useClockInDay'
import { useClockInSave } from '@/health/pages/healthClockIn/useClockInSave'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { storage } from '@/utils/storage'

export function useWater(view: ClockInViewProps) {
  const { userId, dataType } = view
  const { answer: drunk, status, choose, reload } = usePeriodAnswer(async (dates: string) => {
    const { data } = await ApiModel.main.getHealthDataList({ userId, dataType, dates, orderSort: RecordOrder.ByMeasuring, pageNum: 1, pageSize: 100 })
    return { count: data?.total ?? 0, newestAmount: data?.records?.[0]?.dataValue ?? '' }
  })
  const { day, calendar, refresh } = useClockInDay(view, { load: choose, reload })
  const { popup: pointsPopup, announce } = useEarnedPoints()

  const clockIn = useClockInSave({
    save: () => ApiModel.main.addHealthData({ userId, dataType, upType: clockInSource(userId, storage.get('userId')), time: clockInTimeOn(day.value) }),
    refresh,
    showPoints: () => announce('plain'),
    failureText: '打卡失败',
  })

  return { calendar, drunk, status, refresh, clockIn, pointsPopup }
}
