import { expect, it, vi } from 'vitest'
import { followCalendar } from '@/utils/DateUtils'
import { mountPage } from '~tests/unit/page'
import { onNewDay } from './onNewDay'

it('loads at midnight on the page that is shown then, and leaves a hidden one to its next show', () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 31, 23, 59, 45) })
  followCalendar()
  const load = vi.fn()
  const { show, hide } = mountPage(() => onNewDay(load))
  vi.advanceTimersByTime(20_000)
  expect(load).toHaveBeenCalledTimes(1)

  hide()
  vi.setSystemTime(new Date(2027, 0, 2, 8))
  followCalendar()
  show()
  expect(load).toHaveBeenCalledTimes(1)
})
