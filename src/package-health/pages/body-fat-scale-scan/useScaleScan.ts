import type { NearbyDevice } from '@/features/devices/useNearbyDevices'
import { hasFragment, iotDeviceNames } from '@/domain/devices/scan'
import { useNearbyDevices } from '@/features/devices/useNearbyDevices'
import { replacePage } from '@/utils/route'

export function useScaleScan() {
  // A scale tells its address in its advertising bytes.
  const { devices, isScanning, dialog, scan, confirmBinding } = useNearbyDevices(({ name, byteString }) => hasFragment(name, iotDeviceNames) && !!byteString)

  async function choose(scale: NearbyDevice) {
    if (await confirmBinding(scale))
      replacePage('/package-health/pages/scale-user-info/index', { mac: scale.macId, deviceName: scale.name, bindMethod: 1 })
  }

  return { devices, isScanning, dialog, scan, choose }
}
