import { expect, it, vi } from 'vitest'
import { watch } from 'vue'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useHealthMonitor } from './useHealthMonitor'

const items = (...types: string[]) => types.map(type => ({ type, name: type }))

it.each([
  [{ tabType: 'dbp', userId: String(MOTHER) }, 'dbp', MOTHER],
  [{ tabType: 'step', userId: 'abc' }, 'hr', FATHER],
  [{}, 'hr', FATHER],
])('opens %o on the view %s, and on no other before it', async (query, type, id) => {
  signInAs(FATHER)
  host.intercept = () => envelope({ data: { healthMonitoringList: items('step', 'hr', 'so'), algoSimulationList: items('dbp') } })
  const { state } = mountPage(useHealthMonitor, query)
  const shown: string[] = []
  watch(state.type, type => shown.push(type), { flush: 'sync' })
  await vi.waitUntil(() => state.status.value === 'loaded')

  expect(state.tabs.value).toEqual(items('hr', 'so', 'dbp'))
  expect(shown).toEqual([type])
  expect(host.requests.map(request => request.data)).toEqual([{ id }])
})
