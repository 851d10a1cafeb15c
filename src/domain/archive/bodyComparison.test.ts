/*
 * Checks the comparison of two days of body data: the direction of a change, the grade against the
 * normal range, and the texts of a row, above all where a value is missing.
 */
import type { SomaticDataRecord } from './bodyData'
import { expect, it } from 'vitest'
import { bodyChange, compareBodyData, gradeBodyValue } from './bodyComparison'

// An empty text is not the "--" of a missing value: it parses to NaN, and the result is -1 on
// whichever side it stands.
it.each([
  ['--', '--', 0],
  [70, '--', 1],
  ['--', 70, -1],
  ['70', '70.0', 0],
  [9.5, '10', -1],
  ['', 70, -1],
  [70, '', -1],
] as const)('%j after %j is a change of %i', (chosen, compared, change) => {
  expect(bodyChange(chosen, compared)).toBe(change)
})

it('grades by the person\'s sex, and counts the bounds as normal', () => {
  expect([[20, 1], [20.1, 1], [20, 2], [17.9, 2], ['', 1]].map(([value, sex]) => gradeBodyValue('bf', value, Number(sex)))).toEqual(['正常', '高', '正常', '低', ''])
})

it('grades waist to hip in per cent, also where it was entered as a ratio', () => {
  // The ratio 0.83 becomes 83, within the men's 75 to 85, and is then compared with 88 as a
  // percentage.
  const [row] = compareBodyData({ data: { whf: '0.83' } as SomaticDataRecord, compareData: { whf: 88 } as SomaticDataRecord, sex: 1 }).filter(({ label }) => label === '腰臀脂肪')
  expect([row.chosen, row.compared, row.change]).toMatchObject([{ text: '83%', grade: '正常' }, { text: '88%', grade: '高' }, -1])
})

it('compares a day with one that has no entry', () => {
  // Fields left out here read as missing too.
  const data = { height: 171, bm: 51.2, fatC: '-2kg' } as SomaticDataRecord
  const rows = compareBodyData({ data, compareData: null, sex: 1 })
  expect(rows.filter(({ label }) => ['身高', '身体水分', '脂肪控制'].includes(label)).map(({ chosen, compared, change }) => [chosen.text, chosen.grade, compared.text, change])).toEqual([
    ['171cm', '', '--cm', 1],
    ['51.2%', '低', '--', 1],
    ['-2kg', '', '--', undefined],
  ])
})
