import { expect, it, vi } from 'vitest'
import { DAUGHTER, FATHER, MOTHER, UNCLE } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useTestHub } from './useTestHub'

async function openHub(person: number, query = {}) {
  signInAs(person)
  const { state } = mountPage(useTestHub, query)
  await vi.waitUntil(() => state.status.value !== 'loading')
  return state
}

it.each([
  [FATHER, ['health', 'psychology']],
  [MOTHER, ['psychology']],
  [UNCLE, []],
])('shows person %i what the organisation offers', async (person, panels) => {
  const { panels: shown, panel, status } = await openHub(person)
  expect([shown.value, panel.value, status.value]).toEqual([panels, panels[0], 'loaded'])
})

it('does not say that there is nothing when an answer is missing, and asks for it again', async () => {
  host.intercept = ({ url }) => url.includes('questionnaire/list') ? { statusCode: 500 } : undefined
  const { panels, status, load } = await openHub(MOTHER)
  expect([panels.value, status.value]).toEqual([[], 'failed'])

  host.intercept = undefined
  await load()
  expect([panels.value, status.value]).toEqual([['psychology'], 'loaded'])
})

it('begins a class at its first page', async () => {
  const { classes, chooseClass, surveys } = await openHub(FATHER)
  await surveys.loadMore()
  chooseClass(1)
  expect(surveys.items.value).toEqual([])
  expect(host.requests.at(-1)?.data).toMatchObject({ pageNum: 1, classifyId: classes.value[1].classifyId })
})

it('refuses a psychological test for a family member, whose other tests open', async () => {
  const { openPsychTest, openAssessment } = await openHub(DAUGHTER, { userId: String(FATHER) })
  openPsychTest(5)
  openAssessment(14)
  expect(toastTexts()).toEqual(['家人不能自测'])
  expect(host.navigations).toEqual([`navigateTo /package-health-self/pages/healthRiskAssessment/healthRiskAssessment?userId=${FATHER}`])
})
