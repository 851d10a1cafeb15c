/*
 * Keeps the points as a list of transactions and works out balances, level points, series and past
 * rewards from those rows instead of storing them apart. Rows come from the seed in PAST or from
 * book, which stamps the current time and appends, so a person's rows run from oldest to newest.
 * grantPoints leaves a row untold so that a later request can announce it, while spending and
 * refunds are booked as told. A series is found by asking wasRewarded day by day.
 */
import type { Person } from '../data/people'
import type { SignInDay } from '@/domain/points/tasks'
import dayjs from 'dayjs'
import { IntegralTaskType } from '@/domain/points/tasks'
import { pastCheckinPoints } from '../activities/campaigns'
import { DAUGHTER, FATHER, MOTHER, REGISTERED_DAYS_AGO, UNCLE } from '../data/cast'
import { picture } from '../pictures/address'
import { pastOrders, pointsOf } from '../shop/pastOrders'
import { nextId, table } from '../state'

interface PointsTransaction {
  id: number
  userId: number
  type: number
  typeName: string
  /** Below 0 when points were spent. */
  num: number
  /**
   * Written in TIME_PATTERN; wasRewarded compares only the calendar day of it.
   */
  createTime: string
  /**
   * For rewards for friends this is JSON text with the friend's name and avatar, made by friendOf.
   */
  extParam?: string
  /** The user has been shown it. */
  isTold: boolean
}

type Reason = Pick<PointsTransaction, 'type' | 'typeName' | 'extParam'>

const TIME_PATTERN = 'YYYY-MM-DD HH:mm:ss'
/**
 * In these reasons the type is what later lookups match on, and typeName is the text shown in the
 * list.
 */
const REGISTRATION = { type: 1, typeName: '注册奖励' }
const PROFILE = { type: 2, typeName: '完善个人信息' }
const SIGN_IN = { type: 21, typeName: '每日签到' }
const WEARING = { type: 32, typeName: '坚持佩戴手表' }
const SCREENING = { type: 36, typeName: '购买AI防癌筛查' }
const EXCHANGE = { type: 0, typeName: '积分兑换商品' }
const SHOPPING = { type: 51, typeName: '购物奖励' }
const POINTS_BACK = { type: 52, typeName: '退款退回积分' }
const REWARD_BACK = { type: 53, typeName: '退款收回奖励' }
const FRIENDS = [IntegralTaskType.InviteToRegister, IntegralTaskType.InviteToWear]
/**
 * Fixes the kind of reward first and takes the friend later. An avatar left out is dropped by
 * JSON.stringify.
 */
const friendOf = (type: number, typeName: string) => (inviteUserName: string, avatar?: string | null) => ({ type, typeName, extParam: JSON.stringify({ inviteUserName, avatar }) })
export const invitationOf = friendOf(IntegralTaskType.InviteToRegister, '邀请好友注册')
const wearingOf = friendOf(IntegralTaskType.InviteToWear, '邀请好友佩戴')

/** What each day of a series brings. After a week it starts again. */
export const SIGN_IN_POINTS = [5, 5, 10, 10, 15, 20, 30]
/**
 * dayIndex counts from 1 and must not be lower. Day 7 brings 30; day 8 gives index 7 % 7 = 0 and
 * so 5 again.
 */
export const signInPoints = (dayIndex: number) => SIGN_IN_POINTS[(dayIndex - 1) % SIGN_IN_POINTS.length]

/**
 * When isTold is left out the row counts as told, so only rows with an explicit false are still
 * news.
 */
type Past = [daysAgo: number, reason: Reason, num: number, isTold?: boolean]
const registrationOf = (id: number): Past => [REGISTERED_DAYS_AGO[id], REGISTRATION, 100]
/**
 * For 12 months the rows lie 360, 330 and so on down to 30 days ago.
 */
const monthsOfWear = (months: number) => Array.from({ length: months }, (_, month): Past => [(months - month) * 30, WEARING, 180])
/**
 * For 4 days this gives 5, 5, 10 and 10 points, from 4 days ago to yesterday. Today stays open, so
 * the user can still sign in and carry the series on.
 */
const seriesUpToYesterday = (days: number) => Array.from({ length: days }, (_, day): Past => [days - day, SIGN_IN, signInPoints(day + 1)])

function shoppingOf(id: number) {
  return pastOrders.filter(({ userId }) => userId === id).flatMap((order): Past[] => {
    const { spent, earned } = pointsOf(order)
    // An amount of 0 makes no row. The reward is dated four days after the order, but Math.max
    // keeps it out of the future: an order of 2 days ago is rewarded today.
    return [...spent ? [[order.daysAgo, EXCHANGE, -spent] as Past] : [], ...earned ? [[Math.max(0, order.daysAgo - 4), SHOPPING, earned] as Past] : []]
  })
}

/**
 * The entries may stand in any order, as the table below sorts them for each person.
 */
const PAST: Record<number, Past[]> = {
  [FATHER]: [registrationOf(FATHER), [414, PROFILE, 50], [415, invitationOf('林秀英'), 200], [260, invitationOf('陈晓雯'), 200], [12, invitationOf('陈建华'), 200], [121, EXCHANGE, -100], ...shoppingOf(FATHER), ...monthsOfWear(12), ...seriesUpToYesterday(4), ...pastCheckinPoints(FATHER)],
  [MOTHER]: [
    registrationOf(MOTHER),
    [410, PROFILE, 50],
    [11, invitationOf('赵德明'), 200],
    [2, invitationOf('王桂芳', picture('avatar', 'woman-white-hair-light')), 200, false],
    [6, wearingOf('赵德明', picture('avatar', 'old-man-medium-light')), 100, false],
    ...shoppingOf(MOTHER),
    ...monthsOfWear(10),
    ...seriesUpToYesterday(6),
    ...pastCheckinPoints(MOTHER),
  ],
  [DAUGHTER]: [registrationOf(DAUGHTER), [250, PROFILE, 50], [90, SCREENING, 500], ...seriesUpToYesterday(2)],
  [UNCLE]: [registrationOf(UNCLE)],
}

/** Each person's rows stand in the order in which they happened. */
export const pointsTransactions = table<PointsTransaction>(() => Object.entries(PAST)
  .flatMap(([userId, past]) => [...past].sort(([a], [b]) => b - a).map(([daysAgo, reason, num, isTold = true]) =>
    ({ userId: Number(userId), ...reason, num, createTime: dayjs().subtract(daysAgo, 'day').hour(8).format(TIME_PATTERN), isTold })))
  .map((row, index) => ({ id: index + 1, ...row })))

/**
 * The array is new, so a caller may reverse it, but the rows are the stored ones: setting isTold
 * on them lasts.
 */
export const transactionsOf = (person: Person) => pointsTransactions.filter(row => row.userId === person.id)
export const balanceOf = (person: Person) => transactionsOf(person).reduce((sum, { num }) => sum + num, 0)
/** What counts towards a level. Points that come back after a refund were not earned again. */
export const pointsEarnedBy = (person: Person) => transactionsOf(person).reduce((sum, { type, num }) => sum + (type === POINTS_BACK.type ? 0 : Math.max(0, num)), 0)

function book(person: Person, reason: Reason, num: number, isTold: boolean) {
  // An amount of 0 books nothing, so a refund without spent points or reward leaves no empty row.
  if (num)
    pointsTransactions.push({ id: nextId(pointsTransactions), userId: person.id, ...reason, num, createTime: dayjs().format(TIME_PATTERN), isTold })
}

export const grantPoints = (person: Person, reason: Reason, num: number) => book(person, reason, num, false)

/** The rewards for friends that the user has not been shown yet. */
export function newsOfFriends(user: Person) {
  const rows = transactionsOf(user).filter(({ type, isTold }) => !isTold && FRIENDS.includes(type))
  // Marked only after they were picked, so a row is in this answer and in no later one.
  rows.forEach(row => row.isTold = true)
  return rows
}

export const rewardShopping = (person: Person, num: number) => grantPoints(person, SHOPPING, num)
/**
 * num is given as a positive amount and stored below 0.
 */
export const spendPoints = (person: Person, num: number) => book(person, EXCHANGE, -num, true)

/** After a refund: what was spent comes back, and the reward goes, as far as it is still there. */
export function undoShopping(person: Person, spent: number, reward: number) {
  // Has to come before the next line, whose limit is the balance including these points. With a
  // balance of 50, 100 spent and a reward of 200, the balance rises to 150, then 150 is taken and
  // 0 remains.
  book(person, POINTS_BACK, spent, true)
  book(person, REWARD_BACK, -Math.min(reward, balanceOf(person)), true)
}

export function wasRewarded(person: Person, types: number[], daysAgo = 0) {
  // Compares calendar days, not spans of 24 hours: with daysAgo 1 a row from any time yesterday
  // counts.
  return transactionsOf(person).some(row => types.includes(row.type) && dayjs().subtract(daysAgo, 'day').isSame(row.createTime, 'day'))
}

/** For a daily task: doing it again on the same day earns nothing. */
export function rewardOnceADay(person: Person, task: Reason, num: number) {
  if (!wasRewarded(person, [task.type]))
    grantPoints(person, task, num)
}

/** The days without a gap on which one of these tasks was done. A series that reached yesterday is still alive. */
export function seriesOf(person: Person, types: number[]) {
  const includesToday = wasRewarded(person, types)
  let days = 0
  // Without a reward today the count starts at yesterday. Rewards on the last two days but not
  // today give 2; once today is rewarded as well, it is 3.
  while (wasRewarded(person, types, days + (includesToday ? 0 : 1)))
    days++
  return { days, includesToday }
}

export const signInSeries = (person: Person) => seriesOf(person, [SIGN_IN.type])

/** The week of a series in which today lies. */
export function weekOf({ days, includesToday }: ReturnType<typeof seriesOf>, pointsOn: (day: number) => number): SignInDay[] {
  // With 9 days including today this is 8 % 7 + 1 = 2. With 7 days and today still open it is 1,
  // the start of a new week with nothing ticked.
  const today = (includesToday ? days - 1 : days) % 7 + 1
  return [1, 2, 3, 4, 5, 6, 7].map(day => ({ day, num: pointsOn(day), status: Number(day < today || (day === today && includesToday)), today: day === today }))
}

export function signInToday(person: Person) {
  // The series is read before the new row is booked, so + 1 stands for today. The caller must have
  // made sure that today is not in the series yet.
  grantPoints(person, SIGN_IN, signInPoints(signInSeries(person).days + 1))
  person.dailySignInAt = Date.now()
}
