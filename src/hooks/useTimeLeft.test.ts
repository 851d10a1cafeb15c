import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { countdownParts } from '@/utils/DateUtils'
import { mountPage } from '~tests/unit/page'
import { useTimeLeft } from './useTimeLeft'

beforeEach(() => void vi.useFakeTimers())

it('shows every second down to zero, and goes by the clock after the phone has slept', async () => {
  const deadline = ref(Date.now() + 3_602_500)
  const { state: timeLeft } = mountPage(() => useTimeLeft(deadline))
  const shown = () => countdownParts(timeLeft.value).join(':')
  expect(shown()).toBe('01:00:02')
  vi.advanceTimersByTime(501)
  expect(shown()).toBe('01:00:01')

  vi.setSystemTime(Date.now() + 3_600_000)
  vi.advanceTimersByTime(1000)
  expect(shown()).toBe('00:00:00')
  vi.advanceTimersByTime(1000)
  expect([timeLeft.value, vi.getTimerCount()]).toEqual([0, 0])

  deadline.value = Date.now() + 360_000_000
  await nextTick()
  expect(shown()).toBe('100:00:00')
})

it('has nothing left before an unreadable moment, and stops with its page', () => {
  expect(mountPage(() => useTimeLeft(Number.NaN)).state.value).toBe(0)

  const { unload } = mountPage(() => useTimeLeft(Date.now() + 5000))
  unload()
  expect(vi.getTimerCount()).toBe(0)
})
