import type { DefaultPlanRecord, SleepEvaluation, SleepEvaluationPrefill } from '@/domain/plans/plans'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { bluetoothLogger } from '@/bluetooth/logger'
import { PlanType } from '@/domain/plans/plans'
import { loadGlucoseTargets } from '@/features/vitals/glucoseTargets'
import { useAnswer } from '@/hooks/useAnswer'
import { withNumbers } from '@/utils/numbers'
import { toast } from '@/utils/toast'

const { program, programNet } = ApiModel

async function askForPlans() {
  try {
    // The glucose pages that a plan card opens grade by these.
    return await loadGlucoseTargets() ? await programNet.getDeafultPlanList({}) : { data: null }
  }
  catch (failure) {
    console.error('加载数据失败:', failure)
    throw failure
  }
}

const planFrom = (sent: DefaultPlanRecord) => withNumbers(sent, 'proType', 'status', 'sleepEvaluationStatus')

function prefillOf(plan: DefaultPlanRecord | null): SleepEvaluationPrefill | undefined {
  if (!plan || Number(plan.sleepEvaluationStatus) !== 1)
    return undefined
  return {
    sleepEvaluatScore: plan.sleepEvaluatScore ?? plan.sleepEvaluationScore,
    sleepEvaluatDescription: plan.sleepEvaluatDescription ?? plan.sleepEvaluationDescription,
  }
}

/** The user's own plans, and his word on last night's sleep. */
export function usePlans(openEvaluationForm: (prefill?: SleepEvaluationPrefill) => void) {
  const slides = ref<DefaultPlanRecord[]>([])
  const activeSlide = ref(0)

  // The slides stay while they are reloaded: else all that lies below them would jump at every show.
  const { status, load } = useAnswer(askForPlans, (plans) => {
    slides.value = plans?.map(planFrom) ?? slides.value
    if (activeSlide.value >= slides.value.length)
      activeSlide.value = 0
  })

  async function reloadSleepPlan() {
    try {
      const { data } = await programNet.getSugarPlanList({ proType: PlanType.Sleep })
      slides.value = slides.value.map(slide => data && slide.proType === PlanType.Sleep ? planFrom({ ...slide, ...data, type: slide.type }) : slide)
      bluetoothLogger.success('睡眠计划数据刷新成功', { hasData: !!data })
      return { plan: data }
    }
    catch (failure) {
      bluetoothLogger.error('睡眠计划数据刷新失败', { error: failure })
      console.error('加载数据失败:', failure)
    }
  }

  /** Without the stored evaluation the form stays closed: confirming an empty one would overwrite the remark. */
  async function openSleepEvaluation() {
    const answer = await reloadSleepPlan()
    if (answer)
      openEvaluationForm(prefillOf(answer.plan))
  }

  async function saveSleepEvaluation({ score, remark }: SleepEvaluation) {
    try {
      await program.saveSleepEvaluation({ score, description: remark })
    }
    catch (failure) {
      return console.error('睡眠自我评价提交后刷新失败:', failure)
    }
    await reloadSleepPlan()
    toast('已提交')
  }

  return { slides, activeSlide, status, load, openSleepEvaluation, saveSleepEvaluation }
}
