/*
 * Builds the HRV page of one day: a curve in ten-minute steps, the day's figures, a heart health
 * score and an analysis of the night. The day's readings feed the first three, while nightAnalysis
 * fetches its own from midnight to seven and adds its fields only if there are enough. A day
 * without readings gets an empty curve and nothing else but the unit.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { HrvDailyData } from '@/domain/vitals/hrv'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { randomFor } from '../data/random'
import { readingsOf } from '../data/readings'
import { clockText, dayOf, MINUTE, timeOn } from '../data/readings/calendar'
import { personShown } from '../family/family'
import { mean, readingsOfPeriod, tenMinuteSteps } from './monitorPeriods'

/** Two and a half hours of the night. */
const LEAST_NIGHT_READINGS = 15
/**
 * With at least 15 heart rate readings, the plot has 300 points or more.
 */
const PAIRS_PER_READING = 20

const timeText = (time: number) => clockText(time).slice(11)
/**
 * Both limits count as normal: 20 and 100 give 正常.
 */
const levelText = (hrv: number) => hrv < 20 ? '偏低' : hrv > 100 ? '偏高' : '正常'

function heartHealthOf(average: number) {
  // An average of 48 ms scores 91 and is normal, 30 scores 57 and is 轻度, and 20 scores 38 and is
  // 异常. High averages are capped at 100.
  const value = Math.min(100, Math.round(average * 1.9))
  const [status, text] = value >= 60 ? [1, '正常'] : value >= 40 ? [2, '轻度'] : [3, '异常']
  return { value, status, text }
}

/** The beats up to seven in the morning: the heart rate gives their intervals, and the HRV how much those vary. */
function nightAnalysis(person: Person, day: number): Pick<HrvDailyData, 'scatterData' | 'starIndexData'> {
  const night = [timeOn(day), timeOn(day, 7)] as const
  const [rates, hrvs] = [readingsOf(person, 'heartRate', ...night), readingsOf(person, 'hrv', ...night)]
  // Both metrics need enough readings. The empty object adds no fields when the route spreads it.
  if (Math.min(rates.length, hrvs.length) < LEAST_NIGHT_READINGS)
    return {}

  const hrv = mean(hrvs.map(({ value }) => value))
  const pulses = rates.map(({ value }) => value)
  const scatterData = rates.flatMap(({ time, value: rate }) => {
    // Keyed by person and reading time, so each reading has its own scatter.
    const { around } = randomFor(person.id, 'beats', time)
    return Array.from({ length: PAIRS_PER_READING }, () => {
      // A minute divided by the rate is the time between beats: 60 a minute gives 1000 ms, 50
      // gives 1200 ms.
      const interval = around(MINUTE / rate, 3 * hrv)
      // Slow beats vary more, which gives the plot the shape of a comet.
      const spread = 1.5 * hrv * (interval / 1000) ** 2
      // Both coordinates vary around the same interval, which keeps points near the diagonal. With
      // an HRV of 40, the spread is 60 ms at an interval of 1000 ms but 38.4 ms at 800 ms.
      return { dataX: Math.round(around(interval, spread)), dataY: Math.round(around(interval, spread)) }
    })
  })

  const finding = (key: string, typeName: string, isGood: boolean, good: string, fair: string) => ({ key, typeName, starIndex: isGood ? 5 : 3, typeValue: isGood ? good : fair })
  return {
    scatterData,
    starIndexData: [
      finding('range', '心率变化', Math.max(...pulses) - Math.min(...pulses) < 35, '夜间心率起伏平缓，变化在正常范围内。', '夜间心率起伏较大，可能与起夜或早起活动有关。'),
      finding('load', '心脏负荷', mean(pulses) < 65, '夜间心率较慢，心脏得到了充分休息。', '夜间心率略快，睡前请避免饱餐和浓茶。'),
      finding('nerves', '神经状态', hrv >= 48, '自主神经调节良好，身体恢复充分。', '自主神经调节能力一般，建议规律作息、适量运动。'),
      finding('rhythm', '心律变化', readingsOf(person, 'pulseRhythm', ...night).every(({ value }) => value === 'regular'), '散点集中在对角线附近，心律整齐。', '偶有心律不齐，请继续观察。'),
    ],
  }
}

export const hrv: Routes = {
  'GET v2/user/healthmanage/hrv/daily-data': ({ user, params }): HrvDailyData => {
    const person = personShown(user, params.familyUserId)
    const readings = readingsOfPeriod(person, 'hrv', { type: PeriodType.Day, date: params.date })
    const latest = readings.at(-1)
    // The code below needs at least one reading: tenMinuteSteps reads the first, and the mean of
    // none is NaN.
    if (!latest)
      return { curveData: [], unit: 'ms' }

    const values = readings.map(({ value }) => value)
    // The curve has all 144 steps of the day. Those without readings carry null and an empty
    // description.
    return {
      curveData: tenMinuteSteps(readings).map(({ time, value }) => ({ time: timeText(time), averageValue: value, levelDesc: value ? levelText(value) : '' })),
      heartHealth: heartHealthOf(mean(values)),
      ...nightAnalysis(person, dayOf(latest.time)),
      dayAverage: Math.round(mean(values)),
      dayLatest: latest.value,
      dayLatestTime: timeText(latest.time),
      dayMax: Math.max(...values),
      dayMin: Math.min(...values),
      unit: 'ms',
    }
  },
}
