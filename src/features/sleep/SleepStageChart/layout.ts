// Where the bars and the tooltip stand, in pixels from the chart's upper left corner.
import type { PlacedStage } from '@/domain/sleep/sleepStages'
import type { CanvasSize } from '@/hooks/useMeasuredCanvas'
import { estimateTextWidth, sleepStages, stageTextsOf } from '@/domain/sleep/sleepStages'

/** In rpx. Under the four rows stand the times. */
const BOX = { height: 328, top: 28, side: 20, row: 62, radius: 2 }
const BAR_GAP = 1.5
const THINNEST_BAR = 1.2
/** `margin` is kept from the chart's edges, `distance` from the bar. */
const TOOLTIP = { height: 45, arrow: 6.5, padding: 14, margin: 8, distance: 6 }

export interface Point {
  x: number
  y: number
}

export function layOutStages(stages: PlacedStage[], size: CanvasSize) {
  const rpx = size.height / BOX.height
  const rowHeight = BOX.row * rpx
  const plot = { left: BOX.side * rpx, right: size.width - BOX.side * rpx, top: BOX.top * rpx, bottom: BOX.top * rpx + sleepStages.length * rowHeight }
  const widthOf = (minutes: number) => minutes / (stages[stages.length - 1].endMin - stages[0].startMin) * (plot.right - plot.left)
  const bars = stages.map((stage) => {
    const x = plot.left + widthOf(stage.startMin - stages[0].startMin)
    const hitWidth = Math.max(widthOf(stage.endMin - stage.startMin), 1)
    return { stage, x, y: plot.top + stage.row * rowHeight, width: Math.max(widthOf(stage.durationSec / 60) - BAR_GAP, THINNEST_BAR), hitWidth, middle: x + hitWidth / 2 }
  })
  return { size, plot, rowHeight, radius: BOX.radius * rpx, bars }
}

export type StageLayout = ReturnType<typeof layOutStages>
export type StageBar = StageLayout['bars'][number]

const isWithin = (value: number, from: number, to: number) => from <= value && value <= to
const held = (value: number, from: number, to: number) => Math.max(from, Math.min(value, to))

/** The bar under the point, else the one of that time in whichever row. */
export function barAt({ bars, plot, rowHeight }: StageLayout, { x, y }: Point) {
  const isInPlot = isWithin(x, plot.left, plot.right) && isWithin(y, plot.top, plot.bottom)
  return bars.find(bar => isWithin(x, bar.x, bar.x + bar.width) && isWithin(y, bar.y, bar.y + rowHeight))
    ?? bars.find(bar => isInPlot && isWithin(x, bar.x, bar.x + bar.hitWidth))
}

/** Above its bar where there is room, else below. */
export function tooltipOf({ size, rowHeight }: StageLayout, bar: StageBar) {
  const { height, arrow, padding, margin, distance } = TOOLTIP
  const { title, range } = stageTextsOf(bar.stage)
  const width = Math.ceil(Math.max(estimateTextWidth(title, 14), estimateTextWidth(range, 12)) + 2 * padding + 1)
  const left = held(bar.middle - width / 2, margin, size.width - margin - width)
  const above = bar.y - distance - arrow - height
  const isBelow = above < margin
  const top = isBelow ? held(bar.y + rowHeight + distance + arrow, margin + arrow, size.height - margin - height) : above
  // At the ends of the night the box can't follow its bar, but the arrow does, as far as the round corners.
  const arrowLeft = held(bar.middle - left, padding, width - padding)
  return { title, range, left, top, width, height, isBelow, arrowLeft }
}
