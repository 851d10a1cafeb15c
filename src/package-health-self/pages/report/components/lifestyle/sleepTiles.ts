import type { MetricTile } from '@/components/MetricTiles/metricTile'
import type { SleepDaySummary, SleepPeriodSummary } from '@/domain/sleep/sleepAnswers'
import { holdsMetric } from '@/domain/sleep/sleepAnswers'
import { numberOrZero, splitMinutes } from '@/utils/numbers'

type Figure = number | string | null | undefined

/** A night that names no duration counts as none. */
function hoursAndMinutes(hours: Figure) {
  const [whole, minutes] = splitMinutes(Math.max(0, Math.round(60 * numberOrZero(hours))))
  return [{ num: whole, unit: '小时' }, { num: minutes, unit: '分钟' }]
}

/** "2小时" and "15分钟", without a part that is 0. */
function shortDuration(hours: Figure) {
  const parts = hoursAndMinutes(hours)
  const filled = parts.filter(part => part.num)
  return filled.length ? filled : parts.slice(-1)
}

const shareTip = (share: Figure) => share || share === 0 ? `占比${share}%` : ''

/** The back end says which way the rate went, and may say nothing. */
function heartRateTip({ avgSleepHeartRate, avgDayHeartRate, heartRateTrend }: SleepDaySummary) {
  if (!Number(avgSleepHeartRate) || !Number(avgDayHeartRate))
    return ''
  const difference = Math.abs(Number(avgSleepHeartRate) - Number(avgDayHeartRate))
  const arrow = { '-1': '↓', '1': '↑' }[String(heartRateTrend)] ?? ''
  return difference ? `较日间 ${arrow} ${difference}次/分` : '较日间 持平'
}

export function dayTilesOf(sleep: SleepDaySummary): MetricTile[] {
  return [
    { title: '睡眠时长', values: hoursAndMinutes(sleep.totalDurationHour), status: sleep.totalDurationStatus, statusColor: sleep.totalDurationStatusColor },
    { title: '觉醒次数', values: [{ num: sleep.soberSleepCount ?? 0, unit: '次' }], status: sleep.soberSleepStatus, statusColor: sleep.soberSleepStatusColor },
    { title: '深睡时长', values: hoursAndMinutes(sleep.deepSleepHour), status: sleep.deepSleepStatus, statusColor: sleep.deepSleepStatusColor, tip: shareTip(sleep.deepSleepRatio) },
    ...holdsMetric(sleep, 'rem')
      ? [{ title: '快速眼动', values: hoursAndMinutes(sleep.remSleepHour), status: sleep.remSleepStatus, statusColor: sleep.remSleepStatusColor, tip: shareTip(sleep.remSleepRatio) }]
      : [],
    { title: '睡眠平均心率', values: [{ num: sleep.avgSleepHeartRate, unit: '次/分' }], status: sleep.heartRateStatus, statusColor: sleep.heartRateStatusColor, tip: heartRateTip(sleep) },
    { title: '睡眠平均血氧', values: [{ num: sleep.avgSleepBloodOxygen, unit: '%' }], status: sleep.bloodOxygenStatus, statusColor: sleep.bloodOxygenStatusColor },
  ]
}

export function periodTilesOf(sleep: SleepPeriodSummary): MetricTile[] {
  return [
    { title: '日均睡眠时长', values: shortDuration(sleep.totalDurationHour), status: sleep.totalDurationStatus, statusColor: sleep.totalDurationStatusColor },
    { title: '日均深睡时长', values: shortDuration(sleep.deepSleepHour), status: sleep.deepSleepStatus, statusColor: sleep.deepSleepStatusColor, tip: shareTip(sleep.deepSleepRatio) },
    { title: '日均觉醒次数', values: [{ num: sleep.soberSleepCount, unit: '次' }], status: sleep.soberSleepStatus, statusColor: sleep.soberSleepStatusColor },
    { title: '日均入睡时间', values: [{ num: sleep.sleepStartTime }] },
  ]
}
