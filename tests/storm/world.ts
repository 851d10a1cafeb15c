// One phone, the people who take turns at it, and their watches. All of it follows from the seed.
import type { App } from './app'
import type { Watch } from '~demo/devices/watches'
import { vi } from 'vitest'
import { WATCH_MODELS } from '@/domain/watch/watchModels'
import { isLogin } from '@/utils/session'
import { storage } from '@/utils/storage'
import { linkTo, systemIdOf } from '~demo/devices/central'
import { wearerAt } from '~demo/devices/sensors'
import { seedRadio } from '~demo/devices/switches'
import { passWatch, setHistorySize, wearWatch } from '~demo/devices/watches'
import { wearKitWatch } from '~demo/phone/huaweiWear'
import { setSystem } from '~demo/phone/profile'
import { bindingOf, FATHER, MOTHER } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { signInAs } from '~tests/unit/session'
import { START } from '~tests/unit/watches'
import { loadApp, startApp } from './app'
import { Story } from './story'

export const PEOPLE = [FATHER, MOTHER]

const BEFORE_MIDNIGHT = Date.parse('2026-05-12T23:59:20+08:00')
const AFTER_MIDNIGHT = Date.parse('2026-05-13T00:10:00+08:00')

export interface OwnedWatch {
  ownerId: number
  watch: Watch
  /** As it was before anything could clear it. */
  atStart: Watch
  /** Its owner has had it bound. Otherwise the app clears it at the binding, if it can. */
  wasBound: boolean
  /** What it had measured until then is gone. */
  clearedAt: number
}

const CLEARED = '绑表后的设备历史数据清理完成'
/** Each person has wrists enough for all watches that may be passed to him. */
const WRISTS = 1000

export const isHuawei = ({ model }: Watch) => model.startsWith('HUAWEI')
/** The app clears no watch of these families at its binding, so the next wearer gets what the last has left on it. */
export const keepsHistory = (watch: Watch) => isHuawei(watch) || ['X5', 'ET620'].includes(watch.model)
/** Whose reading of this time it is. */
export const ownerAt = (watch: Watch, time: number) => Math.floor(wearerAt(watch, time) / WRISTS)

/** Enough for a T1 to pause in the middle of a type, and for a Huawei report to need its second phase. */
const longHistoryOf = (watch: Watch) => (isHuawei(watch) ? 26 : 14) * 3_600_000

export const nameOf = ({ ownerId, watch }: Pick<OwnedWatch, 'ownerId' | 'watch'>) => `${ownerId}'s ${watch.model} ${watch.mac.slice(-5)}`

/** An X3 advertises no address, so it is bound by the id that the phone gives it. */
export const bindingFor = (watch: Watch) => ({ ...bindingOf(watch), bluetooth: watch.model === 'X3' ? systemIdOf(watch.mac) : watch.mac })

export class World extends Story {
  readonly system
  readonly watches: OwnedWatch[]
  app!: App
  /** Each start takes a moment of real time, so only some do. */
  readonly killsApp
  isShown = false
  private wristCount = 0

  constructor(seed: number) {
    super('storm', seed, [START, START, BEFORE_MIDNIGHT, AFTER_MIDNIGHT])
    const { pick, chance } = this.random
    this.killsApp = chance(0.3)
    this.system = pick(['android', 'ios', 'harmony'] as const)
    setSystem(this.system)
    seedRadio(seed)

    // The X3 counts twice: it alone forgets what it has handed over. Huawei's kit does not run on HarmonyOS.
    const { t1, x3, veepoo, huawei } = WATCH_MODELS
    const families = [t1, x3, x3, veepoo, ...this.system === 'harmony' ? [] : [huawei]]
    // Watches of one model share a driver, and are the easiest to mix up.
    const favourite = pick<string>(pick(families))
    const anyModel = () => chance(0.4) ? favourite : pick<string>(pick(families))
    // Each on a wrist of its own, so that the values of a reading tell which watch took it.
    const worn = PEOPLE.flatMap(ownerId => [1, 2].map(() => ({ ownerId, watch: wearWatch(this.newWrist(ownerId), anyModel()) })))
    setHistorySize(pick([5, 30, 30, 90]))
    if (chance(0.1))
      worn.forEach(({ watch }) => watch.holdsSince -= longHistoryOf(watch))
    this.watches = worn.map((owned, index) => ({ ...owned, atStart: { ...owned.watch }, wasBound: index % 2 === 0, clearedAt: 0 }))
    for (const { ownerId, watch } of this.watches.filter(({ wasBound }) => wasBound))
      Object.assign(personById(ownerId), bindingFor(watch))
    this.tell(`${this.system}, ${new Date().toString().slice(0, 24)}; ${this.watches.map(nameOf).join(', ')}`)
  }

  /** On a phone where the first person is signed in. */
  async firstLaunch() {
    signInAs(PEOPLE[0])
    this.launch(this.killsApp ? await startApp() : await loadApp())
  }

  /** As `main.ts` and `App.vue` do. */
  launch(app: App) {
    this.app = app
    this.hearClearings(app)
    app.startUp()
    app.setAuthExpiredHandler(app.handleAuthExpired)
    app.handleLaunch()
  }

  /** It is bound to no one. */
  passOn(owned: OwnedWatch, ownerId: number) {
    const wrist = this.newWrist(ownerId)
    passWatch(owned.watch, wrist)
    passWatch(owned.atStart, wrist)
    Object.assign(owned, { ownerId, wasBound: false })
  }

  get userId() {
    return isLogin() ? storage.get('user-id') : undefined
  }

  /** By the radio, not by what the app believes. */
  get linked() {
    return this.watches.filter(({ watch }) => linkTo(watch.mac) || wearKitWatch() === watch)
  }

  /** With those before. */
  ownersOf({ ownerId, watch }: OwnedWatch) {
    return [ownerId, ...watch.formerWearers?.map(({ until }) => ownerAt(watch, until)) ?? []]
  }

  boundTo(personId: number) {
    return this.watches.find(({ watch }) => bindingFor(watch).bluetooth === personById(personId).bluetooth)
  }

  private hearClearings({ bluetoothLogger }: App) {
    const write = bluetoothLogger.success.bind(bluetoothLogger)
    vi.spyOn(bluetoothLogger, 'success').mockImplementation((text, details) => {
      if (text === CLEARED)
        this.watches.find(({ watch }) => bindingFor(watch).bluetooth === (details as { deviceId: string }).deviceId)!.clearedAt = Date.now()
      return write(text, details)
    })
  }

  private newWrist(ownerId: number) {
    return ownerId * WRISTS + ++this.wristCount
  }
}
