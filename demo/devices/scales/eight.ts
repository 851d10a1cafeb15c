// The scale with eight electrodes that knows no users: it measures arms, legs and trunk, and the cloud does the rest.
import type { DeviceLink, SimulatedDevice } from '../central'
import type { Weighing } from './person'
import { SimulatedScale } from './SimulatedScale'
import { framed, highFirst, isFramed, lowFirst, macBackwards, numberOf } from './wire'

const TYPE = 0x50
const MODEL = [0x04, 0x18]
const SCREEN_ON = 1
/** How long it takes to find the impedances. */
const MEASURING_FAT = 4000

/** The packets of a message are numbered: how many there are, and which this is. */
const ONLY = 0x11
const FIRST = 0x21
const SECOND = 0x22

function inTenths({ leftArm, rightArm, leftLeg, rightLeg, trunk }: Weighing['segments']) {
  return [leftArm, rightArm, leftLeg, rightLeg, trunk].flat().flatMap(ohms => highFirst(Math.round(ohms * 10)))
}

interface Features {
  /** Otherwise it weighs to a tenth of a kilogram. */
  weighsHundredths?: boolean
}

export class EightScale extends SimulatedScale {
  readonly services: SimulatedDevice['services'] = { FFF0: { FFF1: ['notify'], FFF2: ['write'] } }
  readonly advertisement: SimulatedDevice['advertisement']
  /** What it has measured while no phone was there. */
  readonly stored: (Pick<Weighing, 'weight' | 'segments'> & { time: number })[] = []
  user?: { height: number, age: number, isMan: boolean }
  unit?: number
  /** How far the clock is ahead since the phone has set it, in ms. */
  clockError?: number
  private readonly weighsHundredths
  /** The packets that the phone has not acknowledged yet. */
  private awaited: number[] = []
  private secondPacket: number[] = []

  constructor(mac: string, { weighsHundredths = true }: Features = {}) {
    super(mac)
    this.weighsHundredths = weighsHundredths
    this.advertisement = { name: 'VE-Vadiz', RSSI: -62, manufacturerData: [0xFF, 0xFF, ...MODEL, 0, SCREEN_ON, 0, ...macBackwards(mac), TYPE, 0, 0] }
  }

  protected start() {
    this.unit = this.clockError = this.user = undefined
    this.awaited = []
  }

  protected greet(_characteristicId: string, link: DeviceLink) {
    const [firmware, allUnits, bluetooth, charged] = [9, 0b0110, 4, 0x80]
    link.notify('FFF1', framed(0x12, TYPE, 0, 0, 0, 0, 0, 0, firmware, allUnits + (this.weighsHundredths ? 1 : 0), bluetooth, charged + SCREEN_ON, this.stored.length, 0, 0))
  }

  protected obey(frame: number[], link: DeviceLink) {
    const [code, , type, ...content] = frame.slice(0, -1)
    if (!isFramed(frame) || type !== TYPE)
      return false
    switch (`${code.toString(16)} ${content.length}`) {
      case '13 5':
        return this.takeSettings(content, link)
      case '20 4':
        this.clockError = numberOf(content) * 1000 - Date.now()
        link.notify('FFF1', framed(0x21, TYPE, 1))
        return !!this.unit
      case '22 0':
        return this.clockError !== undefined && this.measure(link, this.clockError)
      case '1f 2':
        return content[0] === 0x10 && this.takeAcknowledgement(content[1], link)
      default:
        return false
    }
  }

  private takeSettings([unit, fixed, height, age, sex]: number[], link: DeviceLink) {
    this.unit = unit
    this.user = { height, age, isMan: sex === 0 }
    link.notify('FFF1', framed(0x14, TYPE, 0, 0, 1))
    return fixed === 5
  }

  private weightBytes(weight: number) {
    return highFirst(Math.round(weight * (this.weighsHundredths ? 100 : 10)))
  }

  /** First what is stored, and then whoever steps on. */
  private measure(link: DeviceLink, clockError: number) {
    this.stored.forEach(({ time, weight, segments }, index) => {
      const bytes = [...lowFirst(Math.round((time + clockError) / 1000), 4), ...this.weightBytes(weight), ...inTenths(segments)]
      const record = this.stored.length * 16 + index + 1
      link.notify('FFF1', framed(0x23, TYPE, record, FIRST, ...bytes.slice(0, 13)))
      link.notify('FFF1', framed(0x23, TYPE, record, SECOND, ...bytes.slice(13)))
    })
    this.weigh(link, weight => this.tell(link, this.packet(weight, ONLY)), ({ weight, segments }) => link.after(MEASURING_FAT, () => {
      const bytes = inTenths(segments)
      this.secondPacket = this.packet(weight, SECOND, bytes.slice(10))
      this.tell(link, this.packet(weight, FIRST, bytes.slice(0, 10)))
    }))
    return true
  }

  private packet(weight: number, number: number, impedances: number[] = []) {
    return framed(0x10, TYPE, ...this.weightBytes(weight), impedances.length ? 1 : 0, number, ...impedances)
  }

  private tell(link: DeviceLink, packet: number[]) {
    this.awaited.push(packet[6])
    link.notify('FFF1', packet)
  }

  private takeAcknowledgement(number: number, link: DeviceLink) {
    const isAwaited = this.awaited.includes(number)
    this.awaited = this.awaited.filter(awaited => awaited !== number)
    if (isAwaited && number === FIRST)
      this.tell(link, this.secondPacket)
    if (isAwaited && number === SECOND)
      this.switchOffSoon(link)
    return isAwaited
  }
}
