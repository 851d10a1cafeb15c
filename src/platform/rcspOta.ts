// The closed library that decides the course of an upgrade over RCSP. It speaks through operations that the app gives it.
import type { RcspLogger } from './rcsp'
import { findPlugin } from '#phone/plugin'

export interface OtaResult<Result> {
  onResult: (result: Result) => void
  onError: (code: number, message: string) => void
}

export interface OtaOperations {
  isDeviceConnected: () => boolean
  readUpgradeFileFlag: (callback: OtaResult<{ offset: number, len: number }>) => void
  inquiryDeviceCanOTA: (bytes: Uint8Array, callback: OtaResult<number>) => void
  enterUpdateMode: (callback: OtaResult<number>) => void
  exitUpdateMode: (callback: OtaResult<number>) => void
  queryUpdateResult: (callback: OtaResult<number>) => void
  rebootDevice: (callback?: OtaResult<boolean>) => void
  changeCommunicationWay: (way: number, isNewRebootWay: boolean, callback: OtaResult<number>) => void
  stopNotifyADV: (callback?: OtaResult<boolean>) => void
  receiveFileBlock: (offset: number, length: number, bytes: Uint8Array, callback: OtaResult<boolean>) => void
  changeReceiveMtu: () => void
}

export interface UpgradeInfo {
  isSupportDoubleBackup: boolean
  isNeedBootLoader: boolean
  isMandatoryUpgrade: boolean
}

export interface ReconnectMessage {
  /** The watch advertises its address plus one while it waits to be found again. */
  isSupportNewReconnectADV: boolean
}

export interface OtaConfig {
  communicationWay: number
  isSupportNewRebootWay: boolean
  updateFileData: Uint8Array
}

export interface OtaCallbacks {
  onStartOTA: () => void
  onNeedReconnect: (message: ReconnectMessage) => void
  /** The type is 1 for the firmware, and 0 for the boot loader that some watches take before it. */
  onProgress: (type: number, progress: number) => void
  onStopOTA: () => void
  onCancelOTA: () => void
  onError: (code: number, message: string) => void
}

export interface OtaCourse {
  startOTA: (config: OtaConfig, callbacks: OtaCallbacks) => void
  /** False when the upgrade can't be interrupted. */
  cancelOTA: () => boolean
  release: () => void
  isOTA: () => boolean
  onDeviceInit: (info: UpgradeInfo | undefined, isInit: boolean) => void
  onDeviceDisconnect: () => void
  gainFileBlock: (offset: number, length: number) => void
  notifyUpgradeSize: (total: number, current: number) => void
}

export interface RcspOtaLibrary {
  setLogger: (logger: RcspLogger) => void
  createCourse: (operations: OtaOperations) => OtaCourse
}

/** Nothing in an app that was packed without it. */
export const rcspOtaLibrary = () => findPlugin<RcspOtaLibrary>('RcspOta')
