import type { Tone } from './tones'
import { colors } from '@/theme'
import { BRAND, logo } from './brand'
import { icon } from './icons'
import { cloud, halo, hills, shadow, sparkle, sprig } from './ornaments'
import { BOLD, box, CENTRED, circle, line, shape, svg, tag, text, wash, WHITE } from './svg'
import { amber, blue, coral, green, grey, lilac, mix, teal } from './tones'

/** A sheet with nothing on it yet; `motif` says what is missing. */
export function emptyState(motif = 'tabler:search') {
  return svg(360, 320, ...[
    circle(180, 160, 140, teal.mid, 0.4),
    cloud([68, 92, 76], 1),
    shadow([180, 272, 250], teal),
    sprig([82, 270, 92], mix(teal.mid, teal.main, 0.45), -14),
    box(106, 70, 148, 198, 22, mix(teal.mid, teal.main, 0.4)),
    box(116, 80, 128, 178, 14, WHITE),
    box(150, 56, 60, 32, 12, teal.main),
    line('M140 126h80M140 158h80M140 190h44', teal.mid, 11),
    circle(252, 226, 46, teal.mid),
    circle(252, 226, 40, WHITE),
    icon(motif, [252, 226, 48], BRAND[1]),
    sparkle([292, 92, 30], amber.main),
    sparkle([314, 126, 16], teal.main),
  ])
}

function tree(x: number, foot: number, height: number) {
  const crown = height * 0.28
  return box(x - crown, foot - height, crown * 2, height * 0.78, crown, mix(green.mid, green.main, 0.6)) + line(`M${x} ${foot}v${-height / 2}`, teal.deep, 6)
}

/** The welcome page. Without `withName` its upper half is left to a partner's logo and words. */
export function welcome(withName: boolean) {
  const name = [
    logo([375, 400, 168]),
    text('Kestova', 375, 590, 72, colors.ink.DEFAULT, { ...BOLD, ...CENTRED }),
    text('守护您和家人的健康', 375, 662, 36, teal.deep, { ...CENTRED, 'letter-spacing': 4 }),
  ]
  return svg(750, 1624, ...[
    wash(WHITE, teal.mid, 0),
    circle(720, 60, 240, teal.soft, 0.8),
    circle(375, 1290, 330, WHITE, 0.3),
    circle(375, 1290, 250, WHITE, 0.45),
    circle(596, 1040, 46, amber.mid),
    circle(596, 1040, 34, amber.main, 0.7),
    cloud([130, 1010, 150]),
    cloud([650, 1076, 120], 1),
    hills(750, 1624, 1300, teal),
    shadow([375, 1404, 340], teal),
    tree(160, 1400, 170),
    tree(590, 1410, 130),
    box(440, 1150, 34, 80, 6, teal.main),
    shape('M255 1404V1250L375 1146L495 1250V1404z', WHITE),
    line('M232 1266L375 1142L518 1266', BRAND[1], 28),
    icon('tabler:heart-filled', [375, 1250, 72], coral.main),
    shape('M343 1404V1342a32 32 0 0 1 64 0V1404z', teal.main),
    box(278, 1316, 42, 42, 10, amber.mid),
    box(430, 1316, 42, 42, 10, amber.mid),
    sprig([70, 1600, 150], WHITE, -6),
    sprig([680, 1630, 190], mix(teal.mid, teal.main, 0.8), 8),
    ...withName ? name : [],
  ])
}

export function underline() {
  return svg(160, 24, shape('M8 10C50 2 110 2 154 8c5 1 5 7 0 8C110 14 54 16 10 22C1 23-1 12 8 10', teal.main, 0.5))
}

/** A ground for white text. */
export function brandGround(width: number, height: number) {
  return svg(width, height, wash(...BRAND), circle(width * 0.92, 20, width * 0.28, WHITE, 0.1), circle(width * 0.04, height, width * 0.22, WHITE, 0.07))
}

/** Behind a white title. Its ornament is darker than its ground: a lighter one would take the title's contrast. */
export function titleGround() {
  return svg(750, 200, wash(colors.brand.light, colors.brand.dark), circle(690, 20, 210, colors.brand.dark, 0.4))
}

/** The head of a page: a ground for a white title that melts into the page below. */
export function pageHead() {
  const stops = [[0, colors.brand.dark], [0.4, colors.brand.light], [0.8, teal.mid], [1, colors.ground]].map(([offset, colour]) => tag('stop', { offset, 'stop-color': colour }))
  return svg(750, 560, tag('linearGradient', { id: 'head', x2: 0, y2: 1 }, ...stops), box(0, 0, 750, 560, 0, 'url(#head)'), circle(690, 30, 210, colors.brand.dark, 0.4))
}

/** For the tasks of eating and of drinking, which share one picture. */
export function mealAndWater() {
  return svg(96, 96, icon('droplet', [70, 34, 60]), icon('cooked-rice', [36, 60, 70]))
}

/** A ground for dark text. */
export function softGround(tone: Tone) {
  return svg(750, 480, wash(tone.soft, mix(tone.soft, WHITE, 0.6), 0), circle(700, 30, 190, tone.main, 0.08), circle(560, 10, 90, tone.main, 0.06))
}

/** The ground of a small card: its texts stand at the left, its motif in the lower right corner. */
export function cardGround(motif: string, tone: Tone) {
  return svg(340, 220, wash(mix(tone.soft, WHITE, 0.4), mix(tone.soft, tone.mid, 0.6)), halo([280, 162, 120]), icon(motif, [280, 162, 76], tone.main))
}

/** A white sign on a disc, which can be read on top of any picture. */
export function roundSign(sign: string, colour: string) {
  return svg(96, 96, circle(48, 48, 48, colour), icon(sign, [48, 48, 60], WHITE))
}

export function uploadTile(motif: string) {
  return svg(200, 200, box(0, 0, 200, 200, 24, grey.soft), icon(motif, [100, 100, 84], colors.ink.faint))
}

function coin(x: number, y: number, r: number) {
  return circle(x, y + r * 0.08, r, '#E8962A') + circle(x, y, r, '#FFD162') + circle(x, y, r * 0.76, amber.main) + icon('tabler:star-filled', [x, y - r * 0.02, r], '#FFF3CF')
}

export function singleCoin() {
  return svg(120, 120, coin(60, 58, 54))
}

export function coins() {
  return svg(350, 224, ...[
    coin(96, 152, 52),
    coin(256, 156, 48),
    coin(175, 120, 86),
    sparkle([52, 66, 36], amber.main),
    sparkle([296, 58, 44], '#FFD162'),
    circle(326, 112, 6, coral.main),
    circle(22, 122, 5, teal.main),
    circle(96, 26, 5, coral.main),
  ])
}

export function rewardCard() {
  return svg(600, 672, ...[
    wash('#FFEBC2', WHITE, 0, 48),
    shape('M130 0a170 170 0 0 0 340 0z', WHITE, 0.3),
    shape('M60 0a240 240 0 0 0 480 0z', WHITE, 0.2),
    sparkle([60, 96, 36]),
    sparkle([546, 132, 28]),
    circle(540, 60, 7, amber.main, 0.6),
    circle(42, 170, 6, coral.main, 0.4),
  ])
}

/** The badge of a member's level, 1 to 8. */
export function levelBadge(level: number) {
  const tone = [grey, green, teal, blue, lilac, coral, amber, { ...amber, main: colors.ink.DEFAULT, deep: amber.main }][level - 1]
  const hexagon = (r: number, fill: string) => line(`M60 ${60 - r}l${r * 0.87} ${r / 2}v${r}L60 ${60 + r}l${-r * 0.87} ${-r / 2}v${-r}z`, fill, 12, { fill })
  return svg(120, 120, hexagon(52, mix(tone.mid, tone.main, 0.3)), hexagon(42, mix(tone.main, tone.deep, level === 8 ? 0 : 0.3)), text(`V${level}`, 60, 76, 44, level === 8 ? tone.deep : WHITE, { ...BOLD, ...CENTRED }))
}

/** A half circle in equal parts, whose centre is the middle of the lower edge. */
export function dial(parts: string[]) {
  const point = (part: number) => `${200 - 180 * Math.cos(Math.PI * part / parts.length)} ${200 - 180 * Math.sin(Math.PI * part / parts.length)}`
  return svg(400, 200, ...parts.map((colour, n) => line(`M${point(n)}A180 180 0 0 1 ${point(n + 1)}`, colour, 32, { 'stroke-linecap': 'butt' })))
}

/** Four levels around a pivot, from the lower left over the top to the lower right. The app lays its pointer over them. */
export function apnoeaDial() {
  const point = (degrees: number) => `${200 + 182 * Math.cos(Math.PI * degrees / 180)} ${200 + 182 * Math.sin(Math.PI * degrees / 180)}`
  const arcs: [from: number, to: number, tone: Tone][] = [[138, 203, green], [204, 269, teal], [270, 335, amber], [337, 402, coral]]
  return svg(400, 348, ...arcs.map(([from, to, tone]) => line(`M${point(from)}A182 182 0 0 1 ${point(to)}`, tone.main, 30, { 'stroke-linecap': 'butt' })))
}

export function rings(tone: Tone) {
  return svg(400, 400, circle(200, 200, 200, tone.main, 0.12), circle(200, 200, 172, tone.main, 0.2), circle(200, 200, 144, WHITE))
}

export function lettering(words: string, width: number, height: number, colour = amber.deep) {
  return svg(width, height, text(words, width / 2, height * 0.78, height * 0.76, colour, { ...BOLD, ...CENTRED }))
}

export function laurel(lean: number) {
  return svg(77, 133, sprig([38 - lean, 120, 100], amber.main, lean))
}
