/*
 * Runs made-up ladders through the functions that find the current step, the prizes to show and
 * the label of each step.
 */
import { expect, it } from 'vitest'
import { ladderState, prizesInReach, stepLabel } from './checkIn'

/**
 * A prize's points equal its step's position counted from 1, so `prize` in the rows below tells
 * which step was chosen.
 */
const ladderOf = (...progress: number[]) => progress.map((fraction, index) => ({ checkinCount: 5 * (index + 1), progress: fraction, goodsList: [{ type: 2, points: index + 1 }] }))

// Progress 1.4, 0.5 and 0.25 gives the bars 100 and 50: the first is capped, and no bar follows
// the last step.
it.each([
  { progress: [0, 0], current: 0, bars: [0], prize: 1, stacked: ['查看奖品', '查看奖品'], levels: ['查看奖品', '查看奖品'] },
  { progress: [1.4, 0.5, 0.25], current: 1, bars: [100, 50], prize: 1, stacked: ['已获得', '查看奖品', '查看奖品'], levels: ['查看奖品', '查看奖品', '查看奖品'] },
  { progress: [3, 1.5], current: 1, bars: [100], prize: 2, stacked: ['已获得', '已获得'], levels: ['查看奖品', '当前等级'] },
])('shows where a user with the progress $progress stands', ({ progress, current, bars, prize, stacked, levels }) => {
  const steps = ladderOf(...progress)
  expect(ladderState(steps)).toEqual({ current, bars })
  expect(prizesInReach(steps)).toEqual([{ type: 2, points: prize }])
  expect([true, false].map(isStackable => steps.map((_, index) => stepLabel(steps, index, isStackable)))).toEqual([stacked, levels])
})

it('has no prizes to show without a ladder', () => {
  expect([null, [], [{ checkinCount: 3, progress: 1 }]].map(prizesInReach)).toEqual([[], [], []])
})
