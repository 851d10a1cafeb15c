// The scale with four electrodes that knows its users and keeps their weighings.
import type { DeviceLink, SimulatedDevice } from '../../central'
import type { KnownUser } from '../indices'
import type { Weighing } from '../person'
import { indicesOf } from '../indices'
import { framed, highFirst, isFramed, lowFirst } from '../wire'
import { SlotScale, tenths } from './SlotScale'

const TYPE = 0x61
/**
 * Goes out as the last byte of the advertisement.
 */
const LISTS_USERS = 0x40
const State = { SETTLING: 0, MEASURING_FAT: 1, STEADY: 2 }

/**
 * Adds to the common conversation a buzzer command, stored weighings, and a second pair of
 * characteristics, FFF3 and FFF4, for the list of users.
 */
export class FourSlotScale extends SlotScale {
  readonly services: SimulatedDevice['services'] = { FFF0: { FFF1: ['notify'], FFF2: ['write'], FFF3: ['notify'], FFF4: ['write'] } }
  /** What it has measured of its users while no phone was there. */
  readonly stored: (Weighing & { time: number, slot: number })[] = []
  isBuzzerOn = true
  protected readonly facts = { model: [0x02, 0x47], type: TYPE, functions: LISTS_USERS }

  /**
   * Counts the weighings of all slots, though tellStored tells only those of the open one.
   */
  protected get storedCount() {
    return this.stored.length
  }

  /** Somebody presses the button under the display. */
  switchBuzzer(link: DeviceLink) {
    this.isBuzzerOn = !this.isBuzzerOn
    this.tellBuzzer(link)
  }

  protected obey(frame: number[], link: DeviceLink, characteristicId: string) {
    const [code, , type, control] = frame.slice(0, -1)
    // This channel knows one command, with 0xFF in the place of the type. Nothing written here
    // reaches the common commands.
    if (characteristicId === 'FFF4')
      return isFramed(frame) && code === 0xA6 && type === 0xFF && this.listUsers(link)
    if (code !== 0x19)
      return super.obey(frame, link, characteristicId)
    this.isBuzzerOn = control === 3
    this.tellBuzzer(link)
    return isFramed(frame) && type === TYPE && [2, 3].includes(control)
  }

  protected tellLiveWeight(link: DeviceLink, weight: number, isMeasuringFat: boolean) {
    // The state is the second byte after the type; the scale with eight electrodes puts it first.
    this.tell(link, 0x10, 0, isMeasuringFat ? State.MEASURING_FAT : State.SETTLING, ...highFirst(Math.round(weight * 100)))
  }

  protected tellSteadyWeight(link: DeviceLink, { heartRate, ...weighing }: Weighing, bodyFat: number) {
    this.tell(link, 0x10, 0, State.STEADY, ...this.measured(weighing, bodyFat), heartRate)
  }

  /** Three packets for each. */
  protected tellStored(link: DeviceLink, clockError: number) {
    const own = this.stored.filter(({ slot }) => slot === this.slot)
    // Each weighing is told with the total and its own number from 1. Without any, nothing is
    // sent.
    own.forEach((weighing, index) => {
      const user = this.users.get(weighing.slot) as KnownUser
      const indices = indicesOf(weighing, user)
      // Moves the time onto the phone's clock: with the phone 5 s ahead, the record is dated 5 s
      // later. The count starts where the phone's own does, at the local start of 2000.
      const seconds = Math.round((weighing.time + clockError - new Date(2000, 0, 1).getTime()) / 1000)
      this.tell(link, 0x23, own.length, index + 1, weighing.slot, ...lowFirst(seconds, 4), ...this.measured(weighing, indices.bodyFat))
      this.tellIndices(link, [0x24, 0x25], indices, user.isMan ? 0 : 1, user.age, ...highFirst(user.height))
    })
  }

  private measured({ weight, resistance50, resistance500 }: Pick<Weighing, 'weight' | 'resistance50' | 'resistance500'>, bodyFat: number) {
    // Eight bytes, shared by the live result and the stored records, so a change here alters both
    // packets. 71.3 kg becomes 7130, told as 27 and 218. flatMap also passes the index, which
    // highFirst ignores but lowFirst would take for its count.
    return [...[Math.round(weight * 100), resistance50, resistance500].flatMap(highFirst), ...tenths(bodyFat)]
  }

  private tellBuzzer(link: DeviceLink) {
    this.tell(link, 0x1A, this.isBuzzerOn ? 1 : 0)
  }

  private listUsers(link: DeviceLink) {
    const users = [...this.users].filter(([slot]) => slot !== this.users.visitor)
    // Slot n has bit n - 1, as in the mask for deletion: slots 1 and 3 give 5.
    const mask = users.reduce((sum, [slot]) => sum + 2 ** (slot - 1), 0)
    // One frame for each user, all with the same mask. Someone registered but not yet described
    // goes out with zeros for age, height and algorithm.
    users.forEach(([slot, { key, isMan, age = 0, height = 0, algorithm = 0 }]) => {
      const lastWeight = this.stored.find(weighing => weighing.slot === slot)?.weight ?? 0
      link.notify('FFF3', framed(0xA7, mask, slot, ...highFirst(key), isMan ? 0 : 1, age, ...tenths(height), algorithm, 0, 0, ...highFirst(Math.round(lastWeight * 100))))
    })
    return true
  }
}
