/*
 * Leads the phone through a fixed dialogue and then reports weight and body values in packets.
 * Writes are sorted by characteristic, and each step opens the next: the clock must be set before
 * the unit, and the unit before a user slot can be registered or opened. With a slot open and both
 * readable characteristics read, subscribing to the body values starts the measurement in the base
 * class, which reports back through `tellWeight` and `tellBody`. A step that returns false ends
 * the dialogue for that link.
 */
import type { DeviceLink, SimulatedDevice } from '../../central'
import type { SlotUser } from '../userSlots'
import type { Measured, WeightState } from './DualScale'
import { endsWithSum, inUnitsOf, lowFirst, numberOf, timeFields, timeOf } from '../wire'
import { DualScale } from './DualScale'

const PACKET_SIZE = 20
const ANSWER = 0x20
const Request = { REGISTER: 1, CONSENT: 2 }
const Result = { DONE: 1, REFUSED: 4 }

export const standardServices: SimulatedDevice['services'] = {
  '1805': { '2A2B': ['write', 'notify'] },
  '181C': { '2A9F': ['write', 'notify'], '2A8C': ['write'], '2A8E': ['write'], '2A85': ['write'], '2A80': ['write'], '2AFF': ['write'] },
  '181D': { '2A9E': ['read'], '2A9D': ['notify'] },
  '181B': { '2A9B': ['read'], '2A9C': ['notify'] },
}

/** What the characteristics of the user service tell, and in how many bytes. */
const USER_FACTS: Record<string, { size: number, read: (value: number) => Partial<SlotUser> }> = {
  '2A8C': { size: 1, read: sex => ({ isMan: sex === 0 }) },
  '2A8E': { size: 2, read: height => ({ height }) },
  '2A85': { size: 4, read: birthday => ({ birthYear: birthday % 65536 }) },
  '2A80': { size: 1, read: age => ({ age }) },
  '2AFF': { size: 2, read: algorithm => ({ algorithm }) },
}

/** A scale on the standard Bluetooth services, with a channel of the vendor's beside them. */
export abstract class StandardServicesScale extends DualScale {
  /** What the phone has asked it for on this link. */
  private readonly read = new Set<string>()

  onRead(characteristicId: string) {
    // A set, so that reading the same characteristic twice counts once. `greet` waits for two
    // different ones.
    this.read.add(characteristicId)
    return [0, 0, 0, 0]
  }

  protected start() {
    super.start()
    this.read.clear()
  }

  /** It is ready once the phone knows what it can do, and hears everything. */
  protected greet(characteristicId: string, link: DeviceLink) {
    // This is looked at only when the phone subscribes, so the slot must be open and both reads
    // done by then.
    if (characteristicId === '2A9C' && this.slot && this.read.size === 2)
      this.measure(link)
  }

  protected obey(frame: number[], link: DeviceLink, characteristicId: string) {
    switch (characteristicId) {
      case '2A2B':
        return this.setClock(frame)
      case '2A9F':
        return !!this.unit && this.openSlot(frame, link)
      case 'FFE2':
        return endsWithSum(frame) && this.obeyVendor(frame, link)
      default:
        return this.describeUser(characteristicId, frame)
    }
  }

  /** Unit and deletion. */
  protected obeyVendor([code, first, second, ...rest]: number[], link: DeviceLink) {
    // What remains after three bytes must be the sum alone, so a whole frame has four bytes. The
    // clock is compared with undefined because an error of 0 ms is a clock that has been set.
    const isWhole = rest.length === 1 && this.clockError !== undefined
    if (isWhole && code === 0x03 && first === 0 && [1, 2, 4].includes(second)) {
      this.unit = second
      return true
    }
    if (!isWhole || code !== 0x05 || !this.unit)
      return false
    this.users.remove(first)
    link.notify('FFE1', [ANSWER, code, Result.DONE])
    return true
  }

  protected tellWeight(link: DeviceLink, { weight, time, isStored, isSteady, isMeasuringFat }: WeightState, bmi: number) {
    // The flags add up: a steady weight while fat is being measured gives 32 + 64 = 96, a stored
    // one 16 + 32 = 48.
    const flags = (isStored ? 16 : 0) + (isSteady ? 32 : 0) + (isMeasuringFat ? 64 : 0)
    link.notify('2A9D', [flags, ...inUnitsOf(0.05, weight), ...timeFields(time), this.slot!, ...inUnitsOf(0.1, bmi), 0, 0, 0])
  }

  protected tellBody(link: DeviceLink, measured: Measured) {
    const bytes = this.bodyOf(measured)
    // The phone has to put the pieces together in order. The last one may be shorter than 20
    // bytes.
    for (let from = 0; from < bytes.length; from += PACKET_SIZE)
      link.notify('2A9C', bytes.slice(from, from + PACKET_SIZE))
  }

  /** Some scales tell the mass of muscle, water and protein, in kg, others their part of the weight. */
  protected bodyOf({ time, resistance50, resistance500, indices }: Measured, partOf = (rate: number) => rate) {
    // `partOf` applies only to skeletal muscle, water and protein. By default it leaves them as
    // rates.
    const { bodyFat, bmr, skeletalMuscleRate, muscleMass, fatFreeWeight, water, bone, visceralFat, subcutaneousFat, protein, bodyAge, heartRate, score, bodyShape, heartIndex } = indices
    const tenths = (value: number) => inUnitsOf(0.1, value)
    const mass = (value: number) => inUnitsOf(0.05, value)
    return [
      ...[0, 0, ...tenths(bodyFat), ...timeFields(time), 0, ...lowFirst(bmr)],
      ...[...tenths(partOf(skeletalMuscleRate)), ...mass(muscleMass), ...mass(fatFreeWeight), ...tenths(partOf(water))],
      ...[...lowFirst(resistance50), ...lowFirst(resistance500), ...mass(bone), visceralFat, ...tenths(subcutaneousFat), ...tenths(partOf(protein))],
      ...[bodyAge, heartRate, ...tenths(score), bodyShape, Math.round(heartIndex * 10)],
    ]
  }

  private setClock(frame: number[]) {
    const time = timeOf(frame)
    // Only the difference is kept, so the scale's clock runs on with the real one: a phone 5 s
    // ahead gives 5000, which is added to each later time.
    this.clockError = time - Date.now()
    // The weekday runs from 1 for Monday to 7 for Sunday, for which `getUTCDay` gives 0.
    return frame.length === 10 && frame[7] === (new Date(time).getUTCDay() || 7)
  }

  private openSlot([request, ...content]: number[], link: DeviceLink) {
    const answer = (...result: number[]) => link.notify('2A9F', [ANSWER, request, ...result])
    if (request === Request.REGISTER && content.length === 2) {
      const slot = this.users.register(numberOf(content))
      answer(...slot ? [Result.DONE, slot] : [Result.REFUSED])
      // A refused registration is still a valid frame, so the link stays usable after it.
      return true
    }
    const [slot, ...key] = content
    const isOpen = this.users.opens(slot, numberOf(key))
    // A failed consent also closes a slot that was open before on this link.
    this.slot = isOpen ? slot : undefined
    answer(isOpen ? Result.DONE : Result.REFUSED)
    return request === Request.CONSENT && key.length === 2
  }

  /** Whoever was refused his slot is described in vain. */
  private describeUser(characteristicId: string, frame: number[]) {
    const fact = USER_FACTS[characteristicId]
    const user = this.users.get(this.slot ?? 0)
    if (user && fact)
      Object.assign(user, fact.read(numberOf(frame)))
    // The length is checked even when no user is open. A characteristic without an entry in
    // `USER_FACTS` has no size to match, and so is refused.
    return frame.length === fact?.size
  }
}
