/*
 * Keeps the demo's butler appointments and decides what can be booked. `slotsOn` tells which times
 * of a day are gone, and `book` asks it again before adding a row, so that the offer and the check
 * agree. `recordOf` turns a stored row into what the app shows, looking up butler and project by
 * id. The rule and the table of appointments are shared state that changes while the server runs.
 */
import type { AppointmentRecord, AppointmentStatus, ReservationProject, ReservationRule } from '@/domain/membership/appointments'
import type { Person } from '~demo/server/data/people'
import dayjs from 'dayjs'
import { APPOINTMENT_STATUS, buildReservationDays, weekNum, WITH_OWN_BUTLER } from '@/domain/membership/appointments'
import { BUTLER_ID, FATHER, MOTHER } from '~demo/server/data/people'
import { randomFor } from '~demo/server/data/random'
import { refuse } from '~demo/server/endpoint'
import { nextId, onWorldReset, table } from '~demo/server/state'
import { butlerById, butlerOf } from './butlers'

const { TO_BE_CONFIRMED, CONFIRMED, DECLINED, EXPIRED } = APPOINTMENT_STATUS

interface Appointment {
  id: number
  userId: number
  butlerId: number
  orderStatus: AppointmentStatus
  reservationDate: string
  /** "09:30" */
  slot: string
  /**
   * Null for an appointment without a particular project.
   */
  projectId: number | null
  remark: string
}

/**
 * Kept apart from `bookingRule`, which gets changed, so that a reset has the first values to
 * return to.
 */
const firstRule: ReservationRule = { openDate: 20, reservationDate: '1,2,3,4,5,6', reservationType: WITH_OWN_BUTLER }
/** `demo.setBookingRule()` in the browser changes it. */
export const bookingRule = { ...firstRule }
// Assigns into the same object, because other modules have imported it and would go on reading the
// old one if it were replaced.
onWorldReset(() => Object.assign(bookingRule, firstRule))

/**
 * Slots are compared as text, so they must keep the form HH:mm with a leading zero.
 */
const SLOTS = '08:30 09:00 09:30 10:00 10:30 11:00 13:30 14:00 14:30 15:00 15:30 16:00 16:30 17:00'.split(' ')

/**
 * A project's id is its position plus one, and the appointments below refer to ids, so new names
 * belong at the end. The 23 expired appointments also need at least 23 names.
 */
const VISITS = '上门量血压 血糖监测指导 用药整理 体检报告解读 居家安全检查 康复锻炼指导 膝关节养护 颈肩放松 足部护理 助浴服务 压疮护理 伤口换药 陪同就医 代办取药 营养膳食指导 睡眠调理 心理陪伴 手表使用指导 体脂秤使用指导 家属陪护培训 防跌倒训练 记忆力训练 慢病随访 季节养生指导 急救知识讲解'.split(' ')

/** They fill two pages. Now and then one has neither a duration nor a description. */
export const projects: ReservationProject[] = VISITS.map((projectName, index) => ({
  id: index + 1,
  projectName,
  ...index % 6 !== 5 && { serviceTime: 30 + index % 3 * 15, projectDescription: `管家上门提供${projectName}，请提前准备好相关的病历和正在吃的药。` },
}))

const dateIn = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD')

/** The next day on which butlers work, after so many days. */
function workday(days: number) {
  const date = dateIn(days)
  // Day 7 is the one that the first rule leaves out, so a date falling on it moves one day on.
  return weekNum(date) === 7 ? dateIn(days + 1) : date
}

function booked(userId: number, orderStatus: AppointmentStatus, reservationDate: string, slot: string, projectId: number | null, remark = ''): Omit<Appointment, 'id'> {
  return { userId, butlerId: BUTLER_ID, orderStatus, reservationDate, slot, projectId, remark }
}

/**
 * The rows are built by a function, with dates counted from the current day. Expired visits lie 14
 * days apart, starting 6 days back, and begin again with the first slot after the fourteenth.
 */
export const appointments = table<Appointment>(() => [
  booked(FATHER, TO_BE_CONFIRMED, workday(3), '10:00', 1, '家里的血压计好像不准，麻烦带一台。'),
  booked(FATHER, CONFIRMED, workday(1), '14:30', 4),
  booked(FATHER, CONFIRMED, workday(8), '09:00', null),
  booked(FATHER, DECLINED, workday(5), '16:00', 13),
  ...Array.from({ length: 23 }, (_, index) => booked(FATHER, EXPIRED, workday(-6 - index * 14), SLOTS[index % SLOTS.length], projects[index].id)),
  booked(MOTHER, TO_BE_CONFIRMED, workday(2), '15:00', 6),
].map((row, index) => ({ id: index + 1, ...row })))

/**
 * A declined or expired appointment gives its slot back.
 */
const isHeld = ({ orderStatus }: Appointment) => orderStatus === TO_BE_CONFIRMED || orderStatus === CONFIRMED

/** What can't be booked any more on a day: past slots, other users' of the demo, and those of people outside it. */
export function slotsOn(user: Person, date: string) {
  // Users without a butler share the id 0, which is also what `book` stores for them, so their
  // bookings block each other's slots.
  const butlerId = butlerOf(user)?.id ?? 0
  const taken = appointments.filter(row => isHeld(row) && row.butlerId === butlerId && row.reservationDate === date).map(({ slot }) => slot)
  // The random part stands for bookings by people outside the demo, about one slot in five. Its
  // keys are butler, date and slot; it has to give the same result for the same keys, or `book`
  // would refuse a slot that was just offered.
  const removeTimeSlot = SLOTS.filter(slot => taken.includes(slot) || dayjs(`${date} ${slot}`).isBefore(dayjs()) || randomFor('slot', butlerId, date, slot).chance(0.2))
  return { timeSlot: SLOTS, removeTimeSlot }
}

export function book(user: Person, params: Record<string, any>) {
  const { reservationDate, projectId, remark = '' } = params
  const butler = butlerOf(user)
  if (bookingRule.reservationType === WITH_OWN_BUTLER && !butler)
    refuse('您还没有专属管家')
  // The day is checked against the current rule, so a rule changed after the page was opened
  // already counts.
  if (!buildReservationDays(bookingRule, dateIn(0)).some(({ time, disabled }) => time === reservationDate && !disabled))
    refuse('这一天不能预约')
  // The app sends seconds as well: "09:30:00" becomes "09:30". A missing time turns into text that
  // matches no slot and is refused below.
  const slot = String(params.startTime).slice(0, 5)
  const { timeSlot, removeTimeSlot } = slotsOn(user, reservationDate)
  if (!timeSlot.includes(slot) || removeTimeSlot.includes(slot))
    refuse('该时间段已被预约，请选择其他时间')
  // Null means no project and passes; anything else must equal an existing id, without conversion
  // from text.
  if (projectId !== null && !projects.some(({ id }) => id === projectId))
    refuse('预约项目不存在')
  const id = nextId(appointments)
  // Reached after all checks have passed, as refuse throws. A remark is cut to 100 characters.
  appointments.push({ id, userId: user.id, butlerId: butler?.id ?? 0, orderStatus: TO_BE_CONFIRMED, reservationDate, slot, projectId, remark: String(remark).slice(0, 100) })
  return id
}

/**
 * Adds the seconds that `book` cut off. If the butler or project isn't found, the fields taken
 * from them are undefined and the record is still returned.
 */
export function recordOf({ id, butlerId, orderStatus, reservationDate, slot, projectId, remark }: Appointment): AppointmentRecord {
  const { realname, phone, avatar, gender } = butlerById(butlerId) ?? {}
  const { projectName, serviceTime } = projects.find(({ id }) => id === projectId) ?? {}
  return { id, orderStatus, reservationDate, startTime: `${slot}:00`, weekNum: weekNum(reservationDate), realname, mobilePhone: phone, avatar, gender, projectName, serviceTime, remark }
}
