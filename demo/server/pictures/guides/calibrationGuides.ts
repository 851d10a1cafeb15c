// The instructions that the calibration pages link to, each one long picture. 32 units here are the app's body text.
import { colors } from '@/theme'
import { icon } from '../icons'
import { BOLD, box, CENTRED, circle, svg, text, WHITE } from '../svg'
import { amber, teal } from '../tones'

/**
 * The x positions below, such as 88, 132 and 612, are written out for this width and margin.
 * Changing either constant alone leaves them behind.
 */
const WIDTH = 750
const MARGIN = 32
const HEAD = 260
const LINE = 52
const GAP = 24

/** Its lines are broken by hand: seventeen characters fit. */
export type Step = [title: string, ...lines: string[]]

/**
 * Hands its height back with its shapes, so that the caller can place the next card. Two lines of
 * text give 120 + 2 * 52 = 224, with baselines at `top` + 132 and `top` + 184.
 */
function stepCard([title, ...lines]: Step, number: number, top: number) {
  const height = 120 + lines.length * LINE
  const shapes = [
    box(MARGIN, top, WIDTH - 2 * MARGIN, height, 28, WHITE),
    circle(88, top + 58, 26, teal.deep),
    text(String(number), 88, top + 69, 32, WHITE, { ...BOLD, ...CENTRED }),
    text(title, 132, top + 71, 36, colors.ink.DEFAULT, BOLD),
    ...lines.map((line, index) => text(line, 132, top + 80 + (index + 1) * LINE, 32, colors.ink.soft)),
  ]
  return { height, shapes }
}

/** Numbered steps between a head and two lines of caution. `barHeight` is left free for a title bar that lies over the picture. */
export function longGuide([title, subtitle]: string[], motif: string, steps: Step[], caution: string[], barHeight = 0) {
  let top = barHeight + HEAD + MARGIN
  // The callback moves `top` on, so the cards must be built before the height is worked out.
  // Without a title bar, three steps of two lines start at 292, 540 and 788 and leave `top` at
  // 1036.
  const cards = steps.flatMap((step, index) => {
    const { height, shapes } = stepCard(step, index + 1, top)
    top += height + GAP
    return shapes
  })
  // `top` already includes the gap after the last card. The 140 is the height of the caution box
  // below and must change with it; 1036 gives 1208.
  const height = top + 140 + MARGIN
  // SVG paints in order, so the ground comes first and texts follow their boxes. The caution box
  // holds two lines, at 58 and 106; a third would fall at 154, below its edge.
  return svg(WIDTH, height, ...[
    box(0, 0, WIDTH, height, 0, colors.ground),
    box(0, 0, WIDTH, barHeight + HEAD, 0, teal.deep),
    text(title, 48, barHeight + 120, 56, WHITE, BOLD),
    text(subtitle, 48, barHeight + 184, 32, WHITE),
    circle(612, barHeight + HEAD / 2, 88, teal.soft),
    icon(motif, [612, barHeight + HEAD / 2, 112]),
    ...cards,
    box(MARGIN, top, WIDTH - 2 * MARGIN, 140, 28, amber.soft),
    ...caution.map((line, index) => text(line, WIDTH / 2, top + 58 + index * 48, 32, amber.deep, CENTRED)),
  ])
}

/**
 * Adds the waiting step after the caller's own, so it takes the last number, and gives each
 * calibration guide the same subtitle and caution.
 */
function guide(name: string, motif: string, waitingTime: string, ...steps: Step[]) {
  const last: Step = ['提交后耐心等待', `系统将在${waitingTime}后完成校准，`, '请继续正常佩戴手表。']
  return longGuide([`${name}校准须知`, '校准之后，手表的估算更准'], motif, [...steps, last], ['手表的数值是估算值，仅供日常参考，', '不能作为诊断或调整用药的依据。'])
}

const WEAR: Step = ['戴好手表', '表带松紧适中，表背贴紧皮肤，', '测量前后都不要摘下。']

/** By the words of their file names. */
export const calibrationGuides: [words: string, draw: () => string][] = [
  ['dac7155222d77afb67d34a54bcda0284', () => guide('血压', 'pressure-meter', '30分钟', ...[
    WEAR,
    ['先静坐5分钟', '测量前半小时内不吸烟、不运动，', '不喝浓茶和咖啡。'],
    ['用上臂式血压计测量', '袖带与心脏同高，测量时不要说话。'],
    ['填写时间和数值', '如实填写高压和低压，', '一次最多可以提交4条。'],
  ] satisfies Step[])],
  ['sugar adjust tips', () => guide('血糖', 'drop-of-blood', '1个小时', ...[
    WEAR,
    ['用血糖仪测指尖血', '洗净并擦干双手，', '使用有效期内的试纸。'],
    ['在不同的时段测量', '空腹、餐前、餐后2小时和睡前，', '测得越全，校准越准。'],
    ['填写时间、数值和时段', '一次最多可以提交21条。'],
  ] satisfies Step[])],
  ['0c03da118eaf2205a48c40d133c2cac8', () => guide('尿酸', 'test-tube', '30分钟', ...[
    WEAR,
    ['早晨空腹检测', '前一天不饮酒，', '不吃海鲜和动物内脏。'],
    ['填写采血的时间和结果', '医院化验或家用尿酸仪均可，', '单位是μmol/L，一次最多10条。'],
  ] satisfies Step[])],
  ['666305ae913df9dbacef5ce6bcd11c00', () => guide('血脂', 'microscope', '30分钟', ...[
    WEAR,
    ['空腹8至12小时后抽血', '前一天饮食清淡，不饮酒。'],
    ['照化验单填写四项', '总胆固醇、甘油三酯、', '高密度脂蛋白和低密度脂蛋白。', '时间填抽血的时间，一次最多10条。'],
  ] satisfies Step[])],
]
