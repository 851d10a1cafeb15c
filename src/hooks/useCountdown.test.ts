/*
 * Runs the countdown on fake timers, through a full round and through a pause followed by the end
 * of its page.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { mountPage } from '~tests/unit/page'
import { useCountdown } from './useCountdown'

beforeEach(() => void vi.useFakeTimers())

it('counts down once a second however often it is started, and is full again at the end', () => {
  const { time, running, start } = mountPage(() => useCountdown(60)).state
  start()
  // The second start cancels the tick that the first one scheduled; two chains of ticks would
  // count twice a second.
  start()
  expect([time.value, running.value]).toEqual([60, true])
  vi.advanceTimersByTime(59_000)
  expect([time.value, running.value]).toEqual([1, true])
  // The 60th tick reaches 0, then pauses and refills at once, so 0 is not seen here and no timer
  // is left.
  vi.advanceTimersByTime(1000)
  expect([time.value, running.value, vi.getTimerCount()]).toEqual([60, false, 0])
})

it('goes on where it was paused, and stops with its page', () => {
  const { state: { time, start, pause }, unload } = mountPage(() => useCountdown(60))
  start()
  vi.advanceTimersByTime(5000)
  pause()
  vi.advanceTimersByTime(5000)
  start()
  vi.advanceTimersByTime(1000)
  unload()
  vi.advanceTimersByTime(5000)

  // 60 less 5 ticks before the pause and 1 after it; the time spent paused doesn't count.
  expect(time.value).toBe(54)
})
