/*
 * Checks the tables for vital signs, sleep and blood fats by giving their builders small
 * statistics and reading the rows back as text. `lines` joins a row's title, figures and change,
 * so one string shows rounding, dashes and direction together. Its mark is found by the position
 * of the row's state in `compareStateIcons`, so the expectations depend on the order of that list.
 * The day and week periods are shared, because the type of period decides which rows a table has.
 */
import type { CompareRow } from './compareTable'
import { describe, expect, it } from 'vitest'
import { BloodFatIndex, PeriodType } from '@/domain/vitals/metricCodes'
import { compareStateIcons } from './compareTable'
import { buildBloodFatCompareData, buildReportCompareData, buildSleepCompareData } from './reportTables'

/**
 * A day is given by its start dates alone, so the end dates stay empty.
 */
const days = { type: PeriodType.Day, date: '2024-05-06', endDate: '', compareDate: '2024-05-05', compareEndDate: '' }
const weeks = { type: PeriodType.Week, date: '2024-05-06', endDate: '2024-05-12', compareDate: '2024-04-29', compareEndDate: '2024-05-05' }
/**
 * Neither count is 0, so the figures of both periods are shown.
 */
const both = { count: 120, compareCount: 80 }

/** Title, both figures, then the state (= ↑ ↓, or ? for none) with the difference. */
const lines = (rows: CompareRow[]) => rows.map(row => `${row.title} ${row.value} ${row.valueCompare} ${'=↑↓?'[compareStateIcons.indexOf(row.state)]}${row.diffValue}`)

describe('a vital sign', () => {
  it('has its values and its counts, and a difference without binary noise', () => {
    // In binary, 72.4 minus 74.6 is not exactly -2.2, yet the row must say 2.2. The equal maxima
    // and the zero counts cover a change of nothing, which still differs from an unknown one.
    const table = buildReportCompareData('hr', { ...both, avg: 72.4, compareAvg: 74.6, max: 110, compareMax: 110, min: 55, compareMin: 52, normal: 118, compareNormal: 79, tachycardia: 2, tachycardiaCompare: 1, bradycardia: 0, bradycardiaCompare: 0 }, weeks)
    expect(table).toMatchObject({ titleValue: '选择周', date: '2024-05-06 至 2024-05-12', valueUnit: '次/分', frequencyUnit: '次', totalList: [] })
    expect(lines(table.valueList)).toEqual(['平均心率 72.4 74.6 ↓2.2', '最高心率 110 110 =0', '最低心率 55 52 ↑3'])
    expect(lines(table.frequencyList)).toEqual(['累计次数 120 80 ↑40', '正常次数 118 79 ↑39', '心动过速 2 1 ↑1', '心动过缓 0 0 =0'])
  })

  it('shows nothing of a period without readings, whatever its figures say', () => {
    // The chosen period has no `count`, so its zeros must become dashes rather than figures. Each
    // pressure has three value rows, which makes index 5 the lowest diastolic one.
    const table = buildReportCompareData('dbp', { compareCount: 3, highAvg: 0, compareHighAvg: 130, lowMin: 0, compareLowMin: 70 }, days)
    expect(lines([table.valueList[0], table.valueList[5], table.frequencyList[0]])).toEqual(['平均收缩压 - 130 ?-', '最低舒张压 - 70 ?-', '累计次数 - 3 ?-'])
  })

  it('rounds temperatures but for the average, and differences of glucose', () => {
    const temperature = buildReportCompareData('temp', { ...both, avg: 36.55, compareAvg: 36.55, max: 37.25, compareMax: 36.5, min: 36.65, compareMin: 36, high: 1, compareHigh: 4 }, days)
    // Only the extremes are rounded, and the differences come from the unrounded figures: 37.25
    // less 36.5 is 0.75, shown as 0.8. The 36.65 becomes 36.6 because its binary form lies
    // slightly below the half.
    expect(lines([...temperature.valueList, temperature.frequencyList[2]])).toEqual(['平均体温 36.55 36.55 =0.0', '最高体温 37.3 36.5 ↑0.8', '最低体温 36.6 36.0 ↑0.6', '高温 1 4 ↓3'])
    expect(lines(buildReportCompareData('sugar', { ...both, sugarAvg: 6, compareSugarAvg: 5 }, days).valueList)[0]).toBe('平均血糖 6 5 ↑1.0')
  })

  it('counts all readings and the high ones in a day of uric acid', () => {
    // The same statistics serve a day and a week. The day must leave out the averages and the
    // normal counts although they are given.
    const stats = { ...both, normal: 100, compareNormal: 75, high: 20, highCompare: 5, avgData: 410, compareAvgData: 400 }
    const day = buildReportCompareData('uric', stats, days)
    expect([day.valueList, day.valueUnit, lines(day.frequencyList)]).toEqual([[], '', ['累计次数 120 80 ↑40', '高尿酸 20 5 ↑15']])
    expect(lines(buildReportCompareData('uric', stats, weeks).valueList)[0]).toBe('平均尿酸 410 400 ↑10')
  })
})

describe('sleep', () => {
  // The number of times awake is the same for each night, so only the sleep totals vary.
  const night = (deepSleepTotal: number, lightSleepTotal: number) => ({ model: { deepSleepTotal, lightSleepTotal, soberSleepCount: 2 } })

  it('compares two nights in hours', () => {
    const table = buildSleepCompareData({ sleepMap: night(90, 240), sleepCompareMap: night(92, 240) }, days)
    // The nights last 330 and 332 minutes. Both read 5.5 hours, and the 2 minutes between them
    // count as no change.
    expect(lines([...table.valueList, ...table.frequencyList, ...table.totalList])).toEqual(['总时长 5.5 5.5 =0h', '深睡时长 1.5 1.5 =0h', '浅睡时长 4.0 4.0 =0h', '清醒次数 2 2 =0'])
    // The first night has light sleep, so its missing deep sleep is a real 0h. The second has no
    // sleep at all and gets dashes.
    expect(lines(buildSleepCompareData({ sleepMap: night(0, 30), sleepCompareMap: night(0, 0) }, days).valueList)).toEqual(['总时长 0.5 - ?-', '深睡时长 0h - ?-', '浅睡时长 0.5 - ?-'])
  })

  it('counts the days of longer periods', () => {
    // Longer periods bring ready statistics in minutes instead of a night's `model`: 450 and 390
    // read 7.5 and 6.5, and the 60 between them 1.0.
    const table = buildSleepCompareData({ sleepMap: { count: 7, avg: 450, sleepLackCount: 1 }, sleepCompareMap: { count: 5, avg: 390, sleepLackCount: 3 } }, weeks)
    expect(table).toMatchObject({ totalUnit: '天', valueUnit: 'h' })
    expect(lines([...table.totalList, table.valueList[0], table.frequencyList[0]])).toEqual(['累计天数 7 5 ↑2', '平均时长 7.5 6.5 ↑1.0', '睡眠不足 1 3 ↓2'])
  })
})

describe('a blood fat', () => {
  it('has only its average for a day, which gets a change even when it is 0', () => {
    // The average of 0 is hidden, but both counts are above 0, so the change from 1.2 is still
    // worked out. For this fat the abnormal readings are titled as low, not high.
    const table = buildBloodFatCompareData({ count: 2, avgHdl: 0, hdlNormal: 1, hdlAbnormal: 1 }, { count: 3, avgHdl: 1.2, hdlNormal: 0, hdlAbnormal: 3 }, days, BloodFatIndex.Hdl)
    expect(lines([...table.valueList, ...table.frequencyList])).toEqual(['平均高密度脂蛋白 - 1.2 ↓1.20', '正常次数 1 0 ↑1', '偏低次数 1 3 ↓2'])
  })

  it('has six rows for a week, without changes when a period has no readings', () => {
    // A count of 0 makes the compared side unknown in each row, including those whose fields are
    // given as 0.
    const table = buildBloodFatCompareData({ count: 9, avgTc: 5.18, maxTc: 5.6, minTc: 4.8, tcNormal: 5, tcAbnormal: 4 }, { count: 0, avgTc: 0, tcNormal: 0 }, weeks, BloodFatIndex.Tc)
    expect(lines([...table.valueList, ...table.frequencyList]))
      .toEqual(['平均总胆固醇 5.18 - ?-', '最高总胆固醇 5.6 - ?-', '最低总胆固醇 4.8 - ?-', '累计次数 9 - ?-', '正常次数 5 - ?-', '偏高次数 4 - ?-'])
  })
})
