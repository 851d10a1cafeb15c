import { expect, it, vi } from 'vitest'
import { SPORTS_STATUS } from '@/domain/plans/exercisePlan'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useLesson } from './useLesson'

const WAITING_LESSON = '2'

async function openLesson() {
  const { state } = mountPage(() => useLesson(WAITING_LESSON))
  await vi.waitUntil(() => state.status.value === 'loaded')
  return state
}

it('starts a lesson, and reports once what was filled in, also after a refused try', async () => {
  signInAs(FATHER)
  await (await openLesson()).advance()

  const { lesson, advance } = await openLesson()
  const [action] = lesson.value!.actionList!
  action.realTime = '2026-06-17 09:05'
  action.groupList![0].realDataValue1 = '8次'
  host.events = []
  host.intercept = ({ url }) => url.includes('updateSportsPlan') ? envelope({ code: 500 }) : undefined
  await advance()
  expect([host.events, action.realTime]).toEqual([[], '2026-06-17 09:05'])

  host.intercept = undefined
  host.requests = []
  await Promise.all([advance(), advance()])
  expect(host.requests.map(({ data }) => [data.waitSend, data.status, data.valuesArray.length, data.actionList[0].formattrealTime])).toEqual([[3, SPORTS_STATUS.RUNNING, 6, '06-17 09:05']])
  expect(host.events.map(({ name }) => name)).toEqual(['refreshExerciseProgramList'])

  const reported = (await openLesson()).lesson.value!
  expect([reported.status, reported.actionList![0].groupList![0].realDataValue1]).toEqual([SPORTS_STATUS.REPORTED, '8次'])
})
