import type { DeviceLink, SimulatedDevice } from '../central'
import type { Weighing } from './person'
import type { Bytes } from '@/bluetooth/hex'
import { weighPerson } from './person'

/** How the weight settles, from stepping on. */
const SETTLING = [0.42, 0.9, 1.03, 0.99, 1]
const SETTLING_STEP = 350

const IDLE = 30_000
const AFTER_RESULT = 4000

/**
 * What all scales do alike. A scale goes no further on a link over which it was written something wrong. It switches off
 * soon after a result, or when it is left idle: then it advertises again.
 */
export abstract class SimulatedScale implements SimulatedDevice {
  abstract readonly advertisement: SimulatedDevice['advertisement']
  abstract readonly services: SimulatedDevice['services']
  /** What it measured last, for tests. */
  lastWeighing?: Weighing
  /** The frames that it did not take, for tests. */
  readonly refused: number[][] = []
  private isStuck = false
  private hasSteppedOn = false
  private uses = 0

  constructor(readonly mac: string) {}

  onConnect(link: DeviceLink) {
    this.isStuck = this.hasSteppedOn = false
    this.start()
    this.stayOn(link)
  }

  onSubscribe(characteristicId: string, link: DeviceLink) {
    this.stayOn(link)
    this.greet(characteristicId, link)
  }

  onWrite(characteristicId: string, bytes: Uint8Array, link: DeviceLink) {
    if (this.isStuck)
      return
    this.stayOn(link)
    if (this.obey([...bytes], link, characteristicId))
      return
    this.isStuck = true
    this.refused.push([...bytes])
  }

  onRead(_characteristicId: string): Bytes {
    return []
  }

  /** A new link begins the dialogue anew. */
  protected abstract start(): void

  /** A scale speaks first, once the phone can hear it. */
  protected abstract greet(characteristicId: string, link: DeviceLink): void

  /** Does what a frame says. False when the frame is damaged, or is not the scale's turn. */
  protected abstract obey(frame: number[], link: DeviceLink, characteristicId: string): boolean

  /** The person steps on by himself as soon as the scale is ready, once for each link. */
  protected weigh(link: DeviceLink, tellSettling: (weight: number) => void, settled: (weighing: Weighing) => void) {
    if (this.hasSteppedOn)
      return
    this.hasSteppedOn = true
    const weighing = weighPerson()
    SETTLING.forEach((share, step) => link.after(step * SETTLING_STEP, () => tellSettling(Math.round(weighing.weight * share * 10) / 10)))
    link.after(SETTLING.length * SETTLING_STEP, () => {
      this.lastWeighing = weighing
      settled(weighing)
    })
  }

  protected switchOffSoon(link: DeviceLink) {
    link.after(AFTER_RESULT, link.drop)
  }

  private stayOn(link: DeviceLink) {
    const use = ++this.uses
    link.after(IDLE, () => use === this.uses && link.drop())
  }
}
