// What the simulated camera sees of a mouth, and what is made of it.
import { box, circle, line, shape, svg, tag, WHITE } from '../svg'
import { green, mix, teal } from '../tones'

const [SKIN, SHADE, LIPS, MOUTH, TEETH, VEIN] = ['#F0C6A4', '#DFA984', '#C9756C', '#4A1C20', '#FBF7EC', '#6B6FA8']

/** Pale pink, pale, pale pink and broad, red with cracks, pale and broad, purple with dark spots. */
const LOOKS: { body: string, coating: number, isBroad?: boolean, hasCracks?: boolean, hasSpots?: boolean }[] = [
  { body: '#E2878A', coating: 0.2 },
  { body: '#EBB0AE', coating: 0.3 },
  { body: '#E08E8E', coating: 0.6, isBroad: true },
  { body: '#CF4A52', coating: 0.06, hasCracks: true },
  { body: '#EBB8B4', coating: 0.45, isBroad: true },
  { body: '#96557E', coating: 0.2, hasSpots: true },
]

/**
 * Drawn around its own origin, from y -230 to 306, so each user must move it into place. The
 * photo, the cutting line and the camera frame share it, and a change here alters them all.
 */
const TONGUE = 'M-132-230C-150-60-150 80-122 190C-100 270-52 306 0 306S100 270 122 190C150 80 150-60 132-230z'

function tongue(look: number) {
  // Looks count from 1 and wrap after the sixth, so 7 is drawn as 1. A look of 0 would give index
  // -1 and throw.
  const { body, coating, isBroad, hasCracks, hasSpots } = LOOKS[(look - 1) % LOOKS.length]
  const dark = mix(body, MOUTH, 0.35)
  // A broad tongue is stretched sideways only, about its middle line, before it is moved to 360,
  // 540. The cracks and spots are stretched with it.
  return tag('g', { transform: `translate(360 540) scale(${isBroad ? 1.14 : 1} 1)` }, ...[
    shape(TONGUE, body),
    shape('M-84-220C-96-60-90 90-60 180C-40 226 40 226 60 180C90 90 96-60 84-220z', WHITE, coating),
    line('M0-200Q-6 20 0 214', dark, 5, { opacity: 0.45 }),
    line('M-112 150Q-84 250-20 284', WHITE, 12, { opacity: 0.3 }),
    hasCracks ? line('M-30-60L-58-20M30-30L62 14M-20 60L-54 100M22 90L50 126', dark, 6) : '',
    hasSpots ? [[-98, 40], [-104, 110], [96, 20], [102, 96], [-70, 210], [72, 204]].map(([x, y]) => circle(x, y, 9, '#4E2448', 0.8)).join('') : '',
  ])
}

/** The lower half of a face with its mouth wide open. */
function face(...inside: string[]) {
  // Skin, lips and the dark of the mouth are painted in that order, and what is passed in comes
  // last, so it must use the coordinates of this 720 by 960 picture and fit the opening.
  return svg(720, 960, ...[
    box(0, 0, 720, 960, 0, mix(teal.soft, SHADE, 0.15)),
    shape('M20-20H700C716 380 690 690 560 850C480 940 240 940 160 850C30 690 4 380 20-20z', SKIN),
    shape('M300 96Q360 150 420 96Q440 130 408 150Q360 176 312 150Q280 130 300 96z', SHADE),
    circle(326, 138, 12, mix(SHADE, MOUTH, 0.5)),
    circle(394, 138, 12, mix(SHADE, MOUTH, 0.5)),
    shape('M150 470C170 300 300 226 360 250C420 226 550 300 570 470C566 650 480 740 360 740S154 650 150 470z', LIPS),
    shape('M190 470C210 340 300 286 360 296C420 286 510 340 530 470C526 620 460 694 360 694S194 620 190 470z', MOUTH),
    ...inside,
  ])
}

/**
 * Six teeth, 44 apart and 42 wide, around x 360. A y below 400 means the upper row, whose outer
 * teeth sit lower: for 300 the outermost are at 325. For 640 they are at 615, so both rows curve
 * towards the corners of the mouth.
 */
const teeth = (y: number) => [-2.5, -1.5, -0.5, 0.5, 1.5, 2.5].map(place => box(360 + place * 44 - 21, y - Math.abs(place) ** 2 * (y < 400 ? -4 : 4), 42, 50, 12, TEETH)).join('')

function underside(look: number) {
  const body = mix(LOOKS[(look - 1) % LOOKS.length].body, '#E58C92', 0.5)
  // The veins thicken with the look, from 8 for the first to 13 for the sixth, which also gets
  // side branches.
  const width = 7 + look
  return [
    teeth(640),
    shape('M236 610C226 470 262 340 360 326C458 340 494 470 484 610C440 650 280 650 236 610z', body),
    line('M360 356V600', mix(body, WHITE, 0.45), 16),
    line('M318 388Q296 470 308 590', VEIN, width),
    line('M402 388Q424 470 412 590', VEIN, width),
    look === 6 ? line('M308 430Q280 460 306 500M412 440Q442 476 414 520', VEIN, 7) : '',
  ]
}

/** For words such as 'tongue under 3': from above, from below, or cut out of the photo. */
export function tonguePhoto(words: string) {
  // 'tongue under 3' gives the view 'under' and look 3; earlier words are ignored.
  const [view, digit] = words.split(' ').slice(-2)
  const look = Number(digit)
  if (view === 'under')
    return face(...underside(look))
  // The teeth are passed before the tongue so that it lies over them.
  if (view === 'top')
    return face(teeth(300), tongue(look))
  // Whatever is neither 'under' nor 'top' ends here as the cutout. The scale and shift bring the
  // tongue's origin from 360, 540 to 252, 286 and its tip to about y 561, inside the smaller
  // picture. The dashed outline sits in the same group, so both shrink together.
  return svg(480, 640, box(0, 0, 480, 640, 0, WHITE), tag('g', { transform: 'translate(-72 -200) scale(0.9)' }, tongue(look), tag('g', { transform: 'translate(360 540)' }, line(TONGUE, green.main, 6, { 'stroke-dasharray': '18 14' }))))
}

/** An outline over the camera's picture, for the tongue to fill. */
export function tongueFrame(words: string) {
  // 'down' anywhere in the words picks the outline of the underside with its veins; other words
  // get the shared tongue outline, moved to the middle of the face's oval.
  const outline = words.includes('down')
    ? line('M236 800C226 660 262 530 360 516H390C488 530 524 660 514 800C460 850 290 850 236 800zM375 560V800M330 590Q308 670 320 780M420 590Q442 670 430 780', WHITE, 6, { 'stroke-dasharray': '20 16' })
    : tag('g', { transform: 'translate(375 720)' }, line(TONGUE, WHITE, 6, { 'stroke-dasharray': '20 16' }))
  return svg(750, 1334, line('M375 150C640 150 700 420 680 660C660 940 520 1090 375 1090S90 940 70 660C50 420 110 150 375 150z', teal.main, 8), outline)
}

export const signature = () => svg(600, 300, box(0, 0, 600, 300, 0, WHITE), line('M70 160Q110 60 140 120T120 230Q180 210 200 120T240 190Q270 90 300 130T280 220Q350 200 370 110T410 200Q440 120 470 150T540 130', '#1B2A30', 9))

/** Two tables of a blood test. */
export function labSheet(words: string) {
  // A final '1' chooses the blood count, and other endings give the biochemistry sheet.
  const isCount = words.endsWith('1')
  // The rows appear in the order written here, since Object.entries keeps the insertion order of
  // such keys.
  const values = isCount
    ? { 白细胞: 5.8, 红细胞: 4.6, 血红蛋白: 138, 血小板: 216, 淋巴细胞: 1.9, 单核细胞: 0.4 }
    : { 谷丙转氨酶: 22, 谷草转氨酶: 24, 总胆红素: 11.3, 白蛋白: 44, 肌酐: 71, 尿素氮: 5.2 }
  // Puts the words into the markup as they are, so they must hold no markup signs; the labels and
  // numbers used here have none.
  const text = (words: string, x: number, y: number, size = 34) => tag('text', { x, y, 'font-size': size, 'fill': '#1B2A30', 'font-family': 'PingFang SC,Noto Sans CJK SC,sans-serif' }, words)
  // Rows are 92 apart from y 300, so the sixth is at 760, above the closing rule at 880. The three
  // column positions repeat those of the headings and must change with them.
  return svg(720, 960, ...[
    box(0, 0, 720, 960, 0, '#FDFDFB'),
    text(isCount ? '血常规检验报告单' : '血生化检验报告单', 150, 110, 52),
    line('M40 160H680M40 230H680M40 880H680', '#1B2A30', 3),
    text('项目', 60, 210),
    text('结果', 340, 210),
    text('参考', 520, 210),
    ...Object.entries(values).flatMap(([name, value], row) => [name, String(value), '正常'].map((cell, column) => text(cell, [60, 340, 520][column], 300 + row * 92))),
  ])
}
