import type { CompareRow } from '@/domain/compare/compareTable'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { TOO_LITTLE_DATA } from '@/domain/compare/compareAnswers'
import { defaultPeriods, withPeriod } from '@/domain/compare/comparePeriods'
import { splitExceptionLists } from '@/domain/vitals/abnormalReadings'
import { PeriodType, VitalSignType } from '@/domain/vitals/metricCodes'
import { DAUGHTER, FATHER, MOTHER, UNCLE } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { tooltipAt } from '~tests/unit/tooltip'
import { sleepStackOption } from './components/sleepStackOption'
import { useBloodFatComparison } from './components/useBloodFatComparison'
import { useSignComparison } from './components/useSignComparison'
import { useSleepComparison } from './components/useSleepComparison'
import { useChildDataCompare } from './useChildDataCompare'

const { Day, Week, Month, Year } = PeriodType

beforeEach(() => signInAs(FATHER))

/** On 1 January the running year has no readings yet. */
function recordedPeriods(type: PeriodType) {
  return type === Year ? withPeriod(defaultPeriods(Year), 'chosen', defaultPeriods(Day).date.slice(0, 4)) : defaultPeriods(type)
}

const ended = ({ status }: { status: { value: string } }) => vi.waitFor(() => expect(status.value).not.toBe('loading'))
const lacksFigure = (row: CompareRow) => [row.value, row.valueCompare, row.diffValue].some(figure => Number.isNaN(Number.parseFloat(String(figure))))

it.each([
  [{ dataType: '3', userId: String(MOTHER) }, '呼吸率数据对比', 'sign', MOTHER],
  [{ dataType: '5' }, '睡眠数据对比', 'sleep', FATHER],
  [{ dataType: '9' }, '血脂数据对比', 'bloodFat', FATHER],
  [{}, '数据对比', 'sign', FATHER],
])('opens %j as %s', (query, title, view, userId) => {
  const { state } = mountPage(useChildDataCompare, query as Record<string, string>)
  expect([host.titles, state.view.value, state.userId.value]).toEqual([[title], view, userId])
})

describe('a vital sign', () => {
  it.each([1, 2, 3, 4, 6, 7, 8])('of type %i has a full table and charts for every kind of period', async (dataType) => {
    const { current, choose } = useSignComparison({ dataType, userId: FATHER })
    for (const type of [Day, Week, Month, Year]) {
      await choose(recordedPeriods(type))
      const { table, charts } = current.value!
      expect([...table.valueList, ...table.frequencyList].filter(lacksFigure)).toEqual([])
      expect(charts.map(chart => chart.kind)).toEqual(Array.from({ length: dataType === 6 ? 2 : 1 }).fill(type === Day && dataType !== 8 ? 'line' : 'bar'))
      expect(charts.map(chart => chart.data.seriesCompareData.some(value => Number(value) > 0))).not.toContain(false)
    }
  })

  it('counts a member\'s month as the monitor does', async () => {
    const { last, periods, choose } = useSignComparison({ dataType: VitalSignType.HeartRate, userId: MOTHER })
    await choose(defaultPeriods(Month))
    const report = (await ApiModel.main.getHrReportData({ id: MOTHER, type: Month, date: periods.value.date })).data as { model: { time: number }[] }
    const { lowList, hightList } = splitExceptionLists(report, VitalSignType.HeartRate)
    const count = report.model.length
    expect(last.value!.table.frequencyList.map(row => row.value)).toEqual([count, count - lowList.length - hightList.length, hightList.length, lowList.length])
  })

  it('asks nothing for an unknown type, and is refused a stranger', async () => {
    const unknown = useSignComparison({ dataType: 77, userId: FATHER })
    await ended(unknown)
    expect([host.requests, unknown.current.value]).toMatchObject([[], { charts: [], table: { date: '', frequencyList: [] } }])

    const stranger = useSignComparison({ dataType: 1, userId: UNCLE })
    await ended(stranger)
    expect([stranger.status.value, stranger.last.value]).toEqual(['failed', undefined])
  })
})

it('gives each blood fat its own chart, table and conclusion, and takes no failure for a lack of data', async () => {
  host.intercept = () => ({ errMsg: 'request:fail' })
  const comparison = useBloodFatComparison(FATHER)
  expect(comparison.conclusion.value).toBe(TOO_LITTLE_DATA)
  await ended(comparison)
  expect(comparison.conclusion.value).toBeUndefined()

  host.intercept = undefined
  await comparison.load()
  for (const { name, chart, table, conclusion } of comparison.fats.value) {
    expect(chart).toMatchObject({ kind: 'bar', data: { xData: ['5:00', '6:00', '7:00', '8:00', '9:00'] } })
    expect(conclusion).toContain(`${name}平均${table!.valueList[0].value}`)
  }
})

describe('sleep', () => {
  it.each([
    [FATHER, MOTHER, [1000, 1060, 1, '清醒']],
    [MOTHER, FATHER, [1000, 1060, 2, '浅睡']],
  ])('shows to %i the one night of %i that has records, and reads it by the sleeper\'s watch', async (user, sleeper, segment) => {
    signInAs(user)
    const sleepMap = { model: { deepSleepTotal: 100, lightSleepTotal: 325 }, value: [{ sleepStartTime: 1000, sleepLen: 60, sleepType: 243 }] }
    host.intercept = ({ url }) => url.includes('sleep/findComparData') ? envelope({ data: { sleepMap, sleepCompareMap: { value: [] } } }) : undefined
    const comparison = useSleepComparison(sleeper)
    await ended(comparison)
    expect(comparison.current.value!.nights).toEqual([{ segments: [segment], total: '7小时05分' }, { segments: [], total: '' }])
  })

  it.each([[FATHER, true], [DAUGHTER, false]])('of person %i has charts: %s', async (person, hasCharts) => {
    const { current, choose } = useSleepComparison(person)
    for (const type of [Day, Week, Month, Year]) {
      await choose(recordedPeriods(type))
      expect(Boolean(type === Day ? current.value!.nights.length : current.value!.stack)).toBe(hasCharts)
    }
  })

  it('opens a month on its last night of sleep', () => {
    const month = Array.from({ length: 30 }, (_, day) => ({ date: `2024-04-${String(day + 1).padStart(2, '0')}`, deep: 0, light: day < 12 ? 300 : 0 }))
    expect(sleepStackOption(month, [], Month).dataZoom).toMatchObject({ startValue: 6, endValue: 11 })
    expect(sleepStackOption([], month, Month).dataZoom).toMatchObject({ startValue: 6, endValue: 11 })
  })

  it('stacks hours under the labels of the longer period', () => {
    const option = sleepStackOption([{ date: '2024-02-01', deep: 95, light: 0 }], [{ date: '2024-01-01' }, { date: '2024-01-02' }], Month)
    expect(option).toMatchObject({ xAxis: { data: ['01日', '02日'] }, dataZoom: { startValue: 0, endValue: 1 } })
    expect(tooltipAt(option, 0)).toContain('01日\n①  深睡 1.6小时\n②  浅睡 0小时')
  })
})
