import type { Pen } from '@/hooks/useMeasuredCanvas'
import { colors } from '@/theme'

const START_ANGLES: Record<string, number> = { top: -Math.PI / 2, right: 0, bottom: Math.PI / 2, left: Math.PI }
const FULL_TURN = 2 * Math.PI

interface ScoreRingShape {
  /** `strokeWidth` is in the units of `size`. */
  size: number
  strokeWidth: number
  startFrom: string
  direction: string
}

/** `side` is the canvas's, in pixels; `score` is from 0 to 100. */
export function paintScoreRing(pen: Pen, side: number, score: number, shape: ScoreRingShape) {
  const lineWidth = shape.strokeWidth / shape.size * side
  const centre = side / 2
  const radius = (side - lineWidth) / 2
  if (radius <= 0)
    return

  function strokeArc(style: Pen['strokeStyle'], from: number, to: number, isCounterclockwise = false) {
    pen.beginPath()
    pen.arc(centre, centre, radius, from, to, isCounterclockwise)
    pen.strokeStyle = style
    pen.stroke()
  }

  pen.lineWidth = lineWidth
  pen.lineCap = 'round'
  // A gradient whose two ends meet paints nothing, so the full ring has one colour.
  strokeArc(score >= 100 ? colors.ring.end : colors.ring.track, 0, FULL_TURN)
  if (score <= 0 || score >= 100)
    return

  const isCounterclockwise = shape.direction === 'counterclockwise'
  const from = START_ANGLES[shape.startFrom] ?? START_ANGLES.top
  const to = from + (isCounterclockwise ? -1 : 1) * FULL_TURN * score / 100
  const pointAt = (angle: number) => [centre + radius * Math.cos(angle), centre + radius * Math.sin(angle)] as const
  const gradient = pen.createLinearGradient(...pointAt(from), ...pointAt(to))
  gradient.addColorStop(0, colors.ring.start)
  gradient.addColorStop(1, colors.ring.end)
  strokeArc(gradient, from, to, isCounterclockwise)
}
