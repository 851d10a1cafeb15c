/*
 * Works out how full a half ring is and paints it: first the whole track, then a gradient arc up
 * to the percentage, then a knob of two discs at its end. Sizes are multiplied by a scale taken
 * from the measured width, so the ring keeps its proportions on a canvas of another size.
 */
import type { CanvasSize, Pen } from '@/hooks/useMeasuredCanvas'
import { colors } from '@/theme'
import { toPercent } from '@/utils/numbers'

// In rpx. The canvas overhangs the ring's box on every side, or the knob would be cut off at the top and at both ends.
const BOX = { width: 462, height: 248 }
const OVERHANG = 10
const INSET = 6
const LINE_WIDTH = 23
/**
 * Painted in this order: the larger disc has to come first, or it would cover the smaller.
 */
const KNOB = [{ radius: 27, color: '#FFFFFF' }, { radius: 19.5, color: colors.ring.end }]
/** Clockwise from straight up. */
const GRADIENT_ANGLE = 53 * Math.PI / 180

/** A `progress` below 0 is worked out from the items. */
export function ringPercent({ progress, done, total }: { progress: number, done: number, total: number }) {
  // A progress of 0 counts as given, whereas NaN goes on to the items just as -1 does.
  if (Number.isFinite(progress) && progress >= 0)
    return toPercent(progress)
  // Three of four items give 75; without the test, no items at all would divide by zero.
  return total > 0 ? toPercent(done / total * 100) : 0
}

export function paintHalfRing(pen: Pen, { width, height }: CanvasSize, percent: number) {
  const scale = width / (BOX.width + 2 * OVERHANG)
  // Half the line lies outside its path, hence the halved width. The sum is 10 + 6 + 11.5 = 27.5
  // units, which just holds the knob's radius of 27.
  const margin = (OVERHANG + INSET + LINE_WIDTH / 2) * scale
  const centre = { x: width / 2, y: height - margin }
  const radius = width / 2 - margin

  function strokeTo(angle: number, style: Pen['strokeStyle']) {
    pen.beginPath()
    pen.arc(centre.x, centre.y, radius, Math.PI, angle)
    pen.strokeStyle = style
    pen.stroke()
  }

  pen.lineWidth = LINE_WIDTH * scale
  pen.lineCap = 'round'
  strokeTo(2 * Math.PI, colors.ring.track)
  if (percent <= 0)
    return

  const [sin, cos] = [Math.sin(GRADIENT_ANGLE), Math.cos(GRADIENT_ANGLE)]
  // Half the length of the gradient line, measured as CSS does for an angled gradient, so that its
  // ends match two corners of the box.
  const reach = (sin * BOX.width + cos * BOX.height) / 2 * scale
  const gradient = pen.createLinearGradient(width / 2 - sin * reach, height / 2 + cos * reach, width / 2 + sin * reach, height / 2 - cos * reach)
  gradient.addColorStop(0.03, colors.ring.start)
  gradient.addColorStop(0.96, colors.ring.end)
  // The arc runs from π at the left over the top to 2π at the right: 50 percent ends at 1.5π, the
  // very top.
  const end = Math.PI * (1 + percent / 100)
  strokeTo(end, gradient)

  for (const disc of KNOB) {
    pen.beginPath()
    pen.arc(centre.x + radius * Math.cos(end), centre.y + radius * Math.sin(end), disc.radius * scale, 0, 2 * Math.PI)
    pen.fillStyle = disc.color
    pen.fill()
  }
}
