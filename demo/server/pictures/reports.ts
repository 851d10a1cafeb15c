/*
 * Draws the badge of an assessment as an SVG string. The second of the given words picks a tone
 * and a motif from one table, and the keys of that table also build the exported pattern, so a new
 * entry is at once drawable and matched.
 */
import type { Tone } from './tones'
import { icon } from './icons'
import { sparkle } from './ornaments'
import { circle, line, svg, WHITE } from './svg'
import { amber, blue, coral, green, grey, mix } from './tones'

const STATES: Record<string, [tone: Tone, motif: string]> = {
  modelling: [blue, 'tabler:device-watch'],
  unknown: [grey, 'tabler:device-watch'],
  healthy: [green, 'healthicons:body'],
  strained: [amber, 'healthicons:body'],
  ill: [coral, 'healthicons:body'],
}

/** The middle of a report's assessment, for words such as 'assessed healthy'. */
export function assessmentRing(words: string) {
  // 'assessed ill' splits into 'assessed' and 'ill', which gives coral. A word without an entry
  // yields undefined, and the destructuring throws.
  const [tone, motif] = STATES[words.split(' ')[1]]
  return svg(320, 320, ...[
    circle(160, 160, 156, tone.soft),
    circle(160, 160, 126, mix(tone.soft, tone.mid, 0.7)),
    line('M160 20A140 140 0 0 1 300 160M160 300A140 140 0 0 1 20 160', tone.main, 8),
    line('M20 160A140 140 0 0 1 160 20M300 160A140 140 0 0 1 160 300', tone.mid, 4, { 'stroke-dasharray': '2 14' }),
    circle(160, 160, 100, WHITE),
    icon(motif, [160, 160, 150], tone.main),
    sparkle([246, 96, 24], tone.main),
    sparkle([78, 228, 16], tone.main),
  ])
}

export const assessmentWords = `^assessed (${Object.keys(STATES).join('|')})$`
