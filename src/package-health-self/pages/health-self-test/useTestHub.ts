import type { SurveySummary } from '@/domain/assessments/surveys'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { ALL_CLASSES } from '@/components/lists/ClassTabs/allClasses'
import { hostedTests } from '@/features/assessments/hostedTests'
import { useLoaded } from '@/hooks/useLoaded'
import { usePagedList } from '@/hooks/usePagedList'
import { openPage, readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'
import { assessments, psychCard } from './tests'

type Panel = 'health' | 'psychology'

export function useTestHub() {
  let userId: number | undefined

  const offer = useLoaded(() => ApiModel.setting.getOrgQuestionList({}))
  const classes = useLoaded(() => ApiModel.setting.getSurveysClassifyList(), [])
  const classIndex = ref(ALL_CLASSES)
  const surveys = usePagedList<SurveySummary>((page) => {
    const classifyId = classes.data.value[classIndex.value]?.classifyId || undefined
    return ApiModel.setting.getSurveysList({ userId, ...page, classifyId })
  })

  const offeredTests = computed(() => {
    const types = offer.data.value?.selfTest?.map(({ type }) => type) ?? []
    return assessments.filter(({ id }) => types.includes(id))
  })
  const psychTests = computed(() => offer.data.value?.psychologicalAssessment?.map(psychCard) ?? [])

  const hasAnswers = ref(false)
  const hasFailed = computed(() => [offer, classes, surveys].some(({ status }) => status.value === 'failed'))
  const status = computed(() => !hasAnswers.value ? 'loading' : hasFailed.value ? 'failed' : 'loaded')

  const chosenPanel = ref<Panel>('health')
  /** What the organisation offers. It is known once all three answers are there. */
  const panels = computed(() => {
    const hasHealth = offeredTests.value.length || surveys.items.value.length || classes.data.value.length
    const found: Panel[] = [...hasHealth ? ['health' as const] : [], ...psychTests.value.length ? ['psychology' as const] : []]
    return hasAnswers.value ? found : []
  })
  const panel = computed(() => panels.value.includes(chosenPanel.value) ? chosenPanel.value : panels.value[0])

  /** The surveys, and whatever has not come yet. */
  async function load() {
    const missing = [offer, classes].filter(({ status }) => status.value !== 'loaded')
    await Promise.all([surveys.reload(), ...missing.map(({ load }) => load())])
    hasAnswers.value = true
  }

  onLoad((query) => {
    userId = Number.parseInt(readQuery(query).userId ?? '') || storage.get('userId')
    load()
  })

  function chooseClass(index: number) {
    classIndex.value = index
    surveys.restart()
  }

  function openAssessment(id: number) {
    const { page, isForPerson } = assessments.find(assessment => assessment.id === id)!
    openPage(page, isForPerson && { userId })
  }

  function openPsychTest(type: number) {
    if (userId !== storage.get('userId'))
      return toast('家人不能自测')
    openPage('/package-health-self/pages/healthSelfTestDetailH5/healthSelfTestDetailH5', { link: hostedTests.psychTest({ type, sex: storage.get('sex'), userId }), type })
  }

  return {
    status,
    load,
    hasFailed,
    panels,
    panel,
    choosePanel: (name: Panel) => chosenPanel.value = name,
    offeredTests,
    psychTests,
    classes: classes.data,
    classIndex,
    chooseClass,
    surveys,
    openAssessment,
    openPsychTest,
    openSurvey: ({ id }: SurveySummary) => openPage('/package-health-self/pages/healthSelfTestMain/healthSelfTestMain', { surveyId: id }),
  }
}
