import type { CustomCheckinCard } from '@/domain/clockIn/customRecords'
import type { ClockInViewProps } from '@/health/pages/healthClockIn/useClockInDay'
import { watch } from 'vue'
import { ApiModel } from '@/api/model'
import { customCardsOf } from '@/domain/clockIn/customRecords'
import { useClockInDay } from '@/health/pages/healthClockIn/useClockInDay'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { today } from '@/utils/DateUtils'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

export function useCustomClockIns(view: ClockInViewProps) {
  const { answer: cards, status, choose, reload } = usePeriodAnswer(async (dates: string) => {
    const { data } = await ApiModel.health.findUserCustomerCheckinList({ dataType: view.dataType, dates, userId: view.userId })
    return customCardsOf(data)
  })
  const { day, calendar, refresh } = useClockInDay(view, { load: choose, reload, reloadOn: ['clockin-initData', 'addDataRefresh-home'] })

  // Before the new kind is loaded, so that it is asked for once, and for today.
  watch(() => view.dataType, () => {
    day.value = today.value
    cards.value = undefined
  }, { flush: 'sync' })

  // After a failed reload the cards might show a record that was just deleted.
  watch(status, () => status.value === 'failed' && (cards.value = undefined))

  function openForm(date: string, id?: number) {
    openPage('/health/pages/addCustomeClockIn/index', { userId: view.userId, type: view.dataType, date, id })
  }

  return {
    calendar,
    cards,
    status,
    refresh,
    add: () => openForm(day.value),
    open: ({ id, clockDate }: CustomCheckinCard) => id ? openForm(clockDate || day.value, id) : toast('记录信息异常'),
  }
}
