/*
 * Keeps the rules of the points tasks, books points when a task is completed and lists the tasks
 * with a person's progress. The task type is the key throughout: RULES gives its name, its points
 * and how often it pays, and isDone holds that against what the person was already given.
 * taskGroupsOf builds the app's list from the same rules and the same check. Progress is worked
 * out on each call and not stored here.
 */
import type { Person } from '../data/people'
import type { IntegralTask, IntegralTaskItem } from '@/domain/points/tasks'
import { customKinds } from '../clockIn/customKinds'
import { wearOf } from '../data/readings'
import { grantPoints, invitationOf, rewardOnceADay, seriesOf, transactionsOf, wasRewarded, weekOf } from './points'

export const TASK_POINTS = { profile: 50, clockIn: 10, calibration: 20, notice: 10, share: 10, plan: 10, monthOfWear: 180, registration: 200, wearer: 100 }

/** Each such stretch is rewarded, and then the count starts again. */
const DAYS_OF_WEAR = 30

interface Rule {
  typeName: string
  num: number
  /** How often it brings points. */
  limit: 'daily' | 'once' | 'none'
}

/**
 * Gives several types the same points and limit. The spreads in RULES merge by key, so a type
 * listed twice would keep only its last rule.
 */
function rules(num: number, limit: Rule['limit'], names: Record<number, string>): Record<number, Rule> {
  return Object.fromEntries(Object.entries(names).map(([type, typeName]) => [type, { typeName, num, limit }]))
}

/** By task type. */
const RULES = {
  ...rules(TASK_POINTS.profile, 'once', { 2: '完善个人信息' }),
  ...rules(TASK_POINTS.clockIn, 'daily', { 4: '记录血压', 5: '记录血糖', 6: '记录体重', 7: '记录血脂', 8: '记录尿酸' }),
  ...rules(TASK_POINTS.clockIn, 'daily', { 46: '饮食打卡', 47: '饮水打卡', 48: '运动打卡', 49: '睡眠打卡', 50: '营养素打卡' }),
  ...rules(TASK_POINTS.clockIn, 'daily', Object.fromEntries(customKinds.map(({ dataType, name }) => [dataType, `${name}打卡`]))),
  ...rules(TASK_POINTS.calibration, 'daily', { 10: '血压校准', 11: '血糖校准', 12: '血脂校准', 13: '尿酸校准' }),
  ...rules(TASK_POINTS.notice, 'once', { 24: '血糖建模须知', 25: '血脂建模须知', 26: '尿酸建模须知' }),
  ...rules(TASK_POINTS.share, 'daily', { 28: '分享日报', 29: '分享周报', 30: '分享月报', 31: '分享年报' }),
  ...rules(TASK_POINTS.plan, 'daily', { 42: '健康方案' }),
  ...rules(TASK_POINTS.monthOfWear, 'none', { 32: '坚持佩戴手表' }),
  ...rules(TASK_POINTS.registration, 'none', { 33: '邀请好友注册' }),
  ...rules(TASK_POINTS.wearer, 'none', { 34: '邀请好友佩戴' }),
  ...rules(100, 'none', { 35: '购买AI舌诊' }),
  ...rules(500, 'none', { 36: '购买AI防癌筛查' }),
  ...rules(300, 'none', { 37: '购买在线问诊卡' }),
}

export const PROFILE_TASK = 2
export const PLAN_TASK = 42
export const NOTICES = [24, 25, 26]
export const SHARES = [28, 29, 30, 31]
/**
 * Each type here needs an entry in RULES, because isDone and item read its rule without a check.
 */
const CLOCK_INS = [46, 47, 48, 49, 50, ...customKinds.map(kind => kind.dataType)]

/**
 * A daily task is looked up with wasRewarded, a one-time task in all the person's transactions.
 * With the limit 'none' the result is false, so such a task stays open.
 */
function isDone(person: Person, type: number) {
  const { limit } = RULES[type]
  return limit === 'daily' ? wasRewarded(person, [type]) : limit === 'once' && transactionsOf(person).some(row => row.type === type)
}

/** Books a task's points, unless it has brought all that it can for now. */
export function completeTask(person: Person, type: number) {
  // A type that RULES doesn't have throws here, before anything is booked.
  const { typeName, num, limit } = RULES[type]
  if (limit === 'daily')
    rewardOnceADay(person, { type, typeName }, num)
  else if (!isDone(person, type))
    grantPoints(person, { type, typeName }, num)
}

/**
 * Doesn't go through completeTask or look for an earlier reward, so it should be called once for
 * each friend who registers.
 */
export const rewardInvitation = (inviter: Person, friend: Person) => grantPoints(inviter, invitationOf(friend.name, friend.avatarUrl), TASK_POINTS.registration)

export function taskGroupsOf(person: Person, modeType: number): IntegralTask[] {
  function item(type: number): IntegralTaskItem {
    const { typeName, num, limit } = RULES[type]
    const done = Number(isDone(person, type))
    // Both finish fields are 0 or 1, and only daily tasks carry a running series of days.
    return { type, typeName, num, hasFinish: done, finishCount: done, operNum: 1, dayIndex: limit === 'daily' ? seriesOf(person, [type]).days : 0, itemList: null }
  }
  const single = (type: number, info: string, more?: Partial<IntegralTaskItem>) => ({ name: RULES[type].typeName, count: 1, list: [{ ...item(type), info, ...more }] })
  const grid = (name: string, types: number[]) => ({ name, count: types.length, list: types.map(item) })

  // One task made of all the clock-ins: any of them lights up the day, so its series is counted
  // over all their types together.
  function clockInSeries() {
    const series = seriesOf(person, CLOCK_INS)
    const done = Number(series.includesToday)
    // The app shows every sub-task of a finished series as done.
    const itemList = CLOCK_INS.filter(type => !done || isDone(person, type)).map(item)
    const days = { jfType: 2, dayIndex: series.days, ruleInfoVos: weekOf(series, () => TASK_POINTS.clockIn) }
    const task = { type: 14, typeName: '连续打卡', info: '任选一项打卡，点亮今天', num: TASK_POINTS.clockIn, hasFinish: done, finishCount: done, operNum: 1, ...days, itemList }
    return { name: task.typeName, count: CLOCK_INS.length, list: [task] }
  }

  // Compared strictly, so modeType must be a number; an unknown one gets an empty list.
  switch (modeType) {
    case 1:
      return [grid('健康记录', [4, 5, 6, 7, 8]), grid('健康打卡', CLOCK_INS), clockInSeries(), single(42, '按方案记录今天的饮食')]
    case 2:
      // The remainder restarts the count after each full stretch: 29 days of wear show 29, 30 show
      // 0 and 65 show 5. It replaces the 0 that item sets for a task that isn't daily.
      return [single(32, `满${DAYS_OF_WEAR}天有奖`, { dayIndex: wearOf(person).days % DAYS_OF_WEAR }), grid('手表校准', [10, 11, 12, 13]), grid('建模须知', NOTICES), grid('分享健康报告', SHARES)]
    case 3:
      return [single(PROFILE_TASK, '填好资料和紧急联系人'), single(33, '每有一位好友注册都有奖励'), single(34, '好友绑定手表后再得奖励'), single(35, '拍张舌照，了解体质'), single(36, '早筛查，早安心'), single(37, '在家就能问医生')]
    default:
      return []
  }
}
