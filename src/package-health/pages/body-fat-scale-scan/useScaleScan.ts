/*
 * Lists nearby scales and, once the user has confirmed one, leads on to the page for its user's
 * data. Nothing is bound here: the address, name and way of binding travel in the query. That page
 * takes this one's place, so going back does not return to the scan.
 */
import type { NearbyDevice } from '@/package-health/components/scan/useNearbyDevices'
import { hasFragment, iotDeviceNames } from '@/domain/devices/scan'
import { macOfScale } from '@/package-health/body-fat-scale/macOfScale'
import { useNearbyDevices } from '@/package-health/components/scan/useNearbyDevices'
import { replacePage } from '@/utils/route'

export function useScaleScan() {
  // A scale tells its address in its advertising bytes.
  const { devices, isScanning, dialog, scan, confirmBinding } = useNearbyDevices(({ name, byteString }) => hasFragment(name, iotDeviceNames) && !!byteString, macOfScale)

  async function choose(scale: NearbyDevice) {
    if (await confirmBinding(scale))
      replacePage('/package-health/pages/scale-user-info/index', { mac: scale.macId, deviceName: scale.name, bindMethod: 1 })
  }

  return { devices, isScanning, dialog, scan, choose }
}
