import type { LiveWave } from './LiveWave'
import type { EcgWaveform } from '@/bluetooth/driver/ecg'
import type { CanvasSize, Pen } from '@/hooks/useMeasuredCanvas'
import { DEFAULT_SAMPLE_RATE, scaleSamples } from './scaling'
import { createShaper } from './shaping'

const PAPER = '#FFFFFF'
const TRACE = '#B72525'
const GRID_SPACING = 10 / 3
const GRID_LINES = [{ isMajor: false, color: '#CCCCCC', lineWidth: 1 / 3 }, { isMajor: true, color: '#9B9B9B', lineWidth: 2 / 3 }]
const ERASED_POINTS = 5
/** The pixels by which a round stroke and the piece that leads to it reach beyond a point. */
const REACH = 4
const EXPORT = { minWidth: 800, maxWidth: 8192, height: 200 }

interface Trace {
  /** From -1 to 1. */
  points: number[]
  /** The pixels from one point to the next. */
  step: number
  left?: number
  color: string
  lineWidth: number
}

const midlineOf = (height: number) => Math.floor(height / 2)

function drawPaper(pen: Pen, height: number, left: number, right: number) {
  pen.fillStyle = PAPER
  pen.fillRect(left, 0, right - left, height)

  const midline = midlineOf(height)
  for (const { isMajor, color, lineWidth } of GRID_LINES) {
    pen.beginPath()
    for (let row = 1 - Math.ceil(midline / GRID_SPACING); midline + row * GRID_SPACING < height; row++) {
      if ((row % 5 === 0) === isMajor) {
        pen.moveTo(left, midline + row * GRID_SPACING)
        pen.lineTo(right, midline + row * GRID_SPACING)
      }
    }
    for (let column = Math.max(1, Math.floor(left / GRID_SPACING)); column * GRID_SPACING < right; column++) {
      if ((column % 5 === 4) === isMajor) {
        pen.moveTo(column * GRID_SPACING, 0)
        pen.lineTo(column * GRID_SPACING, height)
      }
    }
    pen.lineCap = 'butt'
    pen.strokeStyle = color
    pen.lineWidth = lineWidth
    pen.stroke()
  }
}

function drawTrace(pen: Pen, height: number, { points, step, left = 0, color, lineWidth }: Trace) {
  const midline = midlineOf(height)
  pen.beginPath()
  points.forEach((point, index) => {
    const x = left + index * step
    const y = midline - point * height / 4
    const previous = points[index - 1]
    if (index === 0)
      pen.moveTo(x, y)
    else if (point !== 0 && previous !== 0)
      pen.lineTo(x, y)
    // Most of a trace is baseline. A stretch of it is one piece, since the apps send every call to another thread.
    else if (point !== 0 || previous !== 0 || points[index + 1] !== 0)
      pen.quadraticCurveTo(x - step / 2, midline, x, y)
  })
  pen.lineCap = 'round'
  pen.lineJoin = 'round'
  pen.strokeStyle = color
  pen.lineWidth = lineWidth
  pen.stroke()
}

/** Paints the strip around the points `from` to `to`, and only that: a whole picture takes most of a slow phone's frame. */
export function drawLiveWave(pen: Pen, { width, height }: CanvasSize, wave: Pick<LiveWave, 'points' | 'cursor' | 'pointCount'>, from = 0, to = wave.pointCount) {
  const { points, cursor, pointCount } = wave
  const step = width / (pointCount - 1)
  // The strip's edges lie midway between two lines of the grid, so that no line is cut lengthways.
  const left = Math.max(0, (Math.floor((from * step - REACH) / GRID_SPACING) - 0.5) * GRID_SPACING)
  const right = Math.min(width, (Math.ceil(((to + ERASED_POINTS) * step + REACH) / GRID_SPACING) + 0.5) * GRID_SPACING)
  pen.beginPath()
  pen.rect(left, 0, right - left, height)
  pen.clip()

  const stroke = (first: number, end: number, color: string, lineWidth: number) =>
    drawTrace(pen, height, { points: points.slice(first, end), step, left: first * step, color, lineWidth })
  drawPaper(pen, height, left, right)
  stroke(Math.max(0, Math.floor((left - REACH) / step)), Math.ceil((right + REACH) / step), TRACE, 2)
  if (cursor < points.length - 1)
    stroke(cursor, cursor + ERASED_POINTS, PAPER, 4)
}

export function exportSizeOf(sampleCount: number): CanvasSize {
  return { width: Math.max(EXPORT.minWidth, Math.min(sampleCount, EXPORT.maxWidth)), height: EXPORT.height }
}

/** The whole record on a strip of `exportSizeOf`. One that is longer than the strip is thinned out evenly. */
export function drawWholeRecord(pen: Pen, { deviceType, samples, sampleRate }: EcgWaveform) {
  const size = exportSizeOf(samples.length)
  const count = Math.max(2, Math.min(samples.length, size.width))
  const kept = Array.from({ length: count }, (_, index) => samples[Math.round(index / (count - 1) * (samples.length - 1))] || 0)
  const keptRate = (sampleRate || DEFAULT_SAMPLE_RATE) * Math.min(1, count / samples.length)
  const points = scaleSamples(kept, deviceType, keptRate).map(createShaper())
  drawPaper(pen, size.height, 0, size.width)
  drawTrace(pen, size.height, { points, step: Math.floor(size.width / (count - 1)), color: TRACE, lineWidth: 3 })
}
