/*
 * Checks the growing pauses between retries, the giving up, and the new start when the page is
 * shown.
 */
import { expect, it, vi } from 'vitest'
import { mountPage } from '~tests/unit/page'
import { useChartRetries } from './useChartRetries'

it('tries five more times, ever later, and again when its page comes back', () => {
  vi.useFakeTimers()
  const page = mountPage(useChartRetries)
  const { attempt, hasGivenUp, retry } = page.state
  function pauseAfterFailure() {
    const failedAt = Date.now()
    retry()
    vi.runAllTimers()
    return Date.now() - failedAt
  }

  // The sixth failure schedules nothing, so no time passes.
  expect(Array.from({ length: 6 }, pauseAfterFailure)).toEqual([100, 200, 300, 400, 500, 0])
  expect([attempt.value, hasGivenUp.value]).toEqual([5, true])

  page.show()
  expect(pauseAfterFailure()).toBe(100)
  // `attempt` counts on from 5, so the canvas gets a new key.
  expect([attempt.value, hasGivenUp.value]).toEqual([6, false])
})
