export type OtaStage = 'connect' | 'download' | 'uboot' | 'firmware'

export type OtaStatus = 'started' | 'scanning' | 'connecting' | 'preparing' | 'progress' | 'submitted' | 'confirmed' | 'failed'

export type OtaCode
  = | 'OTA_ALREADY_RUNNING'
    | 'OTA_INVALID_ARGUMENT'
    | 'OTA_NOT_RUNNING'
    | 'OTA_BLUETOOTH_UNAVAILABLE'
    | 'OTA_CANCELLED'
    | 'OTA_DEVICE_CONNECT_FAILED'
    | 'OTA_DEVICE_SWITCH_FAILED'
    | 'OTA_DFU_DEVICE_NOT_FOUND'
    | 'OTA_FIRMWARE_DOWNLOAD_FAILED'
    | 'OTA_DFU_TRANSFER_FAILED'
    | 'OTA_UNKNOWN_ERROR'
    | 'OTA_DEVICE_UNSUPPORTED'
    | 'OTA_STOP_UNSUPPORTED'
    | 'OTA_FIRMWARE_INVALID'
    | 'OTA_PERMISSION_DENIED'
    | 'OTA_PLATFORM_UNSUPPORTED'

export interface OtaProgress {
  /** A whole percentage, which never falls within a stage. */
  progress: number
  stage: OtaStage
  status: OtaStatus
}

export interface OtaFailure {
  code: OtaCode
  /** Fit to be shown as it is. */
  message: string
  stage: OtaStage
  /** False when trying again won't help, or the watch may hold part of a new image. */
  recoverable: boolean
  /** The system's or the device's own number. */
  nativeCode?: number
}

export interface OtaSuccess {
  success: true
  deviceId: string
  /** Of a stop: the upgrade will end with `OTA_CANCELLED`. */
  accepted?: true
}

export interface OtaStopOptions {
  onSuccess?: (outcome: OtaSuccess) => void
  onFail?: (failure: OtaFailure) => void
}

/** Exactly one of `onSuccess` and `onFail` is called, once the engine has let go of the watch. */
export interface OtaStartOptions extends OtaStopOptions {
  deviceId: string
  /** A ".bin" image, or a zip archive that holds one. */
  firmwareUrl: string
  onProgress?: (report: OtaProgress) => void
}

/** Both answer at once: false when they refuse, and `onFail` has then been called. */
export interface OtaEngine {
  start: (options: OtaStartOptions) => boolean
  stop: (options?: OtaStopOptions) => boolean
}

/** The native modules of the ring-makers and of the X3, and the app's own engines. */
type OtaEngineName = 't1' | 'yhOta' | 'x3Ota' | 'veepoo'

const engines: Partial<Record<OtaEngineName, OtaEngine>> = {}

/** The engines are big and serve one page. It brings them along, and the drivers find them here. */
export function registerOtaEngines(added: typeof engines) {
  Object.assign(engines, added)
}

export function refuseOta({ onFail }: Partial<OtaStartOptions> = {}): boolean {
  onFail?.({ code: 'OTA_DEVICE_UNSUPPORTED', message: '当前设备暂不支持在线升级', stage: 'connect', recoverable: false })
  return false
}

const refusing: OtaEngine = { start: refuseOta, stop: refuseOta }

export const otaEngine = (name: OtaEngineName) => engines[name] ?? refusing
