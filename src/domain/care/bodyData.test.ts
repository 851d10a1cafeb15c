/*
 * Checks the live chart's value axis and the time labels of the movement strip.
 */
import { expect, it } from 'vitest'
import { liveSeries, movementLabels } from './bodyData'

it.each([
  [[60, 80], 58, 82],
  [[70, '70'], 68, 72],
  [[0, 3], 0, 5],
  [[60, 'x', 121], 53, 128],
  [['x', undefined], 0, 140],
])('the live axis of %j runs from %i to %i', (values, min, max) => {
  expect(liveSeries(values.map((value, time) => ({ time, value })), 140).yAxisConfig).toEqual({ min, max })
})

// With 12 samples the positions are 0, 2, 4, 7, 9 and 11; with 3, the rounding down repeats some.
it.each([[0, ''], [1, '00'], [3, '00 00 01 01 02 02'], [12, '00 02 04 07 09 11']])('labels a strip of %i samples, one a second', (length, texts) => {
  const labels = movementLabels(Array.from({ length }, (_, time) => ({ time, value: 0 })))
  expect(labels.map(label => label.text).join(' ')).toBe(texts)
})
