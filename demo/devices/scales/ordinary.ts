// The ordinary scale with four electrodes. The cloud works out what it does not.
import type { DeviceLink, SimulatedDevice } from '../central'
import type { Weighing } from './person'
import { FIRMWARE_CHARACTERISTIC, FirmwareReceiver, firmwareService } from './firmware'
import { OrdinaryWifi } from './ordinaryWifi'
import { SimulatedScale } from './SimulatedScale'
import { framed, highFirst, isFramed, lowFirst, macBackwards, numberOf } from './wire'

/**
 * Simulates a scale that greets the phone, takes the unit and then the clock, and starts weighing
 * shortly after the clock is set. Once the weight has settled it reports that it is measuring fat,
 * then repeats the final values until the phone acknowledges them, and switches off. Firmware
 * blocks and Wi-Fi frames branch off to receivers of their own before the scale's commands are
 * looked at. Both chips share this logic and differ only in the characteristics they use.
 */
const TYPE = 0x02
const MODEL = [0x01, 0x13]
/** Its clock counts the seconds from here. */
const YEAR_2000 = Date.parse('2000-01-01T00:00:00+08:00')

/** Whoever sets up the Wi-Fi does so within this time, and then nobody steps on. */
const STEPPING_ON = 300
const SETTLING = 0
const STEADY = 1
const MEASURING_FAT = 0x11
/**
 * Five reports 900 ms apart, so the final values are due after 4500 ms.
 */
const FAT_STEPS = 5
const FAT_STEP = 900
/** A steady weight is told again until it is acknowledged. */
const REPEATS = 4
const REPEAT_STEP = 500

/** The older chip has channels of its own for the clock and the stored records. */
const CHIPS = {
  newer: { services: { FFF0: { FFF1: ['notify'], FFF2: ['write'] } }, notify: 'FFF1', write: 'FFF2', notifyTime: 'FFF1', writeTime: 'FFF2' },
  older: { services: { FFE0: { FFE1: ['notify'], FFE2: ['notify'], FFE3: ['write'], FFE4: ['write'] } }, notify: 'FFE1', write: 'FFE3', notifyTime: 'FFE2', writeTime: 'FFE4' },
} satisfies Record<string, { services: SimulatedDevice['services'], [channel: string]: unknown }>

interface Features {
  chip?: keyof typeof CHIPS
  /** It shows them once the phone has told it. */
  showsBodyFat?: boolean
}

export class OrdinaryScale extends SimulatedScale {
  readonly advertisement: SimulatedDevice['advertisement']
  readonly services: SimulatedDevice['services']
  readonly firmware = new FirmwareReceiver()
  readonly wifi = new OrdinaryWifi()
  /** What it has measured while no phone was there. */
  readonly stored: (Pick<Weighing, 'weight' | 'resistance50' | 'resistance500' | 'heartRate'> & { time: number })[] = []
  /**
   * Has to be told before the clock, which is refused while this is undefined or 0.
   */
  unit?: number
  /** How far the clock is ahead since the phone has set it, in ms. */
  clockError?: number
  shown?: { bodyFat: number, bmi: number }
  private readonly chip
  private awaitsAcknowledgement = false

  constructor(mac: string, private readonly features: Features = {}) {
    super(mac)
    this.chip = CHIPS[features.chip ?? 'newer']
    // The firmware service is added to either chip's own, so updates arrive the same way on both.
    this.services = { ...this.chip.services as SimulatedDevice['services'], ...firmwareService }
    this.advertisement = { name: 'VE-Vadiz', RSSI: -64, manufacturerData: [0xFF, 0xFF, ...MODEL, 0, 0, 0, ...macBackwards(mac), 0, 0] }
  }

  protected start() {
    this.unit = this.clockError = undefined
    // Only the running exchange is forgotten here; a network that has already arrived stays known.
    this.awaitsAcknowledgement = this.wifi.isRunning = false
  }

  protected greet(characteristicId: string, link: DeviceLink) {
    // On the older chip the greeting waits for the clock's channel, FFE2, although it goes out on
    // FFE1. On the newer one both are FFF1.
    if (characteristicId !== this.chip.notifyTime)
      return
    const [hundredthsAndAllUnits, firmware, bluetooth] = [0b0111, 7, 3]
    link.notify(this.chip.notify, framed(0x12, TYPE, 0, 0, 0, 0, 0, 0, firmware, hundredthsAndAllUnits, bluetooth, 0, 0, 0, 0, this.features.showsBodyFat ? 8 : 0, 0))
  }

  protected obey(frame: number[], link: DeviceLink, characteristicId: string) {
    // Comes before the unpacking, since firmware blocks have a checksum of their own and not the
    // framing of the other messages.
    if (characteristicId === FIRMWARE_CHARACTERISTIC)
      return this.firmware.take(frame)
    const [code, , type, ...content] = frame.slice(0, -1)
    // The clock and the request for stored records must come on the clock's channel: FFE4 on the
    // older chip, where the other commands use FFE3. On the newer one both are FFF2.
    const isOfClock = [0x20, 0x22].includes(code)
    if (!isFramed(frame) || characteristicId !== (isOfClock ? this.chip.writeTime : this.chip.write))
      return false
    // Wi-Fi frames have no type, so the byte read as one goes back to the front of the content.
    if (code >= 0x60)
      return this.joinNetwork(code, [type, ...content], link)
    // A wrong type makes this false, which matches no case.
    switch (type === TYPE && code) {
      case 0x13:
        this.unit = content[0]
        link.notify(this.chip.notifyTime, framed(0x14, TYPE))
        return content.length === 5
      case 0x20:
        return !!this.unit && this.setClock(numberOf(content), link)
      case 0x22:
        return this.clockError !== undefined && this.tellStored(link, this.clockError)
      case 0x1F:
        return this.takeResult(content, link)
      default:
        return false
    }
  }

  private tellStored(link: DeviceLink, clockError: number) {
    // The records stay where they are, so asking again brings them again.
    this.stored.forEach(({ time, weight, resistance50, resistance500, heartRate }, index) => {
      // First onto the phone's clock, then counted from 2000: one minute after that moment is 60.
      const seconds = Math.round((time + clockError - YEAR_2000) / 1000)
      const values = [Math.round(weight * 100), resistance50, resistance500].flatMap(highFirst)
      link.notify(this.chip.notifyTime, framed(0x23, TYPE, this.stored.length, index + 1, ...lowFirst(seconds, 4), ...values, heartRate))
    })
    return true
  }

  private joinNetwork(code: number, content: number[], link: DeviceLink) {
    const answers = this.wifi.take(code, content)
    answers?.forEach(([code, result]) => link.notify(this.chip.notify, framed(code, result)))
    return !!answers
  }

  private setClock(seconds: number, link: DeviceLink) {
    // Turns the phone's seconds since 2000 into Unix milliseconds before comparing. A phone five
    // seconds ahead gives about 5000.
    this.clockError = YEAR_2000 + seconds * 1000 - Date.now()
    link.notify(this.chip.notifyTime, framed(0x21, TYPE, 1))
    // Checked when the delay is over, so a Wi-Fi exchange begun in the meantime keeps the weighing
    // from starting.
    link.after(STEPPING_ON, () => !this.wifi.isRunning && this.measure(link))
    return true
  }

  private measure(link: DeviceLink) {
    // The impedances are 0 unless a whole weighing is handed in, which happens only with the
    // steady result.
    const tell = (weight: number, status: number, { resistance50 = 0, resistance500 = 0 } = {}) =>
      link.notify(this.chip.notify, framed(0x10, TYPE, ...highFirst(Math.round(weight * 100)), status, ...highFirst(resistance50), ...highFirst(resistance500), 0))
    this.weigh(link, weight => tell(weight, SETTLING), (weighing) => {
      for (let step = 0; step < FAT_STEPS; step++)
        link.after(step * FAT_STEP, () => tell(weighing.weight, MEASURING_FAT))
      // Scheduled ahead of the repeats, because the first of them is due at the same 4500 ms and
      // stays silent unless this is set.
      link.after(FAT_STEPS * FAT_STEP, () => this.awaitsAcknowledgement = true)
      // Tells at 4500, 5000, 5500 and 6000 ms. An acknowledgement silences the rest, and one that
      // comes after the last is still accepted.
      for (let repeat = 0; repeat < REPEATS; repeat++)
        link.after(FAT_STEPS * FAT_STEP + repeat * REPEAT_STEP, () => this.awaitsAcknowledgement && tell(weighing.weight, STEADY, weighing))
    })
  }

  private takeResult([, ...content]: number[], link: DeviceLink) {
    // The length leaves out the first byte: a scale that shows body fat needs six more, the other
    // none.
    if (!this.awaitsAcknowledgement || content.length !== (this.features.showsBodyFat ? 6 : 0))
      return false
    this.awaitsAcknowledgement = false
    // Both values are tenths, high byte first: 0x00, 0xE1 is 225 and shows as 22.5.
    if (this.features.showsBodyFat)
      this.shown = { bodyFat: (content[0] * 256 + content[1]) / 10, bmi: (content[3] * 256 + content[4]) / 10 }
    this.switchOffSoon(link)
    return true
  }
}
