/*
 * Paints a laid-out night: the bars first, the dashed grid over them, and the cursor line last, on
 * top of both. Positions come ready from the layout; only the round corners and the dashes are
 * worked out here. A night without bars paints nothing, not even the grid.
 */
import type { StageBar, StageLayout } from './layout'
import type { Pen } from '@/hooks/useMeasuredCanvas'
import { sleepStages } from '@/domain/sleep/sleepStages'

const DASH = 4
const GRID_COLOR = '#E8E8E8'
const CURSOR_COLOR = '#C8C9CC'

function fillBar(pen: Pen, { x, y, width, stage }: StageBar, { rowHeight, radius: fullRadius }: StageLayout) {
  // Half the width is the limit, or the corners of a thin bar would overlap: a bar 1.2 wide gets a
  // radius of 0.6.
  const radius = Math.min(fullRadius, width / 2)
  const [left, right, top, bottom] = [x + radius, x + width - radius, y + radius, y + rowHeight - radius]
  const corners = [[right, bottom], [left, bottom], [left, top], [right, top]]
  pen.beginPath()
  // Each arc turns a quarter clockwise, starting at the lower right. The canvas joins an arc to
  // the one before with a straight line, which makes the sides.
  corners.forEach(([centreX, centreY], quarter) => pen.arc(centreX, centreY, radius, quarter * Math.PI / 2, (quarter + 1) * Math.PI / 2))
  pen.closePath()
  pen.fillStyle = sleepStages[stage.row].color
  pen.fill()
}

/** A line from `from` to `to` on one axis; `pointAt` adds the other. */
function strokeDashes(pen: Pen, from: number, to: number, pointAt: (along: number) => [number, number]) {
  pen.beginPath()
  // Gaps are as long as dashes, and the last dash is cut off at `to`: from 0 to 10 it draws 0 to 4
  // and 8 to 10.
  for (let along = from; along < to; along += 2 * DASH) {
    pen.moveTo(...pointAt(along))
    pen.lineTo(...pointAt(Math.min(along + DASH, to)))
  }
  pen.stroke()
}

export function paintStages(pen: Pen, layout: StageLayout, cursorX?: number) {
  const { bars, plot, rowHeight } = layout
  if (!bars.length)
    return
  for (const bar of bars)
    fillBar(pen, bar, layout)

  pen.strokeStyle = GRID_COLOR
  pen.lineWidth = 1
  // One line more than there are rows, to close the last row at the bottom.
  for (let line = 0; line <= sleepStages.length; line++)
    strokeDashes(pen, plot.left, plot.right, x => [x, plot.top + line * rowHeight])

  if (cursorX !== undefined) {
    pen.strokeStyle = CURSOR_COLOR
    pen.lineWidth = 3
    strokeDashes(pen, plot.top, plot.bottom, y => [cursorX, y])
  }
}
