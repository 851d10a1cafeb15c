/*
 * Feeds `articleIdIn` cut-off records, plain and percent-encoded; a key that merely ends in "Id"
 * must not match.
 */
import { expect, it } from 'vitest'
import { articleIdIn } from './science'

it.each([
  ['{"id":12,"name":"在家量血', '12'],
  ['{"name":"睡眠","id": "a7", "con', 'a7'],
  ['%7B%22id%22%3A12%2C%22name%22%3A%22%E5%9C%A', '12'],
  ['{"bannerId":3,"content":"', undefined],
])('finds the id in what is left of %s', (text, id) => {
  expect(articleIdIn(text)).toBe(id)
})
