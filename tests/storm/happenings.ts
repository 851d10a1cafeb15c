// What can happen at any moment. Nothing here waits for the app: the next thing may come while it is still busy.
import type { Network } from './network'
import type { World } from './world'
import { ApiModel } from '@/api/model'
import { reportWatchData } from '@/bluetooth/runtime'
import { emitAppEvent } from '@/events'
import { handleHide, handleShow } from '@/services/lifecycle'
import { useUserStore } from '@/store/modules/user'
import { appCache } from '@/utils/cache'
import { dropNow, radio, setBluetooth, setOutOfRange, setSilent } from '~demo/devices/switches'
import { failBleCall } from '~demo/phone/ble'
import { PASSWORD, personById } from '~demo/server/data/people'
import { rememberWatch } from '~demo/server/watch/watches'
import { NETWORK_STATES } from './network'
import { bindingFor, nameOf, PEOPLE } from './world'

type Happening = [name: string, weight: number | false, happen: () => unknown]

const BLE_CALLS = ['openAdapter', 'startDiscovery', 'connect', 'disconnect', 'getServices', 'setNotify', 'write'] as const
const SYSTEM_ERROR = 10008

/** A page shows such a failure, and the user may try again. */
function ignoreFailure() {}

const otherWatchOf = (world: World, id: number) => world.watches.find(owned => owned.ownerId === id && owned !== world.boundTo(id))!

/** What a person does with the phone, by the ways that the pages take. */
export class User {
  /** One form at a time: he can't sign in twice at once, or sign out in the middle of a binding. */
  isWaiting = false

  constructor(private readonly world: World) {}

  show() {
    this.world.isShown = true
    handleShow()
  }

  hide() {
    this.world.isShown = false
    handleHide()
  }

  askForWatch(binding?: { clearHistoryAfterConnect: boolean, deviceId: string }) {
    if (this.world.isShown)
      emitAppEvent('watch-bluetooth-connect', binding ? { source: 'storm', ...binding } : { source: 'storm' })
  }

  signIn(personId: number) {
    return this.waitFor(async () => {
      await useUserStore().passwordLogin({ phone: personById(personId).phone, userPwd: PASSWORD })
      this.world.tell(`  ${personId} is signed in`)
      this.askForWatch()
    })
  }

  signOut() {
    return this.waitFor(() => useUserStore().logout())
  }

  bindOtherWatch(id: number) {
    const next = otherWatchOf(this.world, id)
    const isNew = !next.wasBound
    next.wasBound = true
    return this.waitFor(async () => {
      await ApiModel.main.updateUserInfo({ id, ...bindingFor(next.watch) })
      this.world.tell(`  ${nameOf(next)} is bound`)
      this.askForWatch({ clearHistoryAfterConnect: isNew && !['X5', 'ET620'].includes(next.watch.model), deviceId: bindingFor(next.watch).bluetooth })
    })
  }

  private async waitFor(work: () => Promise<unknown>) {
    this.isWaiting = true
    await work().catch(ignoreFailure)
    this.isWaiting = false
  }
}

function bindElsewhere(world: World, id: number) {
  const next = otherWatchOf(world, id)
  next.wasBound = true
  rememberWatch(personById(id))
  Object.assign(personById(id), bindingFor(next.watch))
}

function askForReport() {
  appCache.remove('REPORT_TIME')
  reportWatchData().catch(ignoreFailure)
}

/** With their weights now. Trouble tends to end soon, so that most of a run is spent near a working link. */
function happenings(world: World, user: User, network: Network): Happening[] {
  const { isShown, userId, random } = world
  const canAct = isShown && !user.isWaiting
  const isAtWork = canAct && !!userId
  const state = random.pick(NETWORK_STATES)
  const troublesOnlyUploads = random.chance(0.6)
  const someone = random.pick(PEOPLE)
  const call = random.pick(BLE_CALLS)
  const refreshProfile = () => useUserStore().getUserSettings().catch(ignoreFailure)
  const other = PEOPLE.find(id => id !== userId)!

  return [
    ['the link drops', 4, dropNow],
    radio.isOutOfRange ? ['back in range', 8, () => setOutOfRange(false)] : ['out of range', 1, () => setOutOfRange(true)],
    radio.isOn ? ['Bluetooth off', 2, () => setBluetooth(false)] : ['Bluetooth on', 12, () => setBluetooth(true)],
    radio.isSilent ? ['the watch answers again', 8, () => setSilent(false)] : ['the watch falls silent', 1, () => setSilent(true)],
    [`the phone fails the next ${call}`, 2, () => failBleCall(call, SYSTEM_ERROR, random.pick([1, 1, 5]))],
    isShown ? ['app hidden', 3, () => user.hide()] : ['app shown', 16, () => user.show()],
    [`network ${state}${troublesOnlyUploads ? ' for uploads' : ''}`, 5, () => Object.assign(network, { state, troublesOnlyUploads })],
    ['a page asks for the watch', isAtWork && 3, () => user.askForWatch()],
    ['a page asks for a report', isAtWork && 3, askForReport],
    ['a page refreshes the profile', isAtWork && 1, refreshProfile],
    [`${userId} binds the other watch`, isAtWork && 2, () => user.bindOtherWatch(userId!)],
    [`${someone} binds the other watch on another phone`, 1, () => bindElsewhere(world, someone)],
    [`${userId} binds the other watch on another phone, and a page learns of it`, isAtWork && 2, () => {
      bindElsewhere(world, userId!)
      refreshProfile()
    }],
    [`${userId} signs out`, isAtWork && 1, () => user.signOut()],
    [`${userId} hands the phone to ${other}`, isAtWork && 2, () => user.signOut().then(() => user.signIn(other))],
    [`${someone} signs in`, canAct && !userId && 20, () => user.signIn(someone)],
    [`the server ends the session of ${userId}`, !!userId && 1, () => personById(userId!).session++],
  ]
}

export function calmDown(network: Network) {
  network.state = 'good'
  BLE_CALLS.forEach(call => failBleCall(call, SYSTEM_ERROR, 0))
  setSilent(false)
  setOutOfRange(false)
  setBluetooth(true)
}

export function letSomethingHappen(world: World, user: User, network: Network) {
  const lots = happenings(world, user, network).flatMap(happening => Array.from({ length: happening[1] || 0 }, () => happening))
  const [name, , happen] = world.random.pick(lots)
  world.tell(name)
  happen()
}
