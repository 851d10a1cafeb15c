/*
 * Unloads a page between two delays, on fake timers, to show that only what fell due before it
 * runs.
 */
import { expect, it, vi } from 'vitest'
import { mountPage } from '~tests/unit/page'
import { usePageTimer } from './usePageTimer'

it('runs what falls due while the page lives, and nothing after it', () => {
  vi.useFakeTimers()
  const { state: { after }, unload } = mountPage(usePageTimer)
  const done: string[] = []
  after(1000, () => done.push('in time'))
  after(1500, () => done.push('overtaken by the user'))
  vi.advanceTimersByTime(1000)
  // The 1500 ms delay is still pending here and gets cleared.
  unload()
  // Once the page has ended, `after` returns without setting a timer, even for 0 ms.
  after(0, () => done.push('after a late answer'))
  vi.runAllTimers()

  expect(done).toEqual(['in time'])
})
