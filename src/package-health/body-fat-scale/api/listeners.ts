/*
 * Declares what the SDK can tell its caller: two sets of callbacks and the records handed to them.
 * The first set concerns the Bluetooth adapter, discovery and links; the second belongs to one
 * connection, whose protocol and ScaleBiz emit its events by name. Every callback is optional, so
 * a caller supplies just those it needs. A completed weighing may bring a raw reading, then the
 * request to the cloud, then a result or a failure.
 */
import type { ScaleAlgorithmParams, ScaleMeasure, ScaleReading, ScaleResult, ScaleStoredRecord, TeenagerReport } from '../business/records'
import type { ScaleControlType } from '../vocabulary/codes'
import type { ScaleSdkError } from '../vocabulary/errors'
import type { ScaleDevice } from './device'

export interface ScaleBleEventListener {
  onBluetoothEnableChange?: (change: { available: boolean }) => void
  onStartDiscoveryDevice?: () => void
  onStopDiscoveryDevice?: () => void
  /** Once for each advertisement. */
  onBleDeviceFound?: (device: ScaleDevice) => void
  /** The link is up; the protocol is about to prepare. */
  onConnected?: (link: { deviceId: string }) => void
  /** The id is empty when the link was none of the SDK's. */
  onDisconnected?: (link: { deviceId: string }) => void
  onConnectOverTime?: (link: { deviceId: string }) => void
}

/**
 * An undefined field means that nothing was reported, which is not the same as false or 0.
 */
interface ScaleDeviceInfo {
  isSupportJin?: boolean
  isSupportSt?: boolean
  isSupportLb?: boolean
  isSupportKg?: boolean
  isSupportStLb?: boolean
  isSupportCharge?: boolean
  isSupportHeartRate?: boolean
  fwVersion?: number
  bleVersion?: number
  historyCount?: number
  /**
   * A number here, while `isScreenOn` of a found device is a boolean.
   */
  status?: { isScreenOn: number, chargeStatus: number }
  weightScale?: number
  weightLbScale?: number
  userMode?: number
  workMode?: number
  isSupportSwitchMode?: number
}

/** A record that an ordinary scale has kept; its time is in ms. */
export interface NormalScaleStoredRecord {
  totalCNT: number
  curCNT: number
  data: { weight: number, heartRate: number, time: number, resistance50?: number, resistance500?: number }
}

/** One of the users that a scale knows. */
export interface ScaleUserSlot {
  id: number
  key: number
  sex: number
  age: number
  height: number
  algorithm: number
  weight: number
}

/**
 * A bare boolean. The upload event and those for registering, visiting and deleting a user wrap
 * theirs in an object, which is truthy even for a failure, so a handler cannot serve both kinds.
 */
type Result = (isSuccess: boolean) => void
type Notice = () => void

/** Given with each connection. Its protocol tells whoever is there. */
export interface ScaleDeviceEventListener {
  onGetUnsteadyWeight?: (reading: { weight: number }) => void
  onGetUnsteadyHeight?: (reading: { height: number }) => void
  onMeasureHeightEnd?: (reading: { weight: number, height: number }) => void
  onMeasureFail?: Notice
  onStartMeasureFat?: Notice
  onMeasuringFat?: Notice
  onStartMeasureHeart?: Notice
  onMeasuringHeart?: Notice

  /** The steady reading, before the cloud has seen it. */
  onGetRawScaleData?: (reading: Partial<ScaleReading & Omit<ScaleMeasure, 'time'>> & { sdk: ScaleAlgorithmParams, needResistance?: boolean }) => void
  /**
   * The request body, told just before it is posted. A body that cannot be built brings
   * `onFetchScaleDataFail` without this event.
   */
  onStartFetchScaleData?: (request: Record<string, unknown>) => void
  /**
   * Comes before the promise of `fetchScaleData` resolves with the same measure.
   */
  onGetScaleData?: (result: ScaleResult) => void
  /**
   * For a teenager's report this is the caller's only sign of failure, since `fetchScaleData` does
   * not wait for that request.
   */
  onFetchScaleDataFail?: (error: ScaleSdkError) => void
  onGetTeenagerData?: (report: TeenagerReport) => void

  onGetStoredDatas?: (records: ScaleStoredRecord[]) => void
  /**
   * One record a call, where `onGetStoredDatas` hands over a list.
   */
  onGetNormalBleScaleStoredData?: (record: NormalScaleStoredRecord) => void
  onGetNormalBleScaleRawStoredData?: (record: NormalScaleStoredRecord) => void
  uploadStoredDataResult?: (result: { isSuccess: boolean }) => void

  onGetDeviceInfo?: (answer: { deviceId: string, info: ScaleDeviceInfo }) => void
  onSyncTimeResult?: Result
  onSyncSettingsResult?: Result
  onGetDeviceWorkSetStatus?: (settings: { weightUnit: number, heightUnit: number, language: number, userMode: number }) => void
  onSetWeightGResult?: Result
  /** 0 is a failure. */
  onWriteWeightResult?: (result: number) => void
  /** 0 is a failure. */
  onWriteResistanceResult?: (result: number) => void
  onGetScanData?: (text: string) => void
  onGetControlData?: (value: number, type: ScaleControlType) => void

  onGetRegisterUserResult?: (result: { isSuccess: boolean, userIndex?: number }) => void
  onGetVisitUserResult?: (result: { isSuccess: boolean }) => void
  onGetDeleteUserResult?: (result: { isSuccess: boolean }) => void
  onGetUserinfoList?: (users: ScaleUserSlot[]) => void

  onGetWifiInfo?: (network: { rssi: number, ssid: string, level: number }) => void
  onScanWifiFinished?: Notice
  onGetSetWifiResult?: Result
  onGetQueryWifiConnectStatusResult?: (state: number) => void
  onGetServerConnectResult?: Result
}
