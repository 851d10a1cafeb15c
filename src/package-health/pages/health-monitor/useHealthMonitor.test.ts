import { expect, it, vi } from 'vitest'
import { watch } from 'vue'
import { bloodFatBounds, normsOf } from '@/domain/vitals/vitalSigns'
import { storage } from '@/utils/storage'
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
  expect(host.requests[0].data).toEqual({ id })
})

it.each([
  ['makes a member\'s first view with her own bounds', false, 'loaded', [1.29, 9]],
  ['makes no view by another person\'s bounds when hers can\'t be had', true, 'failed', [undefined, 11.1]],
])('opened by its address, %s', async (_, isRefused, status, bounds) => {
  signInAs(FATHER)
  storage.set('bloodFatStandardValue', { minHdl: 1.04 })
  host.intercept = async ({ url }) => {
    if (!url.includes('Standar'))
      return
    await new Promise(resolve => setTimeout(resolve, 30))
    return isRefused ? envelope({ code: 500 }) : undefined
  }
  const { state } = mountPage(useHealthMonitor, { tabType: 'bloodFat', userId: String(MOTHER) })
  await vi.waitUntil(() => state.type.value && state.boundsStatus.value !== 'loading')
  expect([state.boundsStatus.value, bloodFatBounds('hdl').min, normsOf().sugarBounds.max]).toEqual([status, ...bounds])
})

it('lets only the views that grade by the bounds wait for them', async () => {
  signInAs(FATHER)
  host.intercept = ({ url }) => url.includes('Standar') ? new Promise(() => {}) : undefined
  const { state } = mountPage(useHealthMonitor, { tabType: 'hr' })
  await vi.waitUntil(() => state.tabs.value.length)
  const waiting = state.tabs.value.map((_, index) => {
    state.tabIndex.value = index
    return state.boundsStatus.value === 'loading' && state.type.value
  })
  expect(waiting.filter(Boolean).sort()).toEqual(['bloodFat', 'sugar'])
})
