import { afterEach, expect, it, vi } from 'vitest'
import { RegistrationStatus } from '@/domain/activities/registration'
import { activityRegistrations } from '~demo/server/activities/storeActivities'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useParticipationCode } from './useParticipationCode'

const pending = () => activityRegistrations.filter(({ userId }) => userId === FATHER).at(-1)!

afterEach(() => void vi.useRealTimers())

it('keeps asking, through a lost connection too, until the store has written the code off', async () => {
  signInAs(FATHER)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { state } = mountPage(useParticipationCode, { recordId: String(pending().id), code: `MKT:${pending().id}` })
  await vi.waitFor(() => expect(state.registration.value?.status).toBe(RegistrationStatus.pending))

  host.intercept = () => ({ errMsg: 'request:fail' })
  await vi.advanceTimersByTimeAsync(2000)
  await vi.waitFor(() => expect(state.status.value).toBe('failed'))
  expect(state.registration.value?.status).toBe(RegistrationStatus.pending)
  expect(toastTexts()).toEqual([])

  host.intercept = undefined
  pending().redeemTime = '2026-06-17 15:00:00'
  await vi.advanceTimersByTimeAsync(2000)
  await vi.waitFor(() => expect(state.registration.value?.status).toBe(RegistrationStatus.used))

  const asked = host.requests.length
  await vi.advanceTimersByTimeAsync(10_000)
  expect(host.requests).toHaveLength(asked)
})

it('shows no one else\'s code', async () => {
  signInAs(MOTHER)
  const { state } = mountPage(useParticipationCode, { recordId: String(pending().id), code: '' })
  await vi.waitUntil(() => state.status.value === 'failed')
  expect(state.registration.value).toBeUndefined()
})
