import { PrizeType } from '@/domain/activities/checkIn'
import { FATHER, MOTHER } from '../data/cast'

interface Prize {
  type: PrizeType | 0
  name?: string
  icon?: string
  /** Of the goods, or the points. */
  num: number
  /** How many of its codes the organisation has redeemed by now. */
  redeemed?: number
}

export interface Campaign {
  id: number
  /** What follows "clockIn:" in its code. */
  code?: string
  name: string
  /** The first and the last, counted from the day on which the demo starts. */
  days: [first: number, last: number]
  /** What the scans of one day mean, in their order: 1 arriving, 2 leaving, 3 a plain clock-in. */
  scans: string[]
  pointsPerCheckin?: number
  instructions: string | null
  isStackable?: boolean
  ladder: { checkins: number, prizes: Prize[] }[] | null
  /** The check-ins of those who take part from the start, one a day up to yesterday or the last day. */
  checkins: Record<number, number>
}

const points = (num: number): Prize => ({ type: PrizeType.Points, num })
const goods = (name: string, icon: string, num = 1, redeemed = 0): Prize => ({ type: PrizeType.WithCodes, name, icon, num, redeemed })
const handedOver = (name: string, icon: string): Prize => ({ type: 0, name, icon, num: 1 })

/** One for each of the past twelve months, so that there are further pages. Codes last for two months. */
const monthly = Array.from({ length: 12 }, (_, index): Campaign => ({
  id: 20 + index,
  name: `“天天走一走”第${12 - index}期`,
  days: [-30 * (index + 2), -30 * (index + 1) - 1],
  scans: ['3'],
  instructions: null,
  ladder: [{ checkins: 8, prizes: [index % 2 ? goods('便携雨伞', 'closed-umbrella', 1, index % 4 ? 1 : 0) : goods('运动袜', 'socks', 2, index % 3)] }],
  checkins: { [FATHER]: 9 + index % 5 },
}))

export const campaigns: Campaign[] = [
  {
    id: 1,
    code: 'morning-walk',
    name: '西湖晨走打卡',
    days: [-20, 6],
    scans: ['1', '2'],
    pointsPerCheckin: 10,
    instructions: '每天早晨到断桥集合点扫码签到，走完再扫码签退。',
    isStackable: true,
    ladder: [{ checkins: 3, prizes: [points(30)] }, { checkins: 7, prizes: [goods('运动水杯', 'cup-with-straw'), points(50)] }, { checkins: 15, prizes: [goods('健步鞋', 'running-shoe')] }],
    checkins: { [FATHER]: 6, [MOTHER]: 9 },
  },
  {
    id: 2,
    code: 'health-talk',
    name: '健康讲座',
    days: [-9, 3],
    scans: ['3'],
    instructions: null,
    ladder: [{ checkins: 2, prizes: [goods('控盐勺', 'spoon'), handedOver('讲座手册', 'green-book')] }],
    checkins: { [FATHER]: 1 },
  },
  {
    id: 3,
    name: '八段锦晨练营',
    days: [-25, 12],
    scans: ['1', '2'],
    instructions: '只发放所达到的最高一级奖品。',
    ladder: [{ checkins: 5, prizes: [goods('毛巾', 'lotion-bottle')] }, { checkins: 10, prizes: [goods('杂粮礼包', 'sheaf-of-rice', 4, 1)] }, { checkins: 20, prizes: [goods('养生壶', 'teapot')] }, { checkins: 30, prizes: [goods('体检套餐', 'stethoscope')] }],
    checkins: { [FATHER]: 12, [MOTHER]: 20 },
  },
  {
    id: 4,
    name: '钱塘江畔健步走',
    days: [2, 20],
    scans: ['1', '2'],
    pointsPerCheckin: 20,
    instructions: '报名成功，开始后即可扫码签到。',
    isStackable: true,
    ladder: [{ checkins: 1, prizes: [points(20)] }, { checkins: 5, prizes: [goods('登山包', 'backpack')] }],
    checkins: { [FATHER]: 0 },
  },
  {
    id: 5,
    name: '社区植树日',
    days: [-16, -14],
    scans: ['1', '2'],
    instructions: null,
    ladder: null,
    checkins: { [FATHER]: 2 },
  },
  {
    id: 6,
    name: '太极拳入门班',
    days: [-28, -15],
    scans: ['1', '2'],
    instructions: '课程已结束，感谢参与。',
    ladder: [{ checkins: 4, prizes: [goods('护腕', 'gloves')] }, { checkins: 8, prizes: [goods('保温杯', 'teacup-without-handle', 1, 1)] }],
    checkins: { [FATHER]: 10, [MOTHER]: 5 },
  },
  ...monthly,
]

/** How many days ago each of a person's check-ins up to the demo's start was. */
export function pastCheckinDays({ days: [, last], checkins }: Campaign, userId: number) {
  const count = checkins[userId] ?? 0
  const latest = Math.max(1, -last)
  return Array.from({ length: count }, (_, index) => latest + count - 1 - index)
}

const CHECK_IN_POINTS = { type: 60, typeName: '活动签到' }
const ACTIVITY_PRIZE = { type: 61, typeName: '签到活动奖品' }

/** What a person's check-in brings, as the `count`th of a campaign. */
export function pointsForCheckin({ pointsPerCheckin = 0, ladder }: Campaign, count: number) {
  const prizes = (ladder ?? []).filter(step => step.checkins === count).flatMap(step => step.prizes).filter(prize => prize.type === PrizeType.Points)
  return [{ reason: CHECK_IN_POINTS, num: pointsPerCheckin }, ...prizes.map(({ num }) => ({ reason: ACTIVITY_PRIZE, num }))].filter(({ num }) => num)
}

/** The points of a person's check-ins up to the demo's start. */
export function pastCheckinPoints(userId: number) {
  return campaigns.flatMap(campaign => pastCheckinDays(campaign, userId).flatMap((daysAgo, index) =>
    pointsForCheckin(campaign, index + 1).map(({ reason, num }): [number, typeof reason, number] => [daysAgo, reason, num])))
}
