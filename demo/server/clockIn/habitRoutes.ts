/*
 * Keeps the habits ticked off by day and answers today's ticks together with the latest step
 * count. Saving checks the type and then today's ticks before it adds a row. Both routes see the
 * shared table through the same filter for today.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { HabitClockSummary } from '@/domain/clockIn/habits'
import { habits } from '@/domain/clockIn/habits'
import { FATHER } from '../data/people'
import { latestDailySteps } from '../data/readings'
import { dayOf } from '../data/readings/calendar'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { table } from '../state'

const ticks = table(() => [{ userId: FATHER, type: 1, day: dayOf(Date.now()) }])

/**
 * Older ticks stay in the table and merely stop matching once the day changes, so a new day begins
 * with none.
 */
const todaysTicksOf = (person: Person) => ticks.filter(({ userId, day }) => userId === person.id && day === dayOf(Date.now()))

export const habitClockIn: Routes = {
  'GET customer/clock/indexNew': ({ user, params }): HabitClockSummary => {
    const person = personShown(user, params.userId)
    const clockIn = todaysTicksOf(person).map(({ type }) => ({ type }))
    return { count: clockIn.length, step: latestDailySteps(person) ?? 0, clockIn }
  },

  'POST customer/clock/save': ({ user, params: { type } }) => {
    if (!habits.some(habit => habit.type === type))
      refuse('打卡类型不正确')
    // Keeps a habit to one tick a day, so the summary's count is a count of different habits.
    if (todaysTicksOf(user).some(tick => tick.type === type))
      refuse('今日已打卡')
    ticks.push({ userId: user.id, type, day: dayOf(Date.now()) })
  },
}
