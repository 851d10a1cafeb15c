/*
 * Lets the user pick a nearby device and bind it. The `type` in the page's query decides which
 * names are listed and how the address is read from an advertisement. A chosen device is first
 * checked and confirmed, then takes one of three ways: a scale goes on to the page for its user's
 * data, a HUAWEI watch to the pairing page, and any other watch is bound right here under a submit
 * guard.
 */
import type { NearbyDevice } from '@/package-health/components/scan/useNearbyDevices'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { getMacFromAdvertisement } from '@/bluetooth/ble/advertisement'
import { hasEmergencyContact } from '@/domain/account/user'
import { hasFragment, iotDeviceNames, watchDeviceNames } from '@/domain/devices/scan'
import { refuseUnusable } from '@/features/devices/refuseUnusable'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { macOfScale } from '@/package-health/body-fat-scale/macOfScale'
import { bindWatch } from '@/package-health/components/scan/bindWatch'
import { useNearbyDevices } from '@/package-health/components/scan/useNearbyDevices'
import { useUserStore } from '@/store/modules/user'
import { openPage, readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'

export function useBluetoothScan() {
  const isIot = ref(false)
  const isExpanded = ref(false)
  const user = useUserStore()
  const goOn = useWayOut()

  onLoad(query => isIot.value = readQuery(query).type === 'IOT')

  // Both callbacks read `isIot` when they are called, not when they are passed in, so the type
  // that `onLoad` sets later still counts. Names with "ZE12" are left out in either mode.
  const { devices, isScanning, dialog, scan, stop, confirmBinding } = useNearbyDevices(
    ({ name }) => hasFragment(name, isIot.value ? iotDeviceNames : watchDeviceNames) && !name.includes('ZE12'),
    device => isIot.value ? macOfScale(device) : getMacFromAdvertisement(device),
  )

  function rescan() {
    isExpanded.value = false
    return scan()
  }

  function pairHuawei({ name, deviceId }: NearbyDevice) {
    stop()
    openPage('/package-mine/pages/device-pair/index', { deviceName: name, deviceId, isScanStep: false })
  }

  const { trigger: bind } = useSubmitGuard(async ({ lock, unlock }, device: NearbyDevice) => {
    lock()
    // A rejection becomes `false` here, so `unlock` runs after a failed binding too and the user
    // can try again.
    const isBound = await bindWatch(device).then(() => true, () => false)
    unlock()
    if (!isBound)
      return
    toast('绑定成功', { mask: true })
    if (hasEmergencyContact(user.userInfo))
      goOn(() => uni.switchTab({ url: '/pages/health/index' }), 1500)
    else
      goOn(() => openPage('/package-health-self/pages/improve-user-info/index', { from: 'BINDED_WATCH' }))
  })

  async function choose(device: NearbyDevice) {
    // The order matters: a device that is refused by its name is not put up for confirmation.
    if (await refuseUnusable(device.name) || !await confirmBinding(device))
      return
    // Tested before the name, so in IOT mode a device goes to the scale's page even if its name
    // contains "HUAWEI".
    if (isIot.value)
      openPage('/package-health/pages/scale-user-info/index', { mac: device.macId, deviceName: device.name, bindMethod: 2 })
    else if (device.name.includes('HUAWEI'))
      pairHuawei(device)
    else
      await bind(device)
  }

  return { isIot, isExpanded, devices, isScanning, dialog, rescan, choose }
}
