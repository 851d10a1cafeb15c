// What a test or the browser's console can do to the radio. A permission is denied with `setPermission('bluetooth', 'denied')`.
import { createListeners } from '@/utils/listeners'
import { offerControls, phoneState } from '../phone/controls'

export type PacketFate = 'lost' | 'doubled' | 'late' | 'damaged' | 'cut short'

/** Of the next packets. One without a fate arrives as it should. */
export type Fates = (PacketFate | undefined)[]

export const radio = phoneState('radio', () => ({ isMissing: false, isOn: true, isOutOfRange: false, isSilent: false, seed: 0, dropsUpgradeAt: undefined as number | undefined, packetFates: [] as Fates, answerFates: [] as Fates, ignoresRead: false }))

/** Tells the stand-ins that hold a link why it has just been lost. */
export const linkLosses = createListeners<'switched off' | 'out of range' | 'dropped'>()
export const bluetoothSwitches = createListeners<boolean>()

/** The phone's own switch. */
export function setBluetooth(on: boolean) {
  if (radio.isOn === on)
    return
  radio.isOn = on
  if (!on)
    linkLosses.tell('switched off')
  bluetoothSwitches.tell(on)
}

/** The app's framework has no Bluetooth calls, as on HarmonyOS. */
export function takeBluetooth(isMissing = true) {
  radio.isMissing = isMissing
}

/** The phone is carried away from every device, or back. */
export function setOutOfRange(isOutOfRange: boolean) {
  radio.isOutOfRange = isOutOfRange
  if (isOutOfRange)
    linkLosses.tell('out of range')
}

/** Devices still connect, but neither hear nor answer. */
export function setSilent(isSilent: boolean) {
  radio.isSilent = isSilent
}

/** The next question about a setting gets no answer, and the app gives up on it after ten seconds. */
function ignoreNextRead() {
  radio.ignoresRead = true
}

/** For every watch, before it answers such a question. */
export function isReadIgnored() {
  const isIgnored = radio.ignoresRead
  radio.ignoresRead = false
  return isIgnored
}

export function dropNow() {
  linkLosses.tell('dropped')
}

/** `demo.spoilPackets('lost')`: what becomes of the next packets that the phone sends. */
export function spoilPackets(...fates: Fates) {
  radio.packetFates = fates
}

/** `demo.spoilAnswers('cut short')`: the same for the next packets that devices send. */
export function spoilAnswers(...fates: Fates) {
  radio.answerFates = fates
}

/** The link drops once, when a watch has received this share of a new firmware. */
export function dropUpgradeAt(percent: number) {
  radio.dropsUpgradeAt = percent
}

/** For whatever takes a new firmware. */
export function upgradeReached(percent: number) {
  if (percent < (radio.dropsUpgradeAt ?? Infinity))
    return
  radio.dropsUpgradeAt = undefined
  dropNow()
}

/** Another seed gives other delays; the same seed, the same. */
export function seedRadio(seed: number) {
  radio.seed = seed
}

offerControls({ setBluetooth, takeBluetooth, setOutOfRange, setSilent, ignoreNextRead, dropNow, spoilPackets, spoilAnswers, dropUpgradeAt })
