import { expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useRiskQuestionnaire } from './useRiskQuestionnaire'

const isSave = ({ url }: { url: string }) => url.includes('question/save')

async function openPage() {
  signInAs(FATHER)
  const { state } = mountPage(useRiskQuestionnaire)
  await vi.waitUntil(() => state.questions.value.length)
  const answerStep = () => state.shown.value.forEach(question => question.options.length ? state.answer(question, 'A') : state.typeBody(question, { height: '170', weight: '65' }))
  return { ...state, answerStep }
}

it('keeps the user on the first step until height and weight are figures above 0', async () => {
  const { shown, answerStep, typeBody, goOn, step } = await openPage()
  await goOn()
  answerStep()
  const body = shown.value.find(({ options }) => !options.length)!
  for (const weight of ['', '.', '0.0']) {
    typeBody(body, { weight })
    await goOn()
  }
  expect(toastTexts()).toEqual(['请完成所有调查选项', '身高体重数据不能为空', '身高体重数据不能为空', '身高体重数据不能为0'])
  expect(step.value).toBe(1)
})

it('can be finished although one question has no step, and after a failure sends the same answers once', async () => {
  const { shown, answerStep, answer, goOn } = await openPage()
  for (let step = 1; step < 3; step++) {
    answerStep()
    await goOn()
  }
  answerStep()
  answer(shown.value[0], 'B')

  host.intercept = request => isSave(request) ? { statusCode: 500 } : undefined
  await goOn()
  expect(host.events).toEqual([])
  host.intercept = undefined
  await Promise.all([goOn(), goOn()])
  await goOn()

  const [refused, ...accepted] = host.requests.filter(isSave)
  expect(accepted).toHaveLength(1)
  expect(accepted[0].data).toEqual(refused.data)
  expect(JSON.stringify(accepted[0].data)).toContain('170,65')
  expect(host.events).toEqual([{ name: 'refresh-risk', payload: '' }])
})
