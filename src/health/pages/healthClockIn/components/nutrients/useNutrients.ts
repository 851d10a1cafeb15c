import type { HealthDataRecord } from '@/domain/records/records'
import type { ClockInViewProps } from '@/health/pages/healthClockIn/useClockInDay'
import { ApiModel } from '@/api/model'
import { RecordOrder } from '@/domain/records/records'
import { useClockInDay } from '@/health/pages/healthClockIn/useClockInDay'
import { usePagedList } from '@/hooks/usePagedList'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { openPage } from '@/utils/route'

export function useNutrients(view: ClockInViewProps) {
  const { userId, dataType } = view
  let dates: string
  const list = usePagedList(page => ApiModel.main.getHealthDataList({ userId, dataType, dates, orderSort: RecordOrder.ByMeasuring, ...page }))
  const tip = usePeriodAnswer(async (tipsDate: string) => {
    const { data } = await ApiModel.health.findHealthDataTips({ userId, tipsDate, dataType })
    return { text: data?.tipsText }
  })

  function load(day: string) {
    dates = day
    return Promise.all([list.restart(), tip.choose(day)])
  }
  const reload = () => Promise.all([list.reload(), tip.reload()])
  const { calendar } = useClockInDay(view, { load, reload, reloadOn: ['addDataRefresh-diet'] })

  /** Without a record it adds one. */
  function openForm(bean?: HealthDataRecord) {
    openPage('/health/pages/addNutrientsClockin/addNutrientsClockinPage', { userId, dataType, bean })
  }

  return { calendar, records: list.items, status: list.status, moreStatus: list.moreStatus, loadMore: list.loadMore, reload, tip: tip.answer, openForm }
}
