// The scale with a height rod.
import type { DeviceLink, SimulatedDevice } from '../central'
import type { Weighing } from './person'
import { bmiOf } from '../../server/scale/bodyComposition'
import { SimulatedScale } from './SimulatedScale'
import { WifiReceiver } from './wifi'
import { framed, highFirst, isFramed, lowFirst, macBackwards, numberOf, scrambled, textOf } from './wire'

/**
 * Simulates a scale that weighs, then lowers its rod, then finds the impedance, and tells each
 * stage on ABF1. Incoming frames are sorted by code: Wi-Fi and QR codes first, then requests for
 * pieces of a scanned code, and the rest by the command set of the simple or the full kind. In
 * both kinds, setting the clock is what starts a weighing. The final values leave the scale
 * waiting for an acknowledgement, which lets it switch off.
 */
const TYPE = 0x50
const MODEL = [0x05, 0x30]
/**
 * With type, count, number and the framing around them, 14 bytes of text fill a packet of 20,
 * which is what a Bluetooth notification holds at the default MTU.
 */
const PIECE_SIZE = 14
/** Whoever sets up the Wi-Fi does so within this time, and then nobody steps on. */
const STEPPING_ON = 300
const RISING_ROD = [0.9, 0.97, 1]
const ROD_STEP = 400
/** How long it takes to find the impedance. */
const MEASURING_FAT = 4500

/** To the name of a network and the begin of its password, it says no more than that it has heard. */
const BARE_ANSWERS = [0x61, 0x63, 0x65]

interface Features {
  /** The full one keeps records and tells the BMI. The simple one has another command set. */
  kind?: 'simple' | 'full'
  scramblesImpedances?: boolean
}

export class HeightWeightScale extends SimulatedScale {
  readonly services: SimulatedDevice['services'] = { ABF0: { ABF1: ['notify'], ABF2: ['write'] } }
  readonly advertisement: SimulatedDevice['advertisement']
  readonly wifi = new WifiReceiver({ joinsBeforeServers: true })
  /** What a full one has measured while no phone was there. */
  readonly stored: (Weighing & { time: number })[] = []
  /**
   * Undefined until the phone tells it; 0 counts as not told, because the clock commands test it
   * for truth.
   */
  unit?: number
  /** How far the clock is ahead since the phone has set it, in ms. */
  clockError?: number
  /**
   * Unlike the unit and the clock, this outlasts start().
   */
  userMode = 1
  /** What it shows for others to scan. */
  qrCode = ''
  private readonly isFull
  /**
   * The link of the latest greeting. Until there is one, tell() drops what it is given.
   */
  private link?: DeviceLink
  private isJoining = false
  private awaitsAcknowledgement = false
  private qrPieces = 0
  private codePieces: number[][] = []

  constructor(mac: string, private readonly features: Features = {}) {
    super(mac)
    this.isFull = features.kind !== 'simple'
    this.advertisement = { name: 'VI-ZU', RSSI: -58, manufacturerData: [0xFF, 0xFF, ...MODEL, 0x30, 0x31, 0x37, ...macBackwards(mac), 0x50] }
  }

  /** Somebody holds a code before it, such as that of his membership. */
  scan(text: string) {
    const bytes = [...new TextEncoder().encode(text)]
    // Cuts by bytes and not by characters, so a character outside ASCII may be split between two
    // pieces. 30 bytes make pieces of 14, 14 and 2.
    this.codePieces = Array.from({ length: Math.ceil(bytes.length / PIECE_SIZE) }, (_, index) => bytes.slice(index * PIECE_SIZE, (index + 1) * PIECE_SIZE))
    // Only the first piece goes out unasked; each further one waits for a frame 0x25. An empty
    // text has no pieces and tells nothing.
    this.tellCodePiece(1)
  }

  protected start() {
    this.unit = this.clockError = undefined
    this.isJoining = this.awaitsAcknowledgement = false
  }

  protected greet(_characteristicId: string, link: DeviceLink) {
    this.link = link
    // These two have 0b0100 in common; doubled and with 1 added, that is the 0b1001 which obeyFull
    // expects back in 0x15.
    const [bits, otherBits] = [0b0101, 0b0110]
    const flags = [this.isFull ? 0x80 : 0, 0, 0, 0]
    this.tell(0x12, TYPE, bits, 0, 0, 0, 0, otherBits, 0, ...flags, this.userMode, 0, this.features.scramblesImpedances ? 4 : 0)
  }

  protected obey(frame: number[], link: DeviceLink) {
    const [code, , type, ...content] = frame.slice(0, -1)
    if (!isFramed(frame))
      return false
    // Comes before the check of the type, since these frames carry content in that place. That is
    // why the byte is put back in front for the QR code.
    if (code >= 0x60)
      return code < 0x7E ? this.joinNetwork(frame, link) : this.takeQrCode(code, [type, ...content])
    // The phone names the piece it has received, so the next one is due.
    if (code === 0x25)
      return this.tellCodePiece(content[0] + 1)
    if (type !== TYPE)
      return false
    return this.isFull ? this.obeyFull(code, content, link) : this.obeySimple(code, content, link)
  }

  private tell(code: number, ...content: number[]) {
    this.link?.notify('ABF1', framed(code, ...content))
  }

  private obeySimple(code: number, content: number[], link: DeviceLink) {
    switch (`${code.toString(16)} ${content.length}`) {
      case '13 5':
        this.unit = content[0]
        this.tell(0x14, TYPE)
        return true
      case '20 4':
        this.setClock(content)
        this.weigh(link, weight => this.tellSimple(0, { weight }), weighing => this.measureSimple(link, weighing))
        return !!this.unit
      case '1f 1':
        return content[0] === 0x10 && this.takeAcknowledgement(link)
      default:
        return false
    }
  }

  private obeyFull(code: number, content: number[], link: DeviceLink) {
    switch (`${code.toString(16)} ${content.length}`) {
      case '15 2':
        this.tell(0x16, TYPE, 0, 0, 0, 0b1111, 0b11, this.features.scramblesImpedances ? 0b100101 : 0b101, ...highFirst(this.stored.length), this.userMode, 0)
        // Twice what both flag bytes have in common, and 1.
        return content[0] === 1 && content[1] === 0b1001
      case '17 4':
        return this.takeSettings(content)
      case '20 4':
        this.setClock(content)
        this.tell(0x21, TYPE, 1)
        // Whether Wi-Fi is being set up is looked at when the delay ends, not when the clock is
        // set, so a Wi-Fi frame within those 300 ms still calls off the weighing.
        link.after(STEPPING_ON, () => !this.isJoining && this.weigh(link, weight => this.tellFull(0, { weight }), weighing => this.measureFull(link, weighing)))
        return !!this.unit
      case '22 0':
        return this.tellStored()
      case '1f 1':
        return content[0] === 1 && this.takeAcknowledgement(link)
      default:
        return false
    }
  }

  /** 255 leaves a setting as it is. */
  private takeSettings([unit, heightUnit, language, userMode]: number[]) {
    // Stored before the unit is looked at, so a frame with 255 as its unit can change the user
    // mode alone. Such a frame gets no answer.
    if (userMode !== 255)
      this.userMode = userMode
    if (unit === 255)
      return true
    this.unit = unit
    this.tell(0x18, TYPE, unit, heightUnit, language, this.userMode)
    return heightUnit === 1 && language === 1
  }

  private setClock(seconds: number[]) {
    this.clockError = numberOf(seconds) * 1000 - Date.now()
  }

  private takeAcknowledgement(link: DeviceLink) {
    if (!this.awaitsAcknowledgement)
      return false
    // Cleared at once, so a second acknowledgement of the same result is refused.
    this.awaitsAcknowledgement = false
    this.switchOffSoon(link)
    return true
  }

  /**
   * Weighings without impedances yield zeros, so packets keep their length at every stage.
   * Scrambling is done byte by byte, after the numbers have been split.
   */
  private impedancesOf({ resistance50 = 0, resistance500 = 0 }: Partial<Weighing>) {
    const bytes = [resistance50, resistance500].flatMap(highFirst)
    return this.features.scramblesImpedances ? bytes.map(scrambled) : bytes
  }

  private tellSimple(state: number, weighing: Partial<Weighing>, impedanceFollows = 0) {
    const { weight = 0, height = 0 } = weighing
    // The states go from 0 while weighing to 3 while the rod moves, 4 for the final height and 1
    // for the impedances. The last byte announces that impedances will follow.
    this.tell(0x10, TYPE, ...highFirst(Math.round(weight * 100)), state, ...this.impedancesOf(weighing), 0, ...highFirst(height * 10), 0, 0, impedanceFollows)
  }

  private tellFull(state: number, weighing: Partial<Weighing>) {
    const { weight = 0, height = 0, resistance50 } = weighing
    // Stays 0 until both values are known, which avoids a division by a height of 0.
    const bmi = weight && height ? bmiOf(weight, height) : 0
    this.tell(0x11, TYPE, ...highFirst(Math.round(weight * 100)), ...highFirst(height * 10), ...this.impedancesOf(weighing), 0, ...highFirst(Math.round(bmi * 10)), state, 0, resistance50 ? 2 : 0)
  }

  /** The rod comes down on the head. */
  private measureHeight(link: DeviceLink, { height }: Weighing, tell: (height: number) => void, done: () => void) {
    // For someone of 180 cm this tells 162, 175 and 180, at 0, 400 and 800 ms; done follows at
    // 1200 ms.
    RISING_ROD.forEach((share, step) => link.after(step * ROD_STEP, () => tell(Math.round(height * share))))
    link.after(RISING_ROD.length * ROD_STEP, done)
  }

  private measureSimple(link: DeviceLink, weighing: Weighing) {
    const { weight, height, resistance50 } = weighing
    this.measureHeight(link, weighing, height => this.tellSimple(3, { weight, height }), () => {
      // Set before the packet leaves, so that even an immediate answer is accepted. The simple
      // kind can be acknowledged here, before the impedances are told.
      this.awaitsAcknowledgement = true
      this.tellSimple(4, { weight, height }, resistance50 ? 1 : 0)
      if (resistance50)
        link.after(MEASURING_FAT, () => this.tellSimple(1, weighing))
    })
  }

  /**
   * Unlike the simple kind, this one holds back its final packet until the impedance is found,
   * 5700 ms after the rod starts, and sends it even if the impedance is 0.
   */
  private measureFull(link: DeviceLink, weighing: Weighing) {
    const { weight } = weighing
    this.measureHeight(link, weighing, height => this.tellFull(1, { weight, height }), () => link.after(MEASURING_FAT, () => {
      this.awaitsAcknowledgement = true
      this.tellFull(4, weighing)
    }))
  }

  /** Each record takes two packets. */
  private tellStored() {
    // Takes the records out while telling them, so a second request finds none.
    this.stored.splice(0).forEach((weighing, index) => {
      const { time, weight, height, resistance50 } = weighing
      // Moves the time of the record onto the phone's clock. The seconds go low byte first, unlike
      // the other numbers in the packet.
      const seconds = Math.round((time + this.clockError!) / 1000)
      const number = highFirst(index + 1)
      this.tell(0x26, TYPE, ...number, 1, ...lowFirst(seconds, 4), ...highFirst(Math.round(weight * 100)), ...highFirst(height * 10), ...this.impedancesOf(weighing))
      this.tell(0x26, TYPE, ...number, 2, ...highFirst(Math.round(bmiOf(weight, height) * 10)), resistance50 ? 2 : 0)
    })
    return true
  }

  private joinNetwork(frame: number[], link: DeviceLink) {
    // Set even if the receiver then refuses the frame, so any Wi-Fi attempt keeps the pending
    // weighing from starting.
    this.isJoining = true
    const answers = this.wifi.take(frame)
    answers?.forEach(answer => link.notify('ABF1', BARE_ANSWERS.includes(answer[0]) ? framed(answer[0], 0) : answer))
    return !!answers
  }

  private takeQrCode(code: number, [first, ...rest]: number[]) {
    if (code === 0x7E) {
      this.qrCode = ''
      // In the opening frame the first byte is the user mode and the second the number of pieces
      // to come.
      this.qrPieces = rest[0]
      this.tell(0x7F, 1)
      return first === this.userMode
    }
    this.qrCode += textOf(rest)
    this.tell(0x81, first)
    return code === 0x80 && first <= this.qrPieces
  }

  private tellCodePiece(number: number) {
    const piece = this.codePieces[number - 1]
    if (piece)
      this.tell(0x24, TYPE, this.codePieces.length, number, ...piece)
    // One past the end is accepted without telling anything, because acknowledging the last piece
    // asks for it: with 3 pieces, 4 is fine and 5 is not.
    return number <= this.codePieces.length + 1
  }
}
