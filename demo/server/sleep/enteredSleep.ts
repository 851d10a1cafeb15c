import type { Life } from '../data/readings/lives'
import type { ManualSleepValue } from '@/domain/sleep/nightFigures'
import { RecordType } from '@/domain/vitals/metricCodes'
import { randomFor } from '../data/random'
import { dayOf, MINUTE } from '../data/readings/calendar'
import { nightBefore, scoreOfNight } from '../data/readings/sleep'

/** As an entry of the diary. Like a measured night it belongs to the day on which it ends. */
export function enteredSleep(start: number, end: number, star: number) {
  const value: ManualSleepValue = { sleepTotal: Math.ceil((end - start) / MINUTE), star }
  return { dataType: RecordType.Sleep, time: end, fields: { dataValue: JSON.stringify(value) } }
}

/** Who has no watch writes a night down now and then. Last night is left for the visitor to enter. */
export function sleepEnteredOn(life: Life, day: number) {
  if (life.wearsWatch || day === dayOf(Date.now()) || !randomFor(life.id, 'sleep diary', day).chance(life.diligence))
    return []
  const night = nightBefore(life, day)
  return [enteredSleep(night.start, night.end, Math.floor(scoreOfNight(night) / 20))]
}
