import { expect, it } from 'vitest'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useGoodsSearch } from './useGoodsSearch'

it('lets a guest search the points shop, and asks him to sign in at each article that he opens', async () => {
  const { state } = mountPage(useGoodsSearch, { shopType: '2' })
  await state.search('牙刷')
  expect(state.found.value.map(({ prodName }) => prodName)).toEqual(['软毛护龈牙刷 两支装'])
  expect(host.requests.filter(({ url }) => url.includes('getUserIntegral'))).toEqual([])

  for (const article of [state.found.value[0], state.found.value[0]]) {
    state.open(article)
    expect(state.loginPrompt.isOpen).toBe(true)
    state.loginPrompt.close()
  }
  expect(host.navigations).toEqual([])
})
