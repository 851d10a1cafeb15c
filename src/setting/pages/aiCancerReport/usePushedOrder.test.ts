import { expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { usePushedOrder } from './usePushedOrder'

it('finds the order when a notification brings its number alone, if need be at the second try', async () => {
  signInAs(FATHER)
  host.intercept = () => ({ statusCode: 500 })
  const { state } = mountPage(usePushedOrder, { orderBean: JSON.stringify({ orderNo: 'KVCANCER100110' }) })
  await vi.waitFor(() => expect([state.order.value, state.status.value]).toEqual([undefined, 'failed']))
  host.intercept = undefined
  state.load()
  await vi.waitFor(() => expect(state.order.value).toMatchObject({ orderNo: 'KVCANCER100110', status: 5, userName: '陈建国' }))
})
