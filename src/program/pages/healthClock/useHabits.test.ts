import { expect, it, vi } from 'vitest'
import { habits } from '@/domain/clockIn/habits'
import { followCalendar } from '@/utils/DateUtils'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useHabits } from './useHabits'

async function openHabits() {
  signInAs(FATHER)
  const { state } = mountPage(useHabits)
  await vi.waitUntil(() => state.status.value !== 'loading')
  return { ...state, done: () => habits.filter(({ type }) => state.isDone(type)).map(habit => habit.text) }
}

it('saves each habit once however often it is tapped, and shows the new count', async () => {
  const { clockIn, done, figures } = await openHabits()
  await Promise.all([clockIn(1), clockIn(4), clockIn(4), clockIn(5)])
  await clockIn(4)

  expect(host.requests.filter(({ url }) => url.endsWith('save')).map(request => request.data)).toEqual([{ type: 4 }, { type: 5 }])
  expect([done(), figures.value[2].value, host.toasts]).toEqual([['规律起床', '步行', '呼吸训练'], 3, []])
})

it('leaves a refused habit open for a second try, and never takes a tick back', async () => {
  host.intercept = () => envelope({ data: { clockIn: [{ type: 2 }, { type: 7 }] } })
  const { clockIn, done } = await openHabits()
  host.intercept = () => envelope({ code: 500, msg: '繁忙' })
  await clockIn(6)
  expect(done()).toEqual(['每天喝水'])

  host.intercept = () => envelope({ data: {} })
  await clockIn(6)
  expect(done()).toEqual(['每天喝水', '睡眠'])
})

it('offers every habit anew on a page that was left open overnight', async () => {
  const { clockIn, done, figures } = await openHabits()
  // The back end files it under the evening, and the answer comes after the page has its new day.
  host.intercept = ({ url }) => url.endsWith('save') ? envelope({}) : undefined
  const saved = clockIn(4)
  vi.setSystemTime(new Date(2026, 5, 18, 7))
  followCalendar()
  await saved
  await vi.waitUntil(() => figures.value[2].value !== '--')
  expect(done()).toEqual([])
})
