import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { followCalendar } from '@/utils/DateUtils'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { fenceExits } from './alarmKinds'
import { useAlarmRecords } from './useAlarmRecords'

it.each([
  [[{ id: 1 }], '2026-06-17'],
  [[], '2026-06-18'],
])('with the alarms %j, the list opened on Wednesday is at midnight that of %s', async (records, day) => {
  vi.useFakeTimers({ now: Date.now(), toFake: ['Date'] })
  followCalendar()
  signInAs(FATHER)
  host.intercept = () => envelope({ data: { records, total: records.length } })
  const { state } = mountPage(() => useAlarmRecords(fenceExits), { targetUserId: String(MOTHER) })
  await vi.waitUntil(() => state.status.value === 'loaded')

  vi.setSystemTime(new Date(2026, 5, 18))
  followCalendar()
  await nextTick()
  expect(state.day.value).toBe(day)
})
