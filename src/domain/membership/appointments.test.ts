/*
 * Checks the strip of bookable days, the calendar's range and the two numbers of Sunday. The dates
 * are fixed, so the expected weekdays hold on whatever day the tests run.
 */
import { expect, it, vi } from 'vitest'
import { appointmentTimeLine, bookableRange, buildReservationDays, weekNum } from './appointments'

const WEDNESDAY = '2026-06-17'
/**
 * Draws the strip as a text that starts on the Wednesday: x can be booked, - is disabled.
 */
const openDays = (openDate: number, reservationDate: string) => buildReservationDays({ openDate, reservationDate, reservationType: 1 }, WEDNESDAY).map(({ disabled }) => disabled ? '-' : 'x').join('')

it('shows a week at least, and opens the allowed weekdays within reach', () => {
  // An openDate of 10 makes 11 days, Wednesday to the Saturday of the next week, with gaps at the
  // weekends. An openDate of 0 opens today alone, yet seven days are drawn.
  expect([openDays(0, '1,2,3,4,5,6,7'), openDays(10, '1,2,3,4,5'), openDays(6, '7'), openDays(3, '')]).toEqual(['x------', 'xxx--xxxxx-', '----x--', '-------'])
  expect(buildReservationDays({ openDate: 6, reservationDate: '1', reservationType: 1 }, '2026-06-29').slice(1, 4)).toMatchObject([
    { time: '2026-06-30', label: '明天', date: '06.30' },
    { time: '2026-07-01', label: '后天', date: '07.01' },
    { time: '2026-07-02', label: '周四', date: '07.02' },
  ])
})

it('offers tomorrow in the calendar even where the strip ends today', () => {
  // Months count from 0, so this is 30 June at 23:00, and tomorrow falls in July.
  vi.useFakeTimers({ now: new Date(2026, 5, 30, 23), toFake: ['Date'] })
  // An openDate of 0 falls back to 1 here, and the rule's 7 comes back as 0 for Sunday.
  expect(bookableRange({ openDate: 0, reservationDate: '1,7' })).toEqual({ first: '2026-06-30', last: '2026-07-01', weekdays: [0, 1] })
  expect(bookableRange({ openDate: 10, reservationDate: '' })).toEqual({ first: '2026-06-30', last: '2026-07-10', weekdays: [] })
})

it('counts a Sunday as 7, and reads it as 0 too', () => {
  expect([weekNum('2026-06-21'), weekNum('2026-06-22')]).toEqual([7, 1])
  expect([7, 0].map(weekNum => appointmentTimeLine({ reservationDate: '2026-06-21', startTime: '09:00:00', weekNum }))).toEqual(Array.from({ length: 2 }).fill('2026-06-21 09:00（周日）'))
})
