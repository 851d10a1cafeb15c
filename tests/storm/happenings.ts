// What can happen at any moment. Nothing here waits for the app: the next thing may come while it is still busy.
import type { App } from './app'
import type { Network } from './network'
import type { OwnedWatch, World } from './world'
import { emitAppEvent } from '@/events'
import { systemIdOf } from '~demo/devices/central'
import { dropNow, radio, setBluetooth, setOutOfRange, setSilent } from '~demo/devices/switches'
import { failBleCall } from '~demo/phone/ble'
import { PASSWORD, personById } from '~demo/server/data/people'
import { rememberWatch } from '~demo/server/watch/watches'
import { NETWORK_STATES } from './network'
import { bindingFor, isHuawei, nameOf, PEOPLE } from './world'

/**
 * What the story tells, the number of lots in the draw, and the act itself. A weight of `false`
 * keeps it out of the draw.
 */
type Happening = [name: string, weight: number | false, happen: () => unknown]

/**
 * `calmDown` goes through the same list, so a call that is added here is also mended there.
 */
const BLE_CALLS = ['openAdapter', 'startDiscovery', 'connect', 'disconnect', 'getServices', 'setNotify', 'write'] as const
const SYSTEM_ERROR = 10008

/** A page shows such a failure, and the user may try again. */
function ignoreFailure() {}

/**
 * With no watch bound, these are all that the person owns.
 */
const otherWatchesOf = (world: World, id: number) => world.watches.filter(owned => owned.ownerId === id && owned !== world.boundTo(id))

/** Of each family, a question and a change. Those of another watch fail. */
const SETTINGS: ((app: App) => Promise<unknown>)[] = [
  app => app.invokeWatchManager({ method: 'getStepTarget' }),
  app => app.invokeWatchManager({ method: 'setOsaStatus', params: { enabled: true } }),
  app => app.invokeWatchManager({ method: 'getSedentaryReminder' }),
  app => app.invokeWatchManager({ method: 'setBodyTemperatureWarning', params: { enabled: true } }),
  app => app.invokeWatchManager({ method: 'setScreenOffDuration', params: { duration: 10 } }),
  app => app.invokeWatchManager({ method: 'getSedentaryReminderSwitch' }),
  app => app.invokeWatchManager({ method: 'setSedentaryReminderSwitch', params: true }),
]

/** What a person does with the phone, by the ways that the pages take. */
export class User {
  /** One form at a time: he can't sign in twice at once, or sign out in the middle of a binding. */
  isWaiting = false
  /**
   * Lets the draw offer either the beginning or the end of an ECG. It is set before the app has
   * begun, so the end may come while the beginning is still under way or after it has failed.
   */
  isMeasuring = false

  constructor(private readonly world: World) {}

  show() {
    // Set before the app is told, so that whatever the handler starts already sees the new state.
    this.world.isShown = true
    this.world.app.handleShow()
  }

  hide() {
    this.world.isShown = false
    this.world.app.handleHide()
  }

  /**
   * Checks for itself whether the app is shown: `signIn` and `bindOtherWatch` come here after a
   * wait, in which it may have been hidden.
   */
  askForWatch() {
    if (this.world.isShown)
      emitAppEvent('watch-bluetooth-connect', { source: 'storm' })
  }

  signIn(personId: number) {
    return this.waitFor(async () => {
      await this.world.app.useUserStore().passwordLogin({ phone: personById(personId).phone, userPwd: PASSWORD })
      this.world.tell(`  ${personId} is signed in`)
      this.askForWatch()
    })
  }

  signOut() {
    return this.waitFor(() => this.world.app.useUserStore().logout())
  }

  /**
   * A watch that was never bound and is no Huawei takes the way of a scan, through `bindWatch`.
   * For any other the binding is written to the user's data, and then a page asks for the link.
   * The person must own another watch, or there is nothing to pick; `happenings` gives the act no
   * lots in that case.
   */
  bindOtherWatch(id: number) {
    const next = this.world.random.pick(otherWatchesOf(this.world, id))
    const { app } = this.world
    const binding = bindingFor(next.watch)
    const isFoundByScan = !next.wasBound && !isHuawei(next.watch)
    return this.waitFor(async () => {
      if (isFoundByScan)
        await app.bindWatch({ name: binding.watchName, macId: binding.bluetooth, deviceId: systemIdOf(next.watch.mac) })
      else
        await app.ApiModel.main.updateUserInfo({ id, ...binding }).then(() => this.askForWatch())
      // Told only if nothing above has thrown. `wasBound` is settled separately, after `waitFor`,
      // by what `boundTo` says then: a binding whose answer was lost counts as well, and once true
      // it stays so.
      this.world.tell(`  ${nameOf(next)} is bound`)
    }).then(() => void (next.wasBound ||= this.world.boundTo(id) === next))
  }

  /** Once the app has said that it is unbound, it may go to someone else, unless its owner has bound it again on another phone. */
  unbind(bound: OwnedWatch, resets: boolean, nextOwner?: number) {
    return this.waitFor(async () => {
      // The app gets the watch's address only with `resets`. If its answer is falsy, the watch
      // stays with its owner and nothing is told.
      if (!await this.world.app.unbindWatch(resets ? bindingFor(bound.watch).bluetooth : undefined))
        return
      this.world.tell(`  ${nameOf(bound)} is unbound`)
      if (nextOwner && this.world.boundTo(bound.ownerId) !== bound)
        this.world.passOn(bound, nextOwner)
    })
  }

  /**
   * Does not go through `waitFor`, so a form or another setting can begin before this one has its
   * answer.
   */
  changeSetting() {
    this.world.random.pick(SETTINGS)(this.world.app).catch(ignoreFailure)
  }

  beginEcg() {
    this.isMeasuring = true
    this.world.app.beginEcgRun({}).catch(ignoreFailure)
  }

  endEcg() {
    this.isMeasuring = false
    // No `catch` here, unlike at the beginning: a rejection would surface as an unhandled one.
    void this.world.app.endEcgRun()
  }

  /**
   * Keeps other forms out of the draw until the work has ended, well or badly. As a failure is
   * swallowed, whatever is chained to the result runs in either case: when the phone is handed
   * over, the sign-in is tried even after a sign-out that failed.
   */
  private async waitFor(work: () => Promise<unknown>) {
    this.isWaiting = true
    await work().catch(ignoreFailure)
    this.isWaiting = false
  }
}

/**
 * Changes the data of the back end directly and says nothing to the app, just as another phone
 * would.
 */
function bindElsewhere(world: World, id: number, next: OwnedWatch) {
  next.wasBound = true
  // Has to precede the next line, which overwrites the person's present binding with the new one.
  rememberWatch(personById(id))
  Object.assign(personById(id), bindingFor(next.watch))
}

function askForReport({ appCache, reportWatchData }: App) {
  // Goes first, so that `reportWatchData` finds no time of an earlier report.
  appCache.remove('REPORT_TIME')
  reportWatchData().catch(ignoreFailure)
}

/** With their weights now. Trouble tends to end soon, so that most of a run is spent near a working link. */
function happenings(world: World, user: User, network: Network): Happening[] {
  const { isShown, userId, random } = world
  const canAct = isShown && !user.isWaiting
  // Nearly all that a user does needs someone signed in; signing in itself asks for `canAct`
  // alone.
  const isAtWork = canAct && !!userId
  // These choices are drawn at every call, even for happenings that then get no lots. Another draw
  // in between shifts all later ones of `random`.
  const state = random.pick(NETWORK_STATES)
  const troublesOnlyUploads = random.chance(0.6)
  const someone = random.pick(PEOPLE)
  const call = random.pick(BLE_CALLS)
  const refreshProfile = () => world.app.useUserStore().getUserSettings().catch(ignoreFailure)
  const other = PEOPLE.find(id => id !== userId)!
  const bound = userId ? world.boundTo(userId) : undefined
  const spare = userId ? otherWatchesOf(world, userId) : []
  // A watch that has been passed on is cleared by the phone that binds it, and there is only this one.
  const boundElsewhere = (id: number) => otherWatchesOf(world, id).find(({ watch, wasBound }) => wasBound || !watch.formerWearers)
  // `someone` may be the signed-in user himself. His watch then changes without a page learning of
  // it, whereas the entry that uses `own` refreshes the profile at once.
  const [someones, own] = [boundElsewhere(someone), userId ? boundElsewhere(userId) : undefined]

  // Of two opposites only the one that changes the present state is offered. With Bluetooth on,
  // turning it off has 2 lots; once it is off, turning it on has 12.
  return [
    ['the link drops', 4, dropNow],
    radio.isOutOfRange ? ['back in range', 8, () => setOutOfRange(false)] : ['out of range', 1, () => setOutOfRange(true)],
    radio.isOn ? ['Bluetooth off', 2, () => setBluetooth(false)] : ['Bluetooth on', 12, () => setBluetooth(true)],
    radio.isSilent ? ['the watch answers again', 8, () => setSilent(false)] : ['the watch falls silent', 1, () => setSilent(true)],
    [`the phone fails the next ${call}`, 2, () => failBleCall(call, SYSTEM_ERROR, random.pick([1, 1, 5]))],
    isShown ? ['app hidden', 3, () => user.hide()] : ['app shown', 16, () => user.show()],
    [`network ${state}${troublesOnlyUploads ? ' for uploads' : ''}`, 5, () => Object.assign(network, { state, troublesOnlyUploads })],
    ['a page asks for the watch', isAtWork && 3, () => user.askForWatch()],
    ['a page asks for a report', isAtWork && 3, () => askForReport(world.app)],
    ['a page refreshes the profile', isAtWork && 1, refreshProfile],
    ['a setting is read or changed', isAtWork && !!bound && 3, () => user.changeSetting()],
    user.isMeasuring ? ['the ECG ends', 8, () => user.endEcg()] : ['an ECG begins', isAtWork && !!bound && 2, () => user.beginEcg()],
    [`${userId} binds ${bound ? 'the other' : 'a'} watch`, isAtWork && !!spare.length && (bound ? 2 : 12), () => user.bindOtherWatch(userId!)],
    [`${someone} binds the other watch on another phone`, !!someones && 1, () => bindElsewhere(world, someone, someones!)],
    [`${userId} binds the other watch on another phone, and a page learns of it`, isAtWork && !!own && 2, () => {
      bindElsewhere(world, userId!, own!)
      refreshProfile()
    }],
    [`${userId} unbinds the watch`, isAtWork && !!bound && 1, () => user.unbind(bound!, random.chance(0.5))],
    [`${userId} unbinds the watch for ${other}`, isAtWork && !!bound && !!spare.length && 2, () => user.unbind(bound!, random.chance(0.3), other)],
    [`${userId} signs out`, isAtWork && 1, () => user.signOut()],
    [`${userId} hands the phone to ${other}`, isAtWork && 2, () => user.signOut().then(() => user.signIn(other))],
    [`${someone} signs in`, canAct && !userId && 20, () => user.signIn(someone)],
    [`the server ends the session of ${userId}`, !!userId && 1, () => personById(userId!).session++],
  ]
}

/**
 * Ends the lasting troubles around the app, but leaves the app as it is: it may still be hidden,
 * signed out or measuring.
 */
export function calmDown(network: Network) {
  network.state = 'good'
  // A count of 0 takes back the failures still to come, of which there may be up to five for one
  // call.
  BLE_CALLS.forEach(call => failBleCall(call, SYSTEM_ERROR, 0))
  setSilent(false)
  setOutOfRange(false)
  // Comes last, so that an app that reacts to it finds the watch in range and answering.
  setBluetooth(true)
}

export function letSomethingHappen(world: World, user: User, network: Network) {
  // A weight of 3 puts the same entry into the list three times. The list is never empty, since
  // the drop of the link always has its 4 lots.
  const lots = happenings(world, user, network).flatMap(happening => Array.from({ length: happening[1] || 0 }, () => happening))
  const [name, , happen] = world.random.pick(lots)
  world.tell(name)
  // A promise that comes back is dropped, so each act has to deal with its own failures.
  happen()
}
