/*
 * Plays the scale's side of a conversation that goes by steps: a greeting on FFF1, the unit, the
 * clock, a user's slot, then the request that sets off a weighing. Each step leaves behind what a
 * later one tests, in unit, clockError and slot, and start clears all three. The weighing ends
 * with a steady weight and two packets of indices, whose acknowledgement lets the scale switch off
 * soon. Subclasses give the packet type and the layout of the weights, and may add stored
 * weighings or commands of their own.
 */
import type { DeviceLink, SimulatedDevice } from '../../central'
import type { KnownUser, OwnIndices } from '../indices'
import type { Weighing } from '../person'
import { indicesOf } from '../indices'
import { SimulatedScale } from '../SimulatedScale'
import { UserSlots } from '../userSlots'
import { framed, highFirst, isFramed, macBackwards, numberOf } from '../wire'

const SCREEN_ON = 1
const HEART_RATE_AND_HUNDREDTHS = 0b100111
/** How long it takes to find the impedances. */
const MEASURING_FAT = 4500

const Operation = { REGISTER: 1, VISIT: 2, DELETE: 4, DIRECT_ACCESS: 5 }
const Result = { DONE: 1, REFUSED: 4 }

interface Features {
  /** It tells masses in percent of the weight. */
  tellsRates?: boolean
}

/**
 * Takes the bytes as they stand in the frame. The reversal touches only the array gathered here,
 * not the caller's. 6 and 114 give 6 * 256 + 114 = 1650.
 */
const numberIn = (...bytesHighFirst: number[]) => numberOf(bytesHighFirst.reverse())
/**
 * Two bytes for each value: 55.3 becomes 553, told as 2 and 41.
 */
export const tenths = (...values: number[]) => values.flatMap(value => highFirst(Math.round(value * 10)))

/** What the scales without Wi-Fi do alike that remember their users and work out the indices by themselves. */
export abstract class SlotScale extends SimulatedScale {
  /**
   * The visitor is in the map from the start, and remove reaches only slots 1 to 8, so slot 254
   * stays.
   */
  readonly users = new UserSlots(254, 0xFFEE)
  unit?: number
  /** How far the clock is ahead since the phone has set it, in ms. */
  clockError?: number
  /** What it has worked out last, for tests. */
  lastIndices?: OwnIndices
  protected slot?: number
  private awaitsAcknowledgement = false
  protected abstract readonly facts: { model: number[], type: number, functions: number }
  protected readonly offersDirectAccess: boolean = false

  constructor(mac: string, private readonly features: Features = {}) {
    super(mac)
  }

  get advertisement(): SimulatedDevice['advertisement'] {
    const { model, type, functions } = this.facts
    // The visitor is not counted among the users, hence the size less one.
    return { name: 'VE-Vadiz', RSSI: -59, manufacturerData: [0xFF, 0xFF, ...model, 0, SCREEN_ON, this.storedCount, ...macBackwards(this.mac), type, 8, this.users.size - 1, 0, functions] }
  }

  /** How many weighings it has kept. */
  protected get storedCount() {
    return 0
  }

  protected start() {
    this.unit = this.clockError = this.slot = undefined
    this.awaitsAcknowledgement = false
  }

  protected greet(characteristicId: string, link: DeviceLink) {
    const [firmware, bluetooth, tenthsOfPounds, tellsUsers] = [6, 5, 2, 0x80]
    if (characteristicId === 'FFF1')
      this.tell(link, 0x12, 0, 0, 0, 0, 0, 0, firmware, HEART_RATE_AND_HUNDREDTHS, bluetooth, 0, 0, 0, 0, tenthsOfPounds, tellsUsers)
  }

  protected obey(frame: number[], link: DeviceLink, _characteristicId: string) {
    const [code, , ...content] = frame.slice(0, -1)
    if (!isFramed(frame))
      return false
    // User commands carry no type, so they must be taken before the type is split off. They are
    // refused until the clock is set.
    if (code === 0xA0)
      return this.clockError !== undefined && content.length === 10 && this.operateUser(content, link)
    const [type, ...rest] = content
    // The key is the code in hex and the count of bytes after the type, so a known code of the
    // wrong length is refused. For a foreign type the value is false, which matches no case.
    switch (this.isOwnType(type) && `${code.toString(16)} ${rest.length}`) {
      case '13 5':
        this.unit = rest[0]
        this.tell(link, 0x14, this.features.tellsRates ? 1 : 0)
        return true
      case '20 4':
        // The phone counts seconds from the start of 2000 in local time, low byte first. If it is
        // 5 s ahead of this clock, the error is 5000.
        this.clockError = new Date(2000, 0, 1).getTime() + numberOf(rest) * 1000 - Date.now()
        this.tell(link, 0x21, 1)
        return !!this.unit
      case '22 2':
        return this.takeStoredRequest(numberIn(...rest), link)
      case '1f 1':
        return rest[0] === 0x10 && this.takeAcknowledgement(link)
      default:
        return false
    }
  }

  protected isOwnType(type: number) {
    return type === this.facts.type
  }

  protected tell(link: DeviceLink, code: number, ...content: number[]) {
    link.notify('FFF1', framed(code, this.facts.type, ...content))
  }

  protected abstract tellLiveWeight(link: DeviceLink, weight: number, isMeasuringFat: boolean): void
  protected abstract tellSteadyWeight(link: DeviceLink, weighing: Weighing, bodyFat: number): void
  protected tellStored(_link: DeviceLink, _clockError: number) {}

  /** Two packets, of which the first may end with more. */
  protected tellIndices(link: DeviceLink, [first, second]: [number, number], indices: OwnIndices, ...more: number[]) {
    const { weight, bmi, water, muscleMass, visceralFat, bodyAge, bmr, protein, heartIndex, bone, fatFreeWeight, subcutaneousFat, skeletalMuscleRate, score, bodyShape } = indices
    // In tenths of a percent or hundredths of a kilogram: 50 kg of 70 gives 714 or 5000. The reply
    // to the unit has told the phone which to expect.
    const mass = (value: number) => highFirst(Math.round(this.features.tellsRates ? value / weight * 1000 : value * 100))
    // With four bytes in more, this fills 20 bytes, the most that a notification carries at
    // Bluetooth's default MTU.
    this.tell(link, first, ...tenths(bmi, water), ...mass(muscleMass), visceralFat, bodyAge, ...highFirst(bmr), ...tenths(protein), ...more)
    this.tell(link, second, Math.round(heartIndex * 10), ...mass(bone), ...mass(fatFreeWeight), ...tenths(subcutaneousFat, skeletalMuscleRate, score), bodyShape)
  }

  private operateUser([operation, slot, ...content]: number[], link: DeviceLink) {
    const [keyHigh, keyLow, sex, age, heightHigh, heightLow, algorithm] = content
    const key = numberIn(keyHigh, keyLow)
    const answer = (slot: number, isDone: boolean) => link.notify('FFF1', framed(0xA1, operation, slot, isDone ? Result.DONE : Result.REFUSED))
    switch (operation) {
      case Operation.REGISTER: {
        // Undefined when all eight slots are taken, which is answered as slot 0, refused.
        const free = this.users.register(key)
        answer(free ?? 0, !!free)
        return slot === 0
      }
      case Operation.DELETE:
        // Here the second byte is a mask and not a slot: 5 removes slots 1 and 3.
        this.users.remove(slot)
        answer(slot, true)
        return true
      case Operation.DIRECT_ACCESS:
      case Operation.VISIT: {
        const needsKey = operation === Operation.VISIT
        const isOpen = needsKey ? this.users.opens(slot, key) : this.users.has(slot)
        // The key stays as registered, and the rest is replaced by what the phone says now. Height
        // comes in tenths, so 1650 is 165 cm. Since slot is set only here, its user is described
        // in full by the time indices are worked out.
        if (isOpen)
          this.users.set(this.slot = slot, { key: this.users.get(slot)!.key, isMan: sex === 0, age, height: numberIn(heightHigh, heightLow) / 10, algorithm })
        answer(slot, isOpen)
        return needsKey || this.offersDirectAccess
      }
      default:
        return false
    }
  }

  /** A bit for the user's slot, and 1 for those that nobody has claimed. */
  private takeStoredRequest(wanted: number, link: DeviceLink) {
    // Slot 3 must ask with 2 ** 3 + 1 = 9, slot 8 with 257, which takes the second byte, and the
    // visitor with 1. Slot n has bit n here, but bit n - 1 in the mask for deletion.
    if (!this.slot || wanted !== (this.slot === this.users.visitor ? 0 : 2 ** this.slot) + 1)
      return false
    // A slot is opened only after the clock is set, and start clears both, so the error is known
    // here.
    this.tellStored(link, this.clockError!)
    this.weigh(link, weight => this.tellLiveWeight(link, weight, false), (weighing) => {
      this.tellLiveWeight(link, weighing.weight, true)
      link.after(MEASURING_FAT, () => this.tellResult(link, weighing))
    })
    return true
  }

  private tellResult(link: DeviceLink, weighing: Weighing) {
    const indices = this.lastIndices = indicesOf(weighing, this.users.get(this.slot!) as KnownUser)
    // Set before the packets go out, so that no answer to them can come too early.
    this.awaitsAcknowledgement = true
    this.tellSteadyWeight(link, weighing, indices.bodyFat)
    this.tellIndices(link, [0x15, 0x16], indices)
  }

  private takeAcknowledgement(link: DeviceLink) {
    // One result takes one acknowledgement; a second, or one before any result, is refused.
    if (!this.awaitsAcknowledgement)
      return false
    this.awaitsAcknowledgement = false
    this.switchOffSoon(link)
    return true
  }
}
