/*
 * Ranks the demo's people together with invented strangers by their clock-ins over the last thirty
 * days. People's scores are computed from their clock-in times, strangers' scores are drawn by
 * name. Both kinds of row are merged, sorted and numbered in one list, in which the user's own
 * place is then looked up.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { RankingAnswer } from '@/domain/activities/clockInRanking'
import { RankType } from '@/domain/activities/clockInRanking'
import { RecordType } from '@/domain/vitals/metricCodes'
import { clockInTimes } from '../clockIn/calendarRoutes'
import { people } from '../data/people'
import { randomFor } from '../data/random'
import { dayOf, timeOn } from '../data/readings/calendar'
import { picture } from '../pictures/address'
import { STRANGERS } from './rankRoutes'

const PERIOD_DAYS = 30
/**
 * A numeric enum's values hold its names as well; the filter keeps just the numbers.
 */
const KINDS = Object.values(RecordType).filter(kind => typeof kind === 'number')

/** A point for each kind of clock-in on a day. */
function pointsOfDays(person: Person) {
  const days = new Map<number, number>()
  // Today is one of the thirty days, hence the + 1.
  const from = timeOn(dayOf(Date.now()) - PERIOD_DAYS + 1)
  for (const kind of KINDS) {
    // The set makes repeated clock-ins of one kind on a day count once. Days without any get no
    // entry.
    for (const day of new Set(clockInTimes(person, kind, from, Date.now()).map(dayOf)))
      days.set(day, (days.get(day) ?? 0) + 1)
  }
  return [...days.values()]
}

function scoreOf(points: number[], type: RankType) {
  // Persistence is the number of active days, otherwise the average per active day to one decimal:
  // 3, 4 and 4 points give 3.7. An empty list gives 0 instead of dividing by zero.
  return type === RankType.Persistence ? points.length : points.length && Math.round(10 * points.reduce((sum, num) => sum + num, 0) / points.length) / 10
}

const otherClockers = [...STRANGERS.map(([name, , face]) => ({ name, face })), { name: '阿卜杜热合曼·买买提江', face: 'man-light' }]

function strangersScore(name: string, type: RankType) {
  const chance = randomFor(name, 'clock-ins')
  const days = chance.between(6, PERIOD_DAYS)
  return type === RankType.Persistence ? days : chance.between(15, 110) / 10
}

export const clockInRanks: Routes = {
  'POST clockranscore/ranking': ({ user, params }): RankingAnswer => {
    const type = Number(params.type)
    const rows = [
      ...people.map(person => ({ id: person.id, name: person.name, avatarUrl: person.avatarUrl, num: scoreOf(pointsOfDays(person), type) })),
      ...otherClockers.map(({ name, face }) => ({ id: 0, name, avatarUrl: picture('avatar', face), num: strangersScore(name, type) })),
    ]
    // Scores of 0 are dropped, so a user without clock-ins gets null for num and rank. Equal
    // scores still get successive ranks.
    const ranked = rows.filter(({ num }) => num).sort((a, b) => b.num - a.num).map((row, index) => ({ ...row, rank: index + 1 }))
    const own = ranked.find(({ id }) => id === user.id)
    return { rankingList: ranked.map(({ id, ...entry }) => entry), num: own?.num ?? null, rank: own?.rank ?? null }
  },
}
