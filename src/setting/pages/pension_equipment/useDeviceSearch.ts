/*
 * Ties a Bluetooth search to the page's visibility and exposes its results as refs. Showing the
 * page releases the watch, checks the environment, opens the adapter and scans; hiding or closing
 * it ends the scan and empties the list. Because a start waits several times, it compares its own
 * number with `visit` and gives up once the page was left meanwhile.
 */
import type { FoundDevice } from '#phone/ble'
import { onHide, onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { checkBleEnvironment, isPermissionCode } from '@/bluetooth/ble/environment'
import { showBleEnvironmentPrompt } from '@/bluetooth/ble/environmentPrompt'
import { BleErrorCode } from '@/bluetooth/ble/errors'
import { disconnectWatch } from '@/bluetooth/runtime'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { reserveBluetooth } from '@/services/watchConnection'
import { leavePage } from '@/utils/leavePage'
import { confirmInModal } from '@/utils/permissionNew/guide'
import { onAdapterState } from '#phone/ble'
import { WifiProvisioningBle } from './WifiProvisioningBle'

export const SWITCH_ON_BLUETOOTH = '请先将蓝牙设备打开'

/** Searches while the page is shown. The page has the phone's one adapter to itself, so the watch is let go until it closes. */
export function useDeviceSearch() {
  const devices = ref<FoundDevice[]>([])
  const isSearching = ref(false)
  const isBluetoothOff = ref(false)
  /** Raised whenever the page is shown or left: a start under an older number stops. */
  let visit = 0
  let stopWatchingSwitch: (() => void) | undefined
  const returnBluetooth = reserveBluetooth('wifiProvisioning.unload')

  function scan() {
    isSearching.value = true
    WifiProvisioningBle.startScanning(found => devices.value = found).catch(() => isSearching.value = false)
  }

  function followSwitch({ available }: { available: boolean }) {
    // Only a change from off to on scans anew. A repeated report of an available adapter leaves
    // the search as it is.
    const wasOff = isBluetoothOff.value
    isBluetoothOff.value = !available
    if (!available)
      isSearching.value = false
    else if (wasOff)
      scan()
  }

  async function start() {
    const own = ++visit
    const isCurrent = () => own === visit
    await disconnectWatch().catch(() => {})
    const environment = await checkBleEnvironment()
    // An overtaken start must not stop the scan that a newer visit may already have running.
    if (isCurrent())
      await WifiProvisioningBle.stopScanning()
    const isOpen = isCurrent() && await WifiProvisioningBle.initBluetoothAdapter().then(() => true, () => false)
    if (!isCurrent())
      return
    isBluetoothOff.value = !isOpen
    if (!isOpen) {
      // Permission codes and a missing system Bluetooth bring their own message; any other failure
      // to open asks for the switch.
      const content = isPermissionCode(environment.code) || environment.code === BleErrorCode.SYS_BLE_MISSING ? environment.message : SWITCH_ON_BLUETOOTH
      await confirmInModal({ title: '提示', content, confirmText: '确定', showCancel: false })
      return isCurrent() && leavePage()
    }
    // Without the location, Android searches but finds nothing.
    if (!environment.status)
      showBleEnvironmentPrompt(environment)
    // No wait follows the last `isCurrent` check on this path, so an overtaken start leaves no
    // listener behind.
    stopWatchingSwitch = onAdapterState(followSwitch)
    scan()
  }

  function stop() {
    visit++
    stopWatchingSwitch?.()
    devices.value = []
    isSearching.value = false
    return WifiProvisioningBle.stopScanning()
  }

  onShow(start)
  onHide(stop)
  // The reservation ends after the scan has stopped, so the watch and the search don't compete for
  // the adapter.
  onOwnerEnd(() => stop().then(returnBluetooth))

  return { devices, isSearching, isBluetoothOff }
}
