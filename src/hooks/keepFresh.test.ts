import { expect, it, vi } from 'vitest'
import { followCalendar } from '@/utils/DateUtils'
import { mountComponent } from '~tests/unit/page'
import { keepFresh } from './keepFresh'

it('loads again at midnight on the screen, and once when the user comes back after a night', () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 31, 23, 59, 45) })
  followCalendar()
  const reload = vi.fn()
  const { show, hide } = mountComponent(() => keepFresh(reload))
  expect(reload).toHaveBeenCalledTimes(0)
  vi.advanceTimersByTime(20_000)
  expect(reload).toHaveBeenCalledTimes(1)

  hide()
  vi.setSystemTime(new Date(2027, 0, 2, 8))
  followCalendar()
  expect(reload).toHaveBeenCalledTimes(1)
  show()
  expect(reload).toHaveBeenCalledTimes(2)
})
