import dayjs from 'dayjs'
import { today } from '@/utils/DateUtils'

/** What may be booked with a butler at all. */
export interface ReservationRule {
  /** How many days after today can still be booked. */
  openDate: number
  /** The allowed weekdays, such as "1,2,3,4,5": 1 is Monday, 7 Sunday. */
  reservationDate: string
  /** 1: only with a butler of one's own. */
  reservationType: number
}

export const WITH_OWN_BUTLER = 1

export interface ReservationTimeSlots {
  /** "09:30" */
  timeSlot?: string[] | null
  /** Those that can't be booked. */
  removeTimeSlot?: string[] | null
}

export interface ReservationProject {
  /** Null until the user has chosen, `NO_PROJECT.id` when he wants none. */
  id: number | null
  projectName: string
  /** In minutes. */
  serviceTime?: number | null
  projectDescription?: string | null
}

export const NO_PROJECT: ReservationProject = { id: -1, projectName: '暂不选择项目' }

export interface ReservationRequest {
  /** Empty for a user without a butler. */
  butlerId: number | ''
  /** "2026-06-17" */
  reservationDate: string
  userId?: number
  /** Null without a project. */
  projectId: number | null
  /** "09:30:00" */
  startTime: string
  weekNum: number
  remark: string
}

/** What the page after a booking shows. */
export interface AppointmentSummary {
  projectName?: string
  serviceTime?: number | null
  /** "2026-06-17 09:30" */
  date?: string
  remark?: string
}

export const APPOINTMENT_STATUS = { TO_BE_CONFIRMED: 2, CONFIRMED: 3, DECLINED: 4, EXPIRED: 7 } as const
export type AppointmentStatus = typeof APPOINTMENT_STATUS[keyof typeof APPOINTMENT_STATUS]

export interface AppointmentRecord {
  id?: number
  orderStatus: AppointmentStatus
  reservationDate: string
  startTime: string
  weekNum: number
  /** The butler's; none while nobody has taken it. */
  realname?: string | null
  mobilePhone?: string | null
  avatar?: string | null
  gender?: number | string | null
  projectName?: string | null
  serviceTime?: number | null
  remark?: string | null
}

/** Sunday has two numbers: 0 for the phone, 7 for the back end. */
const WEEKDAYS = ['周日', '周一', '周二', '周三', '周四', '周五', '周六', '周日']
const NEAR_DAYS = ['今天', '明天', '后天']
const FEWEST_DAYS = 7

/** The weekdays that a rule allows, from 0 for Sunday. */
const allowedWeekdays = ({ reservationDate }: Pick<ReservationRule, 'reservationDate'>) => [0, 1, 2, 3, 4, 5, 6].filter(day => reservationDate.replace('7', '0').includes(String(day)))

/** The days of the strip over the time slots: a week, or as far as the rule reaches. */
export function buildReservationDays(rule: ReservationRule, firstDay: string) {
  const weekdays = allowedWeekdays(rule)
  return Array.from({ length: Math.max(rule.openDate + 1, FEWEST_DAYS) }, (_, ahead) => {
    const day = dayjs(firstDay).add(ahead, 'day')
    return {
      time: day.format('YYYY-MM-DD'),
      label: NEAR_DAYS[ahead] ?? WEEKDAYS[day.day()],
      date: day.format('MM.DD'),
      disabled: ahead > rule.openDate || !weekdays.includes(day.day()),
    }
  })
}

/** What the calendar offers. It always reaches tomorrow, which the strip may not. */
export function bookableRange(rule: Pick<ReservationRule, 'openDate' | 'reservationDate'>) {
  const [first, last] = [0, rule.openDate || 1].map(ahead => dayjs(today.value).add(ahead, 'day').format('YYYY-MM-DD'))
  return { first, last, weekdays: allowedWeekdays(rule) }
}

/** The weekday as the back end counts: 1 Monday to 7 Sunday. */
export const weekNum = (date: string) => dayjs(date).day() || 7

/** "2026-06-21 09:00（周日）" */
export function appointmentTimeLine({ reservationDate, startTime, weekNum }: Pick<AppointmentRecord, 'reservationDate' | 'startTime' | 'weekNum'>) {
  return `${reservationDate} ${startTime.slice(0, 5)}（${WEEKDAYS[weekNum] ?? ''}）`
}
