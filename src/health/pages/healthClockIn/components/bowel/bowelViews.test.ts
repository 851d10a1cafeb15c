import { beforeEach, expect, it, vi } from 'vitest'
import { CleansingProduct, HalfOfDay, readBowelEntry } from '@/domain/clockIn/bowel'
import { RecordType } from '@/domain/vitals/metricCodes'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useBowelCleansing, useBowelMovement } from './useBowelViews'

const LONG_AGO = '2026-01-05'
const sentTo = (path: string) => host.requests.filter(({ url }) => url.endsWith(path)).map(({ data }) => data)
const movementsOf = (userId: number) => mountPage(() => useBowelMovement({ userId, dataType: RecordType.BowelMovement })).state

beforeEach(() => {
  vi.setSystemTime(new Date(2026, 5, 17, 13, 15))
  signInAs(FATHER)
})

it.each([
  [11, 59, HalfOfDay.Morning, '11:59'],
  [12, 0, HalfOfDay.Afternoon, '12:00'],
  [13, 15, HalfOfDay.Afternoon, '01:15'],
])('starts the form at %i:%i on the 12-hour clock', (hour, minute, timeType, time) => {
  vi.setSystemTime(new Date(2026, 5, 17, hour, minute))
  expect(movementsOf(FATHER).form).toMatchObject({ timeType, time })
})

it('saves an ordinary movement with a single tap', async () => {
  const { clockIn, entries } = movementsOf(FATHER)
  await clockIn()
  await vi.waitFor(() => expect(entries.value).toMatchObject([{ names: '小于5分钟；香蕉状，顺滑柔软；土黄色；一般量；稍有味道，可以接受；舒畅' }]))
})

it('reads codes as numbers or digits, and survives a damaged entry', () => {
  expect(readBowelEntry({ clockText: '{"timeType":"1","time":"07:10","takeTime":1,"shape":"3","color":9,"feel":2,"shapeName":"甲","feelName":"乙"}' }))
    .toEqual({ time: '上午07:10', names: '甲；乙', marks: [{ question: 'shape', code: 3 }, { question: 'feel', code: 2 }] })
  for (const clockText of [undefined, '{broken', 'null', '7'])
    expect(readBowelEntry({ clockText })).toMatchObject({ names: '', marks: [] })
})

it('files a movement under the day and person shown, and lists four at most', async () => {
  const hers = movementsOf(MOTHER)
  hers.calendar.pick(LONG_AGO)
  await vi.waitUntil(() => hers.entries.value)
  Object.assign(hers.form, { shape: 3, color: 8, volume: 5 })
  await Promise.all([hers.clockIn(), hers.clockIn()])
  expect(sentTo('saveClockIn')).toEqual([
    { type: 6, clockDate: LONG_AGO, clockInfo: { timeType: 2, time: '01:15', takeTime: 1, shape: 3, color: 8, volume: 5, odor: 1, feel: 1, mealType: '' } },
  ])
  expect([host.events.map(({ name }) => name), toastTexts()]).toEqual([['addDataRefresh-home', 'clockin-initData'], ['打卡成功']])
  await vi.waitUntil(() => hers.calendar.weeks.flat().find(({ day }) => day === LONG_AGO)!.mark === 'clockedIn')

  for (const time of ['02:00', '03:00', '04:00', '15:30']) {
    hers.form.time = time
    await hers.clockIn()
  }
  await vi.waitFor(() => expect(hers.entries.value!.map(({ time }) => time)).toEqual(['下午15:30', '下午04:00', '下午03:00', '下午02:00']))

  const his = movementsOf(FATHER)
  his.calendar.pick(LONG_AGO)
  await vi.waitFor(() => expect(his.entries.value).toEqual([]))
})

it('keeps a cleansing that failed to save, and leaves no records under a day that failed to load', async () => {
  const { state } = mountPage(() => useBowelCleansing({ userId: MOTHER, dataType: RecordType.BowelCleansing }))
  const cleansing = { mealType: CleansingProduct.Other, dataValue: '3', mealExplain: '有点胀' }
  Object.assign(state.form, cleansing)
  state.calendar.pick(LONG_AGO)
  const refusal = () => envelope({ code: 500, msg: '服务繁忙' })

  host.intercept = ({ url }) => url.endsWith('healthData/add') ? refusal() : undefined
  await state.clockIn()
  expect([toastTexts(), host.events]).toEqual([['服务繁忙'], []])

  host.intercept = undefined
  await state.clockIn()
  expect(sentTo('healthData/add')[1]).toEqual({ userId: MOTHER, dataType: 23, ...cleansing, time: `${LONG_AGO} 00:00:00` })
  await vi.waitFor(() => expect(state.records.items).toMatchObject([cleansing]))

  host.intercept = refusal
  state.calendar.pick('2026-01-06')
  await vi.waitUntil(() => state.records.status === 'failed')
  expect(state.records.items).toEqual([])
})

it('lists cleansings page by page, and from the first page again after a save', async () => {
  const { state } = mountPage(() => useBowelCleansing({ userId: MOTHER, dataType: RecordType.BowelCleansing }))
  const bags = () => new Set(state.records.items.map(({ dataValue }) => String(dataValue)))
  state.calendar.pick(LONG_AGO)
  for (let count = 1; count <= 22; count++) {
    state.form.dataValue = String(count)
    await state.clockIn()
  }
  await vi.waitUntil(() => state.records.total === 22)
  await state.records.loadMore()
  expect([bags().size, state.records.moreStatus]).toEqual([22, 'ended'])

  state.form.dataValue = '23'
  await state.clockIn()
  await vi.waitUntil(() => state.records.total === 23)
  expect([state.records.items.length, bags().has('23')]).toEqual([20, true])
})
