import type { Life } from './lives'
import { drift, randomFor } from '../random'
import { DAY, HOUR, isSunday, MINUTE, timeOn } from './calendar'
import { exerciseOn } from './exercise'
import { mealsOn } from './meals'
import { nightBefore } from './sleep'

const DAYS_BETWEEN_COLDS = 45
const ORDINARY_MEAL_KCAL = 520

const share = (part: number, whole: number) => Math.min(1, Math.max(0, part / whole))
/** 1 at `peak`, and next to nothing twice `width` away. */
const bump = (at: number, peak: number, width: number) => Math.exp(-(((at - peak) / width) ** 2))
/** Rises from 0 to 1 at `peak`, and falls more slowly than it rose. */
const surge = (since: number, peak: number) => since > 0 ? (since / peak * Math.exp(1 - since / peak)) ** 2 : 0
const sumOf = <Item>(items: Item[], amount: (item: Item) => number) => items.reduce((sum, item) => sum + amount(item), 0)

/** What a person is doing at any time of one day. Every metric is worked out from this, which is why they agree. */
export function momentsOn(life: Life, day: number) {
  const nights = [nightBefore(life, day), nightBefore(life, day + 1)]
  const stages = nights.flatMap(night => night.stages)
  const meals = mealsOn(life, day)
  const exercise = exerciseOn(life, day)
  const lastFeast = timeOn([0, 1, 2, 3, 4, 5, 6].map(back => day - back).find(isSunday)!, 18)
  const nearestCold = timeOn(Math.round((day - life.id) / DAYS_BETWEEN_COLDS) * DAYS_BETWEEN_COLDS + life.id, 16)
  const mood = randomFor(life.id, 'upset', day)
  const upsetAt = mood.chance(0.25) ? timeOn(day, mood.around(14.5, 2)) : Infinity

  const drifts = new Map<string, ReturnType<typeof drift>[]>()
  function driftsOf(name: string) {
    if (!drifts.has(name))
      drifts.set(name, [3 * DAY, 1.5 * HOUR].map(period => drift(period, life.id, name)))
    return drifts.get(name)!
  }

  return (time: number) => ({
    life,
    time,
    /** Nothing while the person is up. */
    stage: stages.find(({ start, end }) => start <= time && time < end)?.stage,
    apnoeaIndex: nights.find(({ start, end }) => start <= time && time < end)?.apnoeaIndex ?? 0,

    // The strengths below are 0 when absent and about 1 when full.
    rest: sumOf(nights, ({ start, end }) => share(time - start, 40 * MINUTE) * share(end + 10 * MINUTE - time, 40 * MINUTE)),
    morning: bump(time, nights[0].end + 2 * HOUR, 1.5 * HOUR),
    afternoon: bump(time, timeOn(day, 16.5), 3 * HOUR),
    effort: sumOf(exercise, ({ start, end, met }) => (met - 1) / 4 * share(time - start, 4 * MINUTE) * share(end + 15 * MINUTE - time, 15 * MINUTE)),
    digestion: sumOf(meals, meal => meal.kcal / ORDINARY_MEAL_KCAL * surge(time - meal.time, HOUR)),
    afterFeast: surge(time - lastFeast, 18 * HOUR),
    // One feverish morning would stand for weeks as the newest reading of someone who measures by hand.
    fever: life.wearsWatch ? bump(time, nearestCold, 0.5 * DAY) : 0,
    upset: bump(time, upsetAt, 25 * MINUTE),

    exerciseStepsInLast: (span: number) =>
      sumOf(exercise, ({ start, end, stepsPerMinute }) => Math.max(0, Math.min(end, time) - Math.max(start, time - span)) / MINUTE * stepsPerMinute),
    random: (name: string) => randomFor(life.id, name, time),
    /** What nothing explains, between -1 and 1: good and bad days, a wander over the hours, and the sensor's own error. */
    noise: (name: string) => sumOf(driftsOf(name), at => 0.35 * at(time)) + randomFor(life.id, name, time).around(0, 0.3),
  })
}

export type Moment = ReturnType<ReturnType<typeof momentsOn>>
