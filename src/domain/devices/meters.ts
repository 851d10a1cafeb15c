/** The `deviceType` of a measuring device: a number in requests, a text in the list of devices. */
export enum MeterKind {
  BloodPressureMeter = 1,
  Glucometer = 2,
  Scale = 3,
  ContinuousGlucoseMonitor = 4,
  FourInOne = 5,
  Mattress = 6,
  TwoInOne = 7,
  Infrared = 20,
  ElderlyCare = 21,
}

export type IotDeviceTypeCode = `${MeterKind}`

export interface BoundMeter {
  /** The serial number. */
  sn: string
  deviceType?: MeterKind
  /** Of a scale. */
  mac?: string
  modelType?: string
  bindTime?: string
}

/** What the back end knows of a serial number. */
export interface SnDeviceInfo {
  sn: string
  deviceType: MeterKind
  /** Not 0 when a butler has bound it. */
  butlerId?: number | null
  /** 1 when a user has bound it: the one named below. */
  status?: number
  userId?: number | string | null
  userName?: string | null
  phone?: string | null
}

export type MeterHolder = 'butler' | 'self' | 'other'

/** Who has bound the device, seen by the user with this id. A butler's binding counts before any other. */
export function holderOf({ butlerId, userId, status }: SnDeviceInfo, ownId?: number | string): MeterHolder | undefined {
  if (Number(butlerId))
    return 'butler'
  if (ownId && String(userId) === String(ownId))
    return 'self'
  return status === 1 ? 'other' : undefined
}
