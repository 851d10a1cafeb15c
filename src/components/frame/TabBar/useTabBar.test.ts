import type { UserConfigAndLimit } from '@/domain/account/user'
import { beforeEach, expect, it } from 'vitest'
import { storeUserConfig } from '@/store/userConfig'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useTabBar } from './useTabBar'

const switchShopOn = () => storeUserConfig({ storeStatus: 1 } as UserConfigAndLimit)

beforeEach(() => {
  host.pages = [{ route: 'pages/mine/index' }]
})

it.each([
  [{ storeStatus: 1, jfStatus: 0 }, 4],
  [{ storeStatus: 0, jfStatus: 1 }, 4],
  [{ storeStatus: '1' }, 3],
  [{}, 3],
])('with %j the mine tab is entry %i', (switches, index) => {
  Object.entries(switches).forEach(([key, value]) => uni.setStorageSync(key, value))
  const { data } = mountPage(useTabBar).state
  expect([data.selected, data.list.length]).toEqual([index, index + 1])
})

it('follows switches that are stored after its page was shown', () => {
  const { data } = mountPage(useTabBar).state
  switchShopOn()
  expect([data.selected, data.list[3].text]).toEqual([4, '健康商城'])
})

it('keeps its own entry while another tab is on top, and catches up at its next show', () => {
  const mine = mountPage(useTabBar)
  mine.hide()
  host.pages = [{ route: 'pages/find/index' }]
  switchShopOn()
  expect(mine.state.data.selected).toBe(3)

  host.pages = [{ route: 'pages/mine/index' }]
  mine.show()
  expect(mine.state.data.selected).toBe(4)
})
