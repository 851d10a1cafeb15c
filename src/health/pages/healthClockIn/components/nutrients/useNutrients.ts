import type { HealthDataRecord } from '@/domain/records/records'
import type { ClockInViewProps } from '@/health/pages/healthClockIn/useClockInDay'
import { ApiModel } from '@/api/model'
import { RecordOrder } from '@/domain/records/records'
import { useDayRecords } from '@/health/pages/healthClockIn/useDayRecords'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { openPage } from '@/utils/route'

export function useNutrients(view: ClockInViewProps) {
  const { userId, dataType } = view
  const tip = usePeriodAnswer(async (tipsDate: string) => {
    const { data } = await ApiModel.health.findHealthDataTips({ userId, tipsDate, dataType })
    return { text: data?.tipsText }
  })
  const { calendar, records, refresh } = useDayRecords(view, {
    request: query => ApiModel.main.getHealthDataList({ userId, dataType, orderSort: RecordOrder.ByMeasuring, ...query }),
    beside: tip,
    reloadOn: ['addDataRefresh-diet'],
  })

  /** Without a record it adds one. */
  function openForm(bean?: HealthDataRecord) {
    openPage('/health/pages/addNutrientsClockin/addNutrientsClockinPage', { userId, dataType, bean })
  }

  return { calendar, records, refresh, tip: tip.answer, openForm }
}
