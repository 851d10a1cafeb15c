/** Where the user stands. */
export const ServiceActivityStatus = { ended: -1, applied: 0, open: 1, notStarted: 2 } as const

export enum ApplicationType { User = 1, Volunteer = 2 }

/** An event to which one comes as a participant or helps as a volunteer, who earns vitality points. */
export interface ServiceActivity {
  id: number
  name: string
  addr: string
  activityStartTime: string
  activityEndTime: string
  /** The sign-up period. */
  applyStartTime: string
  applyEndTime: string
  /** HTML. */
  introduce?: string | null
  videoUrl?: string | null
  coverUrl?: string | null
  status: number
  /** What a volunteer earns. */
  totalVitality: number
  userApply?: { avatarUrl?: string | null }[] | null
  /** The places of the participants and those taken, in an order that only the back end knows. */
  userNum: number
  userApplicatNum: number
  /** The same for volunteers. */
  volunteerNum: number
  volunteerApplicatNum: number
}

export interface ListedServiceActivity extends ServiceActivity {
  /** The first three who applied. */
  userApplyList: { avatarUrl?: string | null }[]
  /** No participant's place is left. Like the next one, only while one may sign up. */
  isUserAccomplish: boolean
  isVolunteerAccomplish: boolean
}

export interface ServiceActivityRecord {
  id?: number
  activityName: string
  addr: string
  activityStartTime: string
  reviewStatus: number
  /** Why the review failed. */
  remark?: string | null
  /** What a completed volunteer has earned. */
  vitality?: number | null
}

export interface ServiceActivityApplication {
  userId: string
  activityId: number
  userName: string
  type: ApplicationType
  age: string
}

export function listedActivity(activity: ServiceActivity): ListedServiceActivity {
  const isOpen = activity.status === ServiceActivityStatus.open
  return {
    ...activity,
    userApplyList: Array.isArray(activity.userApply) ? activity.userApply.slice(0, 3) : [],
    isUserAccomplish: isOpen && activity.userNum === activity.userApplicatNum,
    isVolunteerAccomplish: isOpen && activity.volunteerNum === activity.volunteerApplicatNum,
  }
}

export const applicantCount = ({ userApply }: ServiceActivity) => Array.isArray(userApply) ? userApply.length : 0

const { ended, applied, open, notStarted } = ServiceActivityStatus
const stateTexts: Record<number, string | undefined> = { [open]: '立即申请', [applied]: '已申请', [ended]: '已结束', [notStarted]: '暂未开始' }

/** What the list's button says. */
export function activityStateText({ status, isUserAccomplish, isVolunteerAccomplish }: ListedServiceActivity) {
  return isUserAccomplish && isVolunteerAccomplish ? '人数已满' : stateTexts[status] ?? ''
}

/** What the detail's button for participants says. */
export const participantButtonText = ({ status }: ServiceActivity) => status === open ? '报名活动' : stateTexts[status] ?? '报名活动'

/** The state of a sign-up. */
export const ReviewStatus = { closed: -1, awaitsReview: 0, awaitsStart: 1, failed: 2, completed: 3 } as const

/** Every line break becomes an empty paragraph, which leaves no gap. */
export const introductionHtml = ({ introduce }: ServiceActivity) => introduce?.replace(/<br\s*\/?>/gi, '<p style="margin:0"></p>') ?? ''
