import type { BleEvents, BleListener, ScanOptions } from '@/bluetooth/ble/types'
import { onLoad } from '@dcloudio/uni-app'
import { CommonBle } from '@/bluetooth/ble/CommonBle'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'

type Listeners = { [Name in keyof BleEvents]?: BleListener<Name> }

/** A page's use of the phone's one discovery: it listens from its load, and its end stops the scan. */
export function useBleScan(listeners: Listeners) {
  const ble = new CommonBle()
  let hasEnded = false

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
    for (const [name, listener] of Object.entries(listeners))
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
