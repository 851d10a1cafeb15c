/*
 * Checks the order in which found devices are listed and how a mattress's code is read.
 */
import { expect, it } from 'vitest'
import { insertBySignal, mattressSnIn } from './scan'

it('lists reliable signals by strength, and equal or unreliable ones as they were found', () => {
  const found = [-29, -100, -60, -101, -30, -60, 0, undefined].map((RSSI, order) => ({ RSSI, order }))
  // Orders 2 and 5 are both -60 and stay as they came; -100 still counts, while -29, -101, 0 and
  // undefined rank as equals at the end.
  expect(found.reduce<typeof found>(insertBySignal, []).map(({ order }) => order)).toEqual([4, 2, 5, 1, 0, 3, 6, 7])
})

it.each([
  ['IMEI:86,SN:M1', 'M1'],
  ['V,SN:M1:2,IMEI:86', 'M1'],
  ['SN:M1', ''],
  ['IMEI:86,SN:', ''],
  ['IMEI,SN:M1', ''],
  ['imei:86,sn:M1', ''],
  ['', ''],
])('reads the mattress code "%s" as "%s"', (code, sn) => {
  expect(mattressSnIn(code)).toBe(sn)
})
