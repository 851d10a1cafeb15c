import type { BowelCleansing, DefecateClockInfo } from '@/domain/clockIn/bowel'
import type { HealthDataRecord } from '@/domain/records/records'
import type { ClockInViewProps } from '@/health/pages/healthClockIn/useClockInDay'
import { reactive, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { BOWEL_MOVEMENT_TYPE, CleansingProduct, HalfOfDay, ORDINARY_MOVEMENT, readBowelEntry } from '@/domain/clockIn/bowel'
import { clockInTimeOn } from '@/domain/clockIn/entries'
import { useClockInDay } from '@/health/pages/healthClockIn/useClockInDay'
import { useClockInSave } from '@/health/pages/healthClockIn/useClockInSave'
import { useDayRecords } from '@/health/pages/healthClockIn/useDayRecords'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { usePresentTime } from '@/hooks/usePresentTime'
import { formatNow, today } from '@/utils/DateUtils'

const MOST_ENTRIES_SHOWN = 4

const presentTime = () => ({ timeType: new Date().getHours() < 12 ? HalfOfDay.Morning : HalfOfDay.Afternoon, time: formatNow('hh:mm') })

export function useBowelMovement(view: ClockInViewProps) {
  const type = BOWEL_MOVEMENT_TYPE
  const { answer: entries, status, choose, reload } = usePeriodAnswer(async (date: string) => {
    const { data } = await ApiModel.main.findClockInList({ type, date, id: view.userId })
    return (data ?? []).slice(0, MOST_ENTRIES_SHOWN).map(readBowelEntry)
  })
  const { day, calendar, refresh } = useClockInDay(view, { load: choose, reload, clockInType: type })

  const { time: moment, followClock } = usePresentTime(presentTime)
  const form = reactive<DefecateClockInfo>({
    ...ORDINARY_MOVEMENT,
    mealType: '',
    get timeType() { return moment.value.timeType },
    set timeType(timeType) { moment.value = { ...moment.value, timeType } },
    get time() { return moment.value.time },
    set time(time) { moment.value = { ...moment.value, time } },
  })
  // Yesterday's last hour may lie ahead on the new day.
  onOwnerEnd(watch(today, followClock))
  // This call names no person: the back end decides whose entry it is.
  const clockIn = useClockInSave({ save: () => ApiModel.main.saveClockIn({ type, clockInfo: { ...form }, clockDate: day.value }), refresh })

  return { calendar, entries, status, refresh, form, clockIn }
}

export function useBowelCleansing(view: ClockInViewProps) {
  const { userId, dataType } = view
  const { day, calendar, refresh, records } = useDayRecords<HealthDataRecord & Partial<BowelCleansing>>(view, {
    request: query => ApiModel.main.getHealthDataList({ userId, dataType, ...query }),
  })

  const form = reactive<BowelCleansing>({ mealType: CleansingProduct.Drink, dataValue: '1', mealExplain: '' })
  const clockIn = useClockInSave({ save: () => ApiModel.main.addHealthData({ userId, dataType, ...form, time: clockInTimeOn(day.value) }), refresh })

  return { calendar, records, refresh, form, clockIn }
}
