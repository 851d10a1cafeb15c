/*
 * Makes up past body measurements for two people on the way to a target weight, and finds entries
 * by person or by id. Each entry derives its other figures from the weight of its day, so they
 * agree with one another.
 */
import type { Person } from '../data/people'
import type { SomaticDataRecord } from '@/domain/archive/bodyData'
import dayjs from 'dayjs'
import { FATHER, HEIGHTS, MOTHER } from '../data/cast'
import { personShown } from '../family/family'
import { bodyCompositionOf, girthsOf } from '../scale/bodyComposition'
import { nextId, table } from '../state'

/**
 * `weight` is that of the newest entry; the older ones are counted up from it.
 */
interface Body { userId: number, age: number, isMan: boolean, weight: number, target: number, count: number }

/** Yesterday's, that of the day before, and then one every twelve days, on the way to the target. */
function pastBodyDataOf({ userId, age, isMan, weight, target, count }: Body): Omit<SomaticDataRecord, 'id'>[] {
  const height = HEIGHTS[userId]
  return Array.from({ length: count }, (_, turn) => {
    // Turns 0, 1, 2 and 3 fall 1, 2, 14 and 26 days ago.
    const time = dayjs().subtract(turn ? 2 + (turn - 1) * 12 : 1, 'day').hour(7).minute(20).second(0)
    // Older entries are heavier: from 74.5, turn 22 gives 77.8.
    const now = Number((weight + turn * 0.15).toFixed(1))
    const { waist, hipSize } = girthsOf(now, isMan)
    const { bmi, bodyFat, water, bmr } = bodyCompositionOf({ weight: now, height, age, isMan })
    // `fatC` is negative while there is weight to lose: 70 less 74.5 gives `-4.5kg`.
    return {
      userId,
      upType: turn % 6 === 5 ? 5 : 1,
      time: time.format('YYYY-MM-DD HH:mm:ss'),
      createTime: time.add(10, 'minute').format('YYYY-MM-DD HH:mm:ss'),
      height,
      weight: now,
      bm: water,
      bf: bodyFat,
      bmi,
      whf: Number((100 * waist / hipSize).toFixed(1)),
      basicM: bmr,
      fatC: `${(target - now).toFixed(1)}kg`,
      mc: '保持',
      tweight: target,
      scoreS: Math.round(88 - turn * 0.4),
    }
  })
}

/**
 * The ids run on across both people: 1 to 23, then 24 and 25.
 */
export const bodyData = table((): SomaticDataRecord[] => [
  ...pastBodyDataOf({ userId: FATHER, age: 68, isMan: true, weight: 74.5, target: 70, count: 23 }),
  ...pastBodyDataOf({ userId: MOTHER, age: 66, isMan: false, weight: 58.2, target: 57, count: 2 }),
].map((entry, index) => ({ id: index + 1, ...entry })))

export const bodyDataOf = (person: Person) => bodyData.filter(({ userId }) => userId === person.id)

export function addBodyData(entry: Omit<SomaticDataRecord, 'id'>) {
  bodyData.push({ ...entry, id: nextId(bodyData) })
}

/** An entry that the user may see and change. */
export function bodyDataShown(user: Person, id: unknown) {
  // `Number` lets an id that arrives as text match.
  const entry = bodyData.find(entry => entry.id === Number(id))
  // An unknown id skips the check of the person and comes back as undefined, which the caller has
  // to handle.
  if (entry)
    personShown(user, entry.userId)
  return entry
}
