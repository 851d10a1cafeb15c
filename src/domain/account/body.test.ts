/*
 * Holds the form checks to their limits, and the birthday reader to one result for many stored
 * forms.
 */
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { heightProblem, normaliseBirthday, weightProblem } from './body'

it('takes a height and a weight up to their limits, and no further', () => {
  // An empty text counts as 0 and "." as NaN, so both fall outside the range.
  expect(['', '.', '49.99', '50', '260', '260.01'].filter(height => !heightProblem(height))).toEqual(['50', '260'])
  expect(['', '2.9', '3', '300', '300.01'].filter(weight => !weightProblem(weight))).toEqual(['3', '300'])
})

it.each(['1958-02-17', '1987-11-05', '2005-03-09'])('reads the birthday %s in every form that profiles hold', (day) => {
  // In seconds, 1958 is negative and 1987 has nine digits, so the sign and shorter lengths are
  // covered along with the ten digits of 2005.
  const noon = dayjs(day).hour(12)
  for (const stored of [` ${day} `, day.replaceAll('-', '/'), `${day} 00:00:00`, noon.unix(), String(noon.unix()), noon.valueOf()])
    expect(normaliseBirthday(stored), String(stored)).toBe(day)
})

it('has no birthday for what can be none', () => {
  const tomorrow = dayjs().add(1, 'day').format('YYYY-MM-DD')
  expect([undefined, null, '', '不详', '2001-13-45', '1899-12-31', tomorrow].map(normaliseBirthday).join('')).toBe('')
})
