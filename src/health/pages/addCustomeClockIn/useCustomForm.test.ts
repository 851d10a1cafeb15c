/*
 * Tries the form for a custom clock-in together with the list that shows its records, both against
 * the demo server. The two are mounted as separate pages, and the list learns of a save or
 * deletion without being called by the form. Failures are brought about by intercepting answers,
 * and the recorded requests show what was really sent.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { useCustomClockIns } from '@/health/pages/healthClockIn/components/custom/useCustomClockIns'
import { FOOT_CARE, MEDICINE } from '~demo/server/clockIn/customKinds'
import { FATHER, MOTHER, personById } from '~demo/server/data/people'
import { diaryEntriesOf } from '~demo/server/records/diary'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useCustomForm } from './useCustomForm'

const sentTo = (path: string) => host.requests.filter(({ url }) => url.includes(path)).map(({ data }) => data)
/**
 * Looked up afresh at each call, so that a deletion shows as another id.
 */
const footCare = () => diaryEntriesOf(personById(FATHER)!, FOOT_CARE).at(-1)!

async function open(query: Record<string, string>) {
  const { state } = mountPage(useCustomForm, query)
  // A form with an id has to fetch its record first; the cases start when that has ended, well or
  // badly.
  await vi.waitUntil(() => state.status.value !== 'loading')
  return state
}

beforeEach(() => {
  // Months count from zero, so this is 17 June 2026 at 15:00, the 'today' of all cases.
  vi.setSystemTime(new Date(2026, 5, 17, 15))
  signInAs(FATHER)
})

it('saves once for a member\'s past day, also after a failure, and her list follows with one request', async () => {
  const list = mountPage(() => useCustomClockIns({ userId: MOTHER, dataType: MEDICINE })).state
  list.calendar.pick('2025-03-02')
  const form = await open({ userId: `${MOTHER}`, type: `${MEDICINE}`, date: '2025-03-02' })
  // Nothing is chosen yet, so the form asks for the time of day instead of saving.
  await form.save()
  expect(toastTexts()).toEqual(['请选择服药时段'])

  form.fields.value[0].answer = '早餐后'
  form.fields.value[2].answer = ' 1片 '
  host.intercept = () => envelope({ code: 500, msg: '稍后再试' })
  await form.save()
  host.intercept = undefined
  // Forgets the failed attempt and earlier loads, so that the counts below cover only what
  // follows.
  host.requests = []
  // Two saves at once and a third after the success must lead to a single new record.
  await Promise.all([form.save(), form.save()])
  await form.save()
  // The day is the one in the query, the time of day is that of the clock.
  expect(sentTo('checkin/add')).toMatchObject([{ userId: MOTHER, dataType: MEDICINE, uploadTime: expect.stringMatching(/^2025-03-02 15:00:/) }])
  expect([form.pointsPopup.isShown, host.events.map(event => event.name)]).toEqual([true, ['addDataRefresh-home', 'addDataRefresh-diet', 'clockin-initData', 'refresh-integral']])
  await vi.waitUntil(() => list.cards.value?.length === 1)
  // Several refresh events went out, yet the list may load only once.
  expect(sentTo('CheckinList')).toHaveLength(1)
})

// A failed answer, one without a record and one with broken JSON. Saving then would overwrite the
// real answers with an empty form.
it.each([{ code: 500 }, { data: null }, { data: { answerList: '[{' } }])('saves nothing over a record that came as %j', async (answer) => {
  const { id, fields: { answerList } } = footCare()
  host.intercept = () => envelope(answer)
  const form = await open({ id: `${id}`, type: '7', date: '2020-01-01' })
  host.intercept = undefined
  await form.save()
  expect(sentTo('update')).toEqual([])

  // After a good load saving works, and the record's own day is sent, not the one in the query.
  await form.load()
  await form.save()
  expect(sentTo('update')).toEqual([{ id, userId: FATHER, dataType: FOOT_CARE, uploadTime: '2026-06-16', answerList }])
})

it('deletes only after a yes, and stays when that fails', async () => {
  const { id } = footCare()
  const form = await open({ id: `${id}` })
  // First the user declines, then the server fails. The record must outlive both, and only the
  // third attempt removes it.
  host.confirmsModals = false
  await form.remove()
  host.confirmsModals = true
  host.intercept = () => envelope({ code: 500 })
  await form.remove()
  expect([footCare().id, toastTexts().pop()]).toEqual([id, '删除失败'])
  host.intercept = undefined
  await form.remove()
  expect([footCare().id === id, toastTexts().pop()]).toEqual([false, '删除成功'])
})

it('takes list and calendar back to today for another kind', async () => {
  const view = reactive({ userId: FATHER, dataType: FOOT_CARE })
  const list = mountPage(() => useCustomClockIns(view)).state
  list.calendar.pick('2026-06-16')
  await vi.waitUntil(() => list.cards.value?.length)
  host.requests = []
  view.dataType = MEDICINE
  // Checked without waiting: the day and the cards must change together with the kind, so that no
  // record of the former kind is seen under the new one.
  expect([list.calendar.day, list.cards.value]).toEqual(['2026-06-17', undefined])
  await vi.waitUntil(() => list.cards.value)
  // One request only, and already for today. A second one for the day picked before would show
  // here.
  expect(sentTo('CheckinList')).toEqual([{ dataType: MEDICINE, dates: '2026-06-17', userId: FATHER }])
})

it('lists no deleted record when the reload after it fails', async () => {
  const list = mountPage(() => useCustomClockIns({ userId: FATHER, dataType: FOOT_CARE })).state
  list.calendar.pick('2026-06-16')
  await vi.waitUntil(() => list.cards.value?.length)
  const form = await open({ id: `${footCare().id}` })
  // Only the list's request fails, so the deletion itself goes through.
  host.intercept = ({ url }) => url.includes('CheckinList') ? envelope({ code: 500 }) : undefined
  await form.remove()
  await vi.waitUntil(() => list.status.value === 'failed')
  // The old cards would still contain the deleted record, so they must be gone and not kept as a
  // fallback.
  expect(list.cards.value).toBeUndefined()
})
