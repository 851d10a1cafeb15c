import type { ClockInViewProps } from '@/health/pages/healthClockIn/useClockInDay'
import { ApiModel } from '@/api/model'
import { clockInSource, clockInTimeOn } from '@/domain/clockIn/entries'
import { RecordOrder } from '@/domain/records/records'
import { emitAppEvent } from '@/events'
import { useEarnedPoints } from '@/features/points/useEarnedPoints'
import { useClockInDay } from '@/health/pages/healthClockIn/useClockInDay'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

export function useWater(view: ClockInViewProps) {
  const { userId, dataType } = view
  const { answer: drunk, status, choose, reload } = usePeriodAnswer(async (dates: string) => {
    const { data } = await ApiModel.main.getHealthDataList({ userId, dataType, dates, orderSort: RecordOrder.ByMeasuring, pageNum: 1, pageSize: 100 })
    return { count: data?.total ?? 0, newestAmount: data?.records?.[0]?.dataValue ?? '' }
  })
  const { day, calendar, refresh } = useClockInDay(view, { load: choose, reload })
  const { popup: pointsPopup, announce } = useEarnedPoints()

  const { trigger: clockIn } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    try {
      await ApiModel.main.addHealthData({ userId, dataType, upType: clockInSource(userId, storage.get('userId')), time: clockInTimeOn(day.value) })
      refresh()
      emitAppEvent('addDataRefresh-home')
      emitAppEvent('clockin-initData')
      if (!await announce('plain'))
        toast('打卡成功', { icon: 'success' })
    }
    catch (failure) {
      console.warn('打卡失败', failure)
      toast('打卡失败')
    }
    finally {
      unlock()
    }
  })

  return { calendar, drunk, status, reload, clockIn, pointsPopup }
}
