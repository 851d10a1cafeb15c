// Importing this file sets the clock of the process, so that no test depends on when it is run.
import process from 'node:process'

process.env.TZ = 'Asia/Shanghai'

/** An ordinary Wednesday afternoon. */
export const ORDINARY_TIME = Date.parse('2026-06-17T15:00:00+08:00')
const TEST_TIME = process.env.TEST_TIME ? Date.parse(process.env.TEST_TIME) : ORDINARY_TIME
if (Number.isNaN(TEST_TIME))
  throw new Error(`TEST_TIME must be a moment such as 2027-01-01T00:03:00+08:00, not ${process.env.TEST_TIME}`)

// Also where this file is loaded once more, after a former copy has replaced `Date`.
const RealDate = Date.prototype.constructor as DateConstructor

/** Moves this realm's `Date` by `offset` ms. At speed 0 it stands still at `offset`. It uses nothing outside itself, so it can be sent to a browser. */
export function shiftClock(offset: number, speed: 0 | 1 = 1) {
  // Methods, since tsx wraps a named arrow function in a helper that the other realm lacks.
  globalThis.Date = new Proxy(Date, {
    construct(real, parts, subclass) {
      return Reflect.construct(real, parts.length ? parts : [real.now() * speed + offset], subclass)
    },
    get(real, key) {
      return key === 'now' ? () => real.now() * speed + offset : Reflect.get(real, key)
    },
  })
}

/** Puts this process back to the moment at which tests begin. Returns the offset with which `shiftClock` makes another realm agree. */
export function restartClock(time = TEST_TIME) {
  const offset = time - RealDate.now()
  globalThis.Date = RealDate
  shiftClock(offset)
  return offset
}

/**
 * For unit tests: whatever TEST_TIME is, their time stands still on that Wednesday unless they move it with `vi`.
 * So whether a millisecond passes between two readings, or midnight between two steps, never decides about a test.
 */
export function stopClock() {
  globalThis.Date = RealDate
  shiftClock(ORDINARY_TIME, 0)
}

restartClock()
