import type { PlanTrendSection } from '@/domain/plans/planTrends'
import type { ServicePlan } from '@/domain/plans/servicePlan'
import { ApiModel } from '@/api/model'
import { TREND_PERIOD } from '@/domain/plans/planTrends'
import { loadOnShow } from '@/hooks/loadOnShow'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'

const PERIODS = { 'date': TREND_PERIOD.DAY, 'week': TREND_PERIOD.WEEK, 'year-month': TREND_PERIOD.MONTH }

export function usePlanTrend(props: { section: PlanTrendSection, plan: ServicePlan, lastDate: string }) {
  let type: number = TREND_PERIOD.DAY

  const { answer, status, choose, reload } = usePeriodAnswer(async ([date, endDate = '']: string[]) => {
    const period = type
    const { data } = await ApiModel.main.getexecuteDataTrendList({ id: props.plan.id, type: period, date, endDate, dataType: props.section.recordType })
    return { trend: data ?? { model: null, value: null }, period }
  })

  /** A week reads "2026-03-09至2026-03-15". */
  const pick = (chosen: string) => choose(chosen.split('至'))

  function switchTo({ dateType, chooseDate }: { dateType: keyof typeof PERIODS, chooseDate: string }) {
    type = PERIODS[dateType]
    return pick(chooseDate)
  }

  pick(props.lastDate)
  // The user may come back from adding a record.
  loadOnShow(reload)

  return { answer, status, load: reload, switchTo, pick }
}
