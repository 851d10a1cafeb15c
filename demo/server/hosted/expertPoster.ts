/*
 * Draws an expert's introduction as one SVG of fixed size, with every position counted from the
 * top left corner.
 */
import type { experts } from '../articles/science/experts'
import { colors } from '@/theme'
import { icon } from '../pictures/icons'
import { BOLD, box, circle, svg, text, wash, WHITE } from '../pictures/svg'
import { teal } from '../pictures/tones'

/**
 * Takes up to 16 characters, plus a comma or full stop that would otherwise open the next line.
 */
const LETTERS_PER_LINE = /.{1,16}[，。]?/gu

/** An expert's introduction, which the back end keeps as one picture. */
export function expertPoster({ name, position, portrait, job, fields }: typeof experts[number]) {
  // `job` must not be empty, as `match` would give null. Its lines start at 545 and are 60 apart,
  // so three (545, 605, 665) fit above the heading at 730. Four fields fit in the box, the last at
  // 1003.
  return svg(750, 1060, ...[
    wash(teal.mid, teal.soft, 0),
    icon(portrait, [550, 240, 340]),
    text(name, 64, 220, 72, colors.ink.DEFAULT, BOLD),
    text(position, 64, 290, 40, teal.deep),
    box(32, 380, 686, 640, 32, WHITE),
    text('专业背景', 72, 470, 42, teal.deep, BOLD),
    ...job.match(LETTERS_PER_LINE)!.map((words, row) => text(words, 72, 545 + row * 60, 36, colors.ink.DEFAULT)),
    text('擅长领域', 72, 730, 42, teal.deep, BOLD),
    ...fields.flatMap((field, row) => [circle(82, 792 + row * 66, 9, teal.main), text(field, 110, 805 + row * 66, 36, colors.ink.DEFAULT)]),
  ])
}
