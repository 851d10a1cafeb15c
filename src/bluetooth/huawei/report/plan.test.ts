/*
 * Checks the planned reads as readable local times, with a fixed "now" of 15:00 on the 12th, and
 * the slicing and offset rules at their limits.
 */
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { dataTypesOf } from './dataTypes'
import { clampOffset, planReads, sliceWindow } from './plan'

const at = (text: string) => dayjs(`2026-05-${text}`).valueOf()
const NOW = at('12 15:00')
const MINUTE = 60_000

/**
 * Gives the windows of both phases in the order in which planReads returns its keys.
 */
function windows(dataType: string, offset: string, now = NOW) {
  const type = dataTypesOf('HUAWEI-H9D20').find(type => type.dataType === dataType)!
  const show = (time: number) => dayjs(time).format('DD HH:mm')
  return Object.values(planReads(type, at(offset) / 1000, now, {})).map(tasks => tasks.map(({ params }) => `${show(params.startTime)} - ${show(params.endTime)}`))
}

it.each([
  ['SLEEP', '12 06:00', [], []],
  ['SLEEP', '11 06:00', ['11 20:00 - 12 15:00'], []],
  ['SLEEP', '09 06:00', ['11 20:00 - 12 15:00'], ['09 20:00 - 10 20:00', '10 20:00 - 11 20:00']],
  ['HEALTH_VITALS', '12 14:00', ['11 15:00 - 12 15:00'], []],
  ['HEALTH_VITALS', '08 09:00', ['11 15:00 - 12 15:00'], ['08 09:00 - 12 15:00']],
  ['BLOOD_PRESSURE', '10 15:00', ['11 00:00 - 11 23:59', '12 00:00 - 12 15:00'], ['10 00:00 - 10 23:59']],
  ['OSA', '09 13:00', ['11 15:00 - 12 15:00'], ['09 13:00 - 10 13:00', '10 13:00 - 11 13:00', '11 13:00 - 11 15:00']],
])('reads %s, uploaded until the %s, in these two phases', (dataType, offset, phase1, phase2) => {
  // For sleep uploaded until the 11th at 06:00, the gap would run from 20:00 that day to the start
  // of the recent window, also 20:00, and so yields no slice.
  expect(windows(dataType, offset)).toEqual([phase1, phase2])
})

it('reads seven calendar days at most, and no sleep after eight in the evening', () => {
  // The offset lies on the 5th, but seven calendar days ending on the 12th begin at midnight on
  // the 6th.
  expect(windows('TEMPERATURE', '05 15:00')[1][0]).toBe('06 00:00 - 06 23:59')
  expect(windows('SLEEP', '11 06:00', at('12 22:00'))[0]).toEqual(['11 20:00 - 12 20:00'])
})

// A piece under five minutes is dropped, so 1444 minutes leave one whole day and lose the last
// four.
it.each([[30, [30]], [4, []], [24 * 60 + 4, [24 * 60]]])('cuts %i minutes into %j', (minutes, lengths) => {
  const slices = sliceWindow('day-long', { startTime: NOW, endTime: NOW + minutes * MINUTE })
  expect(slices.map(({ startTime, endTime }) => (endTime - startTime) / MINUTE)).toEqual(lengths)
})

it('starts seven days back unless the offset is a later time in seconds', () => {
  const floor = at('05 15:00') / 1000
  // One second above the floor is kept; an older, zero, missing or non-finite offset falls back to
  // the floor.
  expect([floor + 1, floor - 1, 0, undefined, Number.NaN, Infinity].map(offset => clampOffset(offset, NOW))).toEqual([floor + 1, floor, floor, floor, floor, floor])
})
