/*
 * Moves the demo's state along by hand: when rights and cards end, what is on sale, and how
 * appointments and applications are answered. The handlers change the same objects that the
 * ordinary routes read, so the next request already sees the result.
 */
import type { Routes } from '../endpoint'
import dayjs from 'dayjs'
import { APPOINTMENT_STATUS } from '@/domain/membership/appointments'
import { EQUITY_STATUS } from '@/domain/membership/equity'
import { refuse } from '../endpoint'
import { appointments, bookingRule } from './butlers/appointments'
import { healthCardOf } from './codes/healthCards'
import { onSale, rightsUnder } from './rights/equity'
import { numbersOf } from './rights/kin'
import { review } from './rights/volunteers'

const { TO_BE_CONFIRMED, CONFIRMED, DECLINED } = APPOINTMENT_STATUS

interface Change { status?: number, endsIn?: number }

/** Without a state of its own, what has ended is due for renewal. */
function change(held: { status: number, expireTime: string }, { status, endsIn }: Change, ended: number) {
  // Counted in hours so that part of a day works: 0.5 ends twelve hours from now, and -1 ended a
  // day ago.
  if (endsIn !== undefined)
    held.expireTime = dayjs().add(endsIn * 24, 'hour').format('YYYY-MM-DD HH:mm:ss')
  // A given status wins. Otherwise a negative `endsIn` sets `ended`, and zero or more leaves the
  // status alone.
  held.status = status ?? (endsIn !== undefined && endsIn < 0 ? ended : held.status)
}

/** What time, the butler and the reviewer do. Only the controls of the simulated phone ask for it. */
export const membershipControls: Routes = {
  'POST demo/changeRights': ({ user, params }) => {
    // `kin` is an index into the user's numbers, the first one if it is left out.
    change(rightsUnder(numbersOf(user)[params.kin ?? 0]) ?? refuse('没有可以更改的权益'), params, EQUITY_STATUS.TO_BE_RENEWED)
  },
  'POST demo/changeHealthCard': ({ user, params }) => {
    const card = healthCardOf(user) ?? refuse('您还没有服务卡')
    // Its own status is passed as `ended`, so a card that runs out changes only its date.
    change(card, params, card.status)
  },
  'POST demo/setOnSale': ({ params }) => void Object.assign(onSale, { [params.goods]: params.isOnSale }),
  'POST demo/setBookingRule': ({ params }) => void Object.assign(bookingRule, params),
  'POST demo/answerAppointment': ({ user, params }) => {
    // With several waiting, the last one in the table is answered.
    const appointment = appointments.filter(({ userId, orderStatus }) => userId === user.id && orderStatus === TO_BE_CONFIRMED).at(-1) ?? refuse('没有等待确认的预约')
    appointment.orderStatus = params.isConfirmed ? CONFIRMED : DECLINED
  },
  'POST demo/reviewVolunteer': ({ user, params }) => review(user, params.failReason ?? null),
}
