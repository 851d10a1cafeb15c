import type { ClockInViewProps } from '@/health/pages/healthClockIn/useClockInDay'
import { ApiModel } from '@/api/model'
import { useDayRecords } from '@/health/pages/healthClockIn/useDayRecords'
import { openPage } from '@/utils/route'

export function useExercise(view: ClockInViewProps) {
  const { userId } = view
  const { day, calendar, records, refresh } = useDayRecords(view, {
    request: query => ApiModel.main.findHealthSportsList({ userId, ...query }),
    reloadOn: ['addDataRefresh-exercise'],
  })

  return { calendar, records, refresh, add: () => openPage('/health/pages/addExercise/addExercise', { userId, date: day.value }) }
}
