// How an X5 or ET620 takes a new firmware: it asks for the image piece by piece.
import type { DeviceLink, SimulatedDevice } from '../central'
import type { Watch } from '../watches'
import type { RcspFrame } from './rcspFrames'
import { firmwareReleases, releaseWith } from '../../server/watch/firmware'
import { carry } from '../central'
import { upgradeReached } from '../switches'
import { createFrameReader, encodeFrame } from './rcspFrames'

/**
 * The part of the image that the app has to show when it asks whether the watch can be updated.
 */
const HEADER = { offset: 0, len: 32 }
const BOOT_LOADER_SIZE = 2048
const BLOCK_SIZE = 1024
const RESTART_MS = 200
/** How long it waits under its other address to be found again. */
const PATIENCE_MS = 30_000
const [COMPLETE, DAMAGED, NO_SUCH_FIRMWARE, BOOT_LOADER_TAKEN] = [0, 1, 2, 128]

type Answer = Record<string, unknown>

/**
 * Adds one to the last byte and carries to the left: an address ending in 12:FF becomes one ending
 * in 13:00.
 */
function nextAddress(mac: string) {
  const bytes = mac.split(':').map(byte => Number.parseInt(byte, 16))
  for (let at = bytes.length - 1; at >= 0; at--) {
    bytes[at] = (bytes[at] + 1) % 256
    if (bytes[at])
      break
  }
  return bytes.map(byte => byte.toString(16).padStart(2, '0')).join(':').toUpperCase()
}

export function firmwareSlotOf(watch: Watch) {
  let link: DeviceLink
  /** Of its latest question. */
  let asked = 0
  let read = createFrameReader(obey)
  let image: Uint8Array | undefined
  let received: number[] = []
  /** Of the firmware, or of the boot loader that comes before it. */
  let wanted = 0
  // Set when the image is judged, but the new version counts only once the link has ended.
  let accepted: ReturnType<typeof releaseWith>
  let isRestarting = false
  /** It can be found under its next address until then, and for as long as that link lasts. */
  let waitsUntil = 0
  const isUnderNextAddress = () => Date.now() < waitsUntil

  const kind = () => watch.kind ?? 'double backup'
  // True only for a "boot loader" watch that has not yet entered its update mode. Until then what
  // arrives is the boot loader and not the firmware.
  const needsBootLoader = () => kind() === 'boot loader' && !watch.isInBootLoader
  const send = (frame: RcspFrame) => carry(encodeFrame(frame), link, packet => link.notify('AE02', packet))

  // Asks for the next piece, starting where the received bytes end. For 2500 bytes the questions
  // are 0/1024, 1024/1024 and 2048/452, then 0/0, which says that nothing more is wanted.
  function ask() {
    const offset = received.length
    const len = Math.min(BLOCK_SIZE, wanted - offset)
    // Stays below 256, as a frame has one byte for it.
    asked = (asked + 1) % 256
    send({ name: 'CMD_OTA_NOTIFY_UPDATE_CONTENT_SIZE', sn: asked, param: { totalSize: wanted, currentSize: offset } })
    send({ name: 'CMD_OTA_SEND_FIRMWARE_UPDATE_BLOCK', sn: asked, param: len ? { offset, len } : { offset: 0, len: 0 } })
  }

  function take(size: number) {
    wanted = size
    received = []
    ask()
  }

  /** An answer to an earlier question comes too late. */
  function takeBlock(sn: number, bytes: Uint8Array) {
    // An empty answer belongs to the closing 0/0 question. Going on from it would ask that
    // question forever.
    if (sn !== asked || !bytes.length)
      return
    received.push(...bytes)
    // Only the firmware itself counts as progress.
    if (!needsBootLoader())
      upgradeReached(100 * received.length / wanted)
    if (link.isOpen)
      ask()
  }

  // A boot loader is judged by its size alone, the firmware by whether it matches a release for
  // this model.
  function judge() {
    if (needsBootLoader())
      return received.length === wanted ? BOOT_LOADER_TAKEN : DAMAGED
    accepted = releaseWith(Uint8Array.from(received), watch.model)
    return accepted ? COMPLETE : DAMAGED
  }

  function restart() {
    isRestarting = true
    // The delay leaves time for the answer to the command to go out before the link drops.
    link.after(RESTART_MS, link.drop)
  }

  /** By command: its answer, and what the watch does afterwards. */
  const commands: Partial<Record<RcspFrame['name'], (param: Record<string, any>) => [Answer, (() => void)?]>> = {
    GET_TARGET_INFO: () => [{ bleAddr: watch.mac, double: kind() === 'double backup', bootLoader: needsBootLoader(), mandatory: watch.isInBootLoader ? 1 : 0 }],
    CMD_OTA_GET_DEVICE_UPDATE_FILE_INFO_OFFSET: () => [HEADER],
    CMD_OTA_INQUIRE_DEVICE_IF_CAN_UPDATE({ bytes }) {
      // Finds the model's release whose image begins with the bytes shown. The frame reader always
      // supplies `bytes`; if they are empty, the model's first release matches.
      image = firmwareReleases.find(({ models, image }) => models.includes(watch.model) && bytes.every((byte: number, index: number) => image[index] === byte))?.image
      // A watch that needs a boot loader starts asking for it right after this answer. Others wait
      // for the update mode.
      return [{ result: image ? 0 : NO_SUCH_FIRMWARE }, () => image && needsBootLoader() && take(Math.min(BOOT_LOADER_SIZE, image.length))]
    },
    CMD_OTA_ENTER_UPDATE_MODE() {
      // Must come before `take`: from here on the bytes count as firmware, so they show as
      // progress and are judged as a release.
      watch.isInBootLoader = true
      return [{ result: image ? 0 : NO_SUCH_FIRMWARE }, () => image && take(image.length)]
    },
    CMD_OTA_EXIT_UPDATE_MODE() {
      watch.isInBootLoader = false
      return [{ result: 0 }]
    },
    CMD_OTA_GET_DEVICE_REFRESH_FIRMWARE_STATUS: () => [{ result: judge() }],
    CMD_REBOOT_DEVICE: () => [{}, restart],
    // On a "single flash" watch this leads, through the restart, to a time under the next address.
    CMD_SWITCH_DEVICE_REQUEST() {
      watch.isInBootLoader = true
      return [{ result: kind() === 'single flash' ? 1 : 0 }, restart]
    },
  }

  function obey({ name, sn, isResponse, param = {} }: RcspFrame): void {
    if (isResponse)
      return name === 'CMD_OTA_SEND_FIRMWARE_UPDATE_BLOCK' ? takeBlock(sn, param.bytes) : undefined
    // A command without an entry still gets an answer, with no values in it.
    const [answer, afterwards] = commands[name]?.(param) ?? [{}]
    send({ name, sn, isResponse: true, status: 0, param: answer })
    // Runs after the answer is sent, so the app has it before the first question for a block.
    afterwards?.()
  }

  return {
    get mac() {
      return isUnderNextAddress() ? nextAddress(watch.mac) : watch.mac
    },
    get manufacturerData() {
      const address = this.mac.split(':').map(byte => Number.parseInt(byte, 16)).reverse()
      // F8 F8 is there only under the next address. The address follows with its last byte first.
      return [0xFF, 0xFF, ...isUnderNextAddress() ? [0xF8, 0xF8] : [], ...address]
    },
    services: { AE00: { AE01: ['write', 'writeNoResponse'], AE02: ['notify'] } } as SimulatedDevice['services'],
    onConnect(opened: DeviceLink) {
      link = opened
      // Found in time, it keeps this address while the link lasts; `onDisconnect` sets a new
      // limit.
      if (isUnderNextAddress())
        waitsUntil = Infinity
      // A new reader, so half a frame from the last link can't spoil the first of this one.
      read = createFrameReader(obey)
    },
    onWrite: (_: string, packet: Uint8Array) => read(packet),
    onDisconnect() {
      if (accepted)
        Object.assign(watch, { version: accepted.version, isInBootLoader: false })
      // Has to be worked out before the two flags are cleared. A "single flash" watch that
      // restarts without new firmware waits 30 seconds under the next address; after an accepted
      // image or a plain loss of the link it is back under its own.
      waitsUntil = isRestarting && !accepted && kind() === 'single flash' ? Date.now() + PATIENCE_MS : 0
      accepted = undefined
      isRestarting = false
    },
  }
}
