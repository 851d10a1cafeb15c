/*
 * Builds step leaderboards and sums up step readings for charts. A board mixes the demo's people,
 * with their latest daily steps, and strangers whose steps grow through the day. Sorting that
 * mixed list gives the ranks, and the person's own place is found in it by id. The statistics
 * route does not use the board: it groups a period's readings into hours or days.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { HealthRankBoard, StepRankBoard, StepStats } from '@/domain/activities/ranks'
import { RankScope } from '@/domain/activities/ranks'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { people } from '../data/people'
import { randomFor } from '../data/random'
import { latestDailySteps } from '../data/readings'
import { clockText, dayOf, HOUR, MINUTE, NOT_YET_UPLOADED, timeOn } from '../data/readings/calendar'
import { personShown } from '../family/family'
import { picture } from '../pictures/address'
import { readingsOfPeriod } from '../vitals/monitorPeriods'

const COMMUNITY = '文三社区'
const HOME_CITY = '杭州市'

/** Those of the home city are the community. */
export const STRANGERS: [name: string, city: string, face: string, usualSteps: number][] = [
  ['赵德顺', '北京市', 'old-man-light', 17_500],
  ['孙桂兰', '成都市', 'old-woman-light', 15_800],
  ['欧阳松柏', '乌鲁木齐市', 'man-white-hair-light', 14_200],
  ['吴美珍', HOME_CITY, 'woman-light', 12_600],
  ['郑国强', '广州市', 'man-light', 11_400],
  ['王淑芬', '南京市', 'old-woman-light', 9800],
  ['冯志明', HOME_CITY, 'old-man-light', 8600],
  ['何玉梅', '', 'woman-light', 7200],
  ['许长生', HOME_CITY, 'man-white-hair-light', 5900],
  ['沈月华', HOME_CITY, 'old-woman-light', 4300],
  ['韩立民', '西安市', 'man-light', 3500],
  ['杨素琴', HOME_CITY, 'woman-light', 2400],
]

/** Strangers walk from six in the morning to nine at night, and their watches report as seldom and as late as the family's. */
function strangersSteps(name: string, usualSteps: number) {
  // Rounded down to ten minutes and then set back by the upload delay. The day is taken from this
  // time too, so shortly after midnight it can still be yesterday, with a full share.
  const time = Date.now() - Date.now() % (10 * MINUTE) - NOT_YET_UPLOADED
  // Half past one in the afternoon is 7.5 of 15 hours, so half the usual steps. The bounds keep
  // the share at 1% before six and at 100% after nine at night.
  const shareOfDay = Math.min(1, Math.max(0.01, (time - timeOn(dayOf(time), 6)) / (15 * HOUR)))
  return Math.round(usualSteps * shareOfDay * randomFor(name, 'steps', dayOf(time)).around(1, 0.15))
}

/** Everyone whose watch has counted steps is on it. */
function boardOf(person: Person, scope: RankScope) {
  const walkers = [
    ...STRANGERS.map(([name, address, face, usualSteps]) => ({ id: 0, name, address, images: picture('avatar', face), rankSumStep: strangersSteps(name, usualSteps) })),
    ...people.map(one => ({ id: one.id, name: one.name, address: one.city, images: one.avatarUrl, rankSumStep: latestDailySteps(one) })),
  ]
    .filter(({ address, rankSumStep }) => rankSumStep !== undefined && (scope === RankScope.National || address === HOME_CITY))
    .sort((a, b) => b.rankSumStep! - a.rankSumStep!)
  // Strangers have id 0. A person without steps, or outside the home city on the narrower board,
  // is not found and gets rank 0, which selects the other text below.
  const userRank = walkers.findIndex(({ id }) => id === person.id) + 1
  // Third of 16 has passed 13 of the 15 others, so 87%. The strangers keep both boards longer than
  // one row, so the divisor is not zero.
  const passed = Math.round(100 * (walkers.length - userRank) / (walkers.length - 1))
  return {
    userRank,
    userSumStep: latestDailySteps(person) ?? 0,
    userContent: userRank ? `超过了${scope === RankScope.National ? '全国' : '社区'}${passed}%的用户` : '佩戴手表并同步数据后即可上榜',
    community: COMMUNITY,
    all: walkers.map(({ id, ...entry }, index) => ({ ...entry, rank: index + 1 })),
  }
}

export const ranks: Routes = {
  'GET customer/step/rankNew': ({ user, params }): StepRankBoard => boardOf(personShown(user, params.userId), Number(params.type)),

  'GET customer/analyse/rank/:stepType': ({ user, params }): HealthRankBoard => boardOf(user, Number(params.stepType)),

  /** A day has a point for each hour, longer periods one for each day. */
  'POST customer/step/findDateNew': ({ user, params: { id, type, date, endDate } }): StepStats => {
    // A month is asked for as YYYY-MM, so a full date is cut to its first seven characters.
    const readings = readingsOfPeriod(personShown(user, id), 'steps', { type, date: type === PeriodType.Month ? String(date).slice(0, 7) : date, endDate })
    const sums = new Map<string, number>()
    for (const { time, value } of readings) {
      const slot = type === PeriodType.Day ? `${clockText(time).slice(11, 13)}:00` : clockText(time).slice(0, 10)
      sums.set(slot, (sums.get(slot) ?? 0) + value)
    }
    const total = readings.reduce((sum, { value }) => sum + value, 0)
    const days = new Set(readings.map(({ time }) => dayOf(time))).size
    // The average is over days that have readings, not over the whole period: 12000 steps on two
    // days of a week give 6000. Without readings it is 0.
    return { value: { total, avg: days && Math.round(total / days) }, model: [...sums].map(([time, hrData]) => ({ time, hrData })) }
  },
}
