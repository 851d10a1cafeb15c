import type { BleEvents, BleListener, ScanOptions } from '@/bluetooth/ble/types'
import { onLoad } from '@dcloudio/uni-app'
import { CommonBle } from '@/bluetooth/ble/CommonBle'
import { showBleEnvironmentPrompt } from '@/bluetooth/ble/environmentPrompt'
import { BleError, BleErrorCode } from '@/bluetooth/ble/errors'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'

type Listeners = { [Name in keyof BleEvents]?: BleListener<Name> }

/** A page's use of the phone's one discovery: it listens from its load, and its end stops the scan. */
export function useBleScan(listeners: Listeners) {
  const ble = new CommonBle()
  let hasEnded = false
  let isScanning = false

  // The layer names a switch that is off only when a scan starts: one that is under way would end without a word.
  const ownListeners: Listeners = {
    bleScanState: state => isScanning = state,
    bleState: isOn => !isOn && isScanning && showBleEnvironmentPrompt(new BleError(BleErrorCode.SYS_BLE_SWITCH_OFF, 'onBluetoothStateChange')),
  }

  // The Bluetooth layer logs every failure, and tells the user of a switch or a permission that is missing.
  const stop = () => ble.stopScan().catch(() => {})

  /** False when the scan could not be started. */
  async function start(options?: ScanOptions) {
    const hasStarted = await ble.startScan(options).then(() => true, () => false)
    if (hasStarted && hasEnded)
      stop()
    return hasStarted
  }

  function switchListeners(change: 'on' | 'off') {
    for (const [name, listener] of [ownListeners, listeners].flatMap(each => Object.entries(each)))
      ble[change](name as keyof BleEvents, listener as BleListener<keyof BleEvents>)
  }

  onLoad(() => switchListeners('on'))
  onOwnerEnd(() => {
    hasEnded = true
    stop()
    switchListeners('off')
  })

  return { start, stop }
}
