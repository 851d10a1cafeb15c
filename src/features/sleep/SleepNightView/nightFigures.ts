/*
 * Turns the summary of one night into what the screen shows: the coloured share of each stage, two
 * sets of tiles, and the pair of figures beside the score. The functions share no state and can be
 * called in any order. `holdsMetric` decides whether the entries for REM and for falling asleep
 * are there at all, and which pair stands beside the score. Only `besideScoreOf` takes null; for
 * the others a caller passes an empty object when there is no night.
 */
import type { stageTips } from './stageTips'
import type { MetricTile } from '@/components/MetricTiles/metricTile'
import type { SleepDaySummary } from '@/domain/sleep/sleepAnswers'
import { holdsMetric } from '@/domain/sleep/sleepAnswers'
import { colors } from '@/theme'
import { numberOrZero, splitMinutes } from '@/utils/numbers'

type Figure = number | string | null

/** In percent of the night. */
export interface StageShare {
  label: string
  percent: number
  color: string
}

export interface NightTile extends MetricTile {
  /**
   * Must be a key of `stageTips`, so a tile that names a text missing there fails the type check.
   */
  explanation: keyof typeof stageTips
}

const { awake, rem, light, deep } = colors.sleepStage

export function stageSharesOf(night: SleepDaySummary): StageShare[] {
  // The ratio may come as text, null or undefined, while `percent` has to be a number.
  const share = (label: string, ratio: Figure | undefined, color: string) => ({ label, percent: numberOrZero(ratio), color })
  return [
    share('觉醒', night.soberSleepTotalRatio, awake),
    ...holdsMetric(night, 'rem') ? [share('眼动', night.remSleepRatio, rem)] : [],
    share('浅睡', night.lightSleepRatio, light),
    share('深睡', night.deepSleepRatio, deep),
  ]
}

export function nightTilesOf(night: SleepDaySummary): NightTile[] {
  const tile = (title: string, num: Figure | undefined, unit: string, status: string | null | undefined, statusColor: string | null | undefined, explanation: NightTile['explanation']) =>
    ({ title, values: [{ num, unit }], status, statusColor, explanation })
  // Four tiles are fixed, and each metric the night holds adds one, so there are four to six. A
  // falling-asleep time of 0 is passed on as null, not as a measured 0; the other figures go
  // through as they come.
  return [
    tile('觉醒时长', night.soberSleepTotal, '分钟', night.soberSleepTotalStatus, night.soberSleepTotalStatusColor, '觉醒说明'),
    ...holdsMetric(night, 'rem') ? [tile('快速眼动', night.remSleepHour, '小时', night.remSleepStatus, night.remSleepStatusColor, '快速眼动说明')] : [],
    tile('浅睡时长', night.lightSleepHour, '小时', night.lightSleepTotalStatus, undefined, '浅睡说明'),
    tile('深睡时长', night.deepSleepHour, '小时', night.deepSleepStatus, night.deepSleepStatusColor, '深睡说明'),
    ...holdsMetric(night, 'sleep') ? [tile('入睡时长', night.sleepTimeTotal || null, '分钟', night.sleepTimeTotalStatus, night.sleepTimeTotalStatusColor, '入睡时长说明')] : [],
    tile('有效睡眠', night.totalDurationHour, '小时', night.totalDurationStatus, night.totalDurationStatusColor, '有效睡眠说明'),
  ]
}

/** How often and how long the night was broken. */
export function awakeningTilesOf(night: SleepDaySummary): MetricTile[] {
  return [
    { title: '觉醒次数', values: [{ num: night.soberSleepCount, unit: '次' }], status: night.soberSleepStatus, statusColor: night.soberSleepStatusColor },
    { title: '觉醒时长', values: [{ num: night.soberSleepTotal, unit: '分钟' }], status: night.soberSleepTotalStatus, statusColor: night.soberSleepTotalStatusColor },
  ]
}

/** What stands beside the score: how long and how well someone slept, or else from when to when. */
export function besideScoreOf(night: SleepDaySummary | null) {
  // The clock times also serve a night that lacks the 'sleep' metric. Each of them falls back to
  // "--" by itself.
  if (!night || !holdsMetric(night, 'sleep')) {
    return [
      { label: '入睡时间', parts: [{ value: night?.sleepStartTime || '--', unit: '' }] },
      { label: '起床时间', parts: [{ value: night?.sleepEndTime || '--', unit: '' }] },
    ]
  }
  // From here on a missing efficiency shows as 0 %, not as "--".
  const [hours, minutes] = splitMinutes(numberOrZero(night.effectiveSleepMinute))
  return [
    { label: '有效睡眠', parts: [{ value: hours, unit: '小时' }, { value: minutes, unit: '分钟' }] },
    { label: '睡眠效率', parts: [{ value: night.sleepEfficiency ?? 0, unit: '%' }] },
  ]
}
