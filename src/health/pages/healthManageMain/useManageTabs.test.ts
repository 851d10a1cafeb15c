import { expect, it } from 'vitest'
import { FATHER } from '~demo/server/data/cast'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useManageTabs } from './useManageTabs'

const bean = encodeURIComponent(JSON.stringify([{ type: 2, name: '血压' }, { name: '其他' }, { type: '5', name: '血脂' }]))

it.each<[Record<string, string>, number[], number, number]>([
  [{ bean, index: '5', userId: '77' }, [2, 0, 5], 2, 77],
  [{ bean, index: '4' }, [2, 0, 5], 0, FATHER],
  [{ bean: '[{' }, [], 0, FATHER],
  [{ bean: '{}' }, [], 0, FATHER],
])('reads the query %j', (query, types, index, userId) => {
  signInAs(FATHER)
  const { state } = mountPage(useManageTabs, query)
  expect([state.tabs.value.map(tab => tab.type), state.tabIndex.value, state.userId.value]).toEqual([types, index, userId])
})
