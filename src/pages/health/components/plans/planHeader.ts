import type { DefaultPlanRecord } from '@/domain/plans/plans'
import { PlanStatus, PlanType } from '@/domain/plans/plans'

interface HeaderStyle {
  /** The whole header takes the tap, and its arrow shows only while the plan runs. Otherwise only the status does, and always has one. */
  isWholeTappable?: boolean
  showsTotalDays?: boolean
  overText?: string
  defaultTitle?: string
}

const styles: Record<PlanType, HeaderStyle> = {
  [PlanType.Weight]: { showsTotalDays: true },
  [PlanType.Glucose]: { defaultTitle: '血糖计划方案' },
  [PlanType.Sleep]: { isWholeTappable: true },
  [PlanType.Diet]: { isWholeTappable: true, overText: '已结束' },
}

export function planHeaderOf(planType: PlanType, plan: DefaultPlanRecord) {
  const { isWholeTappable = false, showsTotalDays, overText = '已过期', defaultTitle = '' } = styles[planType]
  const isRunning = plan.status === PlanStatus.Running
  const day = `第${plan.currentDay ?? '--'}${showsTotalDays ? `/${plan.totalDay ?? '--'}` : ''}天`
  return {
    title: plan.programmeName || defaultTitle,
    statusText: isRunning ? day : plan.status === PlanStatus.Waiting ? '未开始' : overText,
    hasArrow: isRunning || !isWholeTappable,
    isRunning,
    isWholeTappable,
  }
}
