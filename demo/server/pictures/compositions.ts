/*
 * Composes the SVG of each kind of picture from a motif and a tone. The parts are painted in the
 * order they are passed, so grounds come first and the icon lies above them. The lighter shades of
 * the tone serve the grounds and the deep one the icon, which keeps the motif distinct in any
 * tone.
 */
import type { PictureKind } from './address'
import type { Tone } from './tones'
import { colors } from '@/theme'
import { icon } from './icons'
import { cloud, halo, hills, shadow, sparkle, sprig } from './ornaments'
import { BOLD, box, circle, shape, svg, tag, text, wash, WHITE } from './svg'
import { mix, pickFor } from './tones'

/**
 * Only banners draw `title` and `subtitle`; the other kinds ignore them.
 */
export interface Subject {
  motif: string
  tone: Tone
  title?: string
  subtitle?: string
}

/** The grounds of covers, 640 by 480. Lists crop them to squares and strips, so the middle stays free. */
const scenes: ((tone: Tone) => string[])[] = [
  tone => [
    cloud([112, 112, 120]),
    cloud([540, 168, 84], 0.7),
    hills(640, 480, 340, tone),
    sprig([92, 440, 130], mix(tone.mid, tone.main, 0.6), -8),
    sprig([560, 446, 96], WHITE, 10),
  ],
  tone => [
    circle(40, 450, 190, tone.main, 0.16),
    circle(610, 30, 160, WHITE, 0.45),
    circle(548, 392, 26, tone.main, 0.3),
    ...Array.from({ length: 12 }, (_, n) => circle(56 + n % 4 * 24, 60 + Math.floor(n / 4) * 24, 4, tone.main, 0.4)),
    sparkle([540, 120, 44], mix(tone.mid, tone.main, 0.6)),
    sparkle([104, 350, 36]),
  ],
  tone => [
    shape('M0 0H250C230 90 120 70 90 150S20 210 0 214z', WHITE, 0.55),
    shape('M640 480H330C370 400 480 430 520 340S610 270 640 268z', tone.main, 0.2),
    sprig([30, 490, 210], mix(tone.mid, tone.main, 0.45), 22),
    sprig([630, -10, 170], mix(tone.mid, tone.main, 0.3), -148),
    sparkle([560, 390, 40]),
    circle(96, 96, 10, tone.main, 0.35),
  ],
]

/** These people end at the chest, so they stand on the picture's lower edge; a head alone floats in the middle. */
const WITH_SHOULDERS = /worker|scientist|teacher|student|technologist|cook|farmer/

/** The largest size up to `largest` at which the words fit; Latin letters are about half as wide as Chinese ones. */
function sizeToFit(words: string, width: number, largest: number) {
  // Letters up to U+2000 count 0.62 and others 1. '24小时动态评估报告' is 2 × 0.62 + 8 = 9.24 long, so a
  // width of 400 gives size 43, just under the banner's limit of 44.
  const length = [...words].reduce((sum, letter) => sum + (letter > '\u2000' ? 1 : 0.62), 0)
  // Without words the length is 0 and the quotient infinite, so the result is `largest`.
  return Math.min(largest, Math.floor(width / length))
}

export const compositions: Record<PictureKind, (subject: Subject) => string> = {
  // At y 140 and size 232 a figure with shoulders reaches down to 256, past the edge at 240, so no
  // gap shows under the chest. Other motifs end at 208.
  avatar: ({ motif, tone }) => svg(240, 240, wash(tone.soft, tone.mid), icon(motif, WITH_SHOULDERS.test(motif) ? [120, 140, 232] : [120, 122, 172], tone.deep)),

  icon: ({ motif, tone }) => svg(120, 120, wash(tone.soft, mix(tone.soft, tone.mid, 0.55), 1, 36), icon(motif, [60, 60, 74], tone.deep)),

  // The scene is chosen by the motif, without regard to the tone. The halo lies between the two
  // and sets the icon off from it.
  cover: ({ motif, tone }) => svg(640, 480, ...[
    wash(tone.soft, tone.mid, 0.3),
    ...pickFor(`scene of ${motif}`, scenes)(tone),
    halo([320, 236, 290]),
    icon(motif, [320, 236, 196], tone.deep),
  ]),

  // The icon's lower edge is at 316 + 145 = 461, close to the middle of the white ellipse at 456,
  // so the goods seem to stand on the plinth. Moving one means moving the other, and the shadow
  // too.
  goods: ({ motif, tone }) => svg(600, 600, ...[
    wash(tone.soft, mix(tone.soft, tone.mid, 0.7), 0),
    shape('M120 460V260a180 180 0 0 1 360 0V460z', WHITE, 0.65),
    sprig([88, 462, 150], mix(tone.mid, tone.main, 0.35), -8),
    box(0, 456, 600, 144, 0, tone.mid),
    shape('M120 456v42a180 36 0 0 0 360 0v-42z', tone.soft),
    tag('ellipse', { cx: 300, cy: 456, rx: 180, ry: 36, fill: WHITE }),
    shadow([300, 456, 220], tone),
    icon(motif, [300, 316, 290], tone.deep),
    sparkle([516, 128, 44]),
    sparkle([548, 182, 24]),
  ]),

  // The texts start at 40 and are fitted to a width of 400, which ends them at 440, left of the
  // icon's edge at 498. A title without a subtitle sits lower, nearer the middle.
  banner: ({ motif, tone, title = '', subtitle = '' }) => svg(690, 240, ...[
    wash(tone.soft, tone.mid),
    shape('M0 214C150 176 260 250 420 206S620 170 690 180V240H0z', tone.main, 0.14),
    sprig([668, 250, 110], mix(tone.mid, tone.main, 0.55), -6),
    halo([556, 120, 168]),
    icon(motif, [556, 120, 116], tone.deep),
    sparkle([446, 44, 24]),
    text(title, 40, subtitle ? 108 : 134, sizeToFit(title, 400, 44), tone.deep, BOLD),
    text(subtitle, 40, 158, sizeToFit(subtitle, 400, 28), colors.ink.soft),
  ]),
}
