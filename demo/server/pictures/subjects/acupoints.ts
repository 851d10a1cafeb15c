// Where the acupoints lie: a hand, a leg or a foot with a mark on it.
import type { Spot } from '../svg'
import { box, circle, line, shape, svg, wash, WHITE } from '../svg'
import { coral, mix, teal } from '../tones'

const [SKIN, SHADE, NAIL] = ['#F4CDAC', '#DDA47C', '#FBE9DC']

/** The palm side, with the thumb above. */
function hand() {
  // The forearm starts at x -10, outside the picture, so that its cut end does not show. The
  // creases come last because later shapes paint over earlier ones.
  return [
    line('M372 200Q410 150 446 96', SKIN, 42),
    ...['M440 192L566 172', 'M452 226L602 218', 'M452 260L592 268', 'M440 290L552 312'].map(finger => line(finger, SKIN, 33)),
    box(330, 172, 140, 138, 44, SKIN),
    shape('M-10 150C120 160 250 184 360 190V294C250 300 120 330 -10 344z', SKIN),
    line('M340 196Q348 242 340 288M392 196Q440 214 420 290', SHADE, 4),
    line('M60 232Q190 228 318 234M60 254Q190 256 318 248', SHADE, 3, { opacity: 0.6 }),
  ]
}

/** From the knee down, with the toes at the right. */
function leg() {
  return [
    shape('M262-10H392C396 60 388 90 382 130C372 220 360 300 358 372C420 396 470 400 486 424C494 442 480 452 460 452H300C280 452 276 436 282 410C292 330 262 270 250 190C244 130 262 70 262-10z', SKIN),
    line('M336 34Q372 26 380 58', SHADE, 4),
    circle(318, 384, 13, SHADE, 0.6),
    line('M374 110Q364 220 350 350', SHADE, 3, { opacity: 0.6 }),
  ]
}

/**
 * Centre x, centre y and diameter of each toe, the big one first.
 */
const TOES: Spot[] = [[258, 84, 62], [308, 66, 44], [348, 74, 40], [382, 92, 36], [410, 118, 32]]

/**
 * The toes go first so that the body of the foot covers where they join it, and the details go
 * last so that they lie on the skin.
 */
function foot(...details: string[]) {
  return [
    ...TOES.map(([x, y, size]) => circle(x, y, size / 2, SKIN)),
    shape('M228 118C262 82 400 92 424 150C440 220 400 270 396 340C394 420 376 460 324 460C270 460 256 420 258 350C256 270 208 200 228 118z', SKIN),
    ...details,
  ]
}

const sole = foot(line('M244 176Q320 214 410 180', SHADE, 4))
/**
 * Nails are derived from the toes: the first, 62 wide at y 84, gets a nail of radius 15.5 at about
 * y 73.7. Moving a toe moves its nail.
 */
const instep = foot(...TOES.map(([x, y, size]) => circle(x, y - size / 6, size / 4, NAIL)), line('M284 118Q292 160 300 214M330 116Q332 170 330 220M366 124Q360 170 352 220', SHADE, 3, { opacity: 0.7 }))

/**
 * The marks are in the coordinates of the 640 by 480 picture, so a change to a limb's drawing
 * means checking its points. The limbs are drawn once, when the module loads.
 */
const PLACES: Record<string, [limb: string[], x: number, y: number]> = {
  neiguan: [hand(), 250, 241],
  shenmen: [hand(), 343, 280],
  lieque: [hand(), 272, 194],
  zusanli: [leg(), 352, 118],
  fenglong: [leg(), 334, 226],
  sanyinjiao: [leg(), 322, 322],
  taichong: [instep, 290, 186],
  yongquan: [sole, 322, 194],
}

/** For words such as 'acupoint neiguan'. */
export function acupointPicture(words: string) {
  // 'acupoint neiguan' gives the hand with its mark at 250, 241. A name without an entry throws
  // here, so the words should match the pattern below.
  const [limb, x, y] = PLACES[words.split(' ')[1]]
  const mark = [circle(x, y, 34, coral.main, 0.2), circle(x, y, 22, WHITE), circle(x, y, 15, coral.main)]
  return svg(640, 480, wash(teal.soft, mix(teal.soft, teal.mid, 0.8), 0.3), circle(320, 240, 210, WHITE, 0.6), ...limb, ...mark)
}

export const acupointWords = `^acupoint (${Object.keys(PLACES).join('|')})$`
