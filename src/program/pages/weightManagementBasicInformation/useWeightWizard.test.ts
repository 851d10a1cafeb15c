import { expect, it, vi } from 'vitest'
import { FATHER, personById } from '~demo/server/data/people'
import { surveyAnswers } from '~demo/server/services/surveys'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useWeightWizard } from './useWeightWizard'
import { WizardStep } from './useWizardSteps'

async function open(id: number, more: Record<string, string> = {}) {
  signInAs(FATHER)
  const { state } = mountPage(useWeightWizard, { id: String(id), userId: String(FATHER), cycleType: '2', dateType: '1', cycleNum: '3', ...more })
  await vi.waitUntil(() => state.surveyStatus.value !== 'loading')
  return { ...state, names: () => state.steps.value.map(({ name }) => name) }
}

it('needs three steps without a survey, and leads to the scheme of the new plan', async () => {
  const { names, shown, saveBody, body, target, createPlan, lookAt } = await open(102, { dateType: '2', cycleNum: '21' })
  expect(names()).toEqual(['基本信息', '计划目标', '生成方案'])

  Object.assign(body, { height: '170', weight: '70.5' })
  await saveBody()
  expect([shown.value, target, personById(FATHER).weight]).toEqual([WizardStep.Target, { height: 170, weight: 61.4, days: '21' }, 70.5])

  vi.useFakeTimers()
  await Promise.all([createPlan(), createPlan()])
  lookAt(WizardStep.Body)
  expect(shown.value).toBe(WizardStep.Waiting)
  vi.advanceTimersByTime(3000)
  expect(host.navigations).toEqual([expect.stringMatching(/^redirectTo \/program\/pages\/weightSchemeDetails\/weightSchemeDetailsPage\?planId=\d+&dayIndex=1&userId=1001$/)])
})

it('tells what is missing, one thing at a time', async () => {
  const { body, saveBody, target, createPlan } = await open(107, { cycleType: '1' })
  Object.assign(body, { height: '.', weight: '' })
  await saveBody()
  body.height = '1.70'
  await saveBody()
  body.weight = '70'
  await saveBody()
  body.height = '170'
  await saveBody()
  await createPlan()
  target.days = '00'
  await createPlan()
  expect(toastTexts()).toEqual(['请输入身高', '请输入体重', '请输入正确身高', '请输入目标周期', '请输入目标周期'])
})

it('offers a survey that failed to load again, and asks it anew after another start', async () => {
  const { shown, saveBody, surveyStatus, loadSurvey, answers, saveSurvey, target, lookAt } = await open(103)
  host.intercept = ({ url }) => url.includes('getSignSurveys') ? envelope({ code: 500, msg: '服务繁忙' }) : undefined
  await saveBody()
  expect([shown.value, surveyStatus.value]).toEqual([WizardStep.Survey, 'failed'])

  host.intercept = undefined
  await loadSurvey()
  await saveSurvey()
  expect(toastTexts().at(-1)).toBe('第1题至少选择一个选项')
  answers.value[0].chosen = [answers.value[0].optionsList[1].id]
  await saveSurvey()
  expect([shown.value, surveyAnswers]).toMatchObject([WizardStep.Target, [{ userId: FATHER, questions: [{ optionsList: [{ id: answers.value[0].chosen[0] }] }, {}] }]])

  Object.assign(target, { weight: 64, days: '60' })
  lookAt(WizardStep.Body)
  await saveBody()
  expect([shown.value, answers.value[0].chosen, target]).toMatchObject([WizardStep.Survey, [], { weight: 64, days: '60' }])
  lookAt(WizardStep.Target)
  expect(shown.value).toBe(WizardStep.Survey)
})

it('leaves out a survey that proves empty while it is shown', async () => {
  const { shown, saveBody, names } = await open(103)
  host.intercept = ({ url }) => url.includes('getSignSurveys') ? envelope({ data: {} }) : undefined
  await saveBody()
  expect([shown.value, names().length]).toEqual([WizardStep.Target, 3])
})
