// What the drivers on the app's own Bluetooth layer share beyond the core.
import type { CommonBle } from '../ble/CommonBle'
import type { BleConnectionProfile } from '../ble/types'
import type { ConnectDeviceParams } from './contract'
import type { DriverCore } from './DriverCore'
import type { InitRun } from './options'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { isAndroid } from '@/utils/tools/system'
import { bluetoothLogger } from '../logger'

const ANDROID_SETTLE_MS = 2000

/** The link to any watch. Reconnecting is the connection manager's task. */
export const watchLinkProfile = { timeout: 10_000, autoReconnect: false, reconnectInterval: 0, reconnectTimes: 0 }

/** The link of a driver that writes its own bytes; it adds its service and characteristics. */
export const commandLinkProfile = { ...watchLinkProfile, autoScanServices: true, autoSubscriptionNotify: true, mtu: 248 }

/** A `connectDevice` that resolves with the link. The initialisation starts from the link's event. */
export function connectsWith(profile: BleConnectionProfile, driver: CommonBle, core: DriverCore<any>, noAddressLog: string) {
  return async (params: ConnectDeviceParams = {}) => {
    if (!params.deviceId) {
      bluetoothLogger.error(noAddressLog)
      throw new Error('设备 MAC 地址不能为空，无法重新连接')
    }
    core.initListeners(params)
    try {
      return await driver.connect({ ...profile, deviceId: params.deviceId })
    }
    catch (failure) {
      core.toastConnectFailure(failure)
      throw failure
    }
  }
}

/** The listener for "bleScanState". */
export function onScanStateChange(isScanning: boolean) {
  useWatchStatusStore().updateStatus({ isScanning })
}

/** On Android a new link gets a moment before its first command. */
export async function settleOnAndroid({ wait }: Pick<InitRun<object>, 'wait'>) {
  if (isAndroid())
    await wait(ANDROID_SETTLE_MS)
}
