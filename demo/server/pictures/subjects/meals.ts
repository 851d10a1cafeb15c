/*
 * Draws pictures about food as SVG strings: rating faces, two sheets of advice on amounts, and a
 * laid table seen from above. The sheets are laid out from tables of rows, where the index of a
 * row sets its height on the page. The exported list pairs words with drawings, and just the faces
 * read the words again, to find the face and whether it is chosen.
 */
import type { Spot } from '../svg'
import { colors } from '@/theme'
import { icon } from '../icons'
import { BOLD, box, CENTRED, circle, line, svg, text, wash, WHITE } from '../svg'
import { amber, blue, coral, green, lilac, teal } from '../tones'

/**
 * The keys are searched for inside the words and the first hit wins, so no key may be contained in
 * another.
 */
const FACES = {
  'nose': 'confounded-face',
  'slightly frowning face': 'slightly-frowning-face',
  'expressionless face': 'expressionless-face',
  'smiling face with hearts': 'smiling-face-with-hearts',
  'grinning squinting face': 'grinning-squinting-face',
}

function ratingFace(face: string, isChosen: boolean) {
  // The soft disc covers all but a band 5 wide of the teal one. The face keeps its size and place
  // either way, so it does not jump when chosen.
  const ring = isChosen ? [circle(48, 48, 48, teal.main), circle(48, 48, 43, teal.soft)] : []
  return svg(96, 96, ...ring, icon(face, [48, 48, 78]))
}

const DAILY_AMOUNTS = [
  [amber, 'cooked-rice', '谷薯类', '250～400克'],
  [green, 'broccoli', '蔬菜', '300～500克'],
  [coral, 'red-apple', '水果', '200～350克'],
  [blue, 'fish', '鱼禽肉蛋', '120～200克'],
  [teal, 'glass-of-milk', '奶类', '300～500克'],
  [amber, 'peanuts', '大豆坚果', '25～35克'],
  [lilac, 'salt', '盐', '不超过5克'],
] as const

/** As wide as a dialog's content, in rpx. */
function dietAdvice() {
  return svg(530, 800, text('每人每天建议吃', 265, 36, 32, colors.ink.soft, CENTRED), ...DAILY_AMOUNTS.flatMap(([tone, motif, name, amount], index) => {
    // Rows are 96 high with a gap of 10. The seventh starts at 698 and ends at 794, just inside
    // the height of 800, so another row needs a taller picture.
    const top = 62 + index * 106
    return [
      box(0, top, 530, 96, 20, tone.soft),
      icon(motif, [54, top + 48, 64]),
      text(name, 104, top + 60, 34, colors.ink.DEFAULT, BOLD),
      text(amount, 508, top + 60, 34, tone.deep, { ...BOLD, 'text-anchor': 'end' }),
    ]
  }))
}

const HAND_MEASURES = [
  [amber, 'raised-fist-medium-light', 'cooked-rice', '一个拳头', '米饭、馒头等主食', '约100克'],
  [coral, 'raised-hand-medium-light', 'cut-of-meat', '一个掌心', '鱼或肉，小指那么厚', '约50克'],
  [green, 'palms-up-together-medium-light', 'leafy-green', '双手一捧', '切好的生蔬菜', '约100克'],
  [lilac, 'oncoming-fist-medium-light', 'red-apple', '拳头大小', '苹果、橙子等水果', '约200克'],
  [blue, 'palm-up-hand-medium-light', 'peanuts', '单手一小把', '花生、核桃仁等坚果', '约20克'],
  [teal, 'spoon', 'pouring-liquid', '一瓷勺', '炒菜用的油', '约10克'],
] as const

function portionGuide() {
  return svg(750, 1640, ...[
    box(0, 0, 750, 1640, 0, colors.ground),
    text('伸出手，就能估分量', 375, 92, 48, teal.deep, { ...BOLD, ...CENTRED }),
    text('不用秤，照着下面比一比', 375, 148, 32, colors.ink.soft, CENTRED),
    ...HAND_MEASURES.flatMap(([tone, hand, food, measure, what, amount], index) => {
      // Cards are 204 high with a gap of 20. The sixth runs from 1312 to 1516, above the closing
      // words at 1586; a seventh would cover them.
      const top = 192 + index * 224
      return [
        box(32, top, 686, 204, 28, WHITE),
        box(52, top + 20, 300, 164, 20, tone.mid),
        icon(hand, [122, top + 102, 112]),
        text('≈', 202, top + 116, 44, tone.deep, { ...BOLD, ...CENTRED }),
        icon(food, [284, top + 102, 100]),
        text(measure, 380, top + 62, 36, colors.ink.DEFAULT, BOLD),
        text(what, 380, top + 114, 32, colors.ink.soft),
        text(amount, 380, top + 170, 40, tone.deep, BOLD),
      ]
    }),
    text('手有大小，估个大概就好', 375, 1586, 32, colors.ink.soft, CENTRED),
  ])
}

/**
 * The shadow comes first, shifted right and down, then the rim, the hollow and the dishes. A size
 * of 440 gives a radius of 220 with a hollow of about 180. Dishes are placed in the coordinates of
 * the whole picture, not of the plate.
 */
function plate([x, y, size]: Spot, ...dishes: string[]) {
  return [circle(x + 8, y + 12, size / 2, '#000000', 0.16), circle(x, y, size / 2, WHITE), circle(x, y, size * 0.41, '#EEF3F2'), ...dishes].join('')
}

/** What the simulated camera sees. */
function laidTable() {
  // The two brown sticks come last so that they lie on top of whatever they cross.
  return svg(750, 1400, ...[
    wash('#D9AE7C', '#BE8B58'),
    ...[150, 340, 530, 720].map(x => line(`M${x} 0V1400`, '#A87544', 3, { opacity: 0.5 })),
    plate([210, 290, 280], icon('broccoli', [170, 275, 130]), icon('broccoli', [250, 315, 120])),
    plate([550, 330, 260], icon('tomato', [515, 305, 105]), icon('cooking', [580, 360, 110])),
    plate([375, 690, 440], icon('leafy-green', [290, 770, 120]), icon('fish', [375, 670, 250]), icon('lemon', [475, 780, 80])),
    plate([150, 990, 230], icon('cooked-rice', [150, 985, 150])),
    line('M560 1110L690 850M590 1120L708 860', '#5B3A1E', 12),
  ])
}

/**
 * 'icon nose checked' gives the confounded face with a ring. The non-null assertion relies on the
 * pattern having matched, since both are made from the same keys.
 */
export const mealPictures: [words: string, draw: (words: string) => string][] = [
  [`^icon (${Object.keys(FACES).join('|')})( checked)?$`, words => ratingFace(Object.entries(FACES).find(([name]) => words.includes(name))![1], words.endsWith('checked'))],
  ['diet suggest tips', dietAdvice],
  ['reckon intro', portionGuide],
  ['laid table', laidTable],
]
