import { expect, it, vi } from 'vitest'
import { UNCLE } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useApplications } from './useApplications'

it.each([
  ['accept', 1, ['refresh-family-health', 'refresh-family-home', 'refresh-family-mine']],
  ['refuse', 2, ['refresh-family']],
] as const)('%s answers once however often it is tapped, reloads and tells the other pages', async (action, status, events) => {
  signInAs(UNCLE)
  const { state } = mountPage(useApplications)
  await vi.waitUntil(() => state.status.value === 'loaded')

  const [application] = state.applications.value
  await Promise.all([state[action](application), state[action](application)])

  expect(state.applications.value).toMatchObject([{ name: '陈建国', status }])
  expect(host.events.map(event => event.name)).toEqual(events)
  expect(host.toasts).toEqual([])
})
