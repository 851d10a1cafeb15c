import type { DeviceLink, SimulatedDevice } from '../../central'
import type { KnownUser, OwnIndices } from '../indices'
import type { Weighing } from '../person'
import { indicesOf } from '../indices'
import { SimulatedScale } from '../SimulatedScale'
import { UserSlots } from '../userSlots'
import { macBackwards } from '../wire'

/** How long it takes to find the indices. */
const MEASURING_FAT = 3000

/** What one weight packet tells. */
export interface WeightState {
  weight: number
  /** In ms, by the scale's own clock. */
  time: number
  isStored?: boolean
  isSteady?: boolean
  isMeasuringFat?: boolean
}

export interface Measured extends Weighing {
  time: number
  indices: OwnIndices
}

/**
 * What the scales with Bluetooth and Wi-Fi do alike: they remember their users, work out the indices by themselves, and
 * keep what they have measured while no phone was there.
 */
export abstract class DualScale extends SimulatedScale {
  readonly users = new UserSlots(170, 9999)
  /** What it has measured while no phone was there. */
  readonly stored: (Weighing & { time: number })[] = []
  unit?: number
  /** How far the clock is ahead since the phone has set it, in ms. */
  clockError?: number
  /** What it has worked out last, for tests. */
  lastIndices?: OwnIndices
  protected slot?: number
  /** What it says of itself, beside its address and users. */
  protected abstract readonly facts: { model: number[], info: number, functions: number }

  get advertisement(): SimulatedDevice['advertisement'] {
    const { model, info, functions } = this.facts
    const [firmware, scale, wifi, hardware] = [5, 2, 1, 3]
    const counts = [8, this.users.size - 1, this.stored.length]
    return { name: 'VE-Vadiz', RSSI: -61, manufacturerData: [0xFF, 0xFF, ...model, ...counts, firmware, scale, wifi, info, ...macBackwards(this.mac), hardware, functions] }
  }

  protected start() {
    this.unit = this.clockError = this.slot = undefined
  }

  protected abstract tellWeight(link: DeviceLink, state: WeightState, bmi: number): void
  protected abstract tellBody(link: DeviceLink, measured: Measured): void

  /** First what is stored, and then whoever steps on. */
  protected measure(link: DeviceLink) {
    const user = this.users.get(this.slot!) as KnownUser
    const now = () => Date.now() + this.clockError!
    for (const weighing of this.stored.splice(0)) {
      const time = weighing.time + this.clockError!
      const indices = indicesOf(weighing, user)
      this.tellWeight(link, { weight: weighing.weight, time, isStored: true, isSteady: true }, indices.bmi)
      this.tellBody(link, { ...weighing, time, indices })
    }
    this.weigh(link, weight => this.tellWeight(link, { weight, time: now() }, 0), (weighing) => {
      const indices = this.lastIndices = indicesOf(weighing, user)
      this.tellWeight(link, { weight: weighing.weight, time: now(), isSteady: true, isMeasuringFat: true }, indices.bmi)
      link.after(MEASURING_FAT, () => {
        this.tellBody(link, { ...weighing, time: now(), indices })
        this.switchOffSoon(link)
      })
    })
  }
}
