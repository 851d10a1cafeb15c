/*
 * Leads the user through a questionnaire in steps on a single page. The questions load when the
 * page opens, `step` picks the ones to show by their `titleSort`, and the answers to the various
 * steps gather in one list. That list is checked step by step but sent only from the last one.
 * `goOn` serves the one button: it checks the shown questions, then either advances or submits,
 * announces the new result and leaves.
 */
import type { RiskAnswerItem, RiskQuestion } from '@/domain/assessments/risks'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { askedQuestions, bodyOf, riskStepProblem } from '@/domain/assessments/risks'
import { emitAppEvent } from '@/events'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { toast } from '@/utils/toast'

const LAST_STEP = 3
const THANKS_MS = 2000

export function useRiskQuestionnaire() {
  const { data: questions, status, load } = useLoaded(async () => {
    const { data } = await ApiModel.setting.getQuestionList()
    return { data: askedQuestions(data?.questions ?? []) }
  }, [])
  onLoad(load)

  const step = ref(1)
  const shown = computed(() => questions.value.filter(({ titleSort }) => titleSort === step.value))

  /** In the order in which the questions were first answered. */
  const answers = ref<RiskAnswerItem[]>([])
  const answerTo = ({ questionId }: Pick<RiskQuestion, 'questionId'>) => answers.value.find(answer => answer.questionId === questionId)

  function answer({ templateId, questionId }: Pick<RiskQuestion, 'templateId' | 'questionId'>, optiont: string) {
    const given = answerTo({ questionId })
    // A second answer changes the entry in place, so a question has at most one entry and keeps
    // its position.
    if (given)
      given.optiont = optiont
    else
      answers.value.push({ templateId, questionId, optiont })
  }

  const bodyTyped = (question: RiskQuestion) => bodyOf(answerTo(question)?.optiont ?? '')

  function typeBody(question: RiskQuestion, typed: Partial<ReturnType<typeof bodyOf>>) {
    // Height and weight share one answer, so the typed half replaces its own part and the other is
    // carried over: with height 170 stored, typing weight 65 stores `170,65`.
    const { height, weight } = { ...bodyTyped(question), ...typed }
    answer(question, `${height},${weight}`)
  }

  const wayOut = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: goOn } = useSubmitGuard(async ({ lock, unlock }) => {
    const problem = riskStepProblem(shown.value, answers.value)
    if (problem)
      return tellProblem(problem, shown.value.find(question => !answerTo(question))?.question)
    if (step.value < LAST_STEP) {
      step.value++
      return uni.pageScrollTo({ scrollTop: 0, duration: 0 })
    }

    // Locked only for the submission, since moving on a step needs no lock. After a failure the
    // answers stay and the button works again; after a success it stays locked while the thanks
    // are shown.
    lock()
    try {
      await ApiModel.setting.submitQuestion(answers.value)
    }
    catch (failure) {
      console.warn('提交失败', failure)
      return unlock()
    }
    emitAppEvent('refresh-risk', '')
    toast('感谢您的填写', { icon: 'success', duration: THANKS_MS })
    wayOut(leavePage, THANKS_MS)
  })

  return {
    questions,
    status,
    load,
    step,
    shown,
    answerTo,
    answer,
    bodyTyped,
    typeBody,
    buttonText: computed(() => step.value < LAST_STEP ? '下一步' : '提交'),
    goOn,
  }
}
