import { expect, it, vi } from 'vitest'
import { mountPage } from '~tests/unit/page'
import { useReadingCountdown } from './useReadingCountdown'

it('counts from the moment the text is there, and stays at 0', () => {
  vi.useFakeTimers()
  const { secondsLeft, isOver, start } = mountPage(() => useReadingCountdown(5)).state
  const left = [5000, 0, 1100, 3800, 200, 9000].map((ms, step) => {
    if (step === 1)
      start()
    vi.advanceTimersByTime(ms)
    return [secondsLeft.value, isOver.value]
  })
  expect(left).toEqual([[5, false], [5, false], [4, false], [1, false], [0, true], [0, true]])
})
