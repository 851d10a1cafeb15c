import type { Person } from '../data/people'
import { FATHER, MOTHER } from '../data/people'
import { pointsEarnedBy } from '../points/points'

/** `type` is what reaches a level: 2 points earned, 3 yuan spent, 1 a signed service. */
export const levels = [
  { level: 1, levelName: '普通会员', type: 2, conditionValue: 0, discountRatio: 10 },
  { level: 2, levelName: '青铜会员', type: 2, conditionValue: 500, discountRatio: 9.8 },
  { level: 3, levelName: '白银会员', type: 2, conditionValue: 2000, discountRatio: 9.5 },
  { level: 4, levelName: '黄金会员', type: 2, conditionValue: 5000, discountRatio: 9.2 },
  { level: 5, levelName: '铂金会员', type: 3, conditionValue: 3000, discountRatio: 9 },
  { level: 6, levelName: '钻石会员', type: 3, conditionValue: 8000, discountRatio: 8.8 },
  { level: 7, levelName: '星耀会员', type: 3, conditionValue: 20000, discountRatio: 8.5 },
  { level: 8, levelName: '至尊会员', type: 1, conditionValue: 1, discountRatio: 8, signServiceName: '全年私人医生服务' },
]

const purchases: Record<number, { yuan: number, services: number }> = {
  [FATHER]: { yuan: 1286, services: 0 },
  [MOTHER]: { yuan: 3680, services: 0 },
}

/** How far the person has come in the measure of a level's `type`. */
export function reachedBy(person: Person, type: number) {
  const { yuan = 0, services = 0 } = purchases[person.id] ?? {}
  return type === 2 ? pointsEarnedBy(person) : type === 3 ? yuan : services
}

export function levelOf(person: Person) {
  return levels.filter(level => reachedBy(person, level.type) >= level.conditionValue).at(-1)!
}
