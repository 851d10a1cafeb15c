import type { MeterCardKind } from './meterCards'
import type { RecordKind } from '@/domain/records/records'
import { describe, expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { RecordType } from '@/domain/vitals/metricCodes'
import { emitAppEvent } from '@/events'
import { FATHER, MOTHER } from '~demo/server/data/cast'
import { people } from '~demo/server/data/people'
import { deleteRecords, recordsOf } from '~demo/server/records/records'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { currentPeriod } from './trendPeriods'
import { useMeterCard } from './useMeterCard'
import { useTrendCard } from './useTrendCard'

const asked = () => host.requests.splice(0).map(({ url }) => url.split('/').pop()).sort()
const queryOpened = () => Object.fromEntries(new URLSearchParams(host.navigations.at(-1)!.split('?')[1]))

function answer(answers: Record<string, unknown>) {
  host.intercept = ({ url }) => {
    const path = url.split('/').pop()!
    return path in answers ? envelope({ data: answers[path] }) : undefined
  }
}

async function openTrendCard(dataType: RecordKind, userId = FATHER) {
  signInAs(FATHER)
  const list = ref({ reload: vi.fn() })
  const page = mountPage(() => useTrendCard({ dataType, userId }, list))
  await vi.waitUntil(() => page.state.trendStatus.value !== 'loading' && page.state.compareStatus.value !== 'loading')
  return { ...page, list: list.value }
}

async function openMeterCard(dataType: MeterCardKind, userId = FATHER, user = FATHER) {
  signInAs(user)
  const page = mountPage(() => useMeterCard({ dataType, userId }, ref(), ref()))
  await vi.waitUntil(() => page.state.trendStatus.value !== 'loading')
  return page
}

it('loads once when it opens, again with its list on each later show, and for a change only while it is seen', async () => {
  const { hide, show, unload, list } = await openTrendCard(RecordType.HeartRate)
  async function askedAfter(happening: () => unknown) {
    happening()
    await new Promise(resolve => setTimeout(resolve))
    return asked()
  }
  const change = () => emitAppEvent('addDataRefresh', '10')
  const everything = ['findComparData', 'findNewList']

  expect([asked(), list.reload.mock.calls.length]).toEqual([everything, 0])
  hide()
  expect(await askedAfter(change)).toEqual([])
  expect([await askedAfter(show), list.reload.mock.calls.length]).toEqual([everything, 1])
  expect(await askedAfter(change)).toEqual(everything)
  unload()
  expect(await askedAfter(change)).toEqual([])
})

it.each([
  [RecordType.UricAcid, FATHER, [8], ''],
  [RecordType.Weight, FATHER, [10, 11], '测量上传'],
  [RecordType.Weight, MOTHER, [10, 11], ''],
  [RecordType.BloodFat, FATHER, [9, 9, 9, 9], ''],
] as const)('draws the trends of kind %i of person %i', async (kind, person, units, meterText) => {
  const { state } = await openTrendCard(kind, person)
  const charts = state.sections.value.flatMap(section => section.charts.map(chart => chart!.data))
  expect([charts.map(chart => chart.unitType), state.meterText]).toEqual([units, meterText])
  for (const { seriesData, min, max } of charts)
    expect([Math.min(...seriesData.map(Number)), Math.max(...seriesData.map(Number))]).toEqual([min, max])
})

describe('the latest reading', () => {
  it.each([['132,112', null, '132/112', '3级高血压'], ['120,80', '', '120/80', '正常'], ['120,80', '需复测', '120/80', '需复测'], ['185,55', '低血压', '185/55', '3级高血压']])('%s, which the back end calls %s, reads %s, %s', async (dataValue, statusName, value, grade) => {
    answer({ findLastOne: { dataValue, time: '昨天', statusName } })
    const { state } = await openMeterCard(RecordType.BloodPressure)
    expect(state.latest.value).toEqual({ value, grade, time: '昨天' })
  })

  it('goes when the last record was deleted', async () => {
    const { state, hide, show } = await openMeterCard(RecordType.Glucose)
    const father = people.find(({ id }) => id === FATHER)!
    expect(state.latest.value.value).toBe(String(recordsOf(father, 'glucose').at(-1)!.value))
    hide()
    deleteRecords(father, recordsOf(father, 'glucose').map(({ id }) => id))
    await nextTick()
    show()
    await vi.waitFor(() => expect(state.latest.value).toEqual({ value: '--', time: '--', grade: '' }))
  })
})

describe('the tiles', () => {
  it('count a blood pressure once, and open the readings oldest first', async () => {
    const [early, late] = [{ high: 165, low: 99, time: 1 }, { high: 150, low: 95, time: 2 }]
    answer({ findDate: { total: { normal: 4 } }, getAbnormalData: { hypotension: [{ high: 185, low: 55, time: 3 }], one: [late, late], two: [early] } })
    const tiles = (await openMeterCard(RecordType.BloodPressure)).state.tiles.value
    expect(tiles.map(({ label, value }) => `${label}${value}`)).toEqual(['正常4', '高血压3', '低血压0'])
    tiles.forEach(tile => tile.click?.(tile))
    expect(host.navigations).toHaveLength(1)
    expect(queryOpened()).toEqual({ list: '[{"values":"165/99","time":1},{"values":"150/95","time":2},{"values":"185/55","time":3}]', dataType: '6', descTitle: '高血压', bloodFatType: '0', userId: `${FATHER}` })
  })

  it('take the counts of glucose from the totals, whatever the lists hold', async () => {
    answer({ findDate: { total: { normal: 5, high: 2, low: 0 } }, getAbnormalData: { high: [3, 1, 1].map(time => ({ data: 12.5, time })) } })
    const tiles = (await openMeterCard(RecordType.Glucose)).state.tiles.value
    expect(tiles.map(({ label, value }) => `${label}${value}`)).toEqual(['正常5', '高血糖2', '低血糖0'])
    tiles[1].click!(tiles[1])
    expect(JSON.parse(queryOpened().list)).toEqual([3, 1, 1].map(time => ({ values: '12.5', time })))
  })

  it.each([[RecordType.BloodPressure, 'findDateV2'], [RecordType.Glucose, 'findDate']] as const)('of kind %i add up to the readings of a week', async (kind, path) => {
    const { state } = await openMeterCard(kind)
    asked()
    await state.choosePeriod(currentPeriod('week'))
    const counts = state.tiles.value.map(tile => Number(tile.value))
    expect(asked()).toEqual([path, 'getAbnormalData'])
    expect(Math.min(...counts)).toBeGreaterThan(0)
    expect(counts[0] + counts[1] + counts[2]).toBe(state.trendChart.value!.xData.length)
  })

  it('and the chart show nothing of the former period when the new one fails', async () => {
    const { state } = await openMeterCard(RecordType.BloodPressure)
    await state.choosePeriod(currentPeriod('week'))
    host.intercept = ({ url }) => url.endsWith('getAbnormalData') ? envelope({ code: 500 }) : undefined
    await state.choosePeriod(currentPeriod('year'))
    await vi.waitFor(() => expect(state.trendChart.value).toBeUndefined())
    expect([state.trendStatus.value, ...state.tiles.value.map(tile => tile.value)]).toEqual(['failed', '--', '--', '--'])
  })
})

it.each([[RecordType.Glucose, '测量上传'], [RecordType.BloodPressure, '绑定设备']] as const)('with kind %i, a woman who has only bound a glucometer is offered "%s"', async (kind, text) => {
  const { state } = await openMeterCard(kind, MOTHER, MOTHER)
  await vi.waitFor(() => expect(state.meterText.value).toBe(text))
})

describe('the measuring plan', () => {
  it('and the way to a meter are not on a member\'s card', async () => {
    const { state } = await openMeterCard(RecordType.BloodPressure, MOTHER)
    expect([state.plan, state.meterText.value]).toEqual([undefined, ''])
    expect(asked()).not.toContain('getUserHealhDbpPlan')
  })

  it('is seven unset days for someone without one, whose form starts with reminders off', async () => {
    const plan = (await openMeterCard(RecordType.BloodPressure, MOTHER, MOTHER)).state.plan!
    expect(plan.days.map(day => day.name + day.text)).toEqual([...'一二三四五六日'].map(day => `周${day}未设置`))
    plan.edit()
    expect(queryOpened()).toEqual({ weeks: '', timesList: '[]', isOpen: '0' })
  })

  it('does not read as unset when it has failed to load', async () => {
    host.intercept = ({ url }) => url.endsWith('Plan') ? envelope({ code: 500 }) : undefined
    const { state } = await openMeterCard(RecordType.BloodPressure)
    expect(state.plan).toMatchObject({ isKnown: false, status: 'failed', days: [] })
  })
})
