/*
 * Draws three pieces of a certificate as SVG strings: an ornamented ground, a round seal and a
 * small label. None of the drawing functions takes arguments; the exported list pairs each with
 * the words it answers to. The seal reads its name from the settings when it is drawn.
 */
import { settings } from '~demo/server/settings'
import { icon } from '../icons'
import { sparkle } from '../ornaments'
import { BOLD, CENTRED, line, svg, tag, text, wash } from '../svg'
import { amber, mix } from '../tones'

const GOLD = mix(amber.main, amber.deep, 0.25)
const SEAL_RED = '#D22B2B'

/** Frames and corners around a place for the words. */
function certificateGround() {
  // Mirrors the top left ornament about the picture's middle, 330.5 by 467.5: move the middle to
  // the origin, flip, move back. Turn 1 flips x for the top right, 2 flips y for the bottom left,
  // and 3 flips both.
  const corner = (turn: number) => tag('g', { transform: `translate(330.5 467.5) scale(${turn % 2 ? -1 : 1} ${turn > 1 ? -1 : 1}) translate(-330.5 -467.5)` }, line('M46 112V46H112M46 92a46 46 0 0 0 46 -46M58 112V96a38 38 0 0 0 38 -38H112', GOLD, 3), sparkle([62, 62, 20], GOLD))
  return svg(661, 935, ...[
    wash('#FFFEFA', '#FFF4D9', 0),
    tag('g', { opacity: 0.07 }, icon('tabler:crown', [330, 556, 300], GOLD)),
    tag('rect', { 'x': 16, 'y': 16, 'width': 629, 'height': 903, 'rx': 10, 'fill': 'none', 'stroke': GOLD, 'stroke-width': 10 }),
    tag('rect', { 'x': 30, 'y': 30, 'width': 601, 'height': 875, 'rx': 4, 'fill': 'none', 'stroke': GOLD, 'stroke-width': 2 }),
    ...[0, 1, 2, 3].map(corner),
    line('M236 282H425', GOLD, 2),
    sparkle([330.5, 282, 18], GOLD),
  ])
}

/** The firm's name runs around the star. */
function seal() {
  const name = settings.VITE_RIGHTS_FIRM ?? ''
  // An unpainted path that only guides the letters, clockwise from the lower left over the top.
  // Its id must agree with the href below.
  const arc = tag('path', { id: 'arc', d: 'M29.5 93A46 46 0 1 1 103.5 93', fill: 'none' })
  // The arc is about 203 long, and a name of whatever length is fitted to 172 of it, centred at
  // the top.
  const words = tag('text', { 'fill': SEAL_RED, 'font-size': 14, 'font-family': 'PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif', ...BOLD }, tag('textPath', { href: '#arc', startOffset: '50%', ...CENTRED, textLength: 172 }, name))
  return svg(133, 133, tag('g', { opacity: 0.82 }, ...[
    tag('circle', { 'cx': 66.5, 'cy': 66.5, 'r': 63, 'fill': 'none', 'stroke': SEAL_RED, 'stroke-width': 4 }),
    arc,
    words,
    icon('tabler:star-filled', [66.5, 66, 38], SEAL_RED),
    text('会员专用章', 66.5, 108, 12, SEAL_RED, { ...BOLD, ...CENTRED }),
  ]))
}

/** By the words of their file names. */
export const certificatePictures: [words: string, draw: () => string][] = [
  ['certificate', certificateGround],
  ['gongzhang', seal],
  // Its words end where the number begins.
  ['zhengshu id', () => svg(79, 24, text('证件号', 78, 21, 18, amber.deep, { ...BOLD, 'text-anchor': 'end' }))],
]
