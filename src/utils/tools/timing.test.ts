import { beforeEach, describe, expect, it, vi } from 'vitest'
import { debounce, delayRun, throttle } from './timing'

let runs: string[]
const run = (name: unknown) => runs.push(`${name} at ${Date.now()}`)

beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
  runs = []
})

describe('calls at 0, 300, 600 and 1200 ms', () => {
  it.each([
    ['debounced, the last of each burst runs', () => debounce(run), ['600 at 1100', '1200 at 1700']],
    ['debounced and immediate, the first of each burst runs', () => debounce(run, 500, true), ['0 at 0', '1200 at 1200']],
    ['throttled, the first of each window runs at its end', () => throttle(run), ['0 at 500', '600 at 1100', '1200 at 1700']],
  ])('%s', (_, wrap, expected) => {
    const call = wrap()
    for (const time of [0, 300, 600, 1200])
      setTimeout(call, time, time)
    vi.runAllTimers()
    expect(runs).toEqual(expected)
  })
})

describe('delayRun', () => {
  it.each([
    { secondDelay: 200, cancelAt: 1000, expected: ['first at 100', 'second at 300'] },
    { secondDelay: 0, cancelAt: 1000, expected: ['first at 100'] },
    { secondDelay: 200, cancelAt: 150, expected: ['first at 100'] },
    { secondDelay: 200, cancelAt: 50, expected: [] },
  ])('with a second delay of $secondDelay, cancelled at $cancelAt', ({ secondDelay, cancelAt, expected }) => {
    setTimeout(delayRun(() => run('first'), 100, () => run('second'), secondDelay), cancelAt)
    vi.runAllTimers()
    expect(runs).toEqual(expected)
  })
})
