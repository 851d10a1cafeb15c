import { afterEach, expect, it, vi } from 'vitest'
import { getCalendarHost } from './calendar'

afterEach(() => void vi.unstubAllGlobals())

it.each([
  ['16.7.2', 'requestAccessToEntityType:completion:'],
  ['17.0', 'requestFullAccessToEventsWithCompletion:'],
])('asks on iOS %s for the calendar with %s', async (version, selector) => {
  const invoke = vi.fn((_store, _selector, ...values) => values.pop()(true))
  vi.stubGlobal('wx', {})
  vi.stubGlobal('plus', { os: { name: 'iOS', version }, ios: { newObject: () => ({}), invoke } })
  expect(await getCalendarHost().openIosStore!().requestAccess()).toBe(true)
  expect(invoke.mock.calls[0][1]).toBe(selector)
})
