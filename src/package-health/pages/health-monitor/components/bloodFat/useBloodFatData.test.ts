/*
 * Checks what `useBloodFatData` shows for the latest record and for a chosen period. Answers come
 * from the demo server unless a test intercepts them. `openView` mounts the composable and waits
 * for the latest record, or its failure; the tests then call `loadData` with a day or a month and
 * read the circles, blocks and buttons.
 */
import type { ShowModalOptions } from '@/hooks/useModalPromise'
import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { getBloodFatStatus } from '@/domain/vitals/vitalSigns'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'
import { FATHER, personById } from '~demo/server/data/people'
import { recordsOf } from '~demo/server/records/records'
import { bloodFatStandardOf } from '~demo/server/vitals/standards'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useBloodFatData } from './useBloodFatData'

/**
 * In seconds, not milliseconds. Without a zone the text is read as local time.
 */
const at = (text: string) => new Date(text).getTime() / 1000
const day = { type: PeriodType.Day, date: '2026-05-11' }
const april = { type: PeriodType.Month, date: '2026-04-01' }

function answer(path: string, data: unknown) {
  host.intercept = ({ url }) => url.endsWith(path) ? envelope({ data }) : undefined
}

async function openView() {
  const dialogs: (ShowModalOptions | undefined)[] = []
  // `push` returns the new length, which is at least 1, so each dialog counts as confirmed while
  // its options are kept.
  const { state } = mountPage(() => useBloodFatData(FATHER, ref({ showModal: async options => !!dialogs.push(options) })))
  await vi.waitUntil(() => state.circles.value[0].date || state.lacksLatest.value)
  // `countsShown` is a function so that it reads the blocks as they are at the call, after
  // `loadData` has changed them.
  return { ...state, dialogs, countsShown: () => state.blocks.value.map(block => block.counts.map(cell => cell.value)) }
}

beforeEach(() => {
  // Only `Date` is faked; the real timers have to run for `vi.waitUntil` to poll.
  vi.useFakeTimers({ now: new Date('2026-05-12T15:04'), toFake: ['Date'] })
  signInAs(FATHER)
})

it('dates a fat that the newest record lacks now, and the others by the record', async () => {
  // TG is present but null and keeps the record's date. LDL is absent altogether and is dated by
  // the present, 15:04 on the 12th.
  answer('selectNow', { data: { tc: 4.8, tg: null, hdl: 1.2, timeDay: '2026-05-11', time: at('2026-05-11T07:00') }, status: 0 })
  const { circles, buttons } = await openView()
  expect(circles.value.map(({ value, date, time }) => [value, `${date} ${time}`]))
    .toEqual([[4.8, '2026-05-11 07:00'], [null, '2026-05-11 07:00'], [1.2, '2026-05-11 07:00'], [undefined, '2026-05-12 15:04']])
  expect(buttons.value.map(button => button.label)).toEqual(['血脂校准'])
})

it('explains the modelling while it lasts', async () => {
  answer('selectNow', { data: null, status: 1 })
  const { circles, buttons, dialogs } = await openView()
  expect(circles.value.map(circle => circle.modelStatus)).toEqual([1, 1, 1, 1])
  buttons.value.find(button => button.label === '建模说明')!.run()
  expect(dialogs[0]?.content).toContain('APP出具血脂值')
})

it('counts and charts each fat by itself, by the hour, against its own range', async () => {
  // TG has a lower limit only, so its range reads '--' instead of a half-open one.
  storage.set('bloodFatStandardValue', { minTc: 2.8, maxTc: 5.2, minTg: 0.56 })
  const list = [{ value: 4.2, time: at('2026-05-11T08:00') }, { value: 6.8, time: at('2026-05-11T09:00') }]
  // HDL is left out and TG has an empty list: both show '--', even though TG's counts are given as
  // 0.
  answer('trend', { tc: { list, normalCount: 1, abnormalCount: 1 }, tg: { list: [], normalCount: 0, abnormalCount: 0 }, ldl: { list, normalCount: 2, abnormalCount: 0 } })
  const { blocks, loadData, countsShown } = await openView()
  await loadData(day)

  expect(countsShown()).toEqual([[1, 1], ['--', '--'], ['--', '--'], [2, 0]])
  const [tc, tg] = blocks.value
  expect(tc).toMatchObject({ scopeDesc: '正常范围：2.8-5.2mmol/L', chartData: { xData: { length: 24 }, min: 3, max: 8, Yinterval: 1 } })
  // The readings of 8:00 and 9:00 stand at indexes 8 and 9 of the 24 hours. Against 2.8-5.2, 4.2
  // is normal and 6.8 is not.
  expect(tc.chartData.yData!.slice(8, 10).map(value => (tc.chartData.statusText as (value: unknown) => string)(value))).toEqual(['正常', '异常'])
  expect([tg.scopeDesc, tg.chartData]).toEqual(['正常范围：--mmol/L', {}])
})

it('hands over as many abnormal readings as it counts, each outside the range', async () => {
  storage.set('bloodFatStandardValue', bloodFatStandardOf(personById(FATHER)))
  const { blocks, loadData } = await openView()
  await loadData(april)
  // Months count from 0, so this spans April 1 to May 1.
  const entered = recordsOf(personById(FATHER), 'bloodFat', +new Date(2026, 3), +new Date(2026, 4))

  for (const { key, name, bloodFatType, counts: [normal, abnormal] } of blocks.value) {
    // The click puts the abnormal readings into the cache for the next page, and only then can
    // they be read here.
    abnormal.click!(abnormal)
    const list = appCache.get('health-exception-data') || []
    // April has 30 days with a reading for every hour, 720 in all, plus those entered by hand.
    // Normal and abnormal together must make up that sum.
    expect([Number(normal.value) + list.length, abnormal.value]).toEqual([30 * 24 + entered.length, list.length])
    // An empty list would fail too, so each fat needs at least one abnormal reading in April.
    expect(new Set(list.map(({ value }) => getBloodFatStatus(value, key)))).toEqual(new Set([1]))
    expect(host.navigations.at(-1)).toContain(`health-exception/index?navTitle=${encodeURIComponent(name)}&dataType=9&bloodFatType=${bloodFatType}`)
  }
})

it('drops a late answer for a period that is no longer chosen', async () => {
  const { blocks, loadData } = await openView()
  // The executor of a promise runs at once, so `release` is set before it is used.
  let release!: () => void
  const held = new Promise<void>(resolve => release = resolve)
  // Holds back just the month's answer; once released, it resolves to nothing and the demo server
  // answers.
  host.intercept = ({ data }) => data.type === PeriodType.Month ? held : undefined

  // Left pending on purpose, so that the day is chosen and answered first.
  const late = loadData(april)
  await loadData(day)
  release()
  await late
  // The day's 24 hours must still stand after the month's answer has arrived.
  expect(blocks.value[0].chartData.xData).toHaveLength(24)
})

it('offers a retry after a failure, which brings everything', async () => {
  host.intercept = () => envelope({ code: 500, msg: '繁忙' })
  const { lacksLatest, status, loadData, refresh, countsShown } = await openView()
  await loadData(day)
  expect([lacksLatest.value, status.value]).toEqual([true, 'failed'])

  host.intercept = undefined
  // One call has to bring both the latest record and the counts of the period asked for before.
  await refresh()
  expect([lacksLatest.value, status.value]).toEqual([false, 'loaded'])
  expect(countsShown().flat()).not.toContain('--')
})
