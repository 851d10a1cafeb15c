/*
 * Draws the long picture that explains how points are earned and spent. The points come from the
 * demo's own tables, while the limits and uses are worded here. `pointsRules` stacks three cards
 * under a head; the sign-in card has fixed places, and the length of `WAYS` sets the height of the
 * second card, the start of the third and the height of the picture.
 */
import { colors } from '@/theme'
import { SIGN_IN_POINTS } from '~demo/server/points/points'
import { TASK_POINTS } from '~demo/server/points/tasks'
import { icon } from '../icons'
import { BOLD, box, CENTRED, circle, svg, text, WHITE } from '../svg'
import { amber, teal } from '../tones'

const WIDTH = 750
const ROW = 116

const WAYS: [motif: string, name: string, limit: string, points: number][] = [
  ['memo', '健康记录与打卡', '每项每天一次', TASK_POINTS.clockIn],
  ['clipboard', '分享健康报告', '每种报告每天一次', TASK_POINTS.share],
  ['open-book', '阅读建模须知', '每篇一次', TASK_POINTS.notice],
  ['gear', '校准手表', '每项每天一次', TASK_POINTS.calibration],
  ['identification-card', '完善个人信息', '仅限一次', TASK_POINTS.profile],
  ['watch', '坚持佩戴手表', '每满30天一次', TASK_POINTS.monthOfWear],
  ['heart-hands', '邀请好友注册', '不限人数', TASK_POINTS.registration],
]

/**
 * Lines stand 56 apart from 130 below the card's top, so the third is at 242 of 280. A fourth
 * would need a taller card.
 */
const USES = ['1. 在积分商城直接兑换礼品。', '2. 部分商品可用积分加现金换购。', '3. 每一笔收支都记在“积分明细”里。']

function card(top: number, height: number, title: string) {
  return box(32, top, WIDTH - 64, height, 28, WHITE) + box(64, top + 36, 8, 34, 4, teal.main) + text(title, 86, top + 66, 36, colors.ink.DEFAULT, BOLD)
}

/**
 * Day 1 is centred at 102 and day 7 at 102 + 6 * 91 = 648. An eighth would reach past the card's
 * right edge at 718.
 */
function signInDay(points: number, index: number) {
  const x = 102 + index * 91
  return circle(x, 396, 38, amber.mid) + text(`+${points}`, x, 406, 28, amber.deep, { ...BOLD, ...CENTRED }) + text(`第${index + 1}天`, x, 474, 28, colors.ink.soft, CENTRED)
}

/**
 * The points are anchored at their end, so figures of different lengths line up on the right.
 */
function way([motif, name, limit, points]: typeof WAYS[number], index: number) {
  const top = 690 + index * ROW
  return [
    icon(motif, [98, top + 48, 64]),
    text(name, 152, top + 40, 32, colors.ink.DEFAULT),
    text(limit, 152, top + 82, 28, colors.ink.soft),
    text(`+${points}`, 686, top + 60, 36, amber.deep, { ...BOLD, 'text-anchor': 'end' }),
  ].join('')
}

/** Its figures are those that the demo books. */
export function pointsRules() {
  // Seven ways give 724 + 812 = 1536. The card above ends at 592 + 108 + 812 = 1512, which leaves
  // a gap of 24.
  const usesTop = 724 + WAYS.length * ROW
  const height = usesTop + 312
  return svg(WIDTH, height, ...[
    box(0, 0, WIDTH, height, 0, colors.ground),
    box(0, 0, WIDTH, 330, 0, colors.brand.light),
    circle(690, 30, 210, WHITE, 0.1),
    icon('coin', [620, 130, 140]),
    text('积分规则', 56, 120, 60, WHITE, BOLD),
    text('天天管健康，积分换好礼', 56, 184, 32, WHITE),
    card(256, 312, '每日签到'),
    ...SIGN_IN_POINTS.map(signInDay),
    text('七天一轮；漏签一天，从第1天重新算起。', 64, 534, 28, colors.ink.soft),
    card(592, 108 + WAYS.length * ROW, '做任务，赚积分'),
    ...WAYS.map(way),
    card(usesTop, 280, '积分怎么用'),
    ...USES.map((use, index) => text(use, 64, usesTop + 130 + index * 56, 32, colors.ink.DEFAULT)),
  ])
}
