import type { CharacteristicAddress, FoundDevice } from '#phone/ble'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { utf8Bytes } from '@/utils/utf8'
import * as ble from '#phone/ble'
import { credentialPackets } from './protocol'

const NAME_PART = 'ED713'
const CONNECT_TIMEOUT_MS = 15_000

let stopHearing: (() => void) | undefined

function uuidWith(part: string, listed: { uuid: string }[]) {
  const found = listed.find(({ uuid }) => uuid.includes(part))
  if (!found)
    throw new Error(`设备缺少 ${part}`)
  return found.uuid
}

function logged(text: string) {
  return (failure: unknown) => {
    console.error(text, failure)
    throw failure
  }
}

/** The phone's Bluetooth as the provisioning needs it. It goes past the app's own layer, which logs all that is written. */
export const WifiProvisioningBle = {
  /** All that were seen since the app started, in that order. */
  devices: [] as FoundDevice[],

  initBluetoothAdapter: () => ble.openAdapter(),

  /** Every report of the scan brings the whole list. */
  startScanning(onList: (devices: FoundDevice[]) => void) {
    stopHearing?.()
    stopHearing = ble.onDevicesFound((reported) => {
      for (const device of reported) {
        if (device.name?.includes(NAME_PART) && !this.devices.some(({ deviceId }) => deviceId === device.deviceId))
          this.devices.push(device)
      }
      onList([...this.devices])
    })
    return ble.startDiscovery({ allowDuplicatesKey: false })
  },

  /** Closes the adapter, and with it every link of the app, unless a watch gets its new firmware over one. Never rejects. */
  stopScanning() {
    stopHearing?.()
    const { isupgrade } = useWatchStatusStore()
    return (isupgrade ? ble.stopDiscovery() : ble.closeAdapter()).catch(() => {})
  },

  /** Gives the addresses of the device's three characteristics. */
  async connectToDevice(deviceId: string) {
    await ble.connect(deviceId, CONNECT_TIMEOUT_MS).catch(logged('设备连接失败:'))
    const serviceId = uuidWith('00F4', await ble.getServices(deviceId))
    const characteristics = await ble.getCharacteristics(deviceId, serviceId)
    const addressOf = (part: string): CharacteristicAddress => ({ deviceId, serviceId, characteristicId: uuidWith(part, characteristics) })
    return { key: addressOf('F402'), data: addressOf('F401'), status: addressOf('F301') }
  },

  writeKey: (address: CharacteristicAddress, key: string) => ble.write(address, utf8Bytes(key)).catch(logged('密钥写入失败:')),

  /** Writes one packet after the other, for as long as they are wanted. */
  async configureWifi(address: CharacteristicAddress, name: string, password: string, isWanted: () => boolean) {
    for (const packet of credentialPackets(name, password)) {
      if (isWanted())
        await ble.write(address, packet)
    }
  },
}
