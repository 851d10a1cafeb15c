// The two pictures under the charts of the monitor and the record cards that are read rather than looked at. 32 units here are the app's body text.
import type { Tone } from '../tones'
import { DIASTOLIC_STEPS, SYSTOLIC_STEPS } from '@/domain/vitals/vitalSignBands'
import { colors } from '@/theme'
import { USUAL_GLUCOSE_STANDARD } from '~demo/server/vitals/standards'
import { BOLD, box, CENTRED, svg, text, WHITE } from '../svg'
import { amber, blue, coral, green, grey, mix } from '../tones'

const WIDTH = 622
const ROW = 80
const GAP = 8
const NOTE = 42

type Row = [tone: Tone, grade: string, ...cells: string[]]

/** `columns` are the headings and centres of the cells that follow a row's grade. */
function gradingTable(columns: [heading: string, centre: number][], rows: Row[], notes: string[]) {
  // The extra row is the heading. Three grades put the notes at 4 * 88 = 352, and two notes make
  // the height 352 + 84 + 8 = 444.
  const notesTop = (rows.length + 1) * (ROW + GAP)
  const height = notesTop + notes.length * NOTE + GAP
  return svg(WIDTH, height, ...[
    box(0, 0, WIDTH, height, 0, WHITE),
    box(0, 0, WIDTH, ROW, 16, grey.soft),
    text('分级', 20, 50, 28, colors.ink.soft),
    ...columns.map(([heading, centre]) => text(heading, centre, 50, 28, colors.ink.soft, CENTRED)),
    ...rows.flatMap(([tone, grade, ...cells], index) => {
      const top = (index + 1) * (ROW + GAP)
      // Each cell takes its centre from the column at the same position, so a row with more cells
      // than `columns` would throw.
      return [
        box(0, top, WIDTH, ROW, 16, tone.soft),
        text(grade, 20, top + 52, 32, tone.deep, BOLD),
        ...cells.map((cell, column) => text(cell, columns[column][1], top + 52, 32, colors.ink.DEFAULT, CENTRED)),
      ]
    }),
    ...notes.map((note, index) => text(note, 4, notesTop + (index + 1) * NOTE - 4, 28, colors.ink.soft)),
  ])
}

const darkCoral = { ...coral, soft: mix(coral.soft, coral.main, 0.18), deep: mix(coral.deep, '#000000', 0.2) }

/**
 * Turns ascending whole-number starts into one more band than there are starts: 90 and 140 would
 * give ＜90, 90-139 and ≥140.
 */
const bandsOf = (steps: number[]) => [`＜${steps[0]}`, ...steps.map((start, index) => index + 1 < steps.length ? `${start}-${steps[index + 1] - 1}` : `≥${start}`)]
const [systolic, diastolic] = [SYSTOLIC_STEPS, DIASTOLIC_STEPS].map(bandsOf)
const TONES = [blue, green, amber, coral, darkCoral]

/**
 * Grades, tones and bands are matched by position, from lowest to highest, so the five must stay
 * in step. Normal is joined by 且 because both readings must lie in their bands; for the other
 * grades one is enough.
 */
export const BLOOD_PRESSURE_ROWS = ['低血压', '正常', '1级高血压', '2级高血压', '3级高血压']
  .map((grade, index): Row => [TONES[index], grade, systolic[index], grade === '正常' ? '且' : '或', diastolic[index]])

export function bloodPressureTable() {
  // The column without a heading holds the joining word 且 or 或.
  return gradingTable([['收缩压', 290], ['', 408], ['舒张压', 526]], BLOOD_PRESSURE_ROWS, ['收缩压即高压，舒张压即低压。'])
}

export function glucoseTable() {
  // Both limits count as normal, since the rows on either side use strict signs.
  const { min, max } = USUAL_GLUCOSE_STANDARD
  return gradingTable(
    [['血糖值（mmol/L）', 420]],
    [[blue, '低血糖', `＜${min}`], [green, '正常', `${min}-${max}`], [coral, '高血糖', `＞${max}`]],
    ['以上为通用范围。', '设有个人血糖范围的，以个人范围为准。'],
  )
}
