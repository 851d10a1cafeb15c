/*
 * Mounts two pages with one shared listener, unloads the first, and checks that the event still
 * reaches the second.
 */
import { expect, it, vi } from 'vitest'
import { emitAppEvent } from '@/events'
import { mountPage } from '~tests/unit/page'
import { useAppEvent } from './useAppEvent'

it('stops listening with its page and leaves the other pages listening, even with the same function', () => {
  const listener = vi.fn()
  // `useAppEvent` wraps the listener in a new arrow function at each call, so the two pages
  // register different functions.
  const [first] = [1, 2].map(() => mountPage(() => useAppEvent('refresh-family', listener)))
  first.unload()
  emitAppEvent('refresh-family', '')

  expect(listener).toHaveBeenCalledExactlyOnceWith('')
})
