import { expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { usePushedOrder } from './usePushedOrder'

it('finds the order when a notification brings its number alone', async () => {
  signInAs(FATHER)
  const { state } = mountPage(usePushedOrder, { orderBean: JSON.stringify({ orderNo: 'KVCANCER100110' }) })
  await vi.waitFor(() => expect(state.value).toMatchObject({ orderNo: 'KVCANCER100110', status: 5, userName: '陈建国' }))
})
