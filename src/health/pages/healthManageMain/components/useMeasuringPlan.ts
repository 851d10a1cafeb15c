import type { BpPlanSettings, PlanWeekday } from '@/domain/records/measuringPlan'
import { computed, reactive, shallowRef } from 'vue'
import { ApiModel } from '@/api/model'
import { PlanDayStatus, planWeekdays } from '@/domain/records/measuringPlan'
import { useAnswer } from '@/hooks/useAnswer'
import { useAppEvent } from '@/hooks/useAppEvent'
import { openPage } from '@/utils/route'

const NO_PLAN: BpPlanSettings = { weeks: '', times: [], isOpen: 0 }
const UNPLANNED_WEEK = planWeekdays.map(({ key }) => ({ week: key, status: PlanDayStatus.NotSet }))

const badges = {
  [PlanDayStatus.NotSet]: { text: '未设置', icon: 'i-tabler-circle-dashed', tone: 'text-ink-soft' },
  [PlanDayStatus.NotDone]: { text: '未完成', icon: 'i-tabler-clock', tone: 'text-caution-deep font-600' },
  [PlanDayStatus.Done]: { text: '已完成', icon: 'i-tabler-circle-check-filled', tone: 'text-good-deep font-600' },
}

/** The signed-in user's plan for measuring his blood pressure, as his card shows it. */
export function useMeasuringPlan() {
  const settings = shallowRef<BpPlanSettings>()
  const week = shallowRef<PlanWeekday[]>([])

  const { status, load } = useAnswer(() => ApiModel.main.getBpMeasuringPlan(), (plan) => {
    settings.value = plan ?? NO_PLAN
    week.value = !plan ? UNPLANNED_WEEK : plan.dateList?.length ? plan.dateList : week.value
  })
  useAppEvent('refresh-plan', load)

  function edit() {
    const { weeks, times, isOpen } = settings.value!
    openPage('/health/pages/settingPlan/settingPlan', { weeks, timesList: times, isOpen })
  }

  return reactive({
    days: computed(() => week.value.map(day => ({
      name: planWeekdays.find(({ key }) => key === String(day.week))?.name ?? '',
      ...badges[day.status] ?? badges[PlanDayStatus.NotSet],
    }))),
    /** Until then it can't be edited: the form would start empty, and replace the plan that there is. */
    isKnown: computed(() => !!settings.value),
    status,
    load,
    edit,
  })
}
