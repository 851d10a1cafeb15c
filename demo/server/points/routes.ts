/*
 * Answers the requests about points: balance and sign-in week, the latest news, tasks by tab,
 * claims and the list of transactions. The handlers read the stored rows and leave the booking to
 * signInToday and completeTask.
 */
import type { Routes } from '../endpoint'
import type { IntegralTab, IntegralUseEntry, LastIntegral, UserIntegralInfo } from '@/domain/points/points'
import { USES_TAB } from '@/domain/points/points'
import { switchesOf } from '../data/people'
import { pageOf, refuse } from '../endpoint'
import { balanceOf, signInPoints, signInSeries, signInToday, transactionsOf, weekOf } from './points'
import { completeTask, NOTICES, SHARES, taskGroupsOf } from './tasks'

const TABS: IntegralTab[] = [
  { name: '每日任务', modelType: 1 },
  { name: '手表任务', modelType: 2 },
  { name: '更多奖励', modelType: 3 },
  { name: '积分用途', modelType: USES_TAB },
]

const USES: IntegralUseEntry[] = [
  { type: 1, name: '积分兑换', info: '不花钱，用积分换好礼' },
  { type: 2, name: '积分加现金', info: '积分不够，补点现金' },
  { type: 3, name: '商城购物', info: '挑选更多健康好物' },
]

export const points: Routes = {
  'GET customer/integral/getUserIntegral': ({ user }): UserIntegralInfo => {
    const series = signInSeries(user)
    return { balance: balanceOf(user), sign: { hasFinish: Number(series.includesToday), ruleInfoVos: weekOf(series, signInPoints) } }
  },

  'GET customer/integral/findLastIntegralTrans': ({ user }): LastIntegral | null => {
    const last = transactionsOf(user).at(-1)
    // Looks at the last row only, so an older untold row is not announced here once a told one
    // follows it.
    if (!last || last.isTold)
      return null
    last.isTold = true
    const { days } = signInSeries(user)
    // The series already holds a sign-in made today, so days + 1 is the next one. After the fifth
    // day in a row this gives num 15, dayIndex 5 and nextNum 20.
    return { num: last.num, dayIndex: days, nextNum: signInPoints(days + 1) }
  },

  'GET customer/signIn/save': ({ user }) => signInSeries(user).includesToday ? refuse('今天已经签到过了') : signInToday(user),

  'GET customer/integral/getIntegralTaskTab': () => TABS,

  'GET customer/integral/getUserIntegralTask': ({ user, params }) => Number(params.modeType) === USES_TAB ? USES : taskGroupsOf(user, Number(params.modeType)),

  // It only records that something was shared.
  'GET customer/integral/addShareJf': () => null,
  'POST customer/integral/addUserJf': ({ user, params }): number => {
    // Only notices and shares can be claimed by request; other types are refused before anything
    // is booked.
    if (![...NOTICES, ...SHARES].includes(params.type))
      refuse('该任务不能直接领取积分')
    const before = balanceOf(user)
    completeTask(user, params.type)
    // The difference in balance is what was really granted, so a repeated share on the same day
    // answers 0.
    return balanceOf(user) - before
  },

  'POST customer/integral/findIntegralTransList': ({ user, params }) =>
    pageOf(transactionsOf(user).reverse().map(({ type, typeName, num, createTime, extParam = null }) => ({ type, typeName, num, createTime, extParam })), params),

  'GET customer/integral/getFuncSwitch': ({ user }) => {
    const { jfStatus, jfRuleStatus } = switchesOf(user)
    // Only the two jf switches come from the user; the others are fixed at 1.
    return { buyStatus: 1, comboStatus: 1, integralStatus: 1, jfStatus, jfRuleStatus }
  },
}
