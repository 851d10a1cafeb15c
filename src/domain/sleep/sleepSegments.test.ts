/*
 * Checks how a watch's records become an ordered timeline: the stage codes, and the time awake put
 * into gaps and at the ends of a frame.
 */
import { expect, it } from 'vitest'
import { frameOf, SleepLevel, sleepSegmentsOf, withAwakeGaps } from './sleepSegments'

const record = (sleepStartTime: number, sleepLen: number, sleepType: number) => ({ sleepStartTime, sleepLen, sleepType })

// The stretch from 300 to 400 is empty and becomes time awake. The record at 550 starts before the
// one ahead of it ends at 600, and both keep their full length.
it('orders the records and fills a gap, but no touch or overlap, with time awake', () => {
  const segments = sleepSegmentsOf([record(400, 100, 242), record(100, 200, 241), record(500, 100, 241), record(550, 100, 242)])
  expect(segments).toEqual([[100, 300, 3, '深睡'], [300, 400, 1, '清醒'], [400, 500, 2, '浅睡'], [500, 600, 3, '深睡'], [550, 650, 2, '浅睡']])
  expect(frameOf(segments)).toEqual({ startTime: 100, endTime: 650 })
})

// Code 244 is time awake even for T1, a model for which 243 is light sleep.
it.each([[243, 'Q2', '浅睡'], [243, 'X3', '清醒'], [243, null, '清醒'], [244, 'T1', '清醒']])('reads code %i of watch %s as %s', (code, model, name) => {
  expect(sleepSegmentsOf([record(100, 60, code)], model)[0][3]).toBe(name)
})

it('fills a wider frame at both ends, unless there is no sleep at all', () => {
  const frame = { startTime: 100, endTime: 500 }
  expect(withAwakeGaps([[200, 300, SleepLevel.Deep, '深睡']], frame)).toEqual([[100, 200, 1, '清醒'], [200, 300, 3, '深睡'], [300, 500, 1, '清醒']])
  expect(withAwakeGaps([], frame)).toEqual([])
})
