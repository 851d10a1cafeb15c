/*
 * Checks the way back from a result page to the clock-in page, and the link for sharing it. The
 * stack of pages is set by hand, and the recorded navigation is compared as text.
 */
import { expect, it } from 'vitest'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { getClockInSharePath, returnToClockIn } from './clockInLinks'

const CLOCK_IN = 'health/pages/healthClockIn/healthClockIn'

// Only a clock-in page below the current one is gone back to: at index 1 of four pages it is two
// steps away. The user's own id is left out of the address, another person's is kept.
it.each([
  [['home', CLOCK_IN, 'records', 'result'], 'navigateBack 2'],
  [['home', 'result'], `redirectTo /${CLOCK_IN}?index=3`],
  [['home', CLOCK_IN], `redirectTo /${CLOCK_IN}?index=3`],
  [['result'], `redirectTo /${CLOCK_IN}?index=3&userId=${MOTHER}`, MOTHER],
])('returns to the clock-in page of the same person from %j: %s', (routes, navigation, person = FATHER) => {
  signInAs(FATHER)
  host.pages = routes.map(route => ({ route }))
  returnToClockIn(3, String(person))
  expect(host.navigations).toEqual([navigation])
})

it('names the sharer in the link when there is one', () => {
  // Nobody is signed in yet, so the parameter is there but empty.
  expect(getClockInSharePath(3)).toBe(`/${CLOCK_IN}?index=3&sharePhone=`)
  signInAs(FATHER)
  expect(getClockInSharePath(0)).toBe(`/${CLOCK_IN}?index=0&sharePhone=13800000001`)
})
