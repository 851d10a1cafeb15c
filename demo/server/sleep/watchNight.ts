// A night in the watch's own terms, which know deep and light sleep only.
import type { Night, SleepStage } from '../data/readings/sleep'
import { seconds } from '../data/readings/calendar'
import { minutesIn } from '../data/readings/sleep'

/** Dreams count as light sleep. Code 243 is left out, since watches differ on its meaning. */
const STAGE_CODES: Record<SleepStage, number> = { deep: 241, light: 242, rem: 242, awake: 244 }

export const deep = (night: Night) => minutesIn(night, 'deep')
export const light = (night: Night) => minutesIn(night, 'light', 'rem')

export function segmentsOf(night: Night) {
  return night.stages.map(({ stage, start, end }) => ({ sleepStartTime: seconds(start), sleepLen: seconds(end - start), sleepType: STAGE_CODES[stage] }))
}
