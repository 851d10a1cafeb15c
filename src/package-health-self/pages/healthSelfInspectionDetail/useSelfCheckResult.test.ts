/*
 * Checks that a self-check result whose lists arrive as null can still be shown.
 */
import { expect, it, vi } from 'vitest'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useSelfCheckResult } from './useSelfCheckResult'

it('takes null for a list without entries', async () => {
  // Covers a list that is null, one that is absent (`hasList`) and one with an entry, which must
  // come through unchanged.
  host.intercept = () => envelope({ data: { userInfo: { userId: 1 }, typeList: [{ name: '症状', count: 0, addList: null, delList: [{ name: '失眠' }] }], symptomList: [{ name: '脾虚', optionList: null }] } })
  const { state } = mountPage(useSelfCheckResult, { id: '1' })
  await vi.waitUntil(() => state.result.value)
  expect(state.group.value).toMatchObject({ addList: [], hasList: [], delList: [{ name: '失眠' }] })
  expect(state.result.value!.symptomList).toEqual([{ name: '脾虚', optionList: [] }])
})
