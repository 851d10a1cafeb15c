// The dual-mode scale that talks over the vendor's own service only.
import type { DeviceLink, SimulatedDevice } from '../../central'
import type { Measured, WeightState } from './DualScale'
import { WifiReceiver } from '../wifi'
import { framed, inUnitsOf, isFramed, lowFirst, numberOf, timeFields, timeOf } from '../wire'
import { DualScale } from './DualScale'

/**
 * Waits for the phone to open the exchange, then sorts each frame by its code and length. The
 * clock is expected first, then the unit, then a user operation; a successful visit stores the
 * person, picks the slot and starts measuring. Answers, weights and body values leave on FFA2,
 * while Wi-Fi frames arrive on FFA3 and are answered on FFA4.
 */
const SUPPORTS_WIFI = 0x80
const Operation = { REGISTER: 1, VISIT: 2, DELETE: 4 }
const Result = { DONE: 1, REFUSED: 4 }

export class VendorServiceScale extends DualScale {
  readonly services: SimulatedDevice['services'] = { FFA0: { FFA1: ['write'], FFA2: ['notify'], FFA3: ['write'], FFA4: ['notify'] } }
  readonly wifi = new WifiReceiver()
  protected readonly facts = { model: [0x03, 0x14], info: SUPPORTS_WIFI, functions: 0 }

  /** The phone speaks first. */
  protected greet() {}

  protected obey(frame: number[], link: DeviceLink, characteristicId: string) {
    if (characteristicId === 'FFA3')
      return this.joinNetwork(frame, link)
    const [code, , ...content] = frame.slice(0, -1)
    const answer = (...result: number[]) => link.notify('FFA2', framed(code + 1, ...result))
    // A badly framed message turns the switch value into false, which matches no case. The lengths
    // count the whole frame: the 12 of a2 is nine bytes of content and three around it.
    switch (isFramed(frame) && `${code.toString(16)} ${frame.length}`) {
      case 'a0 10':
        this.clockError = timeOf(content) - Date.now()
        answer(Result.DONE)
        return true
      case 'a6 5':
        this.unit = content[1]
        answer(Result.DONE)
        return this.clockError !== undefined
      case 'a2 12':
        return !!this.unit && this.operateUser(content, link, answer)
      default:
        return false
    }
  }

  protected tellWeight(link: DeviceLink, { weight, time, isStored, isSteady, isMeasuringFat }: WeightState) {
    const flags = (isMeasuringFat ? 1 : 0) + (isStored ? 4 : 0) + (isSteady ? 8 : 0)
    link.notify('FFA2', framed(0xA4, flags, this.slot!, ...timeFields(time), ...inUnitsOf(0.05, weight)))
  }

  protected tellBody(link: DeviceLink, { resistance50, resistance500, indices }: Measured) {
    const { bmi, bodyFat, water, skeletalMuscleRate, bmr, bone, heartRate, heartIndex, visceralFat, bodyAge, bodyShape, subcutaneousFat, protein, score, muscleMass, fatFreeWeight } = indices
    const tenths = (...values: number[]) => values.flatMap(value => inUnitsOf(0.1, value))
    const masses = (...values: number[]) => values.flatMap(value => inUnitsOf(0.05, value))
    link.notify('FFA2', framed(0xA5, 1, ...[resistance50, resistance500].flatMap(ohms => lowFirst(ohms)), ...tenths(bmi, bodyFat, water, skeletalMuscleRate), ...lowFirst(bmr), ...masses(bone)))
    link.notify('FFA2', framed(0xA5, 2, heartRate, Math.round(heartIndex * 10), visceralFat, bodyAge, bodyShape, ...tenths(subcutaneousFat, protein, score), ...masses(muscleMass, fatFreeWeight)))
  }

  private operateUser([operation, slot, ...content]: number[], link: DeviceLink, answer: (...result: number[]) => void) {
    const key = numberOf(content.slice(0, 2))
    const [sex, heightLow, heightHigh, age, algorithm] = content.slice(2)
    if (operation === Operation.DELETE) {
      this.users.remove(slot)
      answer(operation, Result.DONE)
      return true
    }
    if (operation === Operation.REGISTER) {
      // This slot is the newly given one and hides the one from the frame. Without a slot the
      // answer is a refusal, yet the frame counts as obeyed.
      const slot = this.users.register(key)
      answer(operation, ...slot ? [Result.DONE, slot] : [Result.REFUSED])
      return true
    }
    if (operation !== Operation.VISIT)
      return false
    // The key is checked before anything is stored, so a refused visit leaves the slot and the
    // user's data as they were.
    if (!this.users.opens(slot, key)) {
      answer(operation, Result.REFUSED)
      return true
    }
    // The height comes in tenths of a centimetre, low byte first: 0xD6, 0x06 is 1750 and becomes
    // 175.
    this.users.set(slot, { key, isMan: sex === 0, height: numberOf([heightLow, heightHigh]) / 10, age, algorithm })
    // Must be set before measuring starts, since tellWeight puts the slot into its packets.
    this.slot = slot
    answer(operation, Result.DONE)
    this.measure(link)
    return true
  }

  private joinNetwork(frame: number[], link: DeviceLink) {
    // Until the clock is set, no frame reaches the receiver. An empty list of answers still counts
    // as success; only undefined is a failure.
    const answers = this.clockError === undefined ? undefined : this.wifi.take(frame)
    answers?.forEach(answer => link.notify('FFA4', answer))
    return !!answers
  }
}
