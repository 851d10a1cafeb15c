import type { CharacteristicAddress, FoundDevice } from '#phone/ble'
import { onLoad } from '@dcloudio/uni-app'
import { checkBleEnvironment } from '@/bluetooth/ble/environment'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import * as ble from '#phone/ble'

const REQUEST_COMMAND = 0x13
const CONNECT_TIMEOUT_MS = 15_000
const READING_SIZE = 4

function logReading(value: ArrayBuffer) {
  if (value.byteLength < READING_SIZE)
    return console.error('读取血压数据失败', `只有 ${value.byteLength} 个字节`)
  const reading = new DataView(value)
  console.log(`收缩压: ${reading.getUint16(0, true)}, 舒张压: ${reading.getUint16(2, true)}`)
}

/** Reads one blood pressure from the one peripheral that the settings name. All that it learns goes to the log. */
export function useTestPeripheral() {
  const address: CharacteristicAddress = { deviceId: '', serviceId: '', characteristicId: '' }
  const listeners: (() => void)[] = []
  let isClosed = false

  /** Throws, and so ends the chain, when the step fails or the page has closed meanwhile. */
  async function step<Result>(work: Promise<Result>, failureText?: string) {
    const result = await work.catch((failure) => {
      if (failureText && !isClosed)
        console.error(failureText, failure)
      throw failure
    })
    if (isClosed)
      throw new Error('页面已关闭')
    return result
  }

  async function readFrom(deviceId: string) {
    address.deviceId = deviceId
    await step(ble.connect(deviceId, CONNECT_TIMEOUT_MS), '蓝牙设备连接失败')
    console.log('蓝牙设备连接成功')
    const services = await step(ble.getServices(deviceId))
    console.log('获取服务列表成功', services)
    address.serviceId = services[0]?.uuid ?? ''
    const characteristics = await step(ble.getCharacteristics(deviceId, address.serviceId))
    console.log('获取特征列表成功', characteristics)
    address.characteristicId = characteristics[0]?.uuid ?? ''
    listeners.push(ble.onValueChange(change => change.deviceId === deviceId && change.characteristicId === address.characteristicId && logReading(change.value)))
    await step(ble.read(address), '读取血压数据失败')
  }

  function onFound(devices: FoundDevice[]) {
    console.log('发现新设备', devices)
    for (const device of devices) {
      console.log(device, device.deviceId)
      if (device.deviceId === import.meta.env.VITE_TEST_PERIPHERAL_ID && !address.deviceId)
        readFrom(device.deviceId).catch(() => {})
    }
  }

  async function search() {
    await step(checkBleEnvironment())
    await step(ble.openAdapter(), '蓝牙适配器初始化失败')
    console.log('蓝牙适配器初始化成功')
    await step(ble.startDiscovery({ allowDuplicatesKey: false }))
    console.log('开始扫描附近的蓝牙设备')
    listeners.push(ble.onDevicesFound(onFound))
  }

  function requestReading() {
    return ble.write(address, Uint8Array.of(REQUEST_COMMAND))
      .then(() => console.log('血压数据请求命令发送成功'), failure => console.error('血压数据请求命令发送失败', failure))
  }

  onLoad(() => void search().catch(() => {}))
  // The adapter stays open: the watch may be using it.
  onOwnerEnd(() => {
    isClosed = true
    listeners.forEach(stopListening => stopListening())
    ble.stopDiscovery().catch(() => {})
    if (address.deviceId)
      ble.disconnect(address.deviceId).catch(() => {})
  })

  return { requestReading }
}
