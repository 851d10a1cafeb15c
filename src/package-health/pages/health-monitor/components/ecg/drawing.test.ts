/*
 * Draws with a pen that records path calls instead of painting, then checks the coordinates by
 * stroke colour. Clipping is not imitated, so the paths show what was really asked of the pen,
 * even outside the strip.
 */
import type { Pen } from '@/hooks/useMeasuredCanvas'
import { expect, it } from 'vitest'
import { drawLiveWave, drawWholeRecord, exportSizeOf } from './drawing'

/** The path of each colour, as the arguments of its calls. */
function strokesOf(draw: (pen: Pen) => void) {
  const strokes: Record<string, number[][]> = {}
  // `beginPath` puts a new array here, which leaves strokes already stored untouched. A second
  // stroke in the same colour replaces the first.
  let path: number[][] = []
  const add = (...values: number[]) => void path.push(values)
  const pen = { strokeStyle: '', fillRect() {}, rect() {}, clip() {}, beginPath: () => path = [], moveTo: add, lineTo: add, quadraticCurveTo: add, stroke: () => strokes[pen.strokeStyle] = path }
  draw(pen as unknown as Pen)
  return strokes
}

it('rules the paper from the midline, curves from and to the baseline, and erases ahead of the cursor', () => {
  // Eleven points on 40 pixels lie 4 apart, and full deflection is 10 pixels from the midline at
  // 20. Index 1 and 6 lie inside a flat stretch and get no call of their own.
  const points = [0, 0, 0, 0.5, 1, 0, 0, 0, -1]
  const strokes = strokesOf(pen => drawLiveWave(pen, { width: 40, height: 40 }, { points, cursor: 7, pointCount: 11 }))

  const majorStarts = strokes['#9B9B9B'].filter((_, index) => index % 2 === 0).map(([x, y]) => `${x.toFixed(1)},${y.toFixed(1)}`)
  expect(majorStarts).toEqual(['0.0,3.3', '0.0,20.0', '0.0,36.7', '13.3,0.0', '30.0,0.0'])
  expect(strokes['#B72525']).toEqual([[0, 20], [6, 20, 8, 20], [10, 20, 12, 15], [16, 10], [18, 20, 20, 20], [26, 20, 28, 20], [30, 20, 32, 30]])
  expect(strokes['#FFFFFF']).toEqual([[28, 20], [30, 20, 32, 30]])
})

it('paints only the neighbourhood of the points that have changed', () => {
  const points = Array.from({ length: 301 }, (_, index) => Math.sin(index))
  // The step is 1 pixel, so the strip runs from about 91.7 to 121.7, and the trace reaches a few
  // points beyond it on both sides.
  const strokes = strokesOf(pen => drawLiveWave(pen, { width: 300, height: 200 }, { points, cursor: 110, pointCount: 301 }, 100, 110))
  const xs = strokes['#B72525'].map(([x]) => x)
  expect(xs).toEqual(expect.arrayContaining([97, 118]))
  expect(Object.values(strokes).flat().filter(([x]) => x < 80 || x > 130)).toEqual([])
})

// One sample is doubled to make a line, 500 keep a whole step of 1 pixel and leave the rest blank,
// and 9000 are thinned out to 8192.
it.each([[1, 800, 800], [500, 800, 499], [7500, 7500, 7499], [9000, 8192, 8191]])('exports %d samples on %d pixels, up to x = %d', (count, width, end) => {
  const samples = Array.from({ length: count }, (_, index) => 300 * Math.sin(index / 10))
  const trace = strokesOf(pen => drawWholeRecord(pen, { deviceType: 'X3', samples, sampleRate: 250 }))['#B72525']
  expect(exportSizeOf(count)).toEqual({ width, height: 200 })
  // Lines and curves both end with their x and y, so the last but one argument is the end's x.
  expect(trace.at(-1)!.at(-2)).toBe(end)
  expect(trace.every(call => Math.abs(call.at(-1)! - 100) <= 50)).toBe(true)
})
