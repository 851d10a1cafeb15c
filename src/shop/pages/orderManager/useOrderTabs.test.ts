import { expect, it } from 'vitest'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useOrderTabs } from './useOrderTabs'

it('counts the orders of all tabs in its title, and leaves that of a page above alone', () => {
  const { state, hide, show } = mountPage(useOrderTabs)
  state.setTotal(1, 19)
  hide()
  state.setTotal(0, 2)
  expect(host.titles).toEqual(['我的订单', '我的订单(19)'])
  show()
  expect(host.titles.at(-1)).toBe('我的订单(21)')
})
