/*
 * Lists the people whom the user has invited and what he has earned, each narrowed by optional
 * filters and then paged. An absent filter lets every row through, and times are matched by their
 * beginning, so a year and month select that month.
 */
import type { Routes } from '~demo/server/endpoint'
import { pageOf } from '~demo/server/endpoint'
import { earningsOf, teamOf } from './referrals'

/**
 * This user type selects those with a level; any other selects those without.
 */
const MEMBERS = 2
/** Both kinds of advising have one tab. */
const KINDS: Record<string, number[]> = { 1: [1], 2: [2], 3: [3, 4] }

/**
 * One value containing the text is enough, and null values never match.
 */
const holds = (text: unknown, ...values: (string | null | undefined)[]) => !text || values.some(value => value?.includes(String(text).trim()))

export const referralRoutes: Routes = {
  'POST customer/equity/member/findMemberRewardPageList': ({ user, params }) => pageOf(teamOf(user)
    .filter(({ userName, phone }) => holds(params.userInfo, userName, phone))
    .filter(({ level }) => !params.userType || (Number(params.userType) === MEMBERS) === !!level)
    .filter(({ createTime, regTime }) => (createTime ?? regTime).startsWith(params.month ?? ''))
    .sort((a, b) => b.regTime.localeCompare(a.regTime)), params),

  'POST customer/equity/reward/findSplitProfitPageList': ({ user, params }) => pageOf(earningsOf(user)
    .filter(({ buyUserName, buyUserPhone, orderNo }) => holds(params.userInfo, buyUserName, buyUserPhone, orderNo))
    .filter(({ rewardType }) => !params.rewardType || KINDS[params.rewardType]?.includes(rewardType!))
    .filter(({ createTime }) => createTime.startsWith(params.time ?? '')), params),
}
