import type { ScaleErrorCode } from '../vocabulary/errors'
import type { ScaleDevice } from './device'
import type { HttpRequest } from './FerloNative'
import type { AdapterState, BleFailure, FoundDevice } from '#phone/ble'
import type { BleAdvertiser } from '#phone/bleAdvertiser'
import { withTimeout } from '@/utils/tools/timing'
import * as phone from '#phone/ble'
import { createBleAdvertiser } from '#phone/bleAdvertiser'
import { bufferToBytes, bytesToSpacedHex, byteToHex } from '../vocabulary/bytes'
import { ScaleSdkError } from '../vocabulary/errors'
import { delayMs, promisePlatformCall } from '../vocabulary/platformCall'
import { fullUuid } from '../vocabulary/uuids'
import { advertisementOf } from './device'
import { FerloNative } from './FerloNative'

const ALREADY_CONNECTED = [-1, 10010]
const NOT_CONNECTED = 10006
const TIMED_OUT = 10012

/** Scales need a while after the link is up, and again before each notification. */
const BEFORE_SERVICES = 3000
const BEFORE_NOTIFY = 1000

/** The phone keeps the time of a connect by itself, but may leave the call unanswered. */
const CONNECT_GRACE = 1000
/** Nor does it always tell when a discovery has ended, for which a connection waits. */
const LONGEST_STOP = 2000

/** These tell of themselves by name only. */
const NAMED_WITHOUT_DATA = 'Deviror'

const errCodeOf = (failure: unknown) => (failure as Partial<BleFailure>).errCode ?? 0

/** On the phone's own Bluetooth. Nothing here queues, splits or repeats. */
export class FerloNativeMP extends FerloNative {
  readonly name = 'FerloNativeMP'
  logContextId = 'FerloNativeMP'
  useDefaultHttpRequest = false
  /** A switch of Bluetooth is reported only from then on. */
  inited = false
  private readonly noRelease: boolean
  private subscriptions: (() => void)[] = []
  /** By full UUID: as the system writes it, which is how it wants it back. */
  private readonly systemIds = new Map<string, string>()

  constructor({ noRelease = false }: { noRelease?: boolean } = {}) {
    super()
    this.noRelease = noRelease
  }

  async init() {
    if (!this.noRelease)
      await this.release()
    this.subscriptions.push(
      phone.onDevicesFound(devices => devices.forEach(device => this.onDeviceFound(device))),
      phone.onLinkChange(({ deviceId, connected }) => connected ? this.listener.onNativeConnected(deviceId) : this.listener.onNativeDisconnected(deviceId)),
      phone.onValueChange(({ deviceId, serviceId, characteristicId, value }) =>
        this.listener.onNativeCharacteristicValueChange({ deviceId, serviceId: fullUuid(serviceId), characteristicId: fullUuid(characteristicId), data: bufferToBytes(value) })),
      phone.onAdapterState(state => this.onAdapterState(state)),
    )
    try {
      await this.openBluetoothAdapter()
      this.bleState = await this.getBluetoothAdapterState()
    }
    catch (error) {
      console.error('初始化 FerloNativeMP 出现错误', error)
      throw error
    }
    finally {
      this.inited = true
    }
    return { bleEnableState: this.bleState.available, ...this.bleState }
  }

  /** The adapter stays open, and so do the links. */
  async release() {
    this.subscriptions.splice(0).forEach(unsubscribe => unsubscribe())
  }

  getBluetoothAdapterState() {
    return phone.getAdapterState().catch(this.failWith('GET_BLE_STATE_FAILED', '获取蓝牙适配器状态失败:'))
  }

  openBluetoothAdapter() {
    return phone.openAdapter().catch(this.failWith('OPEN_BLE_ADAPTER_FAILED', '开启蓝牙适配器失败:'))
  }

  closeBluetoothAdapter() {
    return phone.closeAdapter().catch(this.failWith('CLOSE_BLE_ADAPTER_FAILED', '关闭蓝牙适配器失败:'))
  }

  async checkBleAvailable() {
    this.bleState = await this.getBluetoothAdapterState()
    if (!this.bleState.available)
      throw new ScaleSdkError('BLE_STATUS_DISABLED')
  }

  async startScan({ force = false } = {}) {
    if (!force && this.bleState.discovering) {
      this.log('当前正在扫描')
      return this.bleState
    }
    return phone.startDiscovery({ allowDuplicatesKey: true })
  }

  stopScan() {
    return withTimeout(phone.stopDiscovery(), LONGEST_STOP, () => new Error('停止扫描无响应'))
  }

  /** The link-up is reported to the listener, and so is a time-out, with which the call resolves too. */
  async createBleConnection(device: ScaleDevice, timeout = 15_000) {
    const { deviceId } = device
    const unanswered = () => Object.assign(new Error('连接设备无响应'), { errCode: TIMED_OUT })
    await withTimeout(phone.connect(deviceId, timeout), timeout + CONNECT_GRACE, unanswered).catch((failure) => {
      if (errCodeOf(failure) === TIMED_OUT) {
        // A link that came up later would keep the scale from being found again.
        this.closeBleConnection(device).catch(error => this.log('关闭超时连接失败', error))
        return this.onConnectOverTime(deviceId)
      }
      if (!ALREADY_CONNECTED.includes(errCodeOf(failure)))
        throw failure
      // The system has told of this link before anyone here asked for it, and won't again.
      this.listener.onNativeConnected(deviceId)
    })
    return device
  }

  async closeBleConnection({ deviceId }: ScaleDevice) {
    await phone.disconnect(deviceId).catch((failure) => {
      if (errCodeOf(failure) !== NOT_CONNECTED)
        throw failure
    })
  }

  async findService(deviceId: string) {
    await delayMs(BEFORE_SERVICES)
    const services = await phone.getServices(deviceId).catch(this.failWith('GET_BLE_DEVICE_SERVICES_FAILED', '发现服务失败:'))
    return services.map(({ uuid }) => this.noteSystemId(uuid))
  }

  async findBleDeviceCharacteristics(deviceId: string, serviceId: string) {
    const characteristics = await phone.getCharacteristics(deviceId, this.systemIdOf(serviceId))
      .catch(this.failWith('GET_BLE_DEVICE_CHARACTERISTICS_FAILED', '获取指定服务器的特征值失败:'))
    characteristics.forEach(({ uuid }) => this.noteSystemId(uuid))
    return characteristics
  }

  async enableNotify(deviceId: string, serviceId: string, characteristicId: string) {
    await delayMs(BEFORE_NOTIFY)
    await phone.setNotify(this.addressOf(deviceId, serviceId, characteristicId), true)
      .catch(this.failWith('NOTIFY_BLE_DEVICE_CHARACTERISTICS_FAILED', '使能特征值失败:'))
  }

  readBleCharacteristicValue(deviceId: string, serviceId: string, characteristicId: string) {
    return phone.read(this.addressOf(deviceId, serviceId, characteristicId))
      .catch(this.failWith('GET_BLE_DEVICE_CHARACTERISTICS_FAILED', '读取特征值失败:'))
  }

  writeData(deviceId: string, serviceId: string, characteristicId: string, bytes: number[]) {
    return phone.write(this.addressOf(deviceId, serviceId, characteristicId), Uint8Array.from(bytes))
      .catch(this.failWith('WRITE_BLE_DEVICE_CHARACTERISTICS_FAILED', '写入特征值失败:'))
  }

  onConnectOverTime(deviceId: string) {
    this.listener.onNativeConnectOverTime(deviceId)
  }

  createBleServer() {
    return createBleAdvertiser()
  }

  /** The 16 bytes travel as a service UUID. */
  doAdvertising(server: BleAdvertiser, bytes: number[]) {
    this.log('发送广播', bytesToSpacedHex(bytes))
    const digits = (from: number, to: number) => bytes.slice(from, to).map(byteToHex).join('')
    return server.start([digits(0, 4), digits(4, 6), digits(6, 8), digits(8, 10), digits(10, 16)].join('-'))
  }

  stopAdvertising(server: BleAdvertiser) {
    return server.stop()
  }

  async closeServer(server: BleAdvertiser) {
    await server.stop()
    await server.close()
    this.log('关闭蓝牙服务')
  }

  /** Past the app's own client, which would send our session along. */
  async sendHttpRequest({ url, data, method, dataType = 'json', header }: HttpRequest) {
    const answer = await promisePlatformCall((options: UniApp.RequestOptions) => uni.request(options))({ url, data, method, dataType, header })
      .catch((failure) => {
        this.log('请求失败', failure)
        throw failure
      }) as UniApp.RequestSuccessCallbackResult
    return answer.data
  }

  private onAdapterState(state: AdapterState) {
    const hasChanged = this.inited && state.available !== this.bleState.available
    this.bleState = state
    if (hasChanged)
      this.listener.onNativeBluetoothEnableChange(state.available)
  }

  private onDeviceFound(device: FoundDevice) {
    const advertisement = advertisementOf(device)
    if (device.advertisData || advertisement.bluetoothName.startsWith(NAMED_WITHOUT_DATA))
      this.listener.onNativeBleDeviceFound(advertisement)
  }

  private noteSystemId(uuid: string) {
    this.systemIds.set(fullUuid(uuid), uuid)
    return fullUuid(uuid)
  }

  private readonly systemIdOf = (uuid: string) => this.systemIds.get(uuid) ?? uuid

  private addressOf(deviceId: string, serviceId: string, characteristicId: string) {
    return { deviceId, serviceId: this.systemIdOf(serviceId), characteristicId: this.systemIdOf(characteristicId) }
  }

  private failWith(code: ScaleErrorCode, text: string) {
    return (cause: unknown): never => {
      this.log(text, JSON.stringify(cause))
      throw new ScaleSdkError(code, cause)
    }
  }
}
