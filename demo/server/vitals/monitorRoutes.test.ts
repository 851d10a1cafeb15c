/*
 * Calls the health endpoints through the app's own API client as the signed-in father and compares
 * the answers with the readings they are drawn from. The clock is fixed and the sign-in repeated
 * before each test, since the expected dates depend on both. Reports are checked for completeness,
 * for their statistics and for the order that a chart relies on, then for their empty and refused
 * forms.
 */
import type { PeriodReportParams } from '@/domain/vitals/monitorReports'
import dayjs from 'dayjs'
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { DAUGHTER, FATHER, MOTHER, personById, UNCLE } from '../data/people'
import { newestReading, readingsOf } from '../data/readings'
import { clockText } from '../data/readings/calendar'

const { health } = ApiModel
const week = { id: FATHER, type: PeriodType.Week, date: '2026-04-27', endDate: '2026-05-03' }
/**
 * Reports give times in seconds, while `clockText` takes milliseconds. The first ten characters of
 * its text are the date.
 */
const dateOf = ({ time }: { time: number }) => clockText(time * 1000).slice(0, 10)
const heartRates = async (params: PeriodReportParams) => (await health.GetHrReportData(params)).data

beforeEach(() => {
  // Only `Date` is faked, so real timers still run and awaited requests can finish.
  vi.useFakeTimers({ now: Date.parse('2026-05-12T15:04+08:00'), toFake: ['Date'] })
  signInAs(FATHER)
})

it('gives a member the newest values that her tiles show', async () => {
  const id = MOTHER
  const { hrData, dbpData, bloodSugarData, bloodFatData } = (await health.GetHealthMainInfo({ id })).data
  expect((await health.GetHrLastData({ id })).data).toEqual({ hrData: hrData!.hr, timeDay: '2026-05-12', time: hrData!.hrTime })
  expect((await health.GetDbpLastData({ id })).data).toMatchObject({ gdbp: dbpData!.GDbp, ddbp: dbpData!.DDbp })
  expect((await health.GetSugarLastData({ userId: id })).data).toEqual({ bloodsugar: bloodSugarData!.bloodsugar, time: clockText(newestReading(personById(id), 'glucose')!.time), model: 0 })
  expect((await health.GetBloodFatLastData({ id })).data).toMatchObject({ data: { tc: bloodFatData!.value }, status: 0 })
})

// The dates are those of the first and last reading expected. The running year ends on the fixed
// today, not on 31 December.
it.each([
  [{ type: PeriodType.Day, date: '2026-04-30' }, '2026-04-30', '2026-04-30'],
  [week, '2026-04-27', '2026-05-03'],
  [{ type: PeriodType.Month, date: '2026-04' }, '2026-04-01', '2026-04-30'],
  [{ type: PeriodType.Year, date: 2026 }, '2026-01-01', '2026-05-12'],
])('reports every reading of %o', async (period, first, last) => {
  const { model, value } = await heartRates({ id: FATHER, ...period })
  const dates = model!.map(dateOf).sort()
  // Equal lengths show that the report may reorder readings but must not drop one.
  const { length } = readingsOf(personById(FATHER), 'heartRate', +dayjs(first), +dayjs(last).endOf('day'))
  expect([dates.length, dates[0], dates.at(-1)]).toEqual([length, first, last])
  expect(value!.max).toBe(Math.max(...model!.map(({ hrData }) => Number(hrData))))
})

it('leaves a chart the average of each day, not its last reading', async () => {
  // A `Map` keeps the last entry set for a key, so what remains for each date is the reading that
  // comes last in the model.
  const charted = new Map((await heartRates(week)).model!.map(reading => [dateOf(reading), Number(reading.hrData)]))
  expect(charted.size).toBe(7)
  // The last entry is a single reading and the average is rounded to a whole number, hence the
  // tolerance of 2.
  for (const [date, shown] of charted)
    expect(Math.abs(shown - Number((await heartRates({ id: FATHER, type: PeriodType.Day, date })).value!.avg))).toBeLessThanOrEqual(2)
})

it('answers empty where nothing was measured', async () => {
  expect((await health.GetRespLastData({ id: DAUGHTER })).data).toBeNull()
  expect((await health.GetDbpReportData({ id: FATHER, type: PeriodType.Year, date: 2024 })).data).toEqual({ model: [], value: {} })
  expect((await health.GetHemoglobinData({ userId: DAUGHTER })).data).toEqual({ code: 1 })
})

it('refuses a stranger, and a month that is given with its day', async () => {
  // The two refusals are awaited one after the other, which fixes the order of the toasts compared
  // below.
  await expect(heartRates({ ...week, id: UNCLE })).rejects.toBeDefined()
  await expect(heartRates({ id: FATHER, type: PeriodType.Month, date: '2026-04-01' })).rejects.toBeDefined()
  expect(toastTexts()).toEqual(['无权查看该用户的数据', '日期格式不正确'])
})
