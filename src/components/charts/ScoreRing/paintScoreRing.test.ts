import type { Pen } from '@/hooks/useMeasuredCanvas'
import { expect, it } from 'vitest'
import { colors } from '@/theme'
import { paintScoreRing } from './paintScoreRing'

/** Each stroke as its colour and its two ends, in turns from the right. */
function strokesOf(score: number, startFrom = 'top', direction = 'clockwise') {
  const strokes: unknown[] = []
  let arc: unknown[]
  const pen = {
    strokeStyle: '' as unknown,
    beginPath() {},
    createLinearGradient: () => ({ addColorStop() {}, toString: () => 'gradient' }),
    arc: (_x: number, _y: number, _radius: number, from: number, to: number) => arc = [from, to].map(angle => angle / 2 / Math.PI),
    stroke: () => strokes.push([String(pen.strokeStyle), ...arc]),
  }
  paintScoreRing(pen as unknown as Pen, 140, score, { size: 280, strokeWidth: 16, startFrom, direction })
  return strokes
}

it('draws the score over the track, from the given side and in the given direction', () => {
  const track = [colors.ring.track, 0, 1]
  expect(strokesOf(0)).toEqual([track])
  expect(strokesOf(50, 'nowhere')).toEqual([track, ['gradient', -0.25, 0.25]])
  expect(strokesOf(25, 'bottom', 'counterclockwise')).toEqual([track, ['gradient', 0.25, 0]])
})

it('draws the best score as a full ring in the end colour', () => {
  expect(strokesOf(100)).toEqual([[colors.ring.end, 0, 1]])
})
