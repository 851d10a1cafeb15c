import type { ConstitutionForm } from '@/domain/assessments/constitution'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { constitutionAnswers, constitutionProblem } from '@/domain/assessments/constitution'
import { hostedTests } from '@/features/assessments/hostedTests'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { readQuery, replacePage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

/** Time to read that the answers have arrived. */
const NOTICE_MS = 300

export function useConstitutionTest() {
  let userId = 0
  const form = ref<ConstitutionForm>({})

  const { data: questionnaire, status, load } = useLoaded(async () => {
    const answer = await ApiModel.programNet.dialecticalList({ userId })
    form.value = Object.fromEntries(answer.data?.questions?.map(({ id }) => [id, { chosen: [], text: '' }]) ?? [])
    return answer
  })
  const questions = computed(() => questionnaire.value?.questions ?? [])

  onLoad((query) => {
    userId = Number.parseInt(readQuery(query).userId ?? '') || storage.get('userId')!
    load()
  })

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }) => {
    const { id, dialecticalName } = questionnaire.value!
    const problem = constitutionProblem(questions.value, form.value)
    if (problem)
      return tellProblem(problem)

    lock()
    try {
      const { data: testPaper } = await ApiModel.programNet.saveTJAnswer({ dialecticalId: id, userId, questions: constitutionAnswers(questions.value, form.value) })
      toast('提交成功', { icon: 'success' })
      const link = hostedTests.constitutionResult({ userId, testPaper })
      goOn(() => replacePage('/package-health-self/pages/healthSelfH5/healthSelfH5', { link, title: dialecticalName }), NOTICE_MS)
    }
    catch (failure) {
      console.warn('提交失败', failure)
      unlock()
    }
  })

  return { questions, form, status, load, submit }
}
