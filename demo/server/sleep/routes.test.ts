/*
 * Calls the sleep endpoints through the API client, as the father and at a fixed time. One test
 * sweeps seventy days for each kind of night and pulse, the other compares one night across
 * several views. The expected dates and sets hang on the demo's generated data, so another `TODAY`
 * needs other expectations.
 */
import dayjs from 'dayjs'
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { signInAs } from '~tests/unit/session'
import { DAUGHTER, FATHER } from '../data/people'

const TODAY = '2026-06-17'
/**
 * Today comes first, then backwards, so an index counts the days gone by.
 */
const lastDays = Array.from({ length: 70 }, (_, back) => dayjs(TODAY).subtract(back, 'day').format('YYYY-MM-DD'))
const night = async (date: string, userId = FATHER) => (await ApiModel.program.getSleepDataByDay({ userId, date })).data

beforeEach(() => {
  // Just `Date` is faked. Real timers keep running, so a request that waits on one still finishes.
  vi.useFakeTimers({ now: Date.parse(`${TODAY}T15:04+08:00`), toFake: ['Date'] })
  signInAs(FATHER)
})

it('has every kind of night and of pulse within ten weeks', async () => {
  const nights = await Promise.all(lastDays.map(date => night(date)))
  // Lists the days without a night; the other 68 must have one.
  expect(nights.map((found, index) => found ? '' : lastDays[index]).filter(Boolean)).toEqual(['2026-06-05', '2026-05-05'])
  // '' is a night with an empty list of metrics, 'undefined' a day without a night.
  expect(new Set(nights.map(found => String(found?.sleepAdvancedMetrics)))).toEqual(new Set(['rem,sleep,osa,hrv', 'sleep,osa,hrv', 'rem,osa,hrv', 'rem,sleep', '', 'undefined']))

  const byDay = lastDays.map(date => ({ type: 1 as const, id: FATHER, date }))
  const apnoeas = await Promise.all(byDay.map(ApiModel.program.getSleepOsaDataByDay))
  // undefined comes from an empty answer, for a day without a night or without apnoea analysis.
  expect(new Set(apnoeas.map(({ data }) => data?.[0]?.osaRiskLevel))).toEqual(new Set([0, 1, 2, 3, undefined]))
  const pulses = await Promise.all(byDay.map(ApiModel.program.getSleepPulseWaveDataByDay))
  expect(new Set(pulses.flatMap(({ data }) => data?.dataList?.map(wave => wave.measureResult)))).toEqual(new Set([1, 2, 3]))
})

it('tells the same night in every view, and none of someone without a watch', async () => {
  const { data: tiles } = await ApiModel.health.GetHealthMainInfo({ id: '' })
  const [summary, vitals, trend] = [await night(TODAY), ...await Promise.all([
    ApiModel.program.getSleepHrDataByDay({ userId: FATHER, date: TODAY }),
    ApiModel.program.getSleepTrendData({ userId: FATHER, dateType: PeriodType.Week, startTime: '2026-06-15', endTime: '2026-06-21' }),
  ])] as const
  expect(summary!.effectiveSleepMinute).toBe(tiles.sleepData!.sleep)
  // Hours are rounded to two decimals, yet the minutes come back exactly: 427 is 7.12 hours, and
  // 7.12 × 60 = 427.2 rounds to 427.
  expect(Math.round(60 * Number(summary!.totalDurationHour))).toBe(tiles.sleepData!.sleep)
  expect(summary!.avgSleepHeartRate).toBe(vitals.data!.sleepHrStats!.sleepAvgHrValue)
  // The array must have three entries: the week's axis stops at today, the 17th. The empty object
  // accepts whatever the 16th holds.
  expect(trend.data!.list).toMatchObject([{ sleepDate: '06-15' }, {}, { sleepDate: '06-17', sleepTimeHour: summary!.totalDurationHour, sleepTimeStatus: summary!.totalDurationStatus }])
  expect(await night(TODAY, DAUGHTER)).toBeNull()
})
