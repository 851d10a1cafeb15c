// The scale with eight electrodes that knows its users.
import type { DeviceLink, SimulatedDevice } from '../../central'
import type { Weighing } from '../person'
import { framed, highFirst, isFramed, numberOf, scrambled } from '../wire'
import { SlotScale, tenths } from './SlotScale'

const FIRST_TYPE = 0x51
const TYPE = 0x52
const SCRAMBLES_IMPEDANCES = 4
const State = { SETTLING: 0, MEASURING_FAT: 1, STEADY: 2 }

const wordsIn = (bytes: number[]) => Array.from({ length: bytes.length / 2 }, (_, index) => numberOf([bytes[2 * index + 1], bytes[2 * index]]))

export class EightSlotScale extends SlotScale {
  readonly services: SimulatedDevice['services'] = { FFF0: { FFF1: ['notify'], FFF2: ['write'] } }
  /** What the phone has written, by user slot: kg, and ohms in the order in which they came. */
  readonly weights = new Map<number, number>()
  readonly impedances = new Map<number, number[]>()
  shown?: { bodyFat: number, bmi: number, muscle: number, water: number, muscleMass: number, bone: number, visceralFat: number }
  protected readonly facts = { model: [0x06, 0x25], type: TYPE, functions: SCRAMBLES_IMPEDANCES }
  protected readonly offersDirectAccess = true

  protected obey(frame: number[], link: DeviceLink, characteristicId: string) {
    const [code, , ...content] = frame.slice(0, -1)
    switch (isFramed(frame) && `${code.toString(16)} ${frame.length}`) {
      case '1c 18':
        return this.show(content)
      case 'a2 6':
        this.weights.set(content[0], wordsIn(content.slice(1))[0] / 100)
        link.notify('FFF1', framed(0xA3, 1))
        return true
      case 'a4 15':
        return this.takeImpedances(content, link)
      default:
        return super.obey(frame, link, characteristicId)
    }
  }

  /** The phone learns its newer type from its first packet, and answers that one still with the older. */
  protected isOwnType(type: number) {
    return type === (this.unit ? TYPE : FIRST_TYPE)
  }

  protected tellLiveWeight(link: DeviceLink, weight: number, isMeasuringFat: boolean) {
    this.tell(link, 0x10, isMeasuringFat ? State.MEASURING_FAT : State.SETTLING, 0, ...highFirst(Math.round(weight * 100)))
  }

  /** Three packets. The last is so full that its impedances begin in the place of the type. */
  protected tellSteadyWeight(link: DeviceLink, { weight, heartRate, segments }: Weighing, bodyFat: number) {
    const ohms = (...values: number[]) => tenths(...values).map(scrambled)
    const { leftArm, rightArm, leftLeg, rightLeg, trunk } = segments
    const [first, ...others] = [...leftLeg, ...rightLeg, ...trunk]
    const head = highFirst(Math.round(weight * 100))
    const nothing = (count: number) => Array.from<number>({ length: count }).fill(0)
    this.tell(link, 0x10, State.STEADY, 0x31, ...head, ...nothing(6), heartRate, ...nothing(5))
    this.tell(link, 0x10, State.STEADY, 0x32, ...head, ...nothing(4), ...ohms(...leftArm, ...rightArm))
    link.notify('FFF1', framed(0x10, ...ohms(first), 0x33, ...ohms(...others), ...tenths(bodyFat), 0, 0))
  }

  private show([type, fixed, ...values]: number[]) {
    const [bodyFat, bmi, muscle, water, muscleMass, bone] = wordsIn(values.slice(0, 12))
    this.shown = { bodyFat: bodyFat / 10, bmi: bmi / 10, muscle: muscle / 10, water: water / 10, muscleMass: muscleMass / 100, bone: bone / 100, visceralFat: values[12] }
    return type === TYPE && fixed === 0x10
  }

  /** They come in two packets. It asks for the second, and confirms that. */
  private takeImpedances([slot, packet, ...values]: number[], link: DeviceLink) {
    const known = packet === 0x21 ? [] : this.impedances.get(slot)
    const isKnown = !!known && this.users.has(slot)
    if (isKnown)
      this.impedances.set(slot, [...known, ...wordsIn(values.map(scrambled)).map(value => value / 10)])
    link.notify('FFF1', framed(0xA5, isKnown ? packet : 0))
    return [0x21, 0x22].includes(packet)
  }
}
