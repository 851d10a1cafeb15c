import type { OtaCode, OtaFailure, OtaStage } from '@/bluetooth/driver/ota'

const DEFAULT_CODES: Record<OtaStage, OtaCode> = {
  connect: 'OTA_DEVICE_CONNECT_FAILED',
  download: 'OTA_FIRMWARE_DOWNLOAD_FAILED',
  uboot: 'OTA_DEVICE_CONNECT_FAILED',
  firmware: 'OTA_DFU_TRANSFER_FAILED',
}

function messageOf(error: unknown): string {
  if (typeof error === 'string')
    return error
  const { message, errMsg } = (error ?? {}) as { message?: string, errMsg?: string }
  return message || errMsg || 'OTA 升级失败'
}

/** What a run fails with, made of whatever was thrown. */
export function toVeepooOtaFailure(error: unknown, defaultStage: OtaStage): OtaFailure {
  const { code, stage = defaultStage, recoverable, nativeCode } = (error ?? {}) as Partial<OtaFailure>
  return {
    // A system's own number is no code for the caller.
    code: String(code).startsWith('OTA_') ? code! : DEFAULT_CODES[stage],
    message: messageOf(error),
    stage,
    recoverable: recoverable !== false,
    ...Number.isFinite(nativeCode) && { nativeCode },
  }
}
