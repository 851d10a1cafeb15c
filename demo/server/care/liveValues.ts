/*
 * Works out what the bed monitor shows right now, from the clock and the sleeper's life. It looks
 * for a night that covers the present moment and otherwise makes up a nap. The lists of heart
 * rate, breathing and movement then end at the latest full step of the clock.
 */
import type { Life } from '../data/readings/lives'
import type { ElderlyBodyData } from '@/domain/care/bodyData'
import { MovementState } from '@/domain/care/bodyData'
import { drift } from '../data/random'
import { dayOf, HOUR, MINUTE, seconds } from '../data/readings/calendar'
import { metrics } from '../data/readings/metrics'
import { momentsOn } from '../data/readings/moment'
import { nightBefore } from '../data/readings/sleep'

/**
 * Oldest first. Times are whole multiples of the step, so calls within one step return the same
 * times, and the next step moves the list on by one.
 */
function lastSamples<Value>(count: number, every: number, valueAt: (time: number) => Value) {
  const newest = Math.floor(Date.now() / every)
  return Array.from({ length: count }, (_, index) => (newest - count + 1 + index) * every).map(time => ({ time: seconds(time), value: valueAt(time) }))
}

/**
 * Above 0.45 is Frequent and above 0.15 Slight, so 0.3 is Slight. The key names no person.
 */
function movementAt(time: number) {
  const unrest = drift(9000, 'movement')(time)
  return unrest > 0.45 ? MovementState.Frequent : unrest > 0.15 ? MovementState.Slight : MovementState.Still
}

/** The monitor's last minutes. By day its sleeper takes a nap, so that there is something to watch at any hour. */
export function liveValuesOf(life: Life): ElderlyBodyData {
  const now = Date.now()
  const today = dayOf(now)
  // Tomorrow's night is tried as well, because late in the evening the sleeper may already be in
  // it.
  const night = [today, today + 1].map(day => nightBefore(life, day)).find(({ start, end }) => start <= now && now < end)
  // The nap began 25 minutes before the current hour: at 15:10 that is 14:35. It holds still until
  // the hour changes.
  const sleepStart = night?.start ?? now - now % HOUR - 25 * MINUTE
  const momentAt = momentsOn(life, today)
  const inBed = (metric: 'heartRate' | 'respiration') => lastSamples(20, 12_000, time => metrics[metric].valueAt({ ...momentAt(time), effort: 0, rest: 1 }))
  const moveStateList = lastSamples(30, 2000, movementAt)
  return {
    hrList: inBed('heartRate'),
    respList: inBed('respiration'),
    moveStateList,
    movmentStatus: moveStateList.at(-1)!.value,
    onBedTime: seconds(sleepStart - 14 * MINUTE),
    sleepStart: seconds(sleepStart),
  }
}
