/*
 * Compares the masks star by star, and asks about age at moments just before and on an eighteenth
 * birthday.
 */
import { expect, it } from 'vitest'
import { isMinor, maskIdCard, maskPhone } from './idCard'

it('masks numbers of any length', () => {
  // 18 - 3 - 4 leaves 11 stars and 15 - 6 - 4 leaves 5. With 7 characters nothing lies between the
  // ends, so all of them are starred.
  expect([maskIdCard('330106195802170011'), maskIdCard('330106580217001', 6), maskIdCard('1234567'), maskIdCard('')]).toEqual(['330***********0011', '330106*****7001', '*******', ''])
  expect(maskPhone('13800000001')).toBe('138****0001')
})

// Months count from 0 in `Date`, so the first row is the last minute before the birthday. The last
// two fail the pattern, by the letter A and by having 15 characters, and count as adults.
it.each([
  ['110105200801010015', new Date(2025, 11, 31, 23, 59), true],
  ['110105200801010015', new Date(2026, 0, 1), false],
  ['11010520080229001x', new Date(2026, 1, 28, 12), true],
  ['11010520080229001X', new Date(2026, 2, 1), false],
  ['11010520200101001A', new Date(2026, 0, 1), false],
  ['110105200101001', new Date(2010, 0, 1), false],
])('tells whether %s is a minor on %s', (idCard, now, minor) => {
  expect(isMinor(idCard, now)).toBe(minor)
})
