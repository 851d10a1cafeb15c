// One phone, the people who take turns at it, and their watches. All of it follows from the seed.
import type { Watch } from '~demo/devices/watches'
import { setAuthExpiredHandler } from '@/api/authExpired'
import { WATCH_MODELS } from '@/domain/watch/watchModels'
import { handleAuthExpired } from '@/services/authExpired'
import { handleLaunch } from '@/services/lifecycle'
import { startUp } from '@/services/startUp'
import { isLogin } from '@/utils/session'
import { storage } from '@/utils/storage'
import { linkTo, systemIdOf } from '~demo/devices/central'
import { seedRadio } from '~demo/devices/switches'
import { setHistorySize, wearWatch } from '~demo/devices/watches'
import { wearKitWatch } from '~demo/phone/huaweiWear'
import { setSystem } from '~demo/phone/profile'
import { bindingOf, FATHER, MOTHER } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { signInAs } from '~tests/unit/session'
import { START } from '~tests/unit/watches'
import { Story } from './story'

export const PEOPLE = [FATHER, MOTHER]

const BEFORE_MIDNIGHT = Date.parse('2026-05-12T23:59:20+08:00')
const AFTER_MIDNIGHT = Date.parse('2026-05-13T00:10:00+08:00')

export interface OwnedWatch {
  ownerId: number
  watch: Watch
  /** As it was before anything could clear it. */
  atStart: Watch
  wasBound: boolean
}

export const isHuawei = ({ model }: Watch) => model.startsWith('HUAWEI')

/** Enough for a T1 to pause in the middle of a type, and for a Huawei report to need its second phase. */
const longHistoryOf = (watch: Watch) => (isHuawei(watch) ? 26 : 14) * 3_600_000

export const nameOf = ({ ownerId, watch }: Pick<OwnedWatch, 'ownerId' | 'watch'>) => `${ownerId}'s ${watch.model} ${watch.mac.slice(-5)}`

/** An X3 advertises no address, so it is bound by the id that the phone gives it. */
export const bindingFor = (watch: Watch) => ({ ...bindingOf(watch), bluetooth: watch.model === 'X3' ? systemIdOf(watch.mac) : watch.mac })

export class World extends Story {
  readonly system
  readonly watches: OwnedWatch[]
  isShown = false

  constructor(seed: number) {
    super('storm', seed, [START, START, BEFORE_MIDNIGHT, AFTER_MIDNIGHT])
    const { pick, chance } = this.random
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
    const worn = PEOPLE.flatMap(ownerId => [1, 2].map(wrist => ({ ownerId, watch: wearWatch(ownerId * 10 + wrist, anyModel()) })))
    setHistorySize(pick([5, 30, 30, 90]))
    if (chance(0.1))
      worn.forEach(({ watch }) => watch.holdsSince -= longHistoryOf(watch))
    this.watches = worn.map((owned, index) => ({ ...owned, atStart: { ...owned.watch }, wasBound: index % 2 === 0 }))
    for (const { ownerId, watch } of this.watches.filter(({ wasBound }) => wasBound))
      Object.assign(personById(ownerId), bindingFor(watch))
    this.tell(`${this.system}, ${new Date().toString().slice(0, 24)}; ${this.watches.map(nameOf).join(', ')}`)
  }

  /** As `main.ts` and `App.vue` do, on a phone where the first person is signed in. */
  launchApp() {
    signInAs(PEOPLE[0])
    startUp()
    setAuthExpiredHandler(handleAuthExpired)
    handleLaunch()
  }

  get userId() {
    return isLogin() ? storage.get('user-id') : undefined
  }

  /** By the radio, not by what the app believes. */
  get linked() {
    return this.watches.filter(({ watch }) => linkTo(watch.mac) || wearKitWatch() === watch)
  }

  boundTo(personId: number) {
    return this.watches.find(({ watch }) => bindingFor(watch).bluetooth === personById(personId).bluetooth)!
  }
}
