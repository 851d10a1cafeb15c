import { computed, ref } from 'vue'

/** They keep their numbers when the survey is left out. */
export enum WizardStep { Body, Survey, Target, Waiting }

const NAMES = ['基本信息', '补充信息', '计划目标', '生成方案']

export function useWizardSteps(hasSurvey: () => boolean) {
  const shown = ref(WizardStep.Body)
  /** The one that the user has got to. He may look back at those before it. */
  const current = ref(WizardStep.Body)

  const steps = computed(() => NAMES
    .map((name, step: WizardStep) => ({ name, step, isDone: step < current.value, isReached: step <= current.value, isShown: step === shown.value }))
    .filter(({ step }) => step !== WizardStep.Survey || hasSurvey()))

  function show(step: WizardStep) {
    shown.value = step
    uni.pageScrollTo({ scrollTop: 0, duration: 0 })
  }

  function moveTo(step: WizardStep) {
    current.value = step
    show(step)
  }

  function lookAt(step: WizardStep) {
    if (step <= current.value && current.value !== WizardStep.Waiting)
      show(step)
  }

  return { steps, shown, moveTo, lookAt }
}
