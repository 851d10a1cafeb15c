import { beforeEach, expect, it, vi } from 'vitest'
import { RecordSource } from '@/domain/records/records'
import { FATHER, MOTHER, personById } from '~demo/server/data/people'
import { exerciseOf } from '~demo/server/data/readings'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useAddExercise } from './useAddExercise'

const saves = () => host.requests.filter(({ url }) => url.endsWith('addHealthSports')).map(({ data }) => data)
const refuseAll = () => host.intercept = () => envelope({ code: 500 })

async function openForm() {
  const { state } = mountPage(useAddExercise, { userId: `${MOTHER}`, date: '2025-03-05' })
  await vi.waitUntil(() => state.status.value !== 'loading')
  function choose(name: string, minutes: number) {
    state.askMinutes(state.catalogue.value.find(sport => sport.name === name)!)
    state.confirmMinutes(state.minutesSheet.options.indexOf(`${minutes}分钟`))
  }
  return { ...state, choose }
}

beforeEach(() => void signInAs(FATHER))

it('rounds the rate up first, replaces a choice in its place and takes one off again', async () => {
  const form = await openForm()
  form.choose('散步', 10)
  expect(form.totals.value).toEqual({ count: 1, minutes: 10, kcal: 40 })
  form.choose('游泳', 120)
  form.choose('散步', 30)
  expect([form.chosen.value.map(({ name }) => name), form.totals.value]).toEqual([['散步', '游泳'], { count: 2, minutes: 150, kcal: 960 }])
  form.remove(form.catalogue.value[0])
  expect([form.isChosen(form.catalogue.value[0]), form.totals.value]).toEqual([false, { count: 1, minutes: 120, kcal: 840 }])
})

it('sends nothing without a choice, keeps the choice after a failure and then saves once', async () => {
  const form = await openForm()
  await form.clockIn()
  expect([saves(), toastTexts()]).toEqual([[], []])

  form.choose('散步', 20)
  refuseAll()
  await form.clockIn()
  expect([toastTexts().at(-1), host.navigations]).toEqual(['打卡失败', []])

  host.intercept = undefined
  await Promise.all([form.clockIn(), form.clockIn()])
  await form.clockIn()
  expect(saves().slice(1)).toEqual([{ userId: MOTHER, upType: RecordSource.Family, list: [{ sportId: 1, minutes: 20 }], time: '2025-03-05 00:00:00' }])
  expect(host.events.map(({ name }) => name)).toEqual(['addDataRefresh-home', 'addDataRefresh-exercise'])
  await vi.waitFor(() => expect(host.navigations).toEqual([expect.stringContaining('redirectTo /health/pages/submitSuccess/submitSuccess?type=20')]))
  expect([MOTHER, FATHER].map(id => exerciseOf(personById(id)!, 0, Date.UTC(2025, 3)).map(({ kcal }) => kcal))).toEqual([[80], []])
})

it('says so when the catalogue does not come', async () => {
  refuseAll()
  const form = await openForm()
  expect([form.status.value, toastTexts().at(-1)]).toEqual(['failed', '获取运动列表失败'])
})
