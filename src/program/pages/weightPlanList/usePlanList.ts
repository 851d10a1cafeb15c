import type { PlanRow } from '@/domain/plans/planDetail'
import { ApiModel } from '@/api/model'
import { loadOnShow } from '@/hooks/loadOnShow'
import { usePagedList } from '@/hooks/usePagedList'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

const EXPIRED = 2

function isExpired({ status }: PlanRow) {
  if (status === EXPIRED)
    toast('方案已过期，暂不支持查看')
  return status === EXPIRED
}

/** The user's plans of one kind. */
export function usePlanList() {
  const query = usePageQuery()
  const askPlans = ({ pageNum }: { pageNum: number }) => ApiModel.programNet.getWeightPlanList({ proType: query.value?.proType ?? '', pageNum })
  // How long a page is, the back end settles by itself: the list goes on for as many pages as it counts.
  const { items: plans, status, moreStatus, reload, loadMore } = usePagedList(askPlans, 1)
  loadOnShow(reload)

  function open(plan: PlanRow) {
    if (!isExpired(plan))
      openPage('/program/pages/weightManagementProgramDetails/weightManagementProgramDetails', { planId: plan.id })
  }

  const goOn = useWayOut()
  /** The health tab shows this plan from now on. */
  const { trigger: switchTo } = useSubmitGuard(async ({ lock, unlock }, plan: PlanRow) => {
    if (isExpired(plan))
      return
    lock()
    await ApiModel.programNet.switchWeightPlan({ planId: plan.id }).finally(unlock)
    goOn(() => uni.switchTab({ url: '/pages/health/index' }), 0, '切换成功')
  })

  return { plans, status, moreStatus, reload, loadMore, open, switchTo }
}
