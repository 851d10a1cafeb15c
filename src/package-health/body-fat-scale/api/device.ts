import type { ScaleProtocol } from '../protocol/ScaleProtocol'
import type { ProtocolContext } from '../protocol/ScaleProtocolBase'
import type { ScaleAction, ScaleDeviceType, ScaleTransferType } from '../vocabulary/codes'
import type { FoundDevice } from '#phone/ble'
import { bufferToBytes } from '../vocabulary/bytes'

/** An advertisement, as the adapter reports it. */
export interface ScaleNativeDevice {
  deviceId: string
  /** Empty when the device advertises none. */
  bluetoothName: string
  mac: string
  /** The manufacturer data. */
  manufacturer: number[]
  services: string[]
  rssi: number
  device: FoundDevice
}

/** What a family may read from an advertisement. */
interface AdvertisedFields {
  name: string
  mac: string
  sn: string
  /** Four hex digits. */
  modelId: string
  isScreenOn: boolean
  isSupportWifi: boolean
  isWspScale: boolean
  totalUserCount: number
  registerUserCount: number
  offlineDataCount: number
  firmwareVersion: number
  scaleVersion: number
  wifiVersion: number
  scaleInfoByte: number
  hardVersion: number
  spStandardType: number
  spDeviceType: number
  isNormalWspScale: boolean
  protolVersion: number
  bleVersion: number
  funDivision: number
  resistanceEncrypt: number
  doubleProtocol: boolean
  supportReadBattery: boolean
  isSupportImpedanceEncryption: boolean
  supportReadUserList: boolean
  supportWeightG: boolean
  isCustomConnectCallBack: boolean
}

/** How a family's scales are recognised. */
export interface ScaleDeviceRule {
  defaultAction: ScaleAction
  /** Lower is asked first. */
  order: number
  type: ScaleDeviceType
  transferType: ScaleTransferType
  isTargetDevice: (device: ScaleNativeDevice) => boolean
  /** Asked in its place when the configuration's `useDeviceCommonScanRule` is on. */
  isCommonRuleTargetDevice?: (device: ScaleNativeDevice) => boolean
  buildTargetDevice: (device: ScaleNativeDevice) => Partial<AdvertisedFields & { type: ScaleDeviceType }>
}

export interface ScaleProtocolClass {
  new (context: ProtocolContext): ScaleProtocol
  bleProfile: ScaleDeviceRule
}

/** A scale that was found, with the protocol that it speaks. */
export interface ScaleDevice extends Partial<AdvertisedFields> {
  deviceId: string
  name: string
  mac: string
  type: ScaleDeviceType
  transferType: ScaleTransferType
  manufacturer: number[]
  rssi: number
  services: string[]
  /** As the vendor calls the model. */
  displayName?: string
  Protocol: ScaleProtocolClass
  nativeDevice: ScaleNativeDevice
}

export function advertisementOf(device: FoundDevice): ScaleNativeDevice {
  const { deviceId, localName, name, advertisData, advertisServiceUUIDs: services = [], RSSI: rssi } = device
  return { deviceId, bluetoothName: localName || name || '', mac: deviceId, manufacturer: bufferToBytes(advertisData ?? new ArrayBuffer(0)), services, rssi, device }
}

/** The first family whose rule accepts the advertisement. Puts the list into the order in which it is asked. */
export function findProtocol(nativeDevice: ScaleNativeDevice, protocols: ScaleProtocolClass[], useCommonRule: boolean) {
  return protocols
    .sort((a, b) => a.bleProfile.order - b.bleProfile.order)
    .find(({ bleProfile }) => ((useCommonRule && bleProfile.isCommonRuleTargetDevice) || bleProfile.isTargetDevice)(nativeDevice))
}

export function buildScaleDevice(nativeDevice: ScaleNativeDevice, Protocol: ScaleProtocolClass): ScaleDevice {
  const { manufacturer, rssi, deviceId, services, mac, bluetoothName: name } = nativeDevice
  return {
    isScreenOn: false,
    isSupportWifi: false,
    isWspScale: false,
    isNormalWspScale: false,
    isSupportImpedanceEncryption: false,
    supportWeightG: false,
    isCustomConnectCallBack: false,
    name,
    mac,
    type: Protocol.bleProfile.type,
    ...Protocol.bleProfile.buildTargetDevice(nativeDevice),
    transferType: Protocol.bleProfile.transferType,
    manufacturer,
    rssi,
    deviceId,
    services,
    Protocol,
    nativeDevice,
  }
}
