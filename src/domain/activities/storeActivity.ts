import { formatDateTime } from '@/utils/DateUtils'
import { buildUrl } from '@/utils/route'

export const ACTIVITY_PAGE = '/info/pages/activityDetail/index'

/** Where the user stands. Before registration opens the back end still takes, or refuses, his tap. */
export enum UserActivityStatus { Open = 0, Registered = 1, Ended = 2, Full = 3, Missed = 4, OpensSoon = 5, OpensLater = 6 }

export interface ActivityStore {
  id: number
  orgName: string
  orgAddr: string
}

/** A picture or video as an operator has entered it. */
export interface ActivityComponent {
  /** "video" in any letter case; anything else is a picture. */
  type?: string | null
  cover?: string | null
  url?: string | null
  fileUrl?: string | (string | null)[] | null
}

export interface StoreActivityDetail {
  /** 0 and 2: withdrawn. 1 and 3: on offer. Any other: to look at only. */
  status: number
  userActivityStatus: UserActivityStatus
  activityName: string
  /** 0 for everyone. */
  userLimitType: number
  registrationStartTime: string
  registrationEndTime: string
  startTime: string
  endTime: string
  storeInActivity?: number | boolean | null
  avatarUrls?: string[] | null
  enrollCount?: number | null
  /** The number of places; 0 or nothing for no limit. */
  participants?: number | null
  storeList?: ActivityStore[] | null
  description?: string | null
  componentList?: ActivityComponent[] | null
  shareTitle?: string | null
  shareImage?: string | null
}

export interface SignUpResult {
  activityRecordId: number
  activityName: string
  startTime: string
  endTime: string
  orgName?: string | null
  storeName?: string | null
  orgAddr?: string | null
}

export interface ActivityMediaItem {
  type: 'video' | 'image'
  cover: string
  url: string
}

export interface ActivityInvitation {
  /** The inviter's phone. */
  sharePhone?: string
  inviteUserId?: string | number
  inviteType?: string | number
  /** The activity. */
  bizId?: string | number
}

export const isWithdrawn = ({ status }: StoreActivityDetail) => [0, 2].includes(status)
export const isOnOffer = ({ status }: StoreActivityDetail) => [1, 3].includes(status)

export const awaitsOpening = (standing?: UserActivityStatus) => standing === UserActivityStatus.OpensSoon || standing === UserActivityStatus.OpensLater
export const mayRegister = (standing: UserActivityStatus) => standing === UserActivityStatus.Open || awaitsOpening(standing)

/** Why there is nothing left to register for. */
export const closedTexts: Partial<Record<UserActivityStatus, string>> = {
  [UserActivityStatus.Ended]: '活动已结束',
  [UserActivityStatus.Missed]: '很遗憾，已错过活动报名时间',
  [UserActivityStatus.Full]: '很遗憾，活动人数已满',
}

/** Undefined when the places are not limited. */
export function placesLeft({ participants, enrollCount }: StoreActivityDetail) {
  return participants ? Math.max(0, participants - (enrollCount ?? 0)) : undefined
}

/** What the banner shows. An entry without any address is left out. */
export function activityMedia(componentList: ActivityComponent[] | null | undefined): ActivityMediaItem[] {
  return (componentList ?? []).flatMap(({ type, cover, url, fileUrl }) => {
    const [file] = [fileUrl].flat().filter(Boolean)
    const shown = cover || url || file
    return shown ? [{ type: type?.toLowerCase() === 'video' ? 'video' : 'image', cover: shown, url: url || shown }] : []
  })
}

/** The page that a shared card opens. */
export function activitySharePath({ sharePhone, inviteUserId, inviteType, bizId }: ActivityInvitation) {
  const query = Object.entries({ sharePhone, inviteUserId, inviteType, bizType: 'ACTIVITY', bizId }).filter(([, value]) => value)
  return buildUrl(ACTIVITY_PAGE, Object.fromEntries(query))
}

/** To the minute. A text that is no date only loses its seconds. */
export function recordTimeText(text: string | null | undefined) {
  return text ? formatDateTime(text, 'YYYY-MM-DD HH:mm') || text.replace(/:\d{2}$/, '') : ''
}
