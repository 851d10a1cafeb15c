import { expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useRankingList } from './useRankingList'

function open(query: Record<string, string> = {}) {
  signInAs(FATHER)
  return mountPage(useRankingList, query).state
}

it('ranks the user on both boards, and leaves no rows of one under the other', async () => {
  const state = open()
  await vi.waitUntil(() => state.ranking.value)
  expect(state.own.value.name).toBe('陈建国')
  expect(state.ranking.value!.rankingList![state.ranking.value!.rank! - 1]).toMatchObject({ name: '陈建国', num: state.ranking.value!.num })

  await state.selectBoard(1)
  expect(state.ranking.value).toMatchObject({ unit: '天', num: 30 })

  host.intercept = () => envelope({ code: 500, msg: '繁忙' })
  await state.load()
  expect(state.ranking.value).toMatchObject({ unit: '天', num: 30 })
  await state.selectBoard(0)
  await vi.waitUntil(() => !state.ranking.value)
  expect(state.status.value).toBe('failed')
})

it.each([
  ['the given rules', { ruleInfo: '{"a":"5%"}' }, null, '{"a":"5%"}'],
  ['the settings\' text for blank ones', { ruleInfo: ' ' }, '每天一分', '每天一分'],
  ['a record of the settings as JSON', {}, { a: 1 }, '{"a":1}'],
  ['an empty text for anything else', {}, 7, ''],
])('hands on %s', async (_, query, ruleIntro, expected) => {
  host.intercept = ({ url }) => url.includes('findRankSetting') ? envelope({ data: { ruleIntro } }) : undefined
  const state = open(query as never)
  await vi.waitUntil(() => state.ranking.value)
  state.openRules()
  expect(new URLSearchParams(host.navigations[0].split('?')[1]).get('bean')).toBe(expected)
})
