import { expect, it, vi } from 'vitest'
import { storage } from '@/utils/storage'
import { MOTHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useProgrammeResult } from './useProgrammeResult'

it.each([[{ tips: '' }, expect.stringContaining('粗粮')], [{}, undefined]])('takes the back end\'s advice only for an empty tip: %j', async (query, advice) => {
  signInAs(MOTHER)
  const { state } = mountPage(useProgrammeResult, { type: '1', ...query })
  await vi.waitUntil(() => state.goods.value.length)
  expect([state.advice.value, state.showsUploaded]).toEqual([advice, false])
})

it.each([[1, true], [undefined, false]])('with the points rule at %s, "已上传" shows: %s', (rule, shows) => {
  signInAs(MOTHER)
  storage.set('jfRuleStatus', rule)
  expect(mountPage(useProgrammeResult).state.showsUploaded).toBe(shows)
})

it('tells the lists and goes back once', () => {
  host.pages = [{ route: 'plan' }, { route: 'list' }, { route: 'result' }]
  const { state } = mountPage(useProgrammeResult)
  state.showRecords()
  state.showRecords()
  expect([host.events, host.navigations]).toEqual([[{ name: 'modifyDataRefresh-detail', payload: 'modify-detail' }], ['navigateBack 1']])
})
