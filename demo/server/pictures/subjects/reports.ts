import type { Tone } from '../tones'
import { icon } from '../icons'
import { sparkle } from '../ornaments'
import { circle, line, svg, wash, WHITE } from '../svg'
import { amber, blue, coral, green, grey, mix, teal } from '../tones'

const STATES: Record<string, [tone: Tone, motif: string]> = {
  modelling: [blue, 'tabler:device-watch'],
  unknown: [grey, 'tabler:device-watch'],
  healthy: [green, 'healthicons:body'],
  strained: [amber, 'healthicons:body'],
  ill: [coral, 'healthicons:body'],
}

/** The middle of a report's assessment, for words such as 'assessed healthy'. */
export function assessmentRing(words: string) {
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

/** What lies behind the top of a report, in the tone of its grade. */
export function reportSky(tone: Tone) {
  return svg(750, 750, wash(mix(tone.soft, tone.main, 0.42), tone.soft, 0), circle(690, 40, 230, WHITE, 0.2), circle(520, 0, 110, WHITE, 0.16), circle(40, 330, 150, WHITE, 0.14))
}

/** The face of the organ clock: a mark for each of its twelve organs. */
export function bodyGround() {
  const marks = Array.from({ length: 12 }, (_, organ) => {
    const [x, y] = [Math.sin(organ * Math.PI / 6), -Math.cos(organ * Math.PI / 6)]
    return line(`M${200 + 172 * x} ${200 + 172 * y}L${200 + 184 * x} ${200 + 184 * y}`, teal.main, 5)
  })
  return svg(400, 400, circle(200, 200, 198, teal.soft), circle(200, 200, 156, mix(teal.soft, teal.mid, 0.5)), circle(200, 200, 122, WHITE, 0.55), ...marks)
}

export const assessmentWords = `^assessed (${Object.keys(STATES).join('|')})$`
