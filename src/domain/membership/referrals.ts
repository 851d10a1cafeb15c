/** Someone whom the user has brought in. */
export interface PromotionRecord {
  userName?: string | null
  /** "1" man, else woman. */
  sex?: string | number | null
  age?: number | null
  phone?: string | null
  /** A member's; nobody else has one. */
  level?: string | number | null
  levelName?: string | null
  deviceId?: string | null
  popularizeNum?: number | null
  cultivateNum?: number | null
  /** In yuan, as the next two. */
  directReward?: number | null
  indirectReward?: number | null
  cultivateReward?: number | null
  createTime?: string | null
  regTime?: string | null
  actTime?: string | null
}

/** What the user was paid for one purchase. */
export interface EarningsRecord {
  /** 1 for promoting, 2 for managing, 3 and 4 for advising. */
  rewardType?: number | null
  rewardPrice?: number | null
  /** 1 for the buyer himself, 2 for one of his family. */
  buyType?: number | null
  buyUserName?: string | null
  buyUserSex?: string | number | null
  buyUserAge?: number | null
  buyUserPhone?: string | null
  popularizeUserName?: string | null
  popularizeUserSex?: string | number | null
  popularizeUserAge?: number | null
  popularizeUserPhone?: string | null
  orderNo?: string | null
  createTime?: string | null
}

interface MemberQuery { pageNum: number, pageSize: number, userInfo?: string }
export type PromotionQuery = MemberQuery & { userType?: string, month?: string }
export type EarningsQuery = MemberQuery & { rewardType?: string, time?: string }
