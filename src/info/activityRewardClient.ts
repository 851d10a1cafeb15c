import type { Paged } from '@/api/types'
import type { ActivityReward, CheckinActivity, ClockInRecord, PrizeActivity, PrizeCode } from '@/domain/activities/checkIn'
import { createEndpoints } from '@/api/endpoints'

const { get, post } = createEndpoints()

interface Page { pageNum: number, pageSize: number }

/** The check-in activities that the user takes part in, and what he won there. */
export const activityRewardClient = {
  findMyActivityList: post<Paged<CheckinActivity>, Page>('activity/reward/findMyActivityList'),
  findActivityClockInList: post<ClockInRecord[] | null, { activityId: number }>('activity/reward/findActivityClockInList'),
  findActivityRewardsList: get<ActivityReward[] | null, { activityId: number }>('activity/reward/findActivityRewardsList'),
  findAllActivityWithCustomizeCodeList: post<Paged<PrizeActivity>, Page>('activity/reward/findAllActivityWithCustomizeCodeList'),
  findCustomizeCodeListByRewardGoodsId: get<PrizeCode[] | null, { rewardGoodsId: number }>('activity/reward/findCustomizeCodeListByRewardGoodsId'),
}
