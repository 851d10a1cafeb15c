// The answers of the bowel-movement form, each on a square of 96.
import { icon } from '../icons'
import { box, circle, line, shape, svg, tag } from '../svg'
import { grey } from '../tones'

const [DARK, BROWN, LIGHT, SHINE] = ['#53301A', '#86522B', '#B07C42', '#D9AE78']

type Lump = [x: number, y: number, radius: number]

/**
 * The brown disc is 2 smaller and shifted by 1 to the upper left, which leaves a dark edge that is
 * thickest at the lower right. For radius 12 the brown is 10, and a shine of 2.4 sits 4 units up
 * and left.
 */
const hardLump = ([x, y, radius]: Lump) => circle(x, y, radius, DARK) + circle(x - 1, y - 1, radius - 2, BROWN) + circle(x - radius / 3, y - radius / 3, radius / 5, SHINE)
/**
 * Turns about the centre of the square, so the right end rises and the shapes stay centred.
 */
const slanted = (...shapes: string[]) => tag('g', { transform: 'rotate(-28 48 48)' }, ...shapes)

function softBlob(x: number, y: number, turn: number) {
  // The blob is drawn around the origin, turned there and only then moved, so x and y remain its
  // middle at whatever turn.
  return tag('g', { transform: `translate(${x} ${y}) rotate(${turn})` }, shape('M-19 0C-19-11-8-14 2-12S20-9 19 1 9 13-2 12-19 10-19 0z', LIGHT), line('M-11-4Q-6-8 1-6', SHINE, 3))
}

/** Small puffs around a middle make a ragged edge. */
function fluff([x, y, radius]: Lump) {
  // Eleven steps of 0.571 make about one full circle. The radii run 3, 6, 5, 4 and repeat, which
  // looks irregular yet comes out the same at each drawing.
  const puffs = Array.from({ length: 11 }, (_, n) => circle(x + Math.cos(n * 0.571) * radius * 1.15, y + Math.sin(n * 0.571) * radius * 0.75, 3 + n * 7 % 4, LIGHT))
  return [...puffs, tag('ellipse', { cx: x, cy: y, rx: radius * 1.15, ry: radius * 0.8, fill: LIGHT }), line(`M${x - 9} ${y - 2}q3-5 7-1M${x + 2} ${y + 5}q4 3 7-2`, BROWN, 2)].join('')
}

const PELLETS: Lump[] = [[22, 32, 12], [52, 22, 10], [77, 38, 12], [46, 52, 12], [21, 68, 10], [68, 72, 12]]
const CLUSTER: Lump[] = [[12, 48, 10], [25, 41, 11], [26, 55, 11], [41, 40, 11], [43, 55, 12], [57, 41, 12], [59, 56, 11], [72, 42, 10], [73, 54, 10], [84, 48, 10]]
const FLUFF: Lump[] = [[32, 34, 17], [64, 58, 19], [24, 72, 10]]

/** The seven types of the Bristol stool scale. */
const shapes = [
  PELLETS.map(hardLump).join(''),
  slanted(...CLUSTER.map(hardLump)),
  slanted(box(2, 33, 92, 30, 15, BROWN), line('M22 34l4 8-4 6M38 62l-3-8 5-6M50 34l-3 7 5 7M66 62l3-8-4-5M76 35l-3 8 3 4', DARK, 2.5)),
  line('M15 28C18 68 56 80 82 54', BROWN, 22) + line('M17 32C21 52 32 61 46 63', SHINE, 3.5),
  softBlob(28, 28, -15) + softBlob(71, 44, 30) + softBlob(36, 70, 8),
  FLUFF.map(fluff).join(''),
  [
    shape('M6 62C4 50 22 52 30 46S52 42 62 46 92 46 91 58 76 66 70 73 48 76 38 76 26 70 18 70 7 68 6 62z', SHINE),
    line('M28 59q20 10 42-1M40 54q9 4 18 0', LIGHT, 2.5),
    shape('M48 10C54 20 57 24 57 28a9 9 0 0 1-18 0c0-4 3-8 9-18z', SHINE),
    circle(84, 78, 4, SHINE),
    circle(14, 40, 3, SHINE),
  ].join(''),
]

/** A heap that grows inside a plate of constant size. */
function heap(code: number) {
  const coils = [box(-36, -22, 72, 22, 11, BROWN), box(-27, -39, 54, 20, 10, LIGHT), shape('M-16-37C-20-52 0-50 2-64 16-56 20-44 15-37z', BROWN)]
  // The coils stand on y 0 of their own coordinates, so they grow upwards from their base while it
  // sinks by 4 a step. Code 1 gives scale 0.36 at y 59, code 4 gives 0.84 at y 71.
  return circle(48, 48, 47, grey.soft) + tag('g', { transform: `translate(48 ${55 + code * 4}) scale(${0.2 + code * 0.16})` }, ...coils)
}

/**
 * The keys are the question words, and the order of the faces is that of the answer codes, from 1.
 */
const FACES: Record<string, string[]> = {
  odor: ['slightly-smiling-face', 'face-with-medical-mask', 'nauseated-face'],
  feel: ['smiling-face-with-smiling-eyes', 'confused-face', 'persevering-face'],
}

/** For words such as 'icon stool shape 3'. */
export function stoolPicture(words: string) {
  // Only the last two words count: 'icon stool shape 3' gives 'shape' and 3, hence the entry at
  // index 2. A question other than shape or volume must be a key of the faces, or the lookup
  // throws.
  const [question, digit] = words.split(' ').slice(-2)
  const code = Number(digit)
  return svg(96, 96, question === 'shape' ? shapes[code - 1] : question === 'volume' ? heap(code) : icon(FACES[question][code - 1], [48, 48, 84]))
}
