import type { WeightPlanDetail } from '@/domain/plans/planDetail'
import { computed, ref, shallowRef, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { dayNumberOf, daysUntil } from '@/domain/plans/planDays'
import { PLAN_NOTICE } from '@/domain/plans/planDetail'
import { loadOnShow } from '@/hooks/loadOnShow'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { usePageQuery } from '@/hooks/usePageQuery'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { today } from '@/utils/DateUtils'
import { openPage, openPageWith } from '@/utils/route'

export const NOTICE_PAGE = '/program/pages/weightManagementProgramAgreement/weightManagementProgramAgreement'

const daysOf = (plan?: WeightPlanDetail) => plan?.dayList ?? []

export function usePlanDay() {
  const query = usePageQuery()
  const planId = computed(() => query.value?.planId ?? '')
  /** Stays while another of its days is on its way. */
  const plan = shallowRef<WeightPlanDetail>()
  /** Empty until the user chooses a day: so the page follows today, also past midnight. */
  const chosen = ref('')

  async function askDay(dayIndex: number) {
    const { data } = await ApiModel.program.getWeightPlanDetail({ planId: planId.value, dayIndex })
    return data ?? Promise.reject(new Error('计划不存在'))
  }

  /** Only the answer tells which of the plan's days today is. */
  async function askChosen(day: string) {
    const asked = dayNumberOf(daysOf(plan.value), day)
    const answer = await askDay(asked)
    const wanted = dayNumberOf(daysOf(answer), day)
    return wanted === asked ? answer : askDay(wanted)
  }

  const { answer, status, choose, reload } = usePeriodAnswer(askChosen)
  watch(answer, answer => plan.value = answer ?? plan.value)
  loadOnShow(() => plan.value ? reload() : choose(chosen.value))
  onOwnerEnd(watch(today, () => chosen.value || choose('')))

  const days = computed(() => daysOf(plan.value))
  const dayNumber = computed(() => dayNumberOf(days.value, chosen.value))
  const activeDay = computed(() => days.value[dayNumber.value - 1]?.day ?? '')

  function chooseDay(day: string) {
    if (day === activeDay.value)
      return
    chosen.value = day
    choose(day)
  }

  function openCalendar() {
    const reservationSettings = { startDay: days.value[0]?.day ?? null, endDay: days.value.slice(-1)[0]?.day ?? null }
    openPageWith('/program/pages/orderMajordomSelectDate/index', 'init', { reservationSettings, selectedDate: activeDay.value }, { selected: chooseDay })
  }

  function openAgreement() {
    const { programmeInfo, days } = plan.value!
    openPage(NOTICE_PAGE, { planId: planId.value, bmi: programmeInfo.bmi, days, title: programmeInfo.programmeName, type: PLAN_NOTICE.PLAN })
  }

  return {
    plan,
    days,
    dayNumber,
    activeDay,
    isToday: computed(() => activeDay.value === today.value),
    /** Of the day; undefined until they have come. */
    tasks: computed(() => answer.value && (answer.value.programmeInfo.dimensions ?? [])),
    daysLeft: computed(() => plan.value?.startTime ? daysUntil(plan.value.startTime) : 0),
    status,
    reload,
    chooseDay,
    openCalendar,
    openAgreement,
    openPlans: () => openPage('/program/pages/weightPlanList/weightPlanListPage', { proType: plan.value?.programmeInfo.proType }),
  }
}
