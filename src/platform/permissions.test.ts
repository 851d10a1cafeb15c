/*
 * Puts small `plus` bridges under the permission functions and checks what they make of grants,
 * refusals, silence and missing methods. The stubs go after each test, so the first one sees a
 * phone without any bridge. The tests with long waits run on fake timers, which they move on by
 * hand.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { askAndroidPermissions, getAuthorizeSettings, hasAndroidPermission, isLocationServiceOff, openAppSettings, queryIosCentralState } from './permissions'

const CAMERA = 'android.permission.CAMERA'

afterEach(() => void vi.unstubAllGlobals())

/**
 * Stands for a bridge method that the phone lacks: the throw must be read as no answer, and not
 * reach the caller.
 */
function broken(): never {
  throw new Error('no such method')
}

it('knows of no obstacle where the system reports nothing', async () => {
  expect([getAuthorizeSettings(), isLocationServiceOff(), hasAndroidPermission(CAMERA)]).toEqual([{}, false, false])
  expect(openAppSettings).not.toThrow()
  await expect(askAndroidPermissions([CAMERA])).rejects.toThrow('no Android bridge')
})

// The compatibility layer is asked first and its answer is final: in the second row it says -1,
// and the activity's 0 no longer counts. The activity is heard only where the layer is null, and
// when both are silent the permission counts as not held.
it.each([
  ['the compatibility layer grants', { checkSelfPermission: () => 0 }, broken, true],
  ['the compatibility layer denies', { checkSelfPermission: () => -1 }, () => 0, false],
  ['only the activity answers', null, () => 0, true],
  ['nothing answers', null, broken, false],
])('reads an Android permission when %s', (_, compat, invoke, held) => {
  vi.stubGlobal('plus', { os: { name: 'Android' }, android: { runtimeMainActivity: () => ({}), importClass: () => compat, invoke } })
  expect(hasAndroidPermission(CAMERA)).toBe(held)
})

it('asks for one thing after the other, since Android refuses a request beside an open one', async () => {
  // Keeps each request with its `resolve`, so that the test decides when the system answers.
  const open: [string[], (answer: object) => void][] = []
  vi.stubGlobal('plus', { os: { name: 'Android' }, android: { requestPermissions: (names: string[], resolve: () => void) => open.push([names, resolve]) } })
  const answers = [askAndroidPermissions(['notifications']), askAndroidPermissions([CAMERA])]
  await vi.waitUntil(() => open.length)
  expect(open.map(([names]) => names)).toEqual([['notifications']])
  // A refusal frees the queue just as a grant does: only after it may the camera's request appear.
  open[0][1]({ deniedPresent: ['notifications'] })
  await vi.waitUntil(() => open[1])
  open[1][1]({ granted: [CAMERA] })
  expect(await Promise.all(answers)).toEqual([{ deniedPresent: ['notifications'] }, { granted: [CAMERA] }])
})

it('takes it for a no and asks for the next thing once an answer has not come for a minute', async () => {
  vi.useFakeTimers()
  const requestPermissions = vi.fn()
  vi.stubGlobal('plus', { os: { name: 'Android' }, android: { requestPermissions } })
  const asked = [['notifications'], [CAMERA], ['location']]
  const answers = asked.map(askAndroidPermissions)
  // Each request has a minute of its own, counted from when it is opened. At 59 s only the first
  // is out; at 61 s it has lapsed and the second is open. The second lapses at about 120 s and the
  // third at about 180 s, so the 181 s passed in all cover the three.
  await vi.advanceTimersByTimeAsync(59_000)
  expect(requestPermissions).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(2000)
  expect(requestPermissions.mock.calls.map(([names]) => names)).toEqual([['notifications'], [CAMERA]])
  await vi.advanceTimersByTimeAsync(120_000)
  expect(await Promise.all(answers)).toEqual(asked.map(names => ({ deniedPresent: names })))
})

it('waits for the user to answer the Bluetooth dialog of iOS', async () => {
  vi.useFakeTimers()
  // The bridge reads this variable at each call, so replacing the record later is how the user's
  // answer arrives.
  let system: Record<string, number> = { authorization: 0, state: 0 }
  vi.stubGlobal('plus', { ios: { newObject: () => ({}), invoke: (_: unknown, name: string) => system[name] } })
  const state = queryIosCentralState(120)
  // Eight seconds without a decision must not settle the query, or it would give the old state 0
  // instead of 5. Once the record changes, another 120 ms, as long as the argument, is enough for
  // it to notice.
  await vi.advanceTimersByTimeAsync(8000)
  system = { authorization: 3, state: 5 }
  await vi.advanceTimersByTimeAsync(120)
  expect(await state).toBe(5)
})
