import type { CanvasSize, Pen } from '@/hooks/useMeasuredCanvas'
import { RULER_PX_PER_UNIT } from '@/domain/plans/body'
import { colors } from '@/theme'

const UNITS_A_MARK = 5
/** In px, from the bottom: what the ticks and the pointer stand on, and the numbers. */
const TICKS_BASE = 26
const LABEL_BASE = 4
const LENGTHS = { tick: 16, mark: 32, pointer: 46 }
const LABEL_RPX = 26
const LEAST_LABEL = 14

interface Ruler {
  /** Where its 0 lies, in px. */
  offset: number
  min: number
  max: number
}

function line(pen: Pen, x: number, base: number, rpx: number) {
  pen.moveTo(x, base)
  pen.lineTo(x, base - uni.upx2px(rpx))
}

/** Only what can be seen, since it is painted for every move of a finger. */
export function paintRuler(pen: Pen, { width, height }: CanvasSize, { offset, min, max }: Ruler) {
  const base = height - TICKS_BASE
  const pointed = (width / 2 - offset) / RULER_PX_PER_UNIT
  const reach = width / 2 / RULER_PX_PER_UNIT + 1
  const first = Math.max(min, Math.floor(pointed - reach))
  const last = Math.min(max, Math.ceil(pointed + reach))
  const isMark = (value: number) => value % UNITS_A_MARK === 0
  const isPointed = (value: number) => isMark(value) && Math.abs(value - pointed) < 0.5

  const values = Array.from({ length: (last - first) * 2 + 1 }, (_, index) => first + index / 2)
  function strokeTicks(color: string, isMeant: (value: number) => boolean) {
    pen.strokeStyle = color
    pen.beginPath()
    values.filter(isMeant).forEach(value => line(pen, offset + value * RULER_PX_PER_UNIT, base, isMark(value) ? LENGTHS.mark : LENGTHS.tick))
    pen.stroke()
  }
  pen.lineCap = 'round'
  pen.lineWidth = 2
  strokeTicks('#C2CCD0', value => !isPointed(value))
  strokeTicks(colors.accent.DEFAULT, isPointed)

  pen.font = `${Math.max(LEAST_LABEL, Math.round(uni.upx2px(LABEL_RPX)))}px sans-serif`
  pen.textAlign = 'center'
  for (const value of values.filter(isMark)) {
    pen.fillStyle = isPointed(value) ? colors.accent.deep : colors.ink.soft
    pen.fillText(String(value), offset + value * RULER_PX_PER_UNIT, height - LABEL_BASE)
  }

  pen.strokeStyle = colors.accent.DEFAULT
  pen.lineWidth = 3
  pen.beginPath()
  line(pen, width / 2, base, LENGTHS.pointer)
  pen.stroke()
}
