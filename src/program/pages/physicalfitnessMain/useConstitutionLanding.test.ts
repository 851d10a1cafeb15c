import { expect, it } from 'vitest'
import { FATHER, MOTHER, UNCLE } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useConstitutionLanding } from './useConstitutionLanding'

it.each([
  ['a family member, from the hub', { userId: `${MOTHER}` }, FATHER, MOTHER],
  ['whoever follows a shared card', { userId: `${FATHER}`, invitePhone: '13800000001' }, UNCLE, UNCLE],
])('tests %s', (_, query, user, tested) => {
  signInAs(user)
  const { state } = mountPage(useConstitutionLanding, query)
  state.start()
  expect(host.navigations).toEqual([`navigateTo /program/pages/physicalfitnessAssessment/physicalfitnessAssessment?userId=${tested}`])
  expect(state.card.value).toMatchObject({ path: expect.stringContaining(`userId=${tested}`) })
})

it('passes on the phone of a guest\'s invitation until he has signed in', () => {
  const { state, show } = mountPage(useConstitutionLanding, { userId: `${FATHER}`, invitePhone: '13800000001' })
  expect(state.card.value).toMatchObject({ path: expect.stringContaining('invitePhone=13800000001') })
  signInAs(UNCLE)
  show()
  expect(state.card.value).toMatchObject({ path: expect.stringContaining('invitePhone=13800000004') })
})
