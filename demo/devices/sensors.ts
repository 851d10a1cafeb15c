// What a simulated watch measures on its wearer: the same life from which the back end works out his past.
import type { MeasuredType, MeasuredValues, Measurement } from '../server/data/readings/measurement'
import type { Metric } from '../server/data/readings/metrics'
import type { Night } from '../server/data/readings/sleep'
import type { Watch } from './watches'
import { DAUGHTER } from '../server/data/cast'
import { DAY, dayOf, MINUTE, recordedDays } from '../server/data/readings/calendar'
import { lifeOf } from '../server/data/readings/lives'
import { metrics } from '../server/data/readings/metrics'
import { momentsOn } from '../server/data/readings/moment'
import { isNoticed, nightBefore } from '../server/data/readings/sleep'

const STEP_SPAN = 10 * MINUTE

type Worn = Pick<Watch, 'wearerId' | 'formerWearers'>

/** Someone who has only just registered is in good health. */
const lifeOn = (id: number) => lifeOf({ id }) ?? { ...lifeOf({ id: DAUGHTER })!, id }

export const wearerAt = ({ wearerId, formerWearers = [] }: Worn, time: number) => formerWearers.find(({ until }) => time <= until)?.id ?? wearerId

function timesOf(watch: Watch, every: number, from: number) {
  const times = []
  for (let time = Math.ceil(Math.max(from, watch.holdsSince) / every) * every; time <= Date.now(); time += every)
    times.push(time)
  return times
}

/** When the watch has measured: every full minute, and when its history began. */
function measuringTimes(watch: Watch, from = 0) {
  const isExtra = watch.holdsSince % MINUTE !== 0 && watch.holdsSince >= from
  return [...isExtra ? [watch.holdsSince] : [], ...timesOf(watch, MINUTE, from)]
}

/** The wearer's value at any time. Steps are those of the ten minutes up to it. */
export function senses(watch: Worn) {
  const days = new Map<string, ReturnType<typeof momentsOn>>()
  return <M extends Metric>(metric: M, time: number) => {
    const [wearer, day] = [wearerAt(watch, time), dayOf(time)]
    const key = `${wearer} ${day}`
    if (!days.has(key))
      days.set(key, momentsOn(lifeOn(wearer), day))
    return metrics[metric].valueAt(days.get(key)!(time))
  }
}

/** The finished nights that the watch holds. Unless it was cleared, last night is among them. */
export function storedNights(watch: Watch): Night[] {
  return recordedDays(watch.holdsSince - DAY)
    .filter(isNoticed)
    .map(day => nightBefore(lifeOn(wearerAt(watch, day)), day))
    .filter(({ start, end }) => end <= Date.now() && (watch.wasCleared ? start >= watch.holdsSince : end >= watch.holdsSince - DAY))
}

function measured(watch: Watch, type: MeasuredType, from: number): { time: number, value: MeasuredValues[MeasuredType] }[] {
  const valueAt = senses(watch)
  switch (type) {
    case 'sleep':
      return storedNights(watch).flatMap(night => night.stages).map(({ stage, start, end }) => ({ time: start, value: { stage, minutes: (end - start) / MINUTE } }))
    case 'sleepTemperature':
      return storedNights(watch).flatMap(night => night.stages).map(({ start }) => ({ time: start, value: valueAt('temperature', start) }))
    case 'apnoea':
      return storedNights(watch).map(({ end, apnoeaIndex }) => ({ time: end, value: apnoeaIndex }))
    default:
      return (type === 'steps' ? timesOf(watch, STEP_SPAN, from) : measuringTimes(watch, from)).map(time => ({ time, value: valueAt(type, time) }))
  }
}

/** The watch's records of one type, from a time on (inclusive), oldest first. Times are whole seconds, in milliseconds. */
export function storedIn<Type extends MeasuredType>(watch: Watch, type: Type, from = 0) {
  return measured(watch, type, from).filter(({ time }) => time >= from).map(record => ({ type, ...record }) as Measurement<Type>)
}

/** The watch forgets everything, and measures at once. */
export function clearHistory(watch: Watch) {
  watch.holdsSince = Math.floor(Date.now() / 1000) * 1000
  watch.wasCleared = true
}
