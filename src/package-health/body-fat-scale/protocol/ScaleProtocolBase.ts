import type { ScaleOperation, ScaleSdkConfig } from '../api/config'
import type { ScaleDevice } from '../api/device'
import type { CharacteristicValue, FerloNative } from '../api/FerloNative'
import type { ScaleDeviceEventListener } from '../api/listeners'
import type { BleAdvertiser } from '#phone/bleAdvertiser'
import { bytesToHex, bytesToSpacedHex } from '../vocabulary/bytes'
import { delayMs } from '../vocabulary/platformCall'
import { ScaleSdkComponent } from '../vocabulary/ScaleSdkComponent'
import { shortUuid } from '../vocabulary/uuids'
import { makeCommand, sumOf } from './frames'

export interface ProtocolContext {
  config: ScaleSdkConfig
  operation: ScaleOperation
  bleNative: FerloNative
  bleDevice: ScaleDevice
  listener: ScaleDeviceEventListener
}

interface WrittenFrame {
  cmdData: number[]
  serviceId?: string
  characteristicId?: string
  /** The checksum is wanted unless this is false. */
  needSum?: boolean
}

/** Frames that hold the Wi-Fi password or the data key. */
const SECRET_FRAMES = [0x66, 0x72]

/** One connection to one scale. A family says where it talks and what it understands. */
export class ScaleProtocolBase extends ScaleSdkComponent {
  UUID_IBT_SERVICE = ''
  /** Notifies. */
  UUID_IBT_READ = ''
  UUID_IBT_WRITE = ''
  bleNative: FerloNative
  bleDevice: ScaleDevice
  listener: ScaleDeviceEventListener
  /** While the phone advertises, for scales that listen to it. */
  bleServer?: BleAdvertiser | null
  currentAdvertis = ''

  constructor({ config, operation, bleNative, bleDevice, listener }: ProtocolContext) {
    super({ config, operation })
    this.bleNative = bleNative
    this.bleDevice = bleDevice
    this.listener = listener
  }

  get serviceId() {
    return this.UUID_IBT_SERVICE
  }

  get characteristicReadId() {
    return this.UUID_IBT_READ
  }

  get characteristicWriteId() {
    return this.UUID_IBT_WRITE
  }

  setBleNative(bleNative?: FerloNative) {
    this.bleNative = bleNative ?? this.bleNative
  }

  setBleDevice(bleDevice?: ScaleDevice) {
    this.bleDevice = bleDevice ?? this.bleDevice
  }

  setListener(listener: ScaleDeviceEventListener) {
    this.listener = listener
  }

  /** Runs once the link is up, and ends when the scale can talk. */
  async prepare(): Promise<void> {
    this.log('获取到蓝牙服务列表', await this.findServices())
    await this.findCharacteristics(this.serviceId)
    this.log('发现特征值成功，使能特征值')
    await this.enableNotify(this.characteristicReadId)
  }

  /** All that the scale sends. */
  async onGetData(packet: CharacteristicValue) {
    this.log(`[收到] ${this.placeOf(packet)}; data: ${bytesToSpacedHex(packet.data)}`)
    return this.decode(packet)
  }

  async decode(_packet: CharacteristicValue): Promise<unknown> {
    throw new Error('decode方法必须被子类继承实现')
  }

  /** One write, with the checksum put behind `cmdData`. */
  async writeData({ cmdData, serviceId = this.serviceId, characteristicId = this.characteristicWriteId, needSum = true }: WrittenFrame) {
    if (needSum)
      cmdData.push(sumOf(cmdData))
    const shown = SECRET_FRAMES.includes(cmdData[0]) ? `${bytesToHex(cmdData.slice(0, 1))} ***` : bytesToSpacedHex(cmdData)
    this.log(`[写入] ${this.placeOf({ serviceId, characteristicId })}; data: ${shown}`)
    return this.bleNative.writeData(this.bleDevice.deviceId, serviceId, characteristicId, cmdData)
  }

  writeCmd({ header, cmd, serviceId, characteristicId }: { header: number, cmd: number[], serviceId?: string, characteristicId?: string }) {
    return this.writeData({ cmdData: makeCommand(header, ...cmd), serviceId, characteristicId })
  }

  async close(): Promise<unknown> {
    return this.bleServer ? this.bleNative.stopAdvertising(this.bleServer) : this.bleNative.closeBleConnection(this.bleDevice)
  }

  buildAdvertisingData(_content: unknown): number[] {
    throw new Error('buildAdvertisingData方法必须被子类继承实现')
  }

  /** Tells a scale that listens to advertisements. */
  async doAdvertising(content: unknown) {
    const bytes = this.buildAdvertisingData(content)
    const text = bytesToHex(bytes)
    if (text === this.currentAdvertis)
      return this.log('广播一致，不需要重启广播')
    this.currentAdvertis = text
    if (this.bleServer) {
      await this.bleNative.stopAdvertising(this.bleServer)
    }
    else {
      this.bleServer = await this.bleNative.createBleServer()
      this.log('创建蓝牙广播服务成功')
    }
    if (this.bleServer)
      await this.bleNative.doAdvertising(this.bleServer, bytes)
  }

  /** A listener that fails is its own business. */
  emitEvent<Name extends keyof ScaleDeviceEventListener>(name: Name, ...payload: Parameters<NonNullable<ScaleDeviceEventListener[Name]>>) {
    try {
      (this.listener[name] as ((...payload: unknown[]) => void) | undefined)?.(...payload)
    }
    catch (error) {
      this.log(`error occured at '${name}' listener.`, error)
    }
  }

  protected findServices() {
    return this.bleNative.findService(this.bleDevice.deviceId)
  }

  protected findCharacteristics(serviceId: string) {
    return this.bleNative.findBleDeviceCharacteristics(this.bleDevice.deviceId, serviceId)
  }

  /** Some scales talk only once each of their services has been looked at. */
  protected async findAllCharacteristics(pause = 0) {
    await delayMs(pause)
    for (const serviceId of await this.findServices()) {
      await delayMs(pause)
      await this.findCharacteristics(serviceId)
    }
  }

  protected enableNotify(characteristicId: string, serviceId = this.serviceId) {
    return this.bleNative.enableNotify(this.bleDevice.deviceId, serviceId, characteristicId)
  }

  /** For work that nobody waits for: its failure ends in the log. */
  protected unawaited(work: Promise<unknown>) {
    work.catch(error => this.log('后台操作失败', error))
  }

  private placeOf({ serviceId, characteristicId }: Pick<CharacteristicValue, 'serviceId' | 'characteristicId'>) {
    return `serviceId: ${shortUuid(serviceId)}; characteristicId: ${shortUuid(characteristicId)}`
  }
}
