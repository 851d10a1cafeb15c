// The mattresses follow their settings: they warm or cool by a degree every ten seconds, and a timer switches them off.
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { MattressPayload, MattressSettingKey, MattressZone } from '@/domain/devices/mattress'
import { MattressMode } from '@/domain/devices/mattress'
import { MeterKind } from '@/domain/devices/meters'
import { refuse } from '../endpoint'
import { table } from '../state'
import { metersOf } from './meters'

const HOUR = 3_600_000
const MS_PER_DEGREE = 10_000
/**
 * Both ends are allowed. The keys also serve as the list of settings that a request may change.
 */
const RANGES: Record<MattressSettingKey, [lowest: number, highest: number]> = { lct: [10, 55], rct: [10, 55], mode: [0, 2], close: [1, 1], reTime: [1, 12], ulw: [0, 9], np: [0, 2], gz: [0, 5] }

function newMattress(sn: string) {
  return {
    sn,
    settings: { lct: 36, rct: 32, mode: MattressMode.Standard, gz: 2, ulw: 3, np: 1 },
    /** How warm each zone was when its temperature was last set. */
    warmth: { lct: { degrees: 34, at: Date.now() }, rct: { degrees: 31, at: Date.now() } },
    offAt: undefined as number | undefined,
  }
}

type Mattress = ReturnType<typeof newMattress>

const mattresses = table<Mattress>()

function mattressOf(user: Person, sn: string) {
  // The binding is checked before the lookup, so no state is created for a mattress the user does
  // not have. The state itself is made on first use, and `push` returns the new length, hence the
  // - 1.
  if (!metersOf(user, MeterKind.Mattress).some(binding => binding.sn === sn))
    refuse('您未绑定该设备')
  return mattresses.find(mattress => mattress.sn === sn) ?? mattresses[mattresses.push(newMattress(sn)) - 1]
}

/**
 * No timer runs: whether it is off is worked out whenever someone asks. Undefined means on,
 * without an end.
 */
const isOff = ({ offAt }: Mattress) => offAt !== undefined && offAt <= Date.now()

function actualOf({ settings, warmth }: Mattress, zone: MattressZone) {
  const { degrees, at } = warmth[zone]
  const reach = Math.floor((Date.now() - at) / MS_PER_DEGREE)
  // From 34 degrees with 36 set, 15 seconds give a reach of 1 and so 35; from 20 seconds on it
  // stays at 36. Cooling works the same way downwards.
  return Math.min(degrees + reach, Math.max(degrees - reach, settings[zone]))
}

export const mattress: Routes = {
  'GET customer/smartMattress/getDeviceInfoPayLoad': ({ user, params }): MattressPayload => {
    const own = mattressOf(user, params.sn)
    if (isOff(own))
      return { realValue: {}, setValue: {} }
    // Rounded up, so 90 minutes left show as 2 hours.
    const hoursLeft = own.offAt ? Math.ceil((own.offAt - Date.now()) / HOUR) : 0
    return { realValue: { ...own.settings, lrt: actualOf(own, 'lct'), rrt: actualOf(own, 'rct'), re_time: hoursLeft }, setValue: { re_time_start: hoursLeft > 0 } }
  },

  'POST customer/smartMattress/setting': ({ user, params: { sn, ...setting } }) => {
    const own = mattressOf(user, sn)
    const [key, ...others] = Object.keys(setting) as MattressSettingKey[]
    const value = setting[key]
    // Exactly one known setting is accepted. The range test is negated so that a missing value,
    // which compares as false, is refused too.
    if (others.length || !RANGES[key] || !(value >= RANGES[key][0] && value <= RANGES[key][1]))
      refuse('设置参数有误')
    // Must run before the new target is stored: it fixes the warmth reached under the old one and
    // restarts the clock. Otherwise the time already passed would count towards the new target,
    // and the temperature would jump.
    if (key === 'lct' || key === 'rct')
      own.warmth[key] = { degrees: actualOf(own, key), at: Date.now() }
    // Choosing a mode switches a mattress on again; the other settings leave it off.
    if (key === 'mode' && isOff(own))
      own.offAt = undefined
    if (key === 'close' || key === 'reTime')
      own.offAt = Date.now() + (key === 'reTime' ? value * HOUR : 0)
    else
      own.settings[key] = value
  },
}
