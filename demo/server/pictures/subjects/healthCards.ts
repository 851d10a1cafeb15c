// The pictures of the health tab's cards stand side by side, so each group is drawn in one manner.
import type { Subject } from '../compositions'
import type { Tone } from '../tones'
import { icon } from '../icons'
import { shadow, sparkle } from '../ornaments'
import { BOLD, box, CENTRED, circle, line, svg, text, wash, WHITE } from '../svg'
import { amber, blue, coral, green, lilac, mix, teal } from '../tones'

/**
 * Each name goes unescaped into a regular expression further down, so it must hold no characters
 * with a special meaning there.
 */
const tileSigns: [name: string, sign: string, tone: Tone][] = [
  ['xinlv', 'tabler:heart-filled', coral],
  ['oo', 'tabler:droplet-half-2-filled', blue],
  ['temp', 'tabler:temperature', amber],
  ['h sleep', 'tabler:moon-filled', lilac],
  ['steps', 'tabler:walk', green],
  ['h breath', 'tabler:lungs-filled', teal],
  ['arrhythmia', 'tabler:heartbeat', coral],
  ['osa', 'tabler:zzz', blue],
  ['presure', 'tabler:brain', amber],
  ['hrv', 'tabler:activity', lilac],
  ['xya', 'tabler:gauge-filled', teal],
  ['bloodsugar', 'tabler:droplet-filled', coral],
  ['niaosuan', 'tabler:flask-filled', blue],
  ['fat', 'tabler:droplets-filled', amber],
]

const reportPeriods: [name: string, letter: string, tone: Tone][] = [['daily', '日', teal], ['week', '周', blue], ['month', '月', lilac], ['year', '年', coral]]

const strong = (tone: Tone) => mix(tone.main, tone.deep, 0.3)

function tileSign(sign: string, tone: Tone) {
  return svg(96, 96, circle(48, 48, 48, tone.soft), icon(sign, [48, 48, 64], strong(tone)))
}

function calendarLeaf(letter: string, tone: Tone) {
  // The order makes the leaf: the strong box lies behind, the soft one starts 20 lower and leaves
  // a coloured header, and the two strokes on top look like binding rings.
  return svg(96, 96, ...[
    box(6, 10, 84, 82, 20, strong(tone)),
    box(10, 30, 76, 58, 16, tone.soft),
    line('M32 6v12M64 6v12', tone.deep, 7),
    text(letter, 48, 73, 40, tone.deep, { ...BOLD, ...CENTRED }),
  ])
}

function ecgStrip() {
  // One beat in relative steps. It is 116 wide and its rises and falls cancel out, so it ends on
  // the baseline where the next begins. Three beats from x 18 end at 366, which leaves the same
  // margin of 18 at the right.
  const beat = 'h14q8-16 16 0h10l5 10 9-62 9 80 6-28h12q12-26 24 0h11'
  // Lines every 24 units, with none on the outer edges: x runs from 24 to 360 and y from 24 to
  // 120.
  const grid = Array.from({ length: 15 }, (_, n) => `M${24 * (n + 1)} 0v144`).join('') + Array.from({ length: 5 }, (_, n) => `M0 ${24 * (n + 1)}h384`).join('')
  return svg(384, 144, box(0, 0, 384, 144, 20, coral.soft, 0.7), line(grid, WHITE, 1.5), line(`M18 88${beat.repeat(3)}`, coral.main, 4))
}

function robot() {
  // Painted from back to front. The bar at the ears runs from 10 to 150 and the head from 21 to
  // 139, so 11 units stick out on each side.
  return svg(160, 160, ...[
    shadow([80, 150, 84], teal),
    line('M80 36V20', teal.main, 5),
    circle(80, 15, 8, amber.main),
    box(52, 106, 56, 38, 18, teal.mid),
    icon('tabler:heart-filled', [80, 130, 20], coral.main),
    box(10, 60, 140, 32, 12, teal.main),
    box(21, 33, 118, 84, 38, teal.mid),
    box(24, 36, 112, 78, 35, WHITE),
    box(35, 48, 90, 54, 26, teal.deep),
    line('M54 74q7-11 14 0M92 74q7-11 14 0M72 86q8 7 16 0', WHITE, 4.5),
    sparkle([142, 28, 20], amber.main),
  ])
}

/** The name stands above the motif and a button below it. Green is kept for what is done. */
function openClockIn({ motif, tone: own }: Subject) {
  // Compares the tone object itself, not its colours, so a subject must carry the imported green
  // for the change to blue to happen.
  const tone = own === green ? blue : own
  return svg(200, 240, wash(mix(tone.soft, WHITE, 0.3), tone.soft, 0), circle(100, 118, 46, WHITE, 0.9), icon(motif, [100, 118, 62], strong(tone)))
}

/** Four lines of text stand on it. */
function doneClockIn() {
  return svg(200, 240, wash(mix(green.soft, green.mid, 0.5), green.soft, 0), icon('tabler:circle-check-filled', [178, 22, 30], green.main))
}

/**
 * Alternatives for the pattern below; they may contain spaces, as 'drink water' does.
 */
const CLOCK_IN_KINDS = 'sugar|dbp|weight|uricacid|fat|hr|temp|so|resp|eat|sleep|drink water|exercise|nutruent|defecate|gutpurge|customer'

/**
 * Each pattern is anchored at both ends, so 'icon temp new' cannot be taken for a longer name.
 * Only the open clock-in cards depend on the words when drawn: these go to subjectOf, which
 * supplies the motif and the tone. The other entries have their sign or letter bound when the list
 * is built.
 */
export function healthCardPictures(subjectOf: (words: string) => Subject): [words: string, draw: (words: string) => string][] {
  return [
    ...tileSigns.map(([name, sign, tone]): [string, () => string] => [`^icon ${name} new$`, () => tileSign(sign, tone)]),
    ...reportPeriods.map(([name, letter, tone]): [string, () => string] => [`^icon ${name} report$`, () => calendarLeaf(letter, tone)]),
    ['^icon ecg new$', ecgStrip],
    ['^icon tips robot$', robot],
    ['^bg health clock in$', doneClockIn],
    [`^bg health (${CLOCK_IN_KINDS})$`, words => openClockIn(subjectOf(words))],
  ]
}
