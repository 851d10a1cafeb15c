import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { FATHER, UNCLE } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useOrganization } from './useOrganization'

const JOIN_PAGE = '/setting/pages/changeOrganization/changeOrganization'

function openAs(personId: number) {
  signInAs(personId)
  return mountPage(() => useOrganization(ref({ showModal: async () => true })))
}

it('offers the organisation\'s registration link and the way to another', async () => {
  const { state } = openAs(FATHER)
  await vi.waitUntil(() => state.link.value)
  expect(state.link.value).toMatch(/\/shareApi\/register\/YH8801\?inviteType=3$/)
  await state.change()
  expect(host.navigations).toEqual([`navigateTo ${JOIN_PAGE}?isChange=0`])
})

it.each([
  ['open', [`redirectTo ${JOIN_PAGE}?isChange=1`]],
  ['closed', []],
])('sends a user without an organisation on to join one, unless he has left: page %s', async (pageIs, navigations) => {
  const { state, unload } = openAs(UNCLE)
  if (pageIs === 'closed')
    unload()
  await vi.waitUntil(() => state.status.value === 'loaded')
  await new Promise(resolve => setTimeout(resolve))
  expect(host.navigations).toEqual(navigations)
})
