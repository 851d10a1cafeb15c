/*
 * Simulates an X3 watch at the level of its frames. A written frame is checked, acknowledged and
 * then obeyed by its group and id; answers go out through `answer`, which numbers them and
 * remembers that they await an acknowledgement. Settings and the user id lie in the watch's
 * `memory` and so outlast a link, while open acknowledgements, the ECG and the pending deletion of
 * records end with it. The shared `modes` let a test make the watches misbehave.
 */
import type { DeviceLink, SimulatedDevice } from '../central'
import type { Watch } from '../watches'
import { hasAckFlag, HEADER_LENGTH, ID_OFFSET, VALUE_OFFSET, wordAt, x3Crc16, x3FrameBytes, x3Payload } from '@/bluetooth/x3/protocol/frame'
import { packBits, REMINDER_BITS } from '@/bluetooth/x3/protocol/records'
import { offerControls, phoneState } from '../../phone/controls'
import { MOTHERS_WATCH, watchNameOf } from '../../server/data/cast'
import { senses } from '../sensors'
import { isReadIgnored } from '../switches'
import { measureEcg } from './ecg'
import { handOver } from './history'

const ACK = 0x10
const NO_ACK_WANTED = 0x40
const Login = { ACCEPTED: 0, REFUSED: 1, REBIND: 2 }

/** `frame` sets it; `query` asks for it, and the id after that answers. */
const SETTINGS = [
  { frame: '2/1', name: 'time' },
  { frame: '2/16', name: 'profile' },
  { frame: '8/4', name: 'temperatureWarning' },
  { frame: '2/33', name: 'sedentary', query: 38, initial: [0, 0, 0, 100, 60, 8, 20, 127] },
  { frame: '2/117', name: 'heartRateWarning', query: 118, initial: [0, 120] },
  { frame: '2/125', name: 'medicine', query: 126, initial: [] },
]

/** Her tablets, with breakfast and with supper. */
const MOTHERS_REMINDERS = [[7, 30], [18, 30]].flatMap(([hour, minute], index) =>
  packBits(REMINDER_BITS, { year: 26, month: 3, day: 2, hour, minute, id: index + 1, dayFlags: 127 }))

const modes = phoneState('x3', () => ({
  battery: 76,
  /** 1 makes a long burst of a short history. By default, as many as fit. */
  recordsPerFrame: undefined as number | undefined,
  /** So many of the next logins are answered with the request to rebind. */
  rebindsAsked: 0,
  refusesLogin: false,
  omitsEnd: false,
  /** The first data frame of each burst gets a wrong CRC. */
  damagesFrame: false,
  ecgSeconds: 30,
  failsEcg: false,
}))

/** How every simulated X3 behaves from now on. */
export function setX3Modes(changes: Partial<typeof modes>) {
  // Changes the shared object in place. Most modes are read at the moment of use, but an ECG keeps
  // the length and failure it started with.
  Object.assign(modes, changes)
}

offerControls({ setX3Modes })

/** The version is 32 bits at the end, its last part first. */
function deviceInfoOf({ version }: Watch) {
  const [first, second, third, fourth] = version.split('.').map(Number)
  const bits = fourth * 2 ** 27 + third * 2 ** 12 + second * 2 ** 4 + first
  return [0, 0, 0, 0, 0, 0, 0, ...[24, 16, 8, 0].map(shift => bits >>> shift & 0xFF)]
}

function isSound(bytes: Uint8Array) {
  // The length word counts only what follows the header, and the CRC covers just that part too.
  return bytes[0] === 0xAB && bytes.length === HEADER_LENGTH + wordAt(bytes, 2) && x3Crc16(bytes.subarray(HEADER_LENGTH)) === wordAt(bytes, 4)
}

/** What it is set to lies in the watch's `memory`, as the bytes that were written. */
export class SimulatedX3 implements SimulatedDevice {
  readonly mac: string
  readonly isBoundBySystemId = true
  readonly advertisement: SimulatedDevice['advertisement']
  readonly services: SimulatedDevice['services'] = {
    '000001FF-3C17-D293-8E48-14FE2E4DA212': { FF02: ['write'], FF03: ['notify'], FF0A: ['notify'] },
    '180F': { '2A19': ['read'] },
  }

  /** The sequence ids of its frames on this link for which it still expects an acknowledgement. */
  readonly unacknowledged = new Set<number>()
  private sequence = 0
  private ecg?: { isRunning: boolean }
  private forgetHandedOver?: () => void

  constructor(private readonly watch: Watch) {
    this.mac = watch.mac
    // Only fills a gap: reminders that were written to the watch before stay.
    if (watch.mac === MOTHERS_WATCH.mac)
      watch.memory.medicine ??= MOTHERS_REMINDERS
    this.advertisement = { name: watchNameOf(watch), RSSI: -58 }
  }

  get isMeasuringEcg() {
    return !!this.ecg?.isRunning
  }

  onDisconnect() {
    this.unacknowledged.clear()
    // Without its confirmation a history is not forgotten, so the next link gets the same records
    // again.
    this.ecg = this.forgetHandedOver = undefined
  }

  onRead() {
    return [this.watch.battery ?? modes.battery]
  }

  onWrite(_characteristicId: string, bytes: Uint8Array, link: DeviceLink) {
    // A damaged frame gets neither an acknowledgement nor an answer.
    if (!isSound(bytes))
      return
    // An acknowledgement bears the sequence id of the frame it confirms. It ends here, or the two
    // sides would acknowledge each other without end.
    if (hasAckFlag(bytes))
      return void this.unacknowledged.delete(wordAt(bytes, 6))
    // The acknowledgement goes out before any answer to the same frame.
    if (!(bytes[1] & NO_ACK_WANTED))
      link.notify('FF03', x3FrameBytes(ACK, wordAt(bytes, 6), new Uint8Array()))
    this.obey(link, `${bytes[HEADER_LENGTH]}/${bytes[ID_OFFSET]}`, [...bytes.subarray(VALUE_OFFSET)])
  }

  private obey(link: DeviceLink, frame: string, value: number[]) {
    const { memory } = this.watch
    switch (frame) {
      case '3/3': return this.answer(link, 3, 4, [this.login(value)])
      case '3/7': return this.answer(link, 3, 8, [this.login(value)])
      case '2/81': return this.answer(link, 2, 82, deviceInfoOf(this.watch))
      case '5/1': return this.sendHistory(link)
      // Confirms the history sent last on this link. Without one, nothing happens.
      case '5/28': return this.forgetHandedOver?.()
      case '5/54': return this.switchEcg(link, value[0] === 1)
    }
    // A query such as 2/38 is answered as 2/39, with the bytes last written by 2/33 or else the
    // initial ones. Settings without a `query` are only stored.
    for (const { frame: setter, name, query, initial } of SETTINGS) {
      if (frame === setter)
        memory[name] = value
      else if (query && frame === `2/${query}` && !isReadIgnored())
        this.answer(link, 2, query + 1, memory[name] ?? initial)
    }
  }

  private login(userId: number[]) {
    // A refusal goes before a request to rebind and does not use one up. Only an accepted login
    // stores the user id, without its zero bytes.
    if (modes.refusesLogin)
      return Login.REFUSED
    if (modes.rebindsAsked > 0) {
      modes.rebindsAsked--
      return Login.REBIND
    }
    this.watch.memory.userId = String.fromCharCode(...userId.filter(Boolean))
    return Login.ACCEPTED
  }

  private sendHistory(link: DeviceLink) {
    const { frames, forget } = handOver(this.watch, modes.recordsPerFrame)
    // Kept until 5/28 arrives. A second request replaces it, so only the latest burst can be
    // confirmed.
    this.forgetHandedOver = forget
    // 5/7 opens the burst and 5/8 closes it, even when there are no data frames in between.
    this.answer(link, 5, 7)
    frames.forEach(({ id, value }, index) => this.answer(link, 5, id, value, { isDamaged: modes.damagesFrame && !index }))
    if (!modes.omitsEnd)
      this.answer(link, 5, 8)
  }

  private switchEcg(link: DeviceLink, on: boolean) {
    // An earlier round stops in either case, so that two rounds never mix their waves.
    if (this.ecg)
      this.ecg.isRunning = false
    if (!on)
      return
    // Bypasses `answer`, since these frames want no acknowledgement and must not be listed as
    // awaiting one. They still use up sequence ids.
    const send = (kind: number, body: number[] = []) => link.notify('FF0A', this.frameOf(Uint8Array.of(5, 0, kind, ...body), NO_ACK_WANTED))
    this.ecg = measureEcg({ link, send, bpm: senses(this.watch)('heartRate', Date.now()), seconds: modes.ecgSeconds, fails: modes.failsEcg })
  }

  private answer(link: DeviceLink, group: number, id: number, value: number[] = [], { isDamaged = false } = {}) {
    const bytes = this.frameOf(x3Payload(group, id, value))
    // The CRC has been computed by now, so flipping the last byte makes it wrong.
    if (isDamaged)
      bytes[bytes.length - 1] ^= 0xFF
    // Must follow `frameOf`, which has just moved `sequence` on to this frame's id.
    this.unacknowledged.add(this.sequence)
    link.notify('FF03', bytes)
  }

  private frameOf(payload: Uint8Array, flags = 0) {
    // The addition comes before the mask: the first frame has id 1, and 0xFFFF is followed by 0.
    this.sequence = this.sequence + 1 & 0xFFFF
    return x3FrameBytes(flags, this.sequence, payload)
  }
}
