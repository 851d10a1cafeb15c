/*
 * Follows a newly bound watch through simulated interruptions and checks that readings from before
 * the binding are never uploaded. Each test binds with `clearHistoryAfterConnect`, disturbs the
 * link or the session, lets time run and then looks at the uploads, at the watch or at the note
 * that a clearing is owed. The switches must be set before the binding, since they decide whether
 * the clearing can happen at once.
 */
import type { Watch } from '~demo/devices/watches'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { requestWatchConnect } from '@/services/watchConnection'
import { useUserStore } from '@/store/modules/user'
import { appCache } from '@/utils/cache'
import { dropNow, setBluetooth, setOutOfRange, setSilent } from '~demo/devices/switches'
import { FATHER, MOTHER } from '~demo/server/data/cast'
import { PASSWORD, personById } from '~demo/server/data/people'
import { uploadedReadings } from '~demo/server/data/readings/uploaded'
import { connectAndReport, reportsAnnounced, runFor, runUntil, settled, START, startWithWatch, uploadedBy } from '~tests/unit/watches'
import { resetWatchRuntime } from '~tests/unit/watchRuntime'
import { isClearingOwed } from './owedClearings'
import { reportWatchData } from './runtime'

const afterBinding = ({ mac }: Watch) => settled(requestWatchConnect({ clearHistoryAfterConnect: true, deviceId: mac }))
const fromBeforeBinding = () => uploadedReadings.filter(({ time }) => time < START)

/**
 * Replaces the runtime and the stores, so what is still owed can only come from the cache.
 */
async function reload() {
  await settled(resetWatchRuntime())
  setActivePinia(createPinia())
}

async function changeUser(id: number) {
  await settled(useUserStore().logout())
  await settled(useUserStore().passwordLogin({ phone: personById(id).phone, userPwd: PASSWORD }))
}

// The sign-out row signs the same user in again, as the note belongs to a user and a watch
// together.
it.each([
  ['a reload', reload],
  ['a sign-out', () => changeUser(FATHER)],
])('uploads nothing older from a T1 that was out of range at its binding and connects after %s, and clears it only once', async (_, interrupt) => {
  const watch = startWithWatch('T1')
  setOutOfRange(true)
  await afterBinding(watch)
  await interrupt()
  setOutOfRange(false)
  await connectAndReport()
  // Without this, the next check would also pass if nothing had been uploaded.
  expect(uploadedBy(watch, 'heartRate')).not.toEqual([])
  expect(fromBeforeBinding()).toEqual([])

  // A second clearing would move `holdsSince`, so an unchanged value after a new link shows there
  // was none.
  const { holdsSince } = watch
  dropNow()
  await runFor(30_000)
  expect(watch.holdsSince).toBe(holdsSince)
})

it('has an X3 forget what it holds, whose next report brings only what is new', async () => {
  const watch = startWithWatch('X3')
  await afterBinding(watch)
  await runFor(120_000)
  dropNow()
  await runUntil(() => uploadedBy(watch, 'heartRate').length)
  expect([isClearingOwed(watch.mac), fromBeforeBinding()]).toEqual([false, []])
})

it('clears on a link that comes up without a connection task', async () => {
  const watch = startWithWatch('T1')
  setBluetooth(false)
  await afterBinding(watch)
  // Nothing asks for a connection from here on: the link comes up by itself and must still clear
  // before it reports.
  setBluetooth(true)
  await runUntil(reportsAnnounced)
  expect([watch.wasCleared, fromBeforeBinding()]).toEqual([true, []])
})

it('refuses a report after a clearing that the watch has not heard, until the next link', async () => {
  const watch = startWithWatch('T1')
  setSilent(true)
  await afterBinding(watch)
  await runFor(60_000)
  setSilent(false)
  // The watch answers again, but the link is the one on which the clearing failed, so a report
  // asked for by hand is refused too.
  await expect(settled(reportWatchData())).rejects.toThrow()
  expect(uploadedReadings).toEqual([])

  dropNow()
  await runUntil(reportsAnnounced)
  expect([watch.wasCleared, fromBeforeBinding()]).toEqual([true, []])
})

it('owes it for that watch and that user only', async () => {
  const watch = startWithWatch('T1')
  // Binds another watch than the one at hand, in lower case; the note is found in upper case
  // because its key is.
  await settled(requestWatchConnect({ clearHistoryAfterConnect: true, deviceId: 'aa:bb:cc:00:00:01' }))
  await runUntil(reportsAnnounced)
  expect([watch.wasCleared, isClearingOwed('AA:BB:CC:00:00:01')]).toEqual([false, true])
  // Changes only the cache's user, which is enough to hide the note.
  appCache.setCacheTag(MOTHER)
  expect(isClearingOwed('AA:BB:CC:00:00:01')).toBe(false)
})

it('counts it as done for a Huawei watch, which can not be cleared', async () => {
  const watch = startWithWatch('HUAWEI_10')
  await afterBinding(watch)
  await runUntil(() => uploadedReadings.length)
  // The note has to go here without a clearing, or it would stay for good.
  expect(isClearingOwed(watch.mac)).toBe(false)
})
