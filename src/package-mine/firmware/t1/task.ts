import type { OtaTask } from '../task'
import type { OtaCode, OtaFailure, OtaStage, OtaStartOptions, OtaStatus } from '@/bluetooth/driver/ota'
import { bleCodeOf } from '@/bluetooth/ble/errors'
import { OtaError } from '../errors'
import { createOtaTask, reportProgress } from '../task'

/** Where a run stands, and the stage that its caller is told. */
const STAGES = {
  download: 'download',
  normal_connect: 'connect',
  switch_dfu: 'connect',
  dfu_ready: 'connect',
  transfer: 'firmware',
  checkpoint: 'firmware',
  finish: 'firmware',
  reboot: 'firmware',
} as const satisfies Record<string, OtaStage>

export type T1OtaPhase = keyof typeof STAGES

/** Finer than what the caller is told. The message still ends in it. */
const PUBLIC_CODES = {
  OTA_DFU_SCAN_TIMEOUT: 'OTA_DFU_DEVICE_NOT_FOUND',
  OTA_WRITE_CALLBACK_TIMEOUT: 'OTA_DFU_TRANSFER_FAILED',
  OTA_TRANSFER_DISCONNECTED: 'OTA_DFU_TRANSFER_FAILED',
  OTA_FINISH_ACK_TIMEOUT: 'OTA_DFU_TRANSFER_FAILED',
} as const satisfies Record<string, OtaCode>

const DEFAULT_CODES: Record<OtaStage, OtaCode> = {
  connect: 'OTA_DEVICE_CONNECT_FAILED',
  download: 'OTA_FIRMWARE_DOWNLOAD_FAILED',
  uboot: 'OTA_DFU_TRANSFER_FAILED',
  firmware: 'OTA_DFU_TRANSFER_FAILED',
}

type T1OtaCode = OtaCode | keyof typeof PUBLIC_CODES

export interface T1OtaTask extends OtaTask {
  phase: T1OtaPhase
  /** Blocks of 16 bytes. */
  submittedPackets: number
  totalPackets: number
}

type T1OtaError = ReturnType<typeof createT1OtaError>

/** Says where the run stood. */
export function createT1OtaError({ phase, submittedPackets, totalPackets }: T1OtaTask, code: T1OtaCode, message: string, details?: ConstructorParameters<typeof OtaError>[3]) {
  return Object.assign(new OtaError(code, message, STAGES[phase], details), { phase, submittedPackets, totalPackets })
}

/** Until the first block is written, the watch holds nothing of the new image. */
const isUntouched = ({ submittedPackets, phase }: T1OtaTask) => submittedPackets === 0 && phase !== 'finish'

export function createT1OtaTask(options: OtaStartOptions): T1OtaTask {
  const task: T1OtaTask = {
    ...createOtaTask(options, () => createT1OtaError(task, 'OTA_CANCELLED', 'OTA 升级已停止', { recoverable: isUntouched(task) })),
    phase: 'download',
    submittedPackets: 0,
    totalPackets: 0,
  }
  return task
}

export function reportPhase(task: T1OtaTask, phase: T1OtaPhase, progress: number, status: OtaStatus = 'progress') {
  task.phase = phase
  reportProgress(task, progress, STAGES[phase], status)
}

/** The text of whatever was thrown, with its code. */
export function describeError(error: unknown): string {
  if (typeof error === 'string')
    return error
  if (!error)
    return '未知错误'
  const { message, errMsg, msg } = error as Record<string, string | undefined>
  const code = bleCodeOf(error) ?? ''
  return `${message || errMsg || msg || String(error)}${code === '' ? '' : ` (code:${code})`}`
}

/** What a run fails with, made of whatever stopped it. */
export function toRunError(task: T1OtaTask, error: unknown) {
  if (error instanceof OtaError)
    return error
  const code = (error as { code?: T1OtaCode } | undefined)?.code ?? 'OTA_UNKNOWN_ERROR'
  return createT1OtaError(task, code, describeError(error), { recoverable: isUntouched(task), cause: error })
}

function mapT1OtaErrorCode({ code, stage, phase }: { code: T1OtaCode, stage: OtaStage, phase?: T1OtaPhase }): OtaCode {
  if (code in PUBLIC_CODES)
    return PUBLIC_CODES[code as keyof typeof PUBLIC_CODES]
  // A system's own number is no code for the caller.
  if (String(code).startsWith('OTA_') && code !== 'OTA_UNKNOWN_ERROR')
    return code as OtaCode
  return phase === 'switch_dfu' ? 'OTA_DEVICE_SWITCH_FAILED' : DEFAULT_CODES[stage]
}

export function toT1OtaFailure(error: unknown): OtaFailure {
  const { stage, recoverable, nativeCode } = error as T1OtaError
  return { code: mapT1OtaErrorCode(error as T1OtaError), message: describeError(error), stage, recoverable, ...nativeCode && { nativeCode } }
}
