/*
 * Builds the answer for one night's summary out of the figures, scales and stages that the night
 * analysis supplies. `daySummaryOf` grades each figure on the scale of the same name and spreads
 * the results into flat status and colour fields. The closing advice is worded from three of those
 * grades.
 */
import type { Person } from '../data/people'
import type { Night } from '../data/readings'
import type { Grade } from './nightAnalysis'
import type { SleepDaySummary } from '@/domain/sleep/sleepAnswers'
import { colors } from '@/theme'
import { clockTimesOf, figuresOf, graded, gradeOn, inHours, metricsOf, NORMAL, sleepScalesOf, stageListOf } from './nightAnalysis'
import { meanVitalsOf } from './nightVitals'

/**
 * Must run from the highest bound to the lowest, because the first match is taken: 80 misses 90
 * and stops at 75, 良好.
 */
const SCORE_GRADES: [least: number, scoreName: string, scoreColor: string][] = [
  [90, '优秀', colors.good.DEFAULT],
  [75, '良好', colors.ring.start],
  [60, '一般', colors.caution.DEFAULT],
  [0, '较差', colors.danger.DEFAULT],
]

export function scoreGradeOf(score: number) {
  // The row that starts at 0 guarantees a match for a score of 0 or more. A negative score would
  // find none and throw here.
  const [, scoreName, scoreColor] = SCORE_GRADES.find(([least]) => score >= least)!
  return { scoreName, scoreColor }
}

/** Names what is not normal. */
function conclusionOf(grades: Record<string, Grade>) {
  // A short night yields "时长偏短", the key followed by its status, so the keys are part of the
  // sentence shown.
  const findings = Object.entries(grades).filter(([, { status }]) => status !== NORMAL.status).map(([name, { status }]) => name + status)
  return findings.length
    ? `本次睡眠${findings.join('、')}。建议固定作息时间，睡前一小时不看手机，午睡不超过半小时。`
    : '本次睡眠时长充足、结构合理，请继续保持规律作息。'
}

export function daySummaryOf(person: Person, night: Night): SleepDaySummary {
  const metrics = metricsOf(night)
  const scales = sleepScalesOf(person)
  const figures = figuresOf(person, night)
  const { score, asleep, deep, deepShare, rem, remShare, light, lightShare, awake, awakeShare, awakenings, fallingAsleep } = figures
  // One name picks both the scale and the figure, which keeps a value from being graded on
  // another's range.
  const gradeOf = (name: keyof typeof scales) => gradeOn(scales[name], figures[name])

  // Light sleep has no scale and is reported as normal. The time to fall asleep and the efficiency
  // appear just when the night has the `sleep` metric. With 420 minutes asleep, 20 awake and 10
  // falling asleep, the efficiency is 420 / 450, or 93.
  return {
    ...clockTimesOf(night),
    trendList: stageListOf(night),
    sleepAdvancedMetrics: metrics,
    score,
    ...scoreGradeOf(score),

    effectiveSleepMinute: asleep,
    totalDurationHour: inHours(asleep),
    ...graded('totalDuration', gradeOf('asleep')),
    deepSleepHour: inHours(deep),
    deepSleepRatio: deepShare,
    ...graded('deepSleep', gradeOf('deepShare')),
    lightSleepHour: inHours(light),
    lightSleepRatio: lightShare,
    lightSleepTotalStatus: NORMAL.status,
    remSleepHour: inHours(rem),
    remSleepRatio: remShare,
    ...graded('remSleep', gradeOf('remShare')),

    soberSleepTotal: awake,
    soberSleepTotalRatio: awakeShare,
    ...graded('soberSleepTotal', gradeOf('awake')),
    soberSleepCount: awakenings,
    ...graded('soberSleep', gradeOf('awakenings')),
    summary: awakenings
      ? `夜间觉醒${awakenings}次，共${awake}分钟，${awakenings > scales.awakenings.range[1] ? '睡眠较为零碎，睡前请少喝水，保持卧室安静、避光。' : '睡眠连续性良好。'}`
      : '夜间没有觉醒，睡眠连续性很好。',

    ...metrics.includes('sleep') && {
      sleepTimeTotal: fallingAsleep,
      ...graded('sleepTimeTotal', gradeOf('fallingAsleep')),
      sleepEfficiency: Math.round(100 * asleep / (asleep + awake + fallingAsleep)),
    },

    ...meanVitalsOf(person, night),
    sleepConclusion: conclusionOf({ 时长: gradeOf('asleep'), 深睡比例: gradeOf('deepShare'), 觉醒次数: gradeOf('awakenings') }),
  }
}
