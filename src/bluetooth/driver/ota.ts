export type OtaStage = 'connect' | 'download' | 'uboot' | 'firmware'

export interface OtaFailure {
  code: string
  /** Fit to be shown as it is. */
  message: string
  stage: OtaStage
  /** False when trying again won't help, or the watch may hold part of a new image. */
  recoverable: boolean
}

export interface OtaStopOptions {
  onSuccess?: (outcome: { success: true, deviceId: string }) => void
  onFail?: (failure: OtaFailure) => void
}

export interface OtaStartOptions extends OtaStopOptions {
  deviceId: string
  firmwareUrl: string
  onProgress?: (report: { progress: number, stage: OtaStage, status: string }) => void
}

/** The `startOta` and `stopOta` of a driver that can't upgrade its watch's firmware. */
export function refuseOta({ onFail }: OtaStartOptions | OtaStopOptions = {}): boolean {
  onFail?.({ code: 'OTA_DEVICE_UNSUPPORTED', message: '当前设备暂不支持在线升级', stage: 'connect', recoverable: false })
  return false
}
