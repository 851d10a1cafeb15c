/*
 * Checks how a day's saved records become cards: their time of day as text, and the pictures that
 * fit.
 */
import { expect, it } from 'vitest'
import { customCardsOf } from './customRecords'

const afternoon = +new Date(2026, 5, 17, 15, 7)

// Ten digits are read as seconds, thirteen as milliseconds. An empty `createTime` gives way to
// `time`, and hour 0 shows as 12.
it.each([
  [{ createTime: afternoon / 1000, time: '别的' }, '下午 3:07'],
  [{ createTime: '', time: `${afternoon}` }, '下午 3:07'],
  [{ createTime: '2026-06-17 00:05:00' }, '上午 12:05'],
  [{ createTime: '2026-06-17 12:30:00' }, '下午 12:30'],
  [{ clockDate: '昨天' }, '昨天'],
  [{}, '--'],
])('gives the time of %j as %s', (record, text) => {
  expect(customCardsOf([record])[0].timeText).toBe(text)
})

it('shows three pictures and counts the others, without the empty ones', () => {
  expect(customCardsOf({ records: [{ images: ['a', '', 'b', 'c', null] }, { images: ['a', 'b', 'c', 'd'] }, {}] }).map(card => [card.imagePreviewList.join(''), card.imageRemainCount]))
    .toEqual([['abc', 0], ['abc', 1], ['', 0]])
})
