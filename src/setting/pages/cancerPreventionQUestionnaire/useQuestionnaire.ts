import type { FormQuestion, HiddenQuestions, Sex } from '@/domain/screening/questionnaire'
import type { Modal } from '@/hooks/useModalPromise'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref, shallowRef } from 'vue'
import { ApiModel } from '@/api/model'
import { isMale } from '@/domain/account/user'
import { answerProblem, answerRecords, blankForm, hasAnswers, hiddenAfter, hiddenAtFirst, questionnaireName } from '@/domain/screening/questionnaire'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { replacePage } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'

export function useQuestionnaire() {
  const query = usePageQuery()
  const dialog = ref<Modal>()
  const sex = ref<Sex>(isMale(readUserInfoBean()?.user?.sex || '1') ? '男' : '女')
  const titleIndex = ref(0)
  const isPicking = ref(false)
  /** One form for each questionnaire, so that answers outlast a look at another. */
  const forms = ref<FormQuestion[][]>([])
  const hidden = shallowRef<HiddenQuestions>(new Set())

  const questionnaires = useLoaded(() => ApiModel.main.getAnswerDetail({ sex: 1 }), [])
  const titles = computed(() => questionnaires.data.value.map(({ title }) => title))
  const questions = computed(() => forms.value[titleIndex.value] ?? [])

  function choose(index: number) {
    titleIndex.value = index
    hidden.value = hiddenAtFirst(titles.value[index] ?? '', sex.value)
  }

  function startAnew() {
    forms.value = questionnaires.data.value.map(questionnaire => blankForm(questionnaire, sex.value))
    choose(0)
  }

  async function load() {
    await questionnaires.load()
    startAnew()
  }
  onLoad(load)

  /** The questions differ between men and women, so all answers go. */
  async function chooseSex(chosen: Sex) {
    if (chosen === sex.value)
      return
    if (forms.value.some(hasAnswers) && !await dialog.value?.showModal({ content: '更换性别后，已填写的答案将全部清空，是否继续？' }))
      return
    sex.value = chosen
    startAnew()
  }

  const questionOf = (id: number) => questions.value.find(question => question.id === id)!

  function answer(id: number, value: FormQuestion['answer']) {
    const question = questionOf(id)
    question.answer = value
    if (typeof value !== 'boolean')
      hidden.value = hiddenAfter(hidden.value, question, value)
  }

  function type(id: number, field: number, text: string) {
    const question = questionOf(id)
    // Leaving a field reports its text once more.
    if (question.options[field].value === text)
      return
    question.options[field].value = text
    question.answer = question.options.map(({ value }) => value).join('')
  }

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }) => {
    const problem = answerProblem(questions.value, hidden.value)
    if (problem)
      return tellProblem(problem.text, problem.question)
    const orderNo = query.value?.orderNo ?? ''
    lock()
    await ApiModel.main.saveAnswerResult({
      userId: storage.get('userId')!,
      orderNo,
      directoryId: questions.value[0].directoryId,
      answerReqList: answerRecords(questions.value),
    }).catch((failure) => {
      unlock()
      throw failure
    })
    await dialog.value?.showModal({ content: '您的调查问卷已提交成功，请尽快上传检验单', showCancel: false, confirmText: '下一步' })
    goOn(() => replacePage('/setting/pages/cancerUploadCheck/cancerUploadCheck', { orderNo }), 0, '提交成功')
  })

  return {
    dialog,
    status: questionnaires.status,
    load,
    sex,
    chooseSex,
    titles,
    titleIndex,
    name: computed(() => questionnaireName(titles.value[titleIndex.value] ?? '')),
    isPicking,
    choose,
    shown: computed(() => questions.value.filter(({ titleSort }) => !hidden.value.has(titleSort))),
    answer,
    type,
    submit,
  }
}
