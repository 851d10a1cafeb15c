/*
 * Checks the countdown to the end of membership rights, the notice and action that follow from it,
 * and the texts a record gains for display. The countdown starts from one fixed noon, handed in as
 * the present.
 */
import { expect, it } from 'vitest'
import { equityDaysLeft, equityNotice, heldEquity, shownEquity } from './equity'

const NOW = new Date(2026, 5, 17, 12).getTime()
const DAY = 24 * 3600_000
/**
 * Fractions of a day are kept: 0.5 from that noon gives "2026-06-18 00:00:00".
 */
function inDays(days: number) {
  const end = new Date(NOW + days * DAY)
  return `${end.getFullYear()}-${String(end.getMonth() + 1).padStart(2, '0')}-${String(end.getDate()).padStart(2, '0')} ${end.toTimeString().slice(0, 8)}`
}

it.each([
  [29.5, 31, '', '续费'],
  [28.5, 30, '即将到期，请在2026-07-16完成续费将不影响使用', '续费'],
  [0.5, 2, '即将到期，请在2026-06-18完成续费将不影响使用', '续费'],
  [0, 1, '即将到期，请在2026-06-17完成续费将不影响使用', '续费'],
  [-0.5, 1, '即将到期，请在2026-06-17完成续费将不影响使用', '续费'],
  [-1.5, -1, '已到期，请在2026-06-23完成续费将不影响使用', '续费'],
  [-7.5, -7, '已到期，请在2026-06-17完成续费将不影响使用', '续费'],
  [-8, -8, '', '购买'],
])('words rights that end in %d days', (days, left, notice, action) => {
  expect(equityDaysLeft(inDays(days), NOW)).toBe(left)
  expect(equityNotice(inDays(days), NOW)).toEqual({ notice, action })
})

it('does not warn of an end that is unknown', () => {
  // An unknown end must not count as long past either, so the holder is still offered the renewal.
  expect(equityNotice('', NOW)).toEqual({ notice: '', action: '续费' })
})

it('gives a record its texts, and leaves one without a number as it came', () => {
  const equity = { idCard: '330106195802170011', realName: '陈建国', age: 68, status: 2, createTime: '2026-03-01 09:00:00', expireTime: '2027-03-01 09:00:00', balance: 12.5 }
  expect(shownEquity(equity, 6)).toMatchObject({ idCardStr: '330106********0011', createTime: '2026-03-01', expireTimeStr: '2027-03-01', balance: '12.50', guaranteePrice: '0.00' })
  // A blank number skips the formatting as a whole, so even the balance stays the number 12.5.
  expect(shownEquity({ ...equity, idCard: ' ' })).toEqual({ ...equity, idCard: ' ' })
  expect([heldEquity(null), heldEquity({} as typeof equity), heldEquity(equity)]).toEqual([undefined, undefined, equity])
})
