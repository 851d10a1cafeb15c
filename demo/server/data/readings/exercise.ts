/*
 * Works out which exercise a person took on a given day, and holds the table of what was clocked
 * in by hand. The draws depend only on keys and the day, so asking again gives the same sessions.
 */
import type { Life } from './lives'
import { table } from '../../state'
import { randomFor } from '../random'
import { MINUTE, timeOn } from './calendar'

export interface Exercise {
  name: string
  start: number
  end: number
  kcal: number
}

/** What was clocked in through the app. It leaves no trace in the watch's readings. */
export const writtenExercise = table<Exercise & { personId: number }>()

interface LivedExercise extends Exercise {
  /** In multiples of the energy spent at rest. */
  met: number
  stepsPerMinute: number
}

const walk = { name: '散步', met: 3.3, stepsPerMinute: 96 }
const briskWalk = { name: '快走', met: 4.8, stepsPerMinute: 118 }
const taiChi = { name: '太极拳', met: 3, stepsPerMinute: 22 }

export function exerciseOn(life: Life, day: number): LivedExercise[] {
  const morning = randomFor(life.id, 'exercise', day)
  // Keyed by home rather than person, so the father and mother share the same walk at the same
  // time.
  const evening = randomFor(life.home, 'exercise', day)

  function session(kind: typeof walk, hour: number, minutes: number): LivedExercise {
    const start = timeOn(day, hour)
    // A 40-minute walk at 74.5 kg gives 3.3 × 74.5 × 40 / 60, rounded to 164 kcal.
    return { ...kind, start, end: start + minutes * MINUTE, kcal: Math.round(kind.met * life.usual.weight * minutes / 60) }
  }

  // Each draw advances its generator, so reordering them would change the past.
  return [
    ...morning.chance(0.5) ? [session(morning.pick([briskWalk, taiChi]), morning.around(9.3, 0.4), morning.between(25, 40))] : [],
    ...evening.chance(0.8) ? [session(walk, evening.around(19.3, 0.3), evening.between(30, 50))] : [],
  ]
}
