/*
 * Holds the stores' activities and who has registered for them. Dates become fixed when the tables
 * are made, whereas a user's standing, the number enrolled and a registration's status are worked
 * out from the clock and the rows on each request. Registering only appends a row, and redeeming
 * sets its redeemTime; the other figures follow from that. The checks on whether someone may
 * register are left to the caller.
 */
import type { Person } from '../data/people'
import type { ActivityStore, StoreActivityDetail } from '@/domain/activities/storeActivity'
import dayjs from 'dayjs'
import { RegistrationStatus } from '@/domain/activities/registration'
import { UserActivityStatus } from '@/domain/activities/storeActivity'
import { DAUGHTER, FATHER, MOTHER, personById } from '../data/people'
import { prose } from '../data/prose'
import { picture } from '../pictures/address'
import { nextId, table } from '../state'
import { videoAddress } from '../videos'

interface StoreActivity {
  id: number
  name: string
  icon: string
  /** In days from the demo's start: when registration opens and closes, then when the activity takes place. */
  registration: [from: number, to: number]
  /**
   * Like the registration days, an offset that dateText turns into a date.
   */
  day: number
  /** 0 and 2 withdrawn, 1 and 3 on offer, 4 to look at only. */
  status: number
  /**
   * How many stores take part, counted from the start of STORES.
   */
  stores: number
  /**
   * Without it there is no limit; the client is then sent 0.
   */
  places?: number
  /** Registered besides the demo's people. */
  strangers?: number
  hasVideo?: true
  /** For a chosen group. */
  isLimited?: true
  description: string
}

const STORES: ActivityStore[] = [
  { id: 11, orgName: '西湖文三路店', orgAddr: '杭州市西湖区文三路216号一楼' },
  { id: 12, orgName: '拱墅运河店', orgAddr: '杭州市拱墅区小河路58号' },
  { id: 13, orgName: '滨江江南大道店', orgAddr: '杭州市滨江区江南大道1090号二楼' },
]

const WALK = `
  # 怎么走
  + 七点半在门店集合，量血压、领号码布
  + 跟着领队热身十分钟，动作见上方视频
  + 沿湖走三公里，中途在湖畔亭休息一次
  # 请带上
  - 防滑的运动鞋和一瓶温水
  - 常用药和紧急联系人的电话
  > 血压高于 160/100 mmHg 的当天，请先休息，改日再来。`

export const WALK_ID = 1

/**
 * Ids above 8 are the past monthly sessions, and the registrations below select them by that
 * bound, so another activity needs its id chosen with care. The walk has 47 strangers and two of
 * the family registered, 49 of 50, so one more registration fills it.
 */
const ACTIVITIES: StoreActivity[] = [
  { id: WALK_ID, name: '湖畔晨练健步走', icon: 'running-shoe', registration: [-6, 3], day: 4, status: 1, stores: 3, places: 50, strangers: 47, hasVideo: true, description: WALK },
  { id: 2, name: '低盐家常菜品鉴会', icon: 'green-salad', registration: [1, 6], day: 8, status: 1, stores: 1, places: 20, description: '营养师现场做三道低盐家常菜，边尝边讲。' },
  { id: 3, name: '免费骨密度检测', icon: 'bone', registration: [-5, 2], day: 3, status: 3, stores: 2, places: 30, strangers: 30, description: '十分钟出结果，由康复师当面讲解。' },
  { id: 4, name: '八段锦入门班', icon: 'person-in-lotus-position', registration: [-12, -1], day: 2, status: 1, stores: 1, strangers: 16, description: '从站姿学起，每次四十分钟。' },
  { id: 5, name: '重阳节血压义诊', icon: 'pressure-meter', registration: [-30, -16], day: -15, status: 1, stores: 3, strangers: 86, description: '三家门店同时义诊，感谢参与。' },
  { id: 6, name: '夏季养生茶会', icon: 'teacup-without-handle', registration: [-4, 4], day: 5, status: 2, stores: 1, description: '活动取消。' },
  { id: 7, name: '会员年度健康讲堂', icon: 'open-book', registration: [-3, 9], day: 10, status: 4, stores: 1, isLimited: true, description: '面向年度会员，由管家逐一邀请。' },
  { id: 8, name: '睡眠改善小组', icon: 'crescent-moon', registration: [-9, -2], day: 1, status: 1, stores: 1, places: 12, strangers: 9, description: '六人一组，管家带着记睡眠日记。' },
  // What the family has been to, or missed.
  ...Array.from({ length: 10 }, (_, index): StoreActivity => ({
    id: 9 + index,
    name: ['每月血糖义诊', '居家防跌倒课堂'][index % 2],
    icon: ['drop-of-blood', 'house-with-garden'][index % 2],
    registration: [-40 - 30 * index, -32 - 30 * index],
    day: -30 - 30 * index,
    status: 1,
    stores: 1,
    strangers: 24,
    description: '每月一次，到店即可参加。',
  })),
]

const dateText = (days: number, time: string) => `${dayjs().add(days, 'day').format('YYYY-MM-DD')} ${time}`

/** The hours are fixed once, so that an activity does not move on with the days. */
export const storeActivities = table(() => ACTIVITIES.map(({ registration: [from, to], day, ...activity }) => ({
  ...activity,
  registrationStartTime: dateText(from, '09:00:00'),
  registrationEndTime: dateText(to, '18:00:00'),
  startTime: dateText(day, '07:30:00'),
  endTime: dateText(day, '10:30:00'),
})))
type HeldActivity = typeof storeActivities[number]

/**
 * A redeemTime marks the registration as used.
 */
interface Registration {
  id: number
  activityId: number
  userId: number
  redeemTime?: string
}

/**
 * The sessions are reversed to put the oldest first, as readers of this table reverse it again.
 * Ids divisible by 3 (9, 12, 15 and 18) get no redeemTime, since spreading 0 adds nothing, and so
 * appear as expired.
 */
export const activityRegistrations = table<Registration>(() => [
  ...ACTIVITIES.filter(({ id }) => id > 8).reverse().map(({ id, day }) => ({ activityId: id, userId: FATHER, ...id % 3 && { redeemTime: dateText(day, '07:52:16') } })),
  { activityId: 5, userId: FATHER, redeemTime: dateText(-15, '08:05:43') },
  { activityId: 4, userId: FATHER },
  { activityId: WALK_ID, userId: MOTHER },
  { activityId: WALK_ID, userId: DAUGHTER },
].map((row, index) => ({ id: index + 1, ...row })))

const isPast = (time: string) => dayjs().isAfter(time)
const registeredFor = (activity: HeldActivity) => activityRegistrations.filter(({ activityId }) => activityId === activity.id)
/**
 * Strangers are only a number; the family's rows are added to it.
 */
const enrolledIn = (activity: HeldActivity) => (activity.strangers ?? 0) + registeredFor(activity).length

/**
 * The order decides. An activity that is over counts as ended even for those registered, and
 * registration comes before closing dates and places, so a registered person does not see "missed"
 * or "full". Activity 8 has 9 of 12 places taken but is missed, because registration has closed.
 * Without a user, no row matches and the rest still applies.
 */
function standingOf(user: Person | undefined, activity: HeldActivity) {
  if (isPast(activity.endTime))
    return UserActivityStatus.Ended
  if (registeredFor(activity).some(({ userId }) => userId === user?.id))
    return UserActivityStatus.Registered
  if (isPast(activity.registrationEndTime))
    return UserActivityStatus.Missed
  if (!isPast(activity.registrationStartTime))
    return UserActivityStatus.OpensSoon
  return activity.places && enrolledIn(activity) >= activity.places ? UserActivityStatus.Full : UserActivityStatus.Open
}

function componentsOf({ icon, hasVideo }: HeldActivity, origin: string) {
  // Each activity gets its cover, with fileUrl as a list. A video adds two entries: the video with
  // its own cover, and a picture without a type whose fileUrl is a plain string.
  return [
    { type: 'image', fileUrl: [picture('cover', icon)] },
    ...hasVideo ? [{ type: 'VIDEO', cover: picture('cover', 'person-in-lotus-position'), url: videoAddress(origin) }, { fileUrl: picture('cover', 'national-park') }] : [],
  ]
}

export function activityShownTo(user: Person | undefined, activity: HeldActivity, origin: string): StoreActivityDetail {
  const { id, name, icon, status, places, stores, isLimited, description, registrationStartTime, registrationEndTime, startTime, endTime } = activity
  // At most three faces, and no more than there are strangers.
  const faces = ['old-man-light', 'old-woman-light', 'man-white-hair-light'].slice(0, activity.strangers ?? 0).map(face => picture('avatar', face))
  // status is passed on as stored and is not part of the user's standing, so a withdrawn activity
  // can still read as open there. The latest registered come first among the avatars.
  return {
    status,
    userActivityStatus: standingOf(user, activity),
    activityName: name,
    userLimitType: Number(!!isLimited),
    registrationStartTime,
    registrationEndTime,
    startTime,
    endTime,
    storeInActivity: 1,
    avatarUrls: [...registeredFor(activity).map(({ userId }) => personById(userId).avatarUrl!).reverse(), ...faces],
    enrollCount: enrolledIn(activity),
    participants: places ?? 0,
    storeList: STORES.slice(0, stores),
    description: prose(description),
    componentList: id === 7 ? [] : componentsOf(activity, origin),
    shareTitle: `邀您一起参加：${name}`,
    shareImage: picture('cover', icon),
  }
}

/**
 * The store shown is the first one, whichever stores hold the activity.
 */
export function registrationShown({ id, activityId, redeemTime = undefined }: Registration, origin: string) {
  const activity = storeActivities.find(({ id }) => id === activityId)!
  const { name: activityName, startTime, endTime } = activity
  const { orgName, orgAddr } = STORES[0]
  // Redeeming is looked at first, so a used registration stays used after the activity ends. Only
  // one that was not redeemed can expire.
  const status = redeemTime ? RegistrationStatus.used : isPast(endTime) ? RegistrationStatus.expired : RegistrationStatus.pending
  return { id, status, hasRedeemed: Number(!!redeemTime), redeemTime: redeemTime ?? null, activityName, orgName, orgAddr, startTime, endTime, componentList: componentsOf(activity, origin) }
}

/**
 * Does not check places, dates or repeats. The new row is returned so that the caller can show its
 * id.
 */
export function register(user: Person, activity: HeldActivity) {
  const registration: Registration = { id: nextId(activityRegistrations), activityId: activity.id, userId: user.id }
  activityRegistrations.push(registration)
  return registration
}
