/*
 * Keeps the community's service activities and the family's applications to them, and shapes both
 * for the client. Activity dates are worked out from day offsets when the table is made, while
 * status and taken places are computed from the applications whenever an activity is shown. A new
 * application therefore changes the status, the counts and the faces at once. Vitality is not
 * stored per person either: it follows from completed records.
 */
import type { Person } from '../data/people'
import type { ServiceActivity, ServiceActivityRecord } from '@/domain/activities/serviceActivity'
import dayjs from 'dayjs'
import { ApplicationType, ReviewStatus, ServiceActivityStatus } from '@/domain/activities/serviceActivity'
import { FATHER, MOTHER, personById } from '../data/people'
import { prose } from '../data/prose'
import { picture } from '../pictures/address'
import { nextId, table } from '../state'
import { videoAddress } from '../videos'

interface Event {
  name: string
  icon: string
  addr: string
  /** In days from the demo's start. */
  day: number
  /** Until registration opens; 0 when it has. */
  opensIn: number
  /**
   * Shown on the activity, and credited in a record once that application is completed.
   */
  vitality: number
  /** How many strangers have signed up, and for how many places. */
  users: [taken: number, places: number]
  volunteers: [taken: number, places: number]
  hasVideo?: true
}

const OUTLINE = `
  # 活动安排
  + 提前十分钟到场签到，领取当日手册
  + 听志愿者讲解，跟着做一遍
  + 自由交流，管家现场答疑
  # 志愿者做什么
  - 引导老人入座，帮忙量血压
  - 活动后收拾场地，约半小时`

/**
 * Position sets the id, and the applications below refer to these ids, so new events belong at the
 * end. The first four lie ahead, ids 5 to 12 lie 9 to 128 days back. With opensIn 0, registration
 * opened ten days before the demo's start, or before the event if that is earlier: day -9 gives
 * -19.
 */
const EVENTS: Event[] = [
  { name: '社区晨练：八段锦带练', icon: 'person-in-lotus-position', addr: '文三社区文化广场', day: 3, opensIn: 0, vitality: 30, users: [11, 40], volunteers: [2, 6], hasVideo: true },
  { name: '陪老人学用智能手机', icon: 'mobile-phone', addr: '文三社区活动中心二楼', day: 5, opensIn: 0, vitality: 50, users: [15, 15], volunteers: [3, 8] },
  { name: '秋日湖边写生', icon: 'artist-palette', addr: '西湖曲院风荷东门', day: 6, opensIn: 0, vitality: 20, users: [12, 12], volunteers: [4, 4] },
  { name: '居家急救小课堂', icon: 'adhesive-bandage', addr: '西湖文三路店会议室', day: 12, opensIn: 4, vitality: 40, users: [0, 30], volunteers: [0, 5] },
  ...['重阳敬老包饺子', '社区血压义诊', '旧衣捐赠整理日', '防诈骗宣传讲座', '小区绿植领养', '银发合唱排练', '健康厨房开放日', '冬季慢病讲座'].map((name, index): Event => ({
    name,
    icon: ['dumpling', 'stethoscope', 't-shirt', 'loudspeaker', 'potted-plant', 'musical-notes', 'pot-of-food', 'open-book'][index],
    addr: '文三社区活动中心',
    day: -9 - 17 * index,
    opensIn: 0,
    vitality: 20 + 10 * (index % 3),
    users: [18, 18],
    volunteers: [5, 5],
  })),
]

const dateText = (days: number, time: string) => `${dayjs().add(days, 'day').format('YYYY-MM-DD')} ${time}`
const onDay = (day: number) => ({ activityStartTime: dateText(day, '09:00:00'), activityEndTime: dateText(day, '11:00:00') })

/** The hours are fixed once, so that an activity does not move on with the days. */
export const serviceActivities = table(() => EVENTS.map((event, index) => ({
  id: index + 1,
  ...event,
  ...onDay(event.day),
  applyStartTime: dateText(event.opensIn || Math.min(event.day, 0) - 10, '08:00:00'),
  applyEndTime: dateText(event.day - 1, '18:00:00'),
})))
type HeldEvent = typeof serviceActivities[number]

/**
 * The type tells whether someone takes part or helps, and remark can hold the reason for a
 * refusal.
 */
interface Application {
  id: number
  activityId: number
  userId: number
  type: ApplicationType
  reviewStatus: number
  remark?: string
}

const { Volunteer: volunteer, User: participant } = ApplicationType

/**
 * Listed from the oldest activity to the newest, because recordsOf reverses the order. New
 * applications go to the end for the same reason.
 */
const serviceApplications = table<Application>(() => [
  { activityId: 12, userId: FATHER, type: volunteer, reviewStatus: ReviewStatus.completed },
  { activityId: 11, userId: FATHER, type: participant, reviewStatus: ReviewStatus.completed },
  { activityId: 8, userId: FATHER, type: volunteer, reviewStatus: ReviewStatus.failed, remark: '该场次志愿者需提供健康证明' },
  { activityId: 7, userId: FATHER, type: volunteer, reviewStatus: ReviewStatus.closed },
  { activityId: 6, userId: FATHER, type: volunteer, reviewStatus: ReviewStatus.completed },
  { activityId: 5, userId: FATHER, type: participant, reviewStatus: ReviewStatus.completed },
  { activityId: 2, userId: MOTHER, type: volunteer, reviewStatus: ReviewStatus.awaitsStart },
].map((row, index) => ({ id: index + 1, ...row })))

function takenPlaces(event: HeldEvent, type: ApplicationType) {
  // Strangers are a fixed number and the family's rows come on top: the second event has 3
  // strangers and one family member as volunteers, so 4 of 8. Rows count whatever their review
  // status.
  return (type === volunteer ? event.volunteers : event.users)[0] + serviceApplications.filter(row => row.activityId === event.id && row.type === type).length
}

function statusFor(user: Person, event: HeldEvent) {
  // Comes before the dates, so an applicant sees "applied" even after registration has closed. The
  // type is not compared: having applied as a volunteer also counts when signing up as a
  // participant.
  if (serviceApplications.some(({ activityId, userId }) => activityId === event.id && userId === user.id))
    return ServiceActivityStatus.applied
  if (dayjs().isAfter(event.applyEndTime))
    return ServiceActivityStatus.ended
  return dayjs().isBefore(event.applyStartTime) ? ServiceActivityStatus.notStarted : ServiceActivityStatus.open
}

export function eventShownTo(user: Person, event: HeldEvent, origin: string): ServiceActivity {
  const { id, name, icon, addr, activityStartTime, activityEndTime, applyStartTime, applyEndTime, vitality, users, volunteers, hasVideo } = event
  const family = serviceApplications.filter(({ activityId }) => activityId === id).map(({ userId }) => personById(userId).avatarUrl)
  // One face for each stranger of either type. Adding the id shifts the start, so the first event
  // begins with the second face and the next event with the third.
  const strangers = Array.from({ length: users[0] + volunteers[0] }, (_, index) => picture('avatar', ['old-woman-light', 'old-man-light', 'woman-light', 'man-light'][(index + id) % 4]))
  // In the answer, userNum and volunteerNum are the places, the ApplicatNum fields those taken.
  // Spreading an undefined hasVideo adds nothing, so the video fields are then absent.
  return {
    id,
    name,
    addr,
    activityStartTime,
    activityEndTime,
    applyStartTime,
    applyEndTime,
    introduce: prose(OUTLINE),
    ...hasVideo && { videoUrl: videoAddress(origin), coverUrl: origin + picture('cover', icon) },
    status: statusFor(user, event),
    totalVitality: vitality,
    userApply: [...family, ...strangers].map(avatarUrl => ({ avatarUrl })),
    userNum: users[1],
    userApplicatNum: takenPlaces(event, participant),
    volunteerNum: volunteers[1],
    volunteerApplicatNum: takenPlaces(event, volunteer),
  }
}

/**
 * Checks neither dates, places nor earlier applications; the caller must have done so.
 */
export function apply(user: Person, event: HeldEvent, type: ApplicationType) {
  // Only volunteers are looked at first.
  serviceApplications.push({ id: nextId(serviceApplications), activityId: event.id, userId: user.id, type, reviewStatus: type === volunteer ? ReviewStatus.awaitsReview : ReviewStatus.awaitsStart })
}

/** The newest first. */
export function recordsOf(user: Person, type: ApplicationType): ServiceActivityRecord[] {
  // filter makes a new array, so reverse leaves the table's order alone.
  return serviceApplications.filter(row => row.userId === user.id && row.type === type).reverse().map(({ id, activityId, reviewStatus, remark }) => {
    const { name: activityName, addr, activityStartTime, vitality } = serviceActivities.find(({ id }) => id === activityId)!
    // Anything but a completed record is worth 0. The father's four volunteer records give 30 + 0
    // + 0 + 30, so 60 in total.
    return { id, activityName, addr, activityStartTime, reviewStatus, remark, vitality: reviewStatus === ReviewStatus.completed ? vitality : 0 }
  })
}
