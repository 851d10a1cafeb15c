import type { SleepTrendStats } from '@/domain/sleep/sleepAnswers'
import { expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { mountPage } from '~tests/unit/page'
import { formatClockMinutes, trendSectionsOf } from './trendBlocks'
import { useSleepTrend } from './useSleepTrend'

const blocksOf = (stats: SleepTrendStats) => trendSectionsOf(stats).flatMap(({ title, blocks }) => blocks.map(block => ({ ...block, name: block.heading ?? title })))
const blockOf = (name: string, stats: SleepTrendStats) => blocksOf(stats).find(block => block.name === name)!
const nights = (...times: string[]) => ({ list: times.map(time => ({ sleepDate: '06-16', sleepStartTime: time, sleepEndTime: time })) })

it('puts bedtimes on one line from evening to morning, under an axis that reaches the latest', () => {
  const { chart } = blockOf('入睡时间', nights('22:10', '23:55', '00:40', '2:40', '24:00', '7:5', ''))
  expect(chart.chartData!.data.map(point => point.value)).toEqual([1330, 1435, 1480, 1600, null, null, null])
  expect([0, 1, 2, 3].map(tick => formatClockMinutes(1200 + tick * (chart.yAxisMax! - 1200) / 3))).toEqual(['20:00', '22:13', '00:27', '02:40'])
  expect(blockOf('起床时间', nights('07:05')).chart).toMatchObject({ yAxisMin: 240, yAxisMax: 600, chartData: { xData: ['06/16'], data: [{ value: 425, displayTime: '07:05' }] } })
})

it('leaves a night without a figure as a gap, and says what is normal only where it is told', () => {
  const stats = { list: [{ sleepDate: '06-16', sleepTimeHour: 0, awakeDurationHour: '0.4' }, { sleepDate: '06-17', sleepTimeHour: 11.5 }], avgSleepTimeRefValue: '6,7', soberSleepTotalRefValue: '0,30' }
  expect(blockOf('有效睡眠时长', stats)).toMatchObject({ chart: { yAxisMax: 11.5, chartData: { data: [{ value: null }, { value: 11.5 }] } }, legend: ['睡眠时长', '参考区间 6 - 7'] })
  expect(blockOf('清醒时长', stats)).toMatchObject({ chart: { kind: 'bar', chartData: { data: [{ value: 24 }, { value: null }] } }, legend: ['清醒时长', '参考区间 <= 30'] })
  expect(blockOf('清醒次数', stats).legend).toBeUndefined()
})

it('shows how long falling asleep took only where it was measured', () => {
  expect([undefined, [], ['sleep' as const]].map(sleepAdvancedMetrics => !!blockOf('入睡时长', { sleepAdvancedMetrics }))).toEqual([false, false, true])
})

it.each([
  ['2026-06-14', '2026-06-08', '2026-06-14'],
  ['2026-06-15', '2026-06-15', '2026-06-21'],
])('asks for the week of %s from Monday to Sunday, and for its month', async (date, startTime, endTime) => {
  const ask = vi.spyOn(ApiModel.program, 'getSleepTrendData').mockResolvedValue({ code: 0, msg: '', data: null })
  const { tab, load } = mountPage(useSleepTrend, { userId: '1001', date }).state
  tab.value = 1
  await load()
  expect(ask.mock.calls.map(([query]) => query)).toEqual([
    { userId: '1001', startTime, endTime, dateType: 2 },
    { userId: '1001', startTime: '2026-06', endTime: '', dateType: 3 },
  ])
})
