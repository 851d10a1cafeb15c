import type { Person } from '../data/people'
import dayjs from 'dayjs'
import { DAUGHTER, FATHER, MOTHER, UNCLE } from '../data/people'
import { nextId, table } from '../state'

export interface PointsTransaction {
  id: number
  userId: number
  type: number
  typeName: string
  /** Below 0 when points were spent. */
  num: number
  createTime: string
  /** The user has been shown it. */
  isTold: boolean
}

type Reason = Pick<PointsTransaction, 'type' | 'typeName'>

const TIME_PATTERN = 'YYYY-MM-DD HH:mm:ss'
const REGISTRATION = { type: 1, typeName: '注册奖励' }
const PROFILE = { type: 2, typeName: '完善个人信息' }
const SIGN_IN = { type: 21, typeName: '每日签到' }
const WEARING = { type: 32, typeName: '坚持佩戴手表' }
const INVITATION = { type: 33, typeName: '邀请好友注册' }
const SCREENING = { type: 36, typeName: '购买AI防癌筛查' }
const EXCHANGE = { type: 0, typeName: '积分兑换商品' }

/** What each day of a series brings. After a week it starts again. */
const SIGN_IN_POINTS = [5, 5, 10, 10, 15, 20, 30]
export const signInPoints = (dayIndex: number) => SIGN_IN_POINTS[(dayIndex - 1) % SIGN_IN_POINTS.length]

type Past = [daysAgo: number, reason: Reason, num: number]
const monthsOfWear = (months: number) => Array.from({ length: months }, (_, month): Past => [(months - month) * 30, WEARING, 180])
const seriesUpToYesterday = (days: number) => Array.from({ length: days }, (_, day): Past => [days - day, SIGN_IN, signInPoints(day + 1)])

const PAST: Record<number, Past[]> = {
  [FATHER]: [[430, REGISTRATION, 100], [415, INVITATION, 200], [260, INVITATION, 200], [12, INVITATION, 200], [45, EXCHANGE, -1500], ...monthsOfWear(12), ...seriesUpToYesterday(4)],
  [MOTHER]: [[415, REGISTRATION, 100], [20, EXCHANGE, -800], ...monthsOfWear(10), ...seriesUpToYesterday(6)],
  [DAUGHTER]: [[260, REGISTRATION, 100], [250, PROFILE, 50], [90, SCREENING, 500], ...seriesUpToYesterday(2)],
  [UNCLE]: [[12, REGISTRATION, 100]],
}

/** Each person's rows stand in the order in which they happened. */
export const pointsTransactions = table<PointsTransaction>(() => Object.entries(PAST)
  .flatMap(([userId, past]) => [...past].sort(([a], [b]) => b - a).map(([daysAgo, reason, num]) =>
    ({ userId: Number(userId), ...reason, num, createTime: dayjs().subtract(daysAgo, 'day').hour(8).format(TIME_PATTERN), isTold: true })))
  .map((row, index) => ({ id: index + 1, ...row })))

export const transactionsOf = (person: Person) => pointsTransactions.filter(row => row.userId === person.id)
export const balanceOf = (person: Person) => transactionsOf(person).reduce((sum, { num }) => sum + num, 0)
export const pointsEarnedBy = (person: Person) => transactionsOf(person).reduce((sum, { num }) => sum + Math.max(0, num), 0)

export function grantPoints(person: Person, reason: Reason, num: number) {
  pointsTransactions.push({ id: nextId(pointsTransactions), userId: person.id, ...reason, num, createTime: dayjs().format(TIME_PATTERN), isTold: false })
}

/** For a daily task: doing it again on the same day earns nothing. */
export function rewardOnceADay(person: Person, task: Reason, num: number) {
  if (!transactionsOf(person).some(row => row.type === task.type && dayjs().isSame(row.createTime, 'day')))
    grantPoints(person, task, num)
}

/** The days signed in without a gap. A series that reached yesterday is still alive. */
export function signInSeries(person: Person) {
  const signedOn = (daysAgo: number) => transactionsOf(person)
    .some(row => row.type === SIGN_IN.type && dayjs().subtract(daysAgo, 'day').isSame(row.createTime, 'day'))
  const includesToday = signedOn(0)
  let days = 0
  while (signedOn(days + (includesToday ? 0 : 1)))
    days++
  return { days, includesToday }
}

export function signInToday(person: Person) {
  grantPoints(person, SIGN_IN, signInPoints(signInSeries(person).days + 1))
  person.dailySignInAt = Date.now()
}
