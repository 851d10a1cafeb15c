/*
 * Sets up a stack of open pages in the test host and checks the searches by route.
 */
import { expect, it } from 'vitest'
import { host } from '~tests/unit/host'
import { findPageInStack, findRoutePage, getTopPage } from './pages'

it('finds the lower of two pages with one route, and its distance from the top', () => {
  // "list" is found at position 1 of 4, which leaves 4 - 1 - 1 = 2 pages above it.
  const [, lower, , top] = host.pages = ['home', 'list', 'detail', 'list'].map((route, id) => ({ route, id }))

  expect(findPageInStack('/list')).toEqual({ page: lower, delta: 2 })
  expect(findRoutePage('list')).toEqual([lower, lower, 2])
  expect(getTopPage()).toBe(top)
})

it('tells in two ways that a page is not open', () => {
  host.pages = [{ route: 'home' }, { route: 'list' }]

  expect(findPageInStack('detail')).toEqual({ page: null, delta: -1 })
  // The 2 is the height of the whole stack.
  expect(findRoutePage('detail')).toEqual([null, null, 2])
})
