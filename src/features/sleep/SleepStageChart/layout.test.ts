/*
 * Pins down the geometry of the stage chart: which bar a touch finds, and where the tooltip
 * stands. All but the empty-chart test share one layout of three stages that last 1, 289 and 10
 * minutes.
 */
import { expect, it } from 'vitest'
import { placeSleepStages, SleepStageType } from '@/domain/sleep/sleepStages'
import { barAt, layOutStages, tooltipOf } from './layout'

// An rpx is half a pixel: the plot runs from 10 to 310, one pixel a minute, and its rows of 31 begin at 14.
const size = { width: 320, height: 164 }
const layout = layOutStages(placeSleepStages([
  { sleepType: SleepStageType.Awake, sleepStartTime: '23:00', sleepEndTime: '23:01' },
  { sleepType: SleepStageType.Deep, sleepStartTime: '23:01', sleepEndTime: '03:50' },
  { sleepType: SleepStageType.Light, sleepStartTime: '03:50', sleepEndTime: '04:00' },
]), size)

// Painted bars are tried first: at 11.1 the first one, painted from 10 to 11.2, wins over the
// second, which begins at 11. At 299.5 the second bar's paint has ended at 298.5, but its time
// runs to 300. Index -1 reads undefined from the list, which means no bar.
it.each([
  ['the rim of a thin bar, which reaches into the next one\'s time', 11.1, 20, 0],
  ['an empty row', 150, 20, 1],
  ['the gap after a bar', 299.5, 120, 1],
  ['the times under the plot', 150, 150, -1],
  ['the margin', 315, 90, -1],
])('finds the bar for a touch on %s', (_, x, y, index) => {
  expect(barAt(layout, { x, y })).toBe(layout.bars[index])
})

it('finds nothing in an empty chart', () => {
  expect(barAt(layOutStages([], size), { x: 150, y: 20 })).toBeUndefined()
})

it('keeps the tooltip inside the chart, and puts it below a bar that has no room above', () => {
  const [first, middle, last] = layout.bars.map(bar => tooltipOf(layout, bar))
  expect(first).toMatchObject({ left: 8, top: 57.5, isBelow: true })
  // The arrow points at the bar's middle, 11 + 289 / 2 = 155.5, and the box starts at 107 - 6 -
  // 6.5 - 45 = 49.5.
  expect([middle.left + middle.arrowLeft, middle.top, middle.isBelow]).toEqual([155.5, 49.5, false])
  expect(last.left + last.width).toBe(312)
})
