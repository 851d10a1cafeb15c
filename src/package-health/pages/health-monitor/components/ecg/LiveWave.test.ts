/*
 * Runs `LiveWave` on a fake clock and compares its points, cursor and draw calls with what the
 * chunks sent should give. The clock has to be fake because the wave times itself by both
 * `setInterval` and `Date.now()`.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { heartbeatAt } from '~demo/devices/heartbeat'
import { LiveWave } from './LiveWave'
import { scaleSamples } from './scaling'
import { createShaper } from './shaping'

beforeEach(() => void vi.useFakeTimers())

/**
 * Twelve seconds at 250 samples a second; the longest run below sends 2500 of the 3000.
 */
const beats = Array.from({ length: 3000 }, (_, index) => 600 * heartbeatAt(index / 250, 72))

function screenOf(width: number) {
  const draw = vi.fn()
  const wave = new LiveWave(draw)
  wave.fit(width)
  let sent = 0
  // `sent` moves on with each call, so successive chunks continue one heartbeat.
  const send = (count: number, deviceType = 'X3') => wave.add({ deviceType, samples: beats.slice(sent, sent += count), sampleRate: 250 })
  return { wave, draw, send }
}

it('holds half a second back, and writes the rest over the oldest points without losing one', () => {
  const { wave, draw, send } = screenOf(100)
  send(249)
  vi.advanceTimersByTime(500)
  expect(wave.points).toEqual([])

  // The 250th sample completes two half seconds, which releases the first 125 points. On 100
  // pixels the last 25 of them overwrite the start.
  send(1)
  vi.advanceTimersByTime(1000)
  const shaped = scaleSamples(beats.slice(0, 250), 'X3', 250).map(createShaper())
  expect(wave).toMatchObject({ cursor: 25, points: [...shaped.slice(100, 125), ...shaped.slice(25, 100)] })
  const repainted = draw.mock.calls.flatMap(([from, to]) => Array.from({ length: to - from }, (_, index) => from + index))
  // Each point is painted once and in order; the extra `draw(0, 0)` at the wrap adds nothing.
  expect(repainted).toEqual(Array.from({ length: 125 }, (_, index) => index % 100))
  expect(vi.getTimerCount()).toBe(0)
})

// Both cases claim 250 samples a second, so the second passes only if the rate is measured from
// the arrivals.
it.each([[80, 250], [160, 125]])('follows chunks that come every %d ms at their real rate, in about 22 pictures a second', (interval, rate) => {
  const { wave, draw, send } = screenOf(5000)
  setInterval(() => send(20), interval)
  vi.advanceTimersByTime(4000)
  const before = wave.points.length
  draw.mockClear()
  vi.advanceTimersByTime(6000)
  expect((wave.points.length - before) / 6 / rate).toBeCloseTo(1, 1)
  expect(draw.mock.calls.length / 6).toBeGreaterThan(19)
  expect(draw.mock.calls.length / 6).toBeLessThan(23)
})

it('skips ahead when more than a second is waiting', () => {
  const { wave, send } = screenOf(5000)
  send(1000)
  // The first chunk leaves 875 points waiting; this small one cuts them to the newest 250, one
  // second's worth.
  send(10)
  vi.advanceTimersByTime(5000)
  expect(wave.points).toHaveLength(250)
})

it('keeps its picture when frozen, and starts anew for another watch', () => {
  const { wave, send } = screenOf(300)
  send(500)
  vi.advanceTimersByTime(300)
  const shown = [...wave.points]
  wave.freeze()
  vi.advanceTimersByTime(1000)
  expect(shown).not.toEqual([])
  expect(wave.points).toEqual(shown)

  // Twenty samples are too few to release a point, so the emptied trace stays empty.
  send(20, 'X5')
  expect(wave).toMatchObject({ cursor: 0, points: [] })
})
