import { onLoad } from '@dcloudio/uni-app'
import dayjs from 'dayjs'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { PLAN_NOTICE } from '@/domain/plans/planDetail'
import { keepCurrent } from '@/hooks/keepCurrent'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { toDateText, today } from '@/utils/DateUtils'
import { leavePage } from '@/utils/leavePage'
import { openPage } from '@/utils/route'
import { addPlanReminder } from './planReminder'

/** From here on nobody is asked to skip the cleansing. */
const OVERWEIGHT_BMI = 24

/** What became of the reminder is a toast, which leaving would take away. */
const READING_MS = 1500

const askNotice = (dictId: number) => ApiModel.program.getWeightPlanAgreement({ dictId })

/** One of the two notices. With a plan, that of the plan is also where the user starts it. */
export function usePlanNotice() {
  const query = usePageQuery()
  const type = computed(() => Number(query.value?.type) || PLAN_NOTICE.CLEANSING)
  const hasPlan = computed(() => type.value === PLAN_NOTICE.PLAN && !!query.value?.planId)

  const { data: notice, status, load } = useLoaded(async () => {
    const [cleansing, { data }] = await Promise.all([hasPlan.value ? askNotice(PLAN_NOTICE.CLEANSING) : undefined, askNotice(type.value)])
    return { data: { content: data?.content ?? '', needsCleansing: !!cleansing?.data?.appShow } }
  })

  onLoad(() => {
    uni.setNavigationBarTitle({ title: query.value?.title || (type.value === PLAN_NOTICE.CLEANSING ? '清肠说明' : '方案须知') })
    load()
  })

  const openDialog = ref<'mustTick' | 'skip' | 'start' | 'date'>()
  const hasReadCleansing = ref(false)
  const lastStart = computed(() => toDateText(dayjs(today.value).add(1, 'year')))
  const startDay = ref(today.value)
  keepCurrent(startDay, () => today.value)
  const wantsReminder = ref(true)
  /** The start that stands in the phone's calendar, so that a second try adds no second event. */
  let remindedDay = ''

  function confirmNotice() {
    if (!notice.value?.needsCleansing || hasReadCleansing.value)
      openDialog.value = 'start'
    else
      openDialog.value = Number.parseFloat(query.value?.bmi ?? '') < OVERWEIGHT_BMI ? 'skip' : 'mustTick'
  }

  const goOn = useWayOut()

  const { trigger: startPlan, locked: isStarting } = useSubmitGuard(async ({ lock, unlock }) => {
    openDialog.value = undefined
    lock()
    const { planId = '', title, days } = query.value ?? {}
    const startTime = startDay.value
    const needsReminder = wantsReminder.value && remindedDay !== startTime
    if (needsReminder && await addPlanReminder({ title, startDay: startTime, days }))
      remindedDay = startTime
    await ApiModel.program.openPlanAgreement({ planId, startTime }).catch((failure) => {
      unlock()
      throw failure
    })
    goOn(leavePage, needsReminder ? READING_MS : 0, '计划已开启')
  })

  function openCleansingNotice() {
    const { planId, bmi } = query.value ?? {}
    openPage('/program/pages/weightManagementProgramAgreement/weightManagementProgramAgreement', { planId, bmi, type: PLAN_NOTICE.CLEANSING })
  }

  return { notice, status, load, hasPlan, openDialog, hasReadCleansing, startDay, firstStart: today, lastStart, wantsReminder, isStarting, confirmNotice, startPlan, openCleansingNotice }
}
