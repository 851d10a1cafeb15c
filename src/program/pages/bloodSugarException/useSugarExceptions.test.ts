/*
 * Checks that the title and the list follow the type in the query: a missing type means the low
 * side, while 'x' parses to NaN and so falls to the high one. Without a userId, the signed-in user
 * is asked for.
 */
import { expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useSugarExceptions } from './useSugarExceptions'

it.each([[{}, '血糖偏低', 3.5], [{ type: 'x' }, '血糖偏高', 12]])('reads the query %j as the user\'s %s', async (query, title, values) => {
  signInAs(FATHER)
  host.intercept = () => envelope({ data: { low: [{ data: 3.5, time: 1 }], high: [{ data: 12, time: 1 }] } })
  const { state } = mountPage(useSugarExceptions, query)

  await vi.waitFor(() => expect(state.points.value).toEqual([{ values, time: 1 }]))
  expect([host.titles, host.requests[0].data.id]).toEqual([[title], FATHER])
})
