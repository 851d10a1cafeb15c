import type { IotDeviceTypeCode } from './meters'

/** A device that is bound to the user, or once was. */
interface DeviceEntry {
  /** Of the binding. */
  id: number
  deviceName: string
  /** Its serial number. */
  deviceCode: string
  mac?: string
  imageUrl?: string
  deviceImageUrl?: string
  bindStatus: number | string
  bindTime?: string | null
  untieDate?: string | null
}

export interface WatchDeviceEntry extends DeviceEntry {
  /** The model code. */
  deviceType: string
  watchName?: string
  /** 1 is a 4G watch, 0 and 2 are Bluetooth watches. */
  watchType: number | string
  /** A 4G watch's battery. */
  power?: number | null
}

export interface IotDeviceEntry extends DeviceEntry {
  deviceType: IotDeviceTypeCode
}

export interface BedDeviceEntry {
  deviceName?: string | null
  deviceCode: string
  modelType?: string
}

export interface UserBindDevices {
  watchList?: WatchDeviceEntry[] | null
  deviceList?: IotDeviceEntry[] | null
  bedList?: BedDeviceEntry[] | null
}

export const isBound = (entry: Partial<Pick<DeviceEntry, 'bindStatus'>>) => Number(entry.bindStatus) === 1

export const pictureOf = (entry: Partial<DeviceEntry>) => entry.imageUrl || entry.deviceImageUrl || ''

/** Which device a page is about, as its query says it. */
export type DeviceDetailKind = 'wearable' | 'bodyFatScale' | 'fourInOne' | 'twoInOne' | 'bp' | 'bloodSugar'

/** A row of a device's page. */
export interface DeviceFact {
  label: string
  value?: string | null
  /** The value is a link to where the watch is. */
  isLocation?: boolean
}
