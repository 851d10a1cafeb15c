import type { Person } from '../data/people'
import type { PayChannel } from '@/domain/pay/payment'
import { FATHER, MOTHER } from '../data/cast'
import { orders } from '../pay/orders'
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

const WALLETS: PayChannel[] = ['WEIXIN_APP', 'WEIXIN_XCX', 'ALIPAY_APP']

/** In yuan, on what is too old for the lists of orders. */
const spentEarlier: Record<number, number> = { [FATHER]: 500, [MOTHER]: 2490 }

function spentBy(person: Person) {
  return orders
    .filter(({ userId, payTime, channelName, isRefunded }) => userId === person.id && payTime && !isRefunded && WALLETS.includes(channelName))
    .reduce((sum, { price }) => sum + price, spentEarlier[person.id] ?? 0)
}

/** How far the person has come in the measure of a level's `type`. Nobody has signed the service of the highest level. */
export function reachedBy(person: Person, type: number) {
  return type === 2 ? pointsEarnedBy(person) : type === 3 ? Math.floor(spentBy(person)) : 0
}

export function levelOf(person: Person) {
  return levels.filter(level => reachedBy(person, level.type) >= level.conditionValue).at(-1)!
}
