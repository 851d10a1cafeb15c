/*
 * Tells a user his membership level, how far he is from the next one, and which service codes he
 * holds. Both level routes build on levelInfoOf, so the list and the summary show the same
 * progress.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { MembershipLevelList, RightsSummary, UserLevelInfo } from '@/domain/membership/membership'
import { pageOf } from '../endpoint'
import { codesOf, rightsOf } from './codes/codes'
import { levelOf, levels, reachedBy } from './membership'

function levelInfoOf(user: Person): UserLevelInfo {
  const own = levelOf(user)
  const next = levels.find(({ level }) => level === own.level + 1)
  // At the highest level there is no next, and the user's own level supplies the type and
  // condition. The step worked out from them is then unused, as nextText stays ''.
  const { type, conditionValue, signServiceName } = next ?? own
  const currentValue = reachedBy(user, type)
  const missing = conditionValue - currentValue
  // For type 2 with a condition of 1000 and 400 reached, the text asks for 600 more points. Types
  // other than 2 and 3 name the service to sign for and ignore the difference.
  const step = type === 2 ? `再得${missing}积分` : type === 3 ? `再消费${missing}元` : `签约${signServiceName}`
  return {
    level: own.level,
    levelName: own.levelName,
    type,
    currentValue,
    currentBuy: own.signServiceName ?? '0项服务',
    nextLevel: next?.level ?? null,
    nextValue: next?.conditionValue ?? null,
    nextText: next ? `${step}，升级${next.levelName}` : '',
  }
}

export const membership: Routes = {
  'GET customer/user/getUserLevelInfo': ({ user }) => levelInfoOf(user),
  'GET customer/user/getUserLevelList': ({ user }): MembershipLevelList => {
    const { level, type, nextText, nextValue, currentValue } = levelInfoOf(user)
    return { list: levels, current: { level, type, nextText, nextValue }, currentValue: String(currentValue) }
  },

  'GET customer/sign/service/userServiceCode': ({ user }): RightsSummary => rightsOf(user),
  'POST customer/sign/service/userServiceCodeList': ({ user, params }) => pageOf(codesOf(user, Number(params.codeType)).map(({ userId, codeType, ...code }) => code), params),
}
