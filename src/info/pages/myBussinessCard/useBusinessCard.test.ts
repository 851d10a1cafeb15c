import { expect, it } from 'vitest'
import { FATHER, personById, UNCLE } from '~demo/server/data/people'
import { SECOND_BUTLER_ID } from '~demo/server/membership/butlers/butlers'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useBusinessCard } from './useBusinessCard'

const settings = () => host.requests.filter(({ url }) => url.endsWith('userbutler/add'))
const openCard = () => mountPage(useBusinessCard, { bizId: String(SECOND_BUTLER_ID) }).state

it('gives a butler once to whoever has none, and then leads to him', async () => {
  personById(UNCLE).userId = 0
  signInAs(UNCLE)
  const card = openCard()
  await Promise.all([card.choose(), card.choose()])
  await card.choose()
  expect(settings()).toHaveLength(1)
  expect(host.navigations).toEqual(Array.from({ length: 2 }).fill('navigateTo /setting/pages/majordom/majordom'))
})

it('sets nothing while it can\'t tell whether the user has a butler, or when he has', async () => {
  signInAs(FATHER)
  host.intercept = ({ url }) => url.includes('steward/list') ? { errMsg: 'request:fail' } : undefined
  const card = openCard()
  await card.choose()
  host.intercept = undefined
  await card.choose()
  expect(settings()).toEqual([])
})
