/*
 * Checks through the app's own API calls that the report routes agree with one another and with
 * the pages that show the same data. The same day is asked for in several ways, by itself, within
 * its week and through the older reports, and the answers are compared rather than held against
 * fixed figures. Other tests cover the grades over whole years, links from advice to details, and
 * people without data or access. Each test starts signed in as the father, so requests for other
 * people depend on what he may see.
 */
import { beforeEach, expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { reportMetrics } from '@/domain/reports/reportMetrics'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { signInAs } from '~tests/unit/session'
import { DAUGHTER, FATHER, MOTHER, UNCLE } from '../data/people'

const { main, program } = ApiModel
/**
 * The start takes a different form with the period: a day, a month or a bare year as a number. The
 * 24 hours have none, which is why the first test looks whether the key is there.
 */
const periods = {
  hours: { dateType: ReportInfoType.Hour },
  day: { dateType: ReportInfoType.Day, startTime: '2026-06-13', endTime: '' },
  week: { dateType: ReportInfoType.Week, startTime: '2026-06-08', endTime: '2026-06-14' },
  month: { dateType: ReportInfoType.Month, startTime: '2026-05', endTime: '' },
  year: { dateType: ReportInfoType.Year, startTime: 2025, endTime: '' },
}

beforeEach(() => signInAs(FATHER))

it.each(Object.entries(periods))('counts what the pages of abnormal readings list: %s', async (_, period) => {
  const { data: report } = await main.getReportIndicatorData({ userId: FATHER, ...period })
  for (const { title, group, bands, signType } of reportMetrics) {
    // This call takes its period as text under other names, so the same period is translated here;
    // the 24 hours send empty dates.
    const { data } = await main.getWatchAbnormalData({ id: FATHER, type: String(period.dateType), date: String('startTime' in period ? period.startTime : ''), endDate: 'endTime' in period ? period.endTime : '', signType })
    const statistics = report![group]!
    const times = Object.values(data!).flatMap(list => list!.map(({ time }) => time))
    // One blood fat reading can be listed under several fats, so distinct times are counted to get
    // back to readings.
    const listed = group === 'bloodFat' ? new Set(times).size : times.length
    // Relies on the normal band being the first, as the report code does.
    const [normal, ...abnormal] = bands.map(({ field }) => Number(statistics[field]))
    // With 90 normal, 6 low and 4 high readings, the pages must list 10 and the report must count
    // 100. The title is there only to name the metric when the check fails.
    expect([title, abnormal.reduce((sum, count) => sum + count), normal + listed]).toEqual([title, listed, statistics.count])
  }
})

it('tells the same of a day by itself, in its week and of its night', async () => {
  const day = { userId: MOTHER, ...periods.day }
  const week = { userId: MOTHER, ...periods.week }
  const [steps, ofWeek] = [(await main.getReportSportAnalysis(day)).data!, (await main.getReportSportAnalysis(week)).data!]
  // The week starts on June 8, so index 5 is June 13, the day asked for by itself.
  expect(ofWeek.list![5]).toEqual({ date: '2026-06-13', steps: steps.sumSteps })
  const [assessed, assessedWeek] = [(await main.getHealthAssessment(day)).data!, (await main.getHealthAssessment(week)).data!]
  expect(assessedWeek.assessment!.healthyTrend!.points![5]).toEqual({ date: '2026-06-13', status: assessed.assessment!.status })
  const [night, nights] = [(await program.getSleepDataByDay({ userId: MOTHER, date: '2026-06-13' })).data!, (await main.getSleepByCycle(week)).data!]
  // Outside a year the label loses its year, and the mean of a single night is that night's own
  // score.
  expect(nights.trendList![5]).toEqual({ time: '06-13', score: night.score })
})

// Two years are needed to see both sides: the first begins before the registration, the second
// lies wholly after it.
it('grades the days since the registration in all five ways, and leaves out those before', async () => {
  const trends = await Promise.all([2025, 2026].map(async startTime => (await main.getHealthAssessment({ userId: FATHER, ...periods.year, startTime })).data!.assessment!.healthyTrend!))
  for (const { points, ...days } of trends) {
    // One point for each month, while the remaining fields count days.
    expect(points).toHaveLength(12)
    expect(days.healthy! > 0 && days.subHealthy! > 0 && days.disease! > 0 && days.dataInsufficient! > 0).toBe(true)
  }
  // The first three months lie before the registration. Too little data is checked before
  // modelling, so a day among the first seven with fewer than 12 heart rates does not count as
  // building. The empty objects match any point.
  expect(trends[0]).toMatchObject({ building: 6, points: [{ status: -2 }, { status: -2 }, { status: -2 }, { status: 2 }, {}, {}, {}, {}, {}, {}, {}, {}] })
})

it('tells the same in the older reports, whose day is named by a moment after its end', async () => {
  // The first and last second of the span that names June 13: taking eleven hours off gives
  // 00:00:00 and 23:59:59 of that same day.
  for (const date of ['2026-06-13 11:00:00', '2026-06-14 10:59:59']) {
    const asked = { id: FATHER, type: ReportInfoType.Day, date, endDate: '' }
    const { healthy, star, analysis } = (await main.getReportInfo(asked)).data!
    const { assessment } = (await main.getHealthAssessment({ userId: FATHER, ...periods.day })).data!
    expect([healthy, star]).toEqual([{ result: assessment!.status, createTime: '2026-06-13 11:00:00' }, assessment!.healthScore])
    // The averages of the older route must equal the new ones in full, not just in the grades.
    expect((await main.getReportAvg(asked)).data).toEqual((await main.getReportIndicatorData({ userId: FATHER, ...periods.day })).data)
    expect(Object.values(analysis!).every(texts => texts![0].name && texts![0].content)).toBe(true)
  }
})

it('counts the days walked in a year, not its months', async () => {
  const { data } = await main.getReportInfo({ id: FATHER, type: ReportInfoType.Year, date: '2025', endDate: '' })
  // Months could give 12 at most, so a count above 200 can only be of days.
  expect(data!.signData!.stepData!.count).toBeGreaterThan(200)
})

it('advises recipes, acupoints and goods that can be opened', async () => {
  const { dietaryAdvice, acupointList, nutritionalAdvice } = (await main.getHealthAssessment({ userId: FATHER, ...periods.week })).data!.healthAdviceVO!
  // Each id offered must open a detail with the same name. The ids travel as text, and the list
  // item shows that the steps were formatted.
  for (const { id, name } of dietaryAdvice!.foodRecommends!)
    expect((await main.getFoodDetail({ id: String(id) })).data).toMatchObject({ name, cookingStepText: expect.stringContaining('<li>') })
  for (const { id, name } of acupointList!)
    expect((await main.getTcmDetail({ id: String(id) })).data).toMatchObject({ name, location: expect.stringContaining('<p>') })
  expect(nutritionalAdvice!.recommendedProductList!.length).toBeGreaterThan(1)
})

// Without readings the score is 0, the sleep summary is null and the step total is left out, so
// that nothing measured is not mistaken for zero steps.
it('grades no one without a watch, and refuses a stranger', async () => {
  const week = { userId: DAUGHTER, ...periods.week }
  expect((await main.getHealthAssessment(week)).data!.assessment).toMatchObject({ status: 0, healthScore: 0 })
  expect([(await main.getSleepByCycle(week)).data, (await main.getReportSportAnalysis(week)).data!.sumSteps]).toEqual([null, undefined])
  // Each route has to refuse by itself, so all four are asked; any reason for the rejection will
  // do.
  for (const ask of [main.getHealthAssessment, main.getReportIndicatorData, main.getReportSportAnalysis, main.getSleepByCycle])
    await expect(ask({ ...week, userId: UNCLE })).rejects.toBeDefined()
})
