/*
 * Runs names of none to eleven characters through masking and shortening; 𠮷 takes two UTF-16 units
 * yet must count as one.
 */
import { expect, it } from 'vitest'
import { maskName, shownName } from './clockInRanking'

it.each([
  [null, '', ''],
  ['A', 'A', 'A'],
  ['AB', 'A*', 'A*'],
  ['ABC', 'A*C', 'A*C'],
  ['欧阳松柏', '欧**柏', '欧**柏'],
  ['𠮷田一', '𠮷*一', '𠮷*一'],
  ['阿卜杜热合曼·买买提江', '阿*********江', '阿*********...'],
])('masks %s as %s and shows %s', (name, masked, shown) => {
  expect([maskName(name), shownName(name)]).toEqual([masked, shown])
})
