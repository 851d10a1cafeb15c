import type { ScannedBleDevice } from '@/bluetooth/ble/types'
import { getMacFromAdvertisement } from '@/bluetooth/ble/advertisement'
import { advertisementOf, buildScaleDevice, findProtocol } from './api/device'
import { scaleFamilies } from './FerloScaleApi'

/** The address under which a scale must be bound: the one by which it is found again for a measurement. */
export function macOfScale(device: ScannedBleDevice) {
  const advertisement = advertisementOf(device)
  const Protocol = findProtocol(advertisement, [...scaleFamilies], true)
  return (Protocol && buildScaleDevice(advertisement, Protocol).mac) || getMacFromAdvertisement(device)
}
