import { expect, it, vi } from 'vitest'
import { familyLinks } from '~demo/server/data/family'
import { DAUGHTER, FATHER, MOTHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { tilesOf } from './tiles'
import { useHealthTab } from './useHealthTab'

async function openTab() {
  signInAs(FATHER)
  const { state } = mountPage(useHealthTab)
  await vi.waitUntil(() => state.profile.value && state.people.value.length > 1)
  return state
}

it('never shows one person\'s values under another\'s name', async () => {
  const tab = await openTab()
  let answerForMother!: () => void
  host.intercept = ({ data }) => data?.id === MOTHER ? new Promise<void>(resolve => answerForMother = resolve) : undefined

  const motherChosen = tab.choose(MOTHER)
  expect(tab.tiles.value).toEqual([])
  await tab.choose(DAUGHTER)
  answerForMother()
  await motherChosen

  expect(tab.profile.value?.name).toBe('陈晓雯')
})

it('goes back to the user when the chosen member was unlinked', async () => {
  const tab = await openTab()
  await tab.choose(MOTHER)
  familyLinks.shift()
  await tab.load()

  expect(tab.people.value.map(person => person.name)).toEqual(['自己', '女儿'])
  expect(tab.profile.value?.name).toBe('陈建国')
  expect(host.toasts).toEqual([])
})

it('asks nothing for a guest', async () => {
  const { state } = mountPage(useHealthTab)
  await state.choose(state.chosenId.value)
  expect(state.isGuest.value).toBe(true)
  expect(host.requests).toEqual([])
})

it('makes no tile of a missing, unfinished or hidden reading', () => {
  const time = '2026-03-09 08:05:00'
  const info = { hrData: { hr: 104, hrTime: time, hrMessage: '偏高' }, soData: { so: 0, soTime: time }, bloodSugarData: { bloodsugar: 5, time, model: 1 } }
  expect(tilesOf(info)).toMatchObject([{ name: '心率', value: 104, time: '03-09 08:05', verdict: '偏高', isNormal: false }])
  expect(tilesOf({ ...info, demonstrate: 1 })).toEqual([])
})
