import type { ScannedBleDevice } from '@/bluetooth/ble/types'
import type { Modal } from '@/hooks/useModalPromise'
import { onLoad } from '@dcloudio/uni-app'
import { ref, shallowRef } from 'vue'
import { getMacFromAdvertisement } from '@/bluetooth/ble/advertisement'
import { insertBySignal } from '@/domain/devices/scan'
import { useBleScan } from '@/features/devices/useBleScan'

export type NearbyDevice = ScannedBleDevice & { macId: string }

export const shownNameOf = ({ name }: NearbyDevice) => name || '未知设备'

/** What `ScanCard` shows: the wanted devices in the air, each as it was first heard. The scan begins with the page. */
export function useNearbyDevices(isWanted: (device: ScannedBleDevice) => boolean, readMac: (device: ScannedBleDevice) => string = getMacFromAdvertisement) {
  const devices = shallowRef<NearbyDevice[]>([])
  const isScanning = ref(false)
  const dialog = ref<Modal>()

  const { start, stop } = useBleScan({
    bleScanState: state => isScanning.value = state,
    bleDevice(device) {
      if (isWanted(device) && !devices.value.some(({ deviceId }) => deviceId === device.deviceId))
        devices.value = insertBySignal(devices.value, { ...device, macId: readMac(device) })
    },
  })

  async function scan() {
    if (await start())
      devices.value = []
  }

  const confirmBinding = (device: NearbyDevice) => dialog.value?.showModal({ content: `是否确定绑定设备 ${shownNameOf(device)}？`, confirmText: '绑定' })

  onLoad(scan)

  return { devices, isScanning, dialog, scan, stop, confirmBinding }
}
