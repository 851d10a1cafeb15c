/*
 * Checks the phone number test and the unwrapping of options, each over one list of mixed values.
 */
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { isMobilePhone, unwrapValue } from './form'

it('accepts only texts that are mainland mobile numbers', () => {
  // The bare number 13800000001 is turned down for its type, though its digits would fit.
  const values = [' 13800000001 ', '19912345678', '12800000001', '138000000012', '1380000000', '138 0000 0001', '', 13800000001, null]
  expect(values.filter(isMobilePhone)).toEqual([' 13800000001 ', '19912345678'])
})

it('unwraps getters and references and leaves the rest alone', () => {
  // `{ id: 1 }` has no `value`, so it counts as a plain option.
  expect([() => 'T1', ref(false), { id: 1 }, 'X3', null, undefined].map(unwrapValue<unknown>)).toEqual(['T1', false, { id: 1 }, 'X3', null, undefined])
})
