import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive, ref, watch } from 'vue'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { bodyDataOf, heightProblem, weightProblem } from '@/domain/account/body'
import { planTarget } from '@/domain/plans/body'
import { buildSurveyAnswers, questionsIn, surveyItemsOf, surveyProblem } from '@/domain/services/signSurvey'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { useUserStore } from '@/store/modules/user'
import { replacePage } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'
import { useWizardSteps, WizardStep } from './useWizardSteps'

const FIXED_END = 1
const MONTHS = 1
const DAYS_A_MONTH = 30
const WAITING_MS = 3000

/** A package with a fixed end leaves the length of the plan to the user. */
function daysOf({ cycleType, dateType, cycleNum }: Record<string, string | undefined>) {
  if (Number(cycleType) === FIXED_END || !cycleNum)
    return ''
  return String(Number(cycleNum) * (Number(dateType) === MONTHS ? DAYS_A_MONTH : 1))
}

/** What all steps enter is held here, so that each can be looked at again. */
export function useWeightWizard() {
  const query = usePageQuery()
  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { height, weight } = bodyDataOf(readUserInfoBean()?.user)
  const body = reactive({ height, weight })
  const target = reactive({ height: 0, weight: 0, days: '' })

  const survey = useLoaded(() => ApiModel.programNet.getWeightSignSurveys({ serviceId: Number(query.value?.id), userId: query.value?.userId, type: 2 }))
  const questions = computed(() => questionsIn(survey.data.value))
  const answers = ref(surveyItemsOf([]))
  watch(questions, questions => answers.value = surveyItemsOf(questions, { presetsDates: true }))

  const hasSurvey = () => survey.status.value !== 'loaded' || questions.value.length > 0
  const { steps, shown, moveTo, lookAt } = useWizardSteps(hasSurvey)

  async function loadSurvey() {
    // The form waits for the latest questions, since they replace what was answered.
    survey.status.value = 'loading'
    await survey.load()
    if (!hasSurvey() && shown.value === WizardStep.Survey)
      moveTo(WizardStep.Target)
  }
  onLoad(loadSurvey)

  function aim() {
    const height = Number(body.height)
    if (height !== target.height)
      Object.assign(target, { height, weight: planTarget(height).target, days: daysOf(query.value ?? {}) })
  }

  const { trigger: saveBody } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!Number(body.height))
      return tellProblem('请输入身高')
    if (!Number(body.weight))
      return tellProblem('请输入体重')
    const problem = heightProblem(body.height) || weightProblem(body.weight)
    if (problem)
      return tellProblem(problem)
    lock()
    const id = storage.get('userId')
    try {
      await ApiModel.programNet.weightEssentialInformation({ ...body })
      // The next plan begins with the stored profile.
      await useUserStore().refreshProfile({ id, ...body })
    }
    finally {
      unlock()
    }
    aim()
    if (!hasSurvey())
      return moveTo(WizardStep.Target)
    moveTo(WizardStep.Survey)
    await loadSurvey()
  })

  const { trigger: saveSurvey } = useSubmitGuard(async ({ lock, unlock }) => {
    const problem = surveyProblem(answers.value)
    if (problem)
      return tellProblem(problem)
    lock()
    await ApiModel.programNet.saveAnswer({ surveyId: answers.value[0].surveysId, userId: query.value?.userId, questions: buildSurveyAnswers(answers.value) })
      .catch(toastFailure('提交问卷失败'))
      .finally(unlock)
    moveTo(WizardStep.Target)
  })

  const { trigger: createPlan } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!Number(target.days))
      return tellProblem('请输入目标周期')
    lock()
    const { data: { id: planId } } = await ApiModel.programNet.createWeightProgramme({ serviceId: Number(query.value?.id), targetWeight: target.weight, targetCycle: Number(target.days) })
      .catch(toastFailure('网络请求失败'))
      .finally(unlock)
    moveTo(WizardStep.Waiting)
    goOn(() => replacePage('/program/pages/weightSchemeDetails/weightSchemeDetailsPage', { planId, dayIndex: 1, userId: query.value?.userId }), WAITING_MS, '方案已生成')
  })

  return { steps, shown, lookAt, body, saveBody, answers, surveyStatus: survey.status, loadSurvey, saveSurvey, target, createPlan }
}
