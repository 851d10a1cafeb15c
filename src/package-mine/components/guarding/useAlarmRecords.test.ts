import type { AlarmKind } from './alarmKinds'
import { afterEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { followCalendar } from '@/utils/DateUtils'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { closePages, mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { falls, fenceExits } from './alarmKinds'
import { useAlarmRecords } from './useAlarmRecords'

afterEach(closePages)

/** On a Wednesday. */
async function openList(kind: AlarmKind, records: object[]) {
  vi.useFakeTimers({ now: Date.now(), toFake: ['Date'] })
  followCalendar()
  signInAs(FATHER)
  host.intercept = () => envelope({ data: { records, total: records.length } })
  const page = mountPage(() => useAlarmRecords(kind), { targetUserId: String(MOTHER) })
  await vi.waitUntil(() => page.state.status.value === 'loaded')
  return page
}

function turnToThursday() {
  vi.setSystemTime(new Date(2026, 5, 18))
  followCalendar()
}

it.each([
  [[{ id: 1 }], '2026-06-17'],
  [[], '2026-06-18'],
])('with the alarms %j, the list opened on Wednesday is at midnight that of %s', async (records, day) => {
  const { state } = await openList(fenceExits, records)
  turnToThursday()
  await nextTick()
  expect(state.day.value).toBe(day)
})

it.each([
  ['left on Wednesday', fenceExits, undefined, '2026-06-18'],
  ['of a day that he has chosen', fenceExits, '2026-06-10', '2026-06-10'],
  ['of all falls', falls, undefined, ''],
])('the list %s has the alarms of the night when he comes back', async (_, kind, chosen, day) => {
  const { state, hide, show } = await openList(kind, [{ id: 1 }])
  if (chosen)
    state.chooseDay(chosen)
  await vi.waitUntil(() => state.status.value === 'loaded')

  hide()
  host.intercept = () => envelope({ data: { records: [{ id: 2 }, { id: 1 }], total: 2 } })
  turnToThursday()
  show()
  await vi.waitUntil(() => state.items.value.length === 2)
  expect([state.day.value, host.requests.at(-1)!.data]).toEqual([day, expect.objectContaining({ date: day || null })])
})

it('the list of all falls has that of the night at its top although he had read on, as soon as it can be had', async () => {
  const rows = Array.from({ length: 20 }, (_, index) => ({ id: index + 2 }))
  const { state, hide, show } = await openList(falls, rows)
  await state.loadMore()

  hide()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  host.intercept = () => envelope({ code: 500, msg: '系统繁忙' })
  turnToThursday()
  show()
  await vi.waitUntil(() => state.status.value === 'failed')
  expect([state.items.value.length, toastTexts().at(-1)]).toEqual([40, '系统繁忙'])

  hide()
  host.intercept = () => envelope({ data: { records: [{ id: 1 }, ...rows], total: 41 } })
  show()
  await vi.waitUntil(() => state.items.value[0].id === 1)
  expect(host.requests).toHaveLength(4)
})
