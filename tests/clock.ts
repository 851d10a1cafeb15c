// Importing this file sets the clock of the process, so that no test depends on when it is run.
import process from 'node:process'

process.env.TZ = 'Asia/Shanghai'

/** An ordinary Wednesday afternoon, unless TEST_TIME names another moment. */
const TEST_TIME = Date.parse(process.env.TEST_TIME || '2026-06-17T15:00:00+08:00')
if (Number.isNaN(TEST_TIME))
  throw new Error(`TEST_TIME must be a moment such as 2027-01-01T00:03:00+08:00, not ${process.env.TEST_TIME}`)

const RealDate = Date

/** Moves this realm's `Date` by `offset` ms; the clock runs on. It uses nothing outside itself, so it can be sent to a browser. */
export function shiftClock(offset: number) {
  // Methods, since tsx wraps a named arrow function in a helper that the other realm lacks.
  globalThis.Date = new Proxy(Date, {
    construct(real, parts, subclass) {
      return Reflect.construct(real, parts.length ? parts : [real.now() + offset], subclass)
    },
    get(real, key) {
      return key === 'now' ? () => real.now() + offset : Reflect.get(real, key)
    },
  })
}

/** Puts this process back to the moment at which tests begin. Returns the offset with which `shiftClock` makes another realm agree. */
export function restartClock() {
  const offset = TEST_TIME - RealDate.now()
  globalThis.Date = RealDate
  shiftClock(offset)
  return offset
}

restartClock()
