// The dual-mode scale that also measures arms, legs and trunk by themselves.
import type { DeviceLink, SimulatedDevice } from '../../central'
import type { Measured } from './DualScale'
import { WifiReceiver } from '../wifi'
import { inUnitsOf, numberOf } from '../wire'
import { standardServices, StandardServicesScale } from './standardServices'

const ANSWER = 0x20
/** It shows visitors what the phone has found. */
const SHOWS_RESULTS = 0x10

/**
 * Two bytes make one number, so six bytes give three. A lone last byte is left out.
 */
const numbersIn = (bytes: number[]) => Array.from({ length: bytes.length / 2 }, (_, index) => numberOf(bytes.slice(2 * index, 2 * index + 2)))

export class EightElectrodesScale extends StandardServicesScale {
  readonly services: SimulatedDevice['services'] = { ...standardServices, FFE0: { FFE1: ['notify'], FFE2: ['write'] } }
  readonly wifi = new WifiReceiver({ wantsReportNumber: true })
  /** What the phone has written, by user slot: kg, and ohms in the order in which they came. */
  readonly weights = new Map<number, number>()
  readonly impedances = new Map<number, number[]>()
  shown?: { bodyFat: number, bmi: number, muscle: number }
  staysLit = false
  protected readonly facts = { model: [0x0A, 0x3C], info: 0x10, functions: SHOWS_RESULTS }

  protected obeyVendor(frame: number[], link: DeviceLink) {
    // The last byte is the sum, which `obey` has checked before it calls this.
    const [code, first, ...rest] = frame.slice(0, -1)
    const answer = (result: number) => link.notify('FFE1', [ANSWER, code, result])
    // The key is the code in hex and the length of the whole frame in decimal: `16 8` is code 0x16
    // with six bytes of values and the sum. A known code with another length falls through to the
    // default.
    switch (`${code.toString(16)} ${frame.length}`) {
      case '6 4':
        // The comparison is also the return value, so values other than 1 and 0 switch the light
        // off and refuse the frame.
        return this.staysLit = first === 1 && rest[0] === 0
      case '7 5':
        this.weights.set(first, numberOf(rest) * 0.05)
        answer(0)
        return true
      case '16 8':
        return this.slot === this.users.visitor && this.show([first, ...rest])
      case '17 14':
        return this.takeImpedances(first, rest, answer)
      default:
        return code < 0x55 ? super.obeyVendor(frame, link) : this.joinNetwork(frame, link)
    }
  }

  protected bodyOf(measured: Measured) {
    const { leftLeg, rightLeg, leftArm, rightArm, trunk } = measured.segments
    const inKilograms = (rate: number) => rate / 100 * measured.weight
    // This scale tells muscle, water and protein as mass: 40 % of 70 kg becomes 28. The segments
    // follow in a fixed order, legs before arms and the trunk last.
    return [...super.bodyOf(measured, inKilograms), ...[leftLeg, rightLeg, leftArm, rightArm, trunk].flat().flatMap(ohms => inUnitsOf(0.1, ohms))]
  }

  private show(values: number[]) {
    const [bodyFat, bmi, muscle] = numbersIn(values).map(tenths => tenths / 10)
    this.shown = { bodyFat, bmi, muscle }
    return true
  }

  /** They come in two packets, of which it acknowledges each by its number. */
  private takeImpedances(packet: number, [slot, ...values]: number[], answer: (result: number) => void) {
    // Packet 0x21 starts the list afresh, and the next one adds to it. Without a list for the
    // slot, a second packet has nothing to join and is answered with 0.
    const known = packet === 0x21 ? [] : this.impedances.get(slot)
    const isKnown = !!known && this.users.has(slot)
    if (isKnown)
      this.impedances.set(slot, [...known, ...numbersIn(values).map(tenths => tenths / 10)])
    answer(isKnown ? packet : 0)
    // The result depends on the packet number alone, so an unknown slot gets its 0 but does not
    // end the dialogue.
    return [0x21, 0x22].includes(packet)
  }

  private joinNetwork(frame: number[], link: DeviceLink) {
    const answers = this.wifi.take(frame)
    answers?.forEach(answer => link.notify('FFE1', answer))
    // An empty list of answers still means that the frame was taken. Only a missing list refuses
    // it.
    return !!answers
  }
}
