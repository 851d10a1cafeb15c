import { beforeEach, expect, it, vi } from 'vitest'
import { defaultPeriods } from '@/domain/compare/comparePeriods'
import { PeriodType, RecordType } from '@/domain/vitals/metricCodes'
import { FATHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { useRecordComparison } from './useRecordComparison'

beforeEach(() => signInAs(FATHER))

it('draws days as lines and weeks as bars, and sends a week\'s ends with weeks only', async () => {
  const { charts, table, conclusion, choose, load } = useRecordComparison({ dataType: RecordType.BloodFat, userId: FATHER })
  await load()
  expect(charts.value.map(chart => chart.kind)).toEqual(['line', 'line', 'line', 'line'])
  expect(charts.value[2].data.seriesData).toContain(table.value!.valueList[2].value)
  expect(conclusion.value).toContain(`总胆固醇平均${table.value!.valueList[0].value}`)

  await choose(defaultPeriods(PeriodType.Week))
  expect(charts.value[0]).toMatchObject({ kind: 'bar', data: { xData: expect.arrayContaining(['周一']) } })
  await choose(defaultPeriods(PeriodType.Month))
  expect(host.requests.at(-1)!.data).toMatchObject({ id: FATHER, dataType: 5, type: 3, endDate: '', compareEndDate: '' })
})

it('keeps the table and its conclusion when other periods fail to load, but not the chart', async () => {
  const { charts, table, conclusion, status, choose, load } = useRecordComparison({ dataType: RecordType.Glucose, userId: FATHER })
  await load()
  const before = [table.value, conclusion.value]
  host.intercept = () => ({ errMsg: 'request:fail' })
  await choose(defaultPeriods(PeriodType.Year))
  await vi.waitFor(() => expect(charts.value).toEqual([]))
  expect([status.value, table.value, conclusion.value]).toEqual(['failed', ...before])

  host.intercept = undefined
  await load()
  expect([table.value!.titleValue, charts.value.length]).toEqual(['选择年', 1])
})
