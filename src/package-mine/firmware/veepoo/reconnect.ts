/*
 * Brings the watch back after its restart by scanning, connecting and starting over until a link
 * stands or the time is up. Events of the device manager pick a candidate, and the callbacks of
 * `bleConnect` then accept it or drop it. While there is a candidate, discovery events are
 * ignored, so one connection is tried at a time. The accepted device becomes the operator's
 * `otaDevice`.
 */
import type { OtaTask } from '../task'
import type { RcspOtaOperator } from './RcspOtaOperator'
import type { ConnectCallbacks, DeviceManagerEvent, RcspDevice, RcspLibrary } from '#phone/rcsp'
import type { ReconnectMessage } from '#phone/rcspOta'
import { bytesToHex } from '@/bluetooth/hex'
import { pauseTask, waitInTask } from '../task'
import { bleConnect } from './link'

const TIMEOUT_MS = 80_000
const SCAN_AGAIN_MS = 500
const MARK_BEFORE_ADDRESS = 'F8 F8 '
const ADDRESS_LENGTH = 'AA BB CC DD EE FF'.length

/** The address that an advertisement names, which is sent backwards. */
export function advertisedAddress(data: ArrayBuffer) {
  // Hex of "F8 F8 06 05 04 03 02 01" gives "01:02:03:04:05:06": the 17 characters after the mark
  // are split into bytes and reversed. Without the mark the result is empty, which equals no
  // address.
  const hex = bytesToHex(data)
  const start = hex.indexOf(MARK_BEFORE_ADDRESS)
  return start < 0 ? '' : hex.slice(start + MARK_BEFORE_ADDRESS.length).slice(0, ADDRESS_LENGTH).split(' ').reverse().join(':')
}

/** A byte past FF carries into the one before it. */
export function nextAddress(address: string) {
  // "AA:BB:CC:DD:EE:FF" becomes "AA:BB:CC:DD:EF:00", and twelve Fs wrap round to twelve zeros.
  // Numbers below 2 ** 48 are still exact in JavaScript, and the padding keeps leading zeros.
  const next = (Number.parseInt(address.replace(/:/g, ''), 16) + 1) % 2 ** 48
  return next.toString(16).toUpperCase().padStart(12, '0').match(/../g)!.join(':')
}

/** Finds the watch after it has restarted, and connects it. The upgrade goes on by itself once the watch speaks again. */
export function startReconnect(task: OtaTask, { deviceManager }: RcspLibrary, operator: RcspOtaOperator, { isSupportNewReconnectADV }: ReconnectMessage) {
  const { otaDevice, otaAddress } = operator
  const isSame = (device: RcspDevice, other?: RcspDevice) => device.deviceId.toUpperCase() === other?.deviceId.toUpperCase()
  // The advertised address decides only if the watch supports it, the old address is known and the
  // advertisement holds data. Otherwise the device id must be the same, in whatever case it is
  // written.
  const isWatch = (device: RcspDevice) => isSupportNewReconnectADV && otaAddress && device.advertisData?.byteLength
    ? advertisedAddress(device.advertisData) === nextAddress(otaAddress)
    : isSame(device, otaDevice)

  return waitInTask<void>(task, (resolve) => {
    let candidate: RcspDevice | undefined
    // Looks at the candidate after the pause, as one may have been found in the meantime.
    const scanAgain = () => pauseTask(task, SCAN_AGAIN_MS).then(() => candidate || deviceManager.starScan()).catch(() => {})
    const observer = {
      onEvent(event: DeviceManagerEvent) {
        if (candidate)
          return
        if (event.type === 'onDiscoveryStatus' && !event.bStart)
          void scanAgain()
        if (event.type !== 'onDiscovery')
          return
        const device = { ...event.device, advertisData: event.rawData ?? event.device.advertisData }
        if (!isWatch(device))
          return
        // Set before the scan is stopped, or the end of that scan would start the next one.
        candidate = device
        deviceManager.stopScan()
        deviceManager.connecDevice(device)
      },
    }
    const links: ConnectCallbacks = {
      onConnectSuccess(device) {
        if (!isSame(device, candidate))
          return
        // Before the watch speaks, or it would count as a stranger.
        operator.otaDevice = device
        resolve()
      },
      onConnectFailed(device) {
        if (!isSame(device, candidate))
          return
        // Lets discovery events count again, so the same watch can be picked once more.
        candidate = undefined
        void scanAgain()
      },
    }
    deviceManager.observe(observer)
    bleConnect.addCallback(links)
    deviceManager.starScan()
    return () => {
      deviceManager.removeObserve(observer)
      bleConnect.removeCallback(links)
      deviceManager.stopScan()
    }
  }, { ms: TIMEOUT_MS, atLimit: () => {} })
}
