/*
 * Connects the booking endpoints to the appointments module, which holds the rule, the projects
 * and the bookings. The handlers themselves do little more than search, filter by user and cut
 * lists into pages.
 */
import type { ReservationTimeSlots } from '@/domain/membership/appointments'
import type { Routes } from '~demo/server/endpoint'
import { pageOf } from '~demo/server/endpoint'
import { requireSelf } from '~demo/server/family/family'
import { appointments, book, bookingRule, projects, recordOf, slotsOn } from './appointments'

/**
 * A project search without a name matches all projects, since each name includes the empty string.
 * In the list of bookings, filter makes a new array, so sorting by latest date doesn't reorder the
 * shared table.
 */
export const appointmentRoutes: Routes = {
  'GET customer/reservation/rule': () => bookingRule,
  'POST customer/reservation/getOrgReservationSettings': ({ user, params }): ReservationTimeSlots => slotsOn(user, params.date),
  'POST customer/reservation/reservationProjectPageList': ({ params }) => pageOf(projects.filter(({ projectName }) => projectName.includes(String(params.projectName ?? '').trim())), params),

  'POST customer/reservation/add': ({ user, params }) => {
    // Must come before `book`, which always books for the signed-in user and never looks at
    // params.userId.
    requireSelf(user, params.userId)
    return book(user, params)
  },

  'POST customer/reservation/recore': ({ user, params }) => pageOf(appointments
    .filter(({ userId, orderStatus }) => userId === user.id && orderStatus === params.orderStatus)
    .sort((a, b) => b.reservationDate.localeCompare(a.reservationDate))
    .map(recordOf), params),
}
