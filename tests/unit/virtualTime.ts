// For tests that run hours in a moment. They begin with `vi.useFakeTimers({ now: START })`.
import { vi } from 'vitest'

/** A Tuesday afternoon. */
export const START = Date.parse('2026-05-12T15:04:05+08:00')
const STEP_MS = 20

/** The demo back end answers within one step. */
export const runFor = (ms: number) => vi.advanceTimersByTimeAsync(ms)

/** Gives what the condition gave; fails after `limit` milliseconds of virtual time. */
export async function runUntil<Value>(condition: () => Value, limit = 60_000) {
  for (let waited = 0; waited <= limit; waited += STEP_MS) {
    const value = condition()
    if (value)
      return value as NonNullable<Value>
    await runFor(STEP_MS)
  }
  throw new Error(`Still not true after ${limit} ms: ${condition}`)
}

/** `await`, with the time running. */
export async function settled<Value>(promise: Promise<Value>, limit?: number) {
  let hasSettled = false
  promise.catch(() => {}).then(() => hasSettled = true)
  await runUntil(() => hasSettled, limit)
  return promise
}
