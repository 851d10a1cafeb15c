import { expect, it, vi } from 'vitest'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useConstitutionTest } from './useConstitutionTest'

it('files the test of a family member under her, and opens her result', async () => {
  signInAs(FATHER)
  const { state } = mountPage(useConstitutionTest, { userId: `${MOTHER}` })
  await vi.waitUntil(() => state.questions.value.length)
  for (const { id, optionsList } of state.questions.value)
    state.form.value[id] = { chosen: [optionsList[0].id], text: '无' }
  await state.submit()
  await vi.waitUntil(() => host.navigations.length)
  expect(host.requests.find(({ data }) => data && 'dialecticalId' in new Object(data))?.data).toMatchObject({ userId: MOTHER })
  expect(host.navigations.map(decodeURIComponent)).toEqual([expect.stringMatching(`^redirectTo .+userId=${MOTHER}&`)])
})
