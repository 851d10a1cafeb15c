/*
 * Checks what is kept of a typed number, and that the former text stays when nothing usable was
 * typed.
 */
import { expect, it } from 'vitest'
import { typedBodyValue } from './bodyData'

it.each([
  ['12.345', '12.34'],
  ['1.2.3', '1.2'],
  ['007', '7'],
  ['0.5', '0.5'],
  ['..5', '5'],
  ['5kg', '5'],
  ['36.', '36.'],
  ['', ''],
  ['a.5', 'former'],
])('makes %s of the typed "%s"', (typed, text) => {
  expect(typedBodyValue(typed, 'former')).toBe(text)
})
