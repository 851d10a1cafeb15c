/*
 * Serves the calendar, the day's list and the saving of bowel movements. bowelMovementsOf joins
 * two sources: past mornings made up from the person's life, and the entries saved in written. The
 * order of calls matters: findClockInList notes whose entries the user looked at, and saveClockIn
 * files the new entry under that person.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { DefecateClockEntry, DefecateClockInfo } from '@/domain/clockIn/bowel'
import dayjs from 'dayjs'
import { BOWEL_MOVEMENT_TYPE, bowelAnswers, bowelQuestions, HalfOfDay } from '@/domain/clockIn/bowel'
import { randomFor } from '../data/random'
import { clockText, dayOf, recordedDays, timeOn } from '../data/readings/calendar'
import { lifeOf } from '../data/readings/lives'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { table } from '../state'

interface BowelMovement {
  /** When it was written down, or a moment of the past day that it was written down for. */
  time: number
  info: DefecateClockInfo
}

const written = table<BowelMovement & { personId: number }>()
/** A save names no person, so it is filed under the one whose entries its user has listed last. */
const listings = table<{ userId: number, personId: number }>()

/** Most mornings, but never today's: that is left to do. */
function pastMovementsOf(person: Person) {
  const life = lifeOf(person)
  return recordedDays().slice(0, -1).flatMap((day): BowelMovement[] => {
    const random = randomFor(person.id, 'bowels', day)
    // Someone without a life has no past entries. With a diligence of 0.9 about 63 mornings in 100
    // have one.
    if (!life || !random.chance(0.7 * life.diligence))
      return []
    const time = timeOn(day, life.rising + random.around(0.6, 0.4))
    // Shape 4 stands three times in six, so it comes up about half the time. Shape 2 also raises
    // takeTime and feel to 2.
    const shape = random.pick([2, 3, 4, 4, 4, 5])
    const effort = shape === 2 ? 2 : 1
    // Answers count from 1, which is why entryOf takes 1 off to find the words.
    const answers = { takeTime: effort, shape, color: random.between(2, 4), volume: random.between(2, 4), odor: 1, feel: effort }
    return [{ time, info: { timeType: HalfOfDay.Morning, time: clockText(time).slice(-5), ...answers, mealType: '' } }]
  })
}

/** The last one written comes last. The span includes both its ends. */
export function bowelMovementsOf(person: Person, from: number, to = Infinity) {
  // Saved entries follow the made-up ones in the order of saving and are not sorted by time, so an
  // entry for an earlier day still comes last.
  return [...pastMovementsOf(person), ...written.filter(({ personId }) => personId === person.id)].filter(({ time }) => from <= time && time <= to)
}

/**
 * Another type gives an empty list. The end of the unit is its last millisecond, which fits a span
 * that includes both ends.
 */
function movementsIn(person: Person, { type, date }: Record<string, any>, unit: 'day' | 'month') {
  return Number(type) === BOWEL_MOVEMENT_TYPE ? bowelMovementsOf(person, +dayjs(date), +dayjs(date).endOf(unit)) : []
}

function entryOf({ info }: BowelMovement): DefecateClockEntry {
  // Adds the words beside each number: a question answered with 2 gets a field with Name at its
  // end, holding the second of its answers.
  const names = bowelQuestions.map(question => [`${question}Name`, bowelAnswers[question][info[question] - 1]])
  return { clockText: JSON.stringify({ ...info, ...Object.fromEntries(names) }) }
}

export const bowelClockIn: Routes = {
  'POST customer/healthClockIn/getClockTotal': ({ user, params }) =>
    [...new Set(movementsIn(personShown(user, params.id), params, 'month').map(({ time }) => dayjs(time).format('YYYY-MM-DD')))],

  'POST customer/healthClockIn/findClockInList': ({ user, params }) => {
    const person = personShown(user, params.id)
    // Put in front, so that the search on saving meets the latest listing first.
    listings.unshift({ userId: user.id, personId: person.id })
    // Reversing is harmless to the stored entries, because the list was newly made by filtering.
    return movementsIn(person, params, 'day').reverse().map(entryOf)
  },

  'POST customer/healthClockIn/saveClockIn': ({ user, params }) => {
    const person = personShown(user, listings.find(({ userId }) => userId === user.id)?.personId)
    // An unreadable date gives NaN, which is refused like a missing value.
    const day = dayjs(params.clockDate).valueOf() || refuse('请选择日期')
    // An entry for today gets the present moment, one for another day the moment that was sent.
    written.push({ personId: person.id, time: dayOf(day) === dayOf(Date.now()) ? Date.now() : day, info: params.clockInfo ?? refuse('请填写数据') })
  },
}
