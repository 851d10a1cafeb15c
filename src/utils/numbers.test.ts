/*
 * Runs the number helpers over ordinary figures and over the edges where a unit, a numeral or a
 * missing value changes the result.
 */
import { expect, it } from 'vitest'
import { formatByteSize, hasFraction, numberToChineseOrdinal, splitMinutes, withNumbers } from './numbers'

it('writes Chinese numerals from 1 to 999', () => {
  expect([1, 10, 11, 20, 21, 99, 100, 105, 110, 123, 0, -3].map(numberToChineseOrdinal).join(' ')).toBe('一 十 十一 二十 二十一 九十九 一百 一百五 一百十 一百二十三 0 -3')
})

it('writes byte sizes with at most two decimals', () => {
  // 1023 is still below 2 ** 10, so its power is 0; 1,300,000 / 1024 ** 2 is 1.2398, written as
  // 1.24.
  expect([0, 1023, 1536, 1024 ** 2, 1_300_000, 1024 ** 3].map(formatByteSize)).toEqual(['0 B', '1023 B', '1.5 KB', '1 M', '1.24 M', '1 G'])
})

it('splits minutes into hours and the rest', () => {
  expect(splitMinutes(125)).toEqual([2, 5, '2时5分', '2小时5分钟'])
})

it('finds a fraction in numbers only', () => {
  expect([36.5, -0.5, Number.NaN, 36, -2, '36.5'].map(hasFraction)).toEqual([true, true, true, false, false, false])
})

it('reads the named figures of an answer as numbers, and a missing one as nothing', () => {
  // "sex" is not in the answer and must not appear as a key, while an empty or null field stays as
  // undefined.
  const sent: Record<string, unknown> = { id: '7', status: '', name: '8', type: null }
  expect(withNumbers(sent, 'id', 'status', 'type', 'sex')).toStrictEqual({ id: 7, status: undefined, name: '8', type: undefined })
})
