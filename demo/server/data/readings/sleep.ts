import type { Life } from './lives'
import { randomFor } from '../random'
import { clockText, isSunday, MINUTE, timeOn } from './calendar'

export type SleepStage = 'deep' | 'light' | 'rem' | 'awake'

export interface Night {
  start: number
  end: number
  /** From `start` to `end`, without gaps. */
  stages: { stage: SleepStage, start: number, end: number }[]
  /** Pauses of breath in an hour. */
  apnoeaIndex: number
}

/** On the 5th of a month the watch failed to notice that its wearer slept. */
export const isNoticed = (day: number) => !clockText(timeOn(day)).startsWith('05', 8)

/** The night that ends on the morning of `day`. */
export function nightBefore(life: Life, day: number): Night {
  const random = randomFor(life.id, 'night', day)
  const start = timeOn(day, random.around(life.bedtime - 24, 0.8))
  const end = timeOn(day, random.around(life.rising, 0.5))
  const depth = random.around(life.sleepDepth, 0.25)
  const stages: Night['stages'] = []
  let reached = start

  function add(stage: SleepStage, minutes: number) {
    const until = Math.min(reached + Math.round(minutes) * MINUTE, end)
    if (until > reached)
      stages.push({ stage, start: reached, end: until })
    reached = until
  }

  // Cycles of about an hour and a half: deep sleep early in the night, dreams towards the morning.
  for (let cycle = 0; ; cycle++) {
    add('light', random.between(22, 36))
    add('deep', Math.max(5, random.around(33 - 8 * cycle, 8)) * depth)
    add('light', random.between(18, 30))
    add('rem', random.around(11 + 4 * cycle, 6))
    if (random.chance(1.25 - depth))
      add('awake', random.between(3, 9) / depth)
    if (reached === end) {
      // Sunday dinner comes with wine, after which he snores.
      const wine = isSunday(day - 1) ? random.between(2, 6) : 0
      return { start, end, stages, apnoeaIndex: Math.round(random.around(life.apnoeaIndex, life.apnoeaIndex * 0.7) + wine * life.apnoeaIndex) }
    }
  }
}

export function minutesIn(night: Night, ...wanted: SleepStage[]) {
  return night.stages.filter(({ stage }) => wanted.includes(stage)).reduce((sum, { start, end }) => sum + (end - start) / MINUTE, 0)
}

/** Between going to bed and falling asleep. */
export const minutesToFallAsleep = (sleeperId: number, { start }: Night) => Math.round(randomFor(sleeperId, 'falling asleep', start).around(19, 16))

export const minutesAsleep = (night: Night) => minutesIn(night, 'deep', 'light', 'rem')

/** Up to 100: 50 for eight hours of sleep, 35 for an hour and a half of it deep, 15 for not lying awake. */
export function scoreOfNight(night: Night) {
  const shareOf = (minutes: number, ideal: number) => Math.min(1, minutes / ideal)
  return Math.round(50 * shareOf(minutesAsleep(night), 480) + 35 * shareOf(minutesIn(night, 'deep'), 90) + 15 * (1 - shareOf(minutesIn(night, 'awake'), 60)))
}
