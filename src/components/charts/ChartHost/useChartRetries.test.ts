import { expect, it, vi } from 'vitest'
import { mountPage } from '~tests/unit/page'
import { useChartRetries } from './useChartRetries'

it('tries five more times, ever later, and again when its page comes back', () => {
  vi.useFakeTimers()
  const page = mountPage(useChartRetries)
  const { isPausing, hasGivenUp, retry } = page.state
  function pauseAfterFailure() {
    const failedAt = Date.now()
    retry()
    while (isPausing.value)
      vi.advanceTimersByTime(50)
    return Date.now() - failedAt
  }

  expect(Array.from({ length: 6 }, pauseAfterFailure)).toEqual([100, 200, 300, 400, 500, 0])
  expect(hasGivenUp.value).toBe(true)

  page.show()
  expect(hasGivenUp.value).toBe(false)
  expect(pauseAfterFailure()).toBe(100)
})
