import { expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useHealthRank } from './useHealthRank'

it.each([
  [undefined, /icon_woman/],
  [{ sex: 1, avatarUrl: '  ' }, /icon_man/],
  [{ image: '', avatarUrl: 'mine.png', headImg: 'other.png' }, /^mine\.png$/],
])('pictures %j as %s', (user, avatar) => {
  signInAs(FATHER)
  const { state } = mountPage(useHealthRank, user && { userInfo: encodeURIComponent(JSON.stringify(user)) })
  expect(state.avatar.value).toMatch(avatar)
})

it('loads a board at every switch, names the community by the last answer, and shows no board under the wrong tab', async () => {
  signInAs(FATHER)
  const { state } = mountPage(useHealthRank)
  expect(state.tabs.value).toEqual(['全国榜', '--'])
  await vi.waitUntil(() => state.board.value)

  host.intercept = () => envelope({ code: 500, msg: '繁忙' })
  await state.selectTab(1)
  expect([state.tabs.value[1], state.board.value, state.status.value]).toEqual(['文三社区', undefined, 'failed'])

  host.intercept = () => envelope({ data: { community: '' } })
  await state.selectTab(0)
  expect(state.tabs.value[1]).toBe('社区榜')
  expect(host.requests.map(({ url }) => url.split('/').pop())).toEqual(['2', '1', '2'])
})
