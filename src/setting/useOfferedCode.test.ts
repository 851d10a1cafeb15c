import { expect, it, vi } from 'vitest'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { FATHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useOfferedCode } from './useOfferedCode'

it('opens the exchange without a code when the list of his codes is slow', async () => {
  vi.useFakeTimers()
  signInAs(FATHER)
  host.intercept = () => new Promise(() => {})
  const { state: withCode } = mountPage(() => useOfferedCode(SERVICE_CODE.TONGUE))
  const open = vi.fn()
  withCode(open)
  await vi.advanceTimersByTimeAsync(3000)
  expect(open.mock.calls).toEqual([['']])
})
