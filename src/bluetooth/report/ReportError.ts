import type { WatchReportResult } from './types'

/** The command queue's errors use the same numbers with other meanings: tell them apart by `name`. */
export const ReportErrorCode = {
  REPORT_NO_NEW_DATA: 30101,
  REPORT_PARAMS_INVALID: 30102,
  REPORT_TASK_UNCONFIGURED: 30103,
  REPORT_UPLOAD_ALL_FAILED: 30104,
  REPORT_ABORTED: 30105,
  REPORT_OFFSET_QUERY_FAILED: 30106,
  REPORT_DEVICE_READ_FAILED: 30107,
  REPORT_UPLOAD_REQUEST_FAILED: 30108,
  REPORT_RESULT_INVALID: 30109,
  REPORT_NOT_SUPPORTED: 30110,
  REPORT_IN_PROGRESS: 30111,
  REPORT_INTERVAL_LIMITED: 30112,
  REPORT_UNKNOWN: 30999,
} as const

const TEXTS: Record<number, string> = {
  [ReportErrorCode.REPORT_NO_NEW_DATA]: '本次没有新数据需要上报',
  [ReportErrorCode.REPORT_PARAMS_INVALID]: '健康数据上报参数不完整',
  [ReportErrorCode.REPORT_TASK_UNCONFIGURED]: '当前设备未配置健康数据上报任务',
  [ReportErrorCode.REPORT_UPLOAD_ALL_FAILED]: '健康数据上报失败',
  [ReportErrorCode.REPORT_ABORTED]: '健康数据上报已中止',
  [ReportErrorCode.REPORT_OFFSET_QUERY_FAILED]: '查询健康数据上报偏移量失败',
  [ReportErrorCode.REPORT_DEVICE_READ_FAILED]: '读取设备健康数据失败',
  [ReportErrorCode.REPORT_UPLOAD_REQUEST_FAILED]: '提交健康数据失败',
  [ReportErrorCode.REPORT_RESULT_INVALID]: '健康数据上报结果异常',
  [ReportErrorCode.REPORT_NOT_SUPPORTED]: '当前设备不支持健康数据上报',
  [ReportErrorCode.REPORT_IN_PROGRESS]: '健康数据正在上报，请稍后再试',
  [ReportErrorCode.REPORT_INTERVAL_LIMITED]: '健康数据上报过于频繁，请稍后再试',
  [ReportErrorCode.REPORT_UNKNOWN]: '健康数据上报发生未知异常',
}

export const REPORT_ABORT_REASON = '上报已中止'

/** Its `cause` can be a failed request with the token in it: log it through `bluetoothLogger` only. */
export class ReportError extends Error {
  override name = 'ReportError'
  code: number
  details: Record<string, unknown>

  constructor(code: number, details: Record<string, unknown> = {}, cause?: unknown) {
    const knownCode = code in TEXTS ? code : ReportErrorCode.REPORT_UNKNOWN
    super(TEXTS[knownCode])
    this.code = knownCode
    this.details = details
    if (cause !== undefined)
      this.cause = cause
  }
}

export function createReportError(code: number, details?: Record<string, unknown>, cause?: unknown) {
  return new ReportError(code, details, cause)
}

/** With codes, only a failure that has one of them. */
export function isReportError(error: unknown, ...codes: number[]): error is ReportError {
  const { name, code = 0 } = (error ?? {}) as Partial<ReportError>
  return name === 'ReportError' && code in TEXTS && (!codes.length || codes.includes(code))
}

export function normalizeReportError(error: unknown) {
  return isReportError(error) ? error : createReportError(ReportErrorCode.REPORT_UNKNOWN, {}, error)
}

export function createAbortError(reason = REPORT_ABORT_REASON) {
  return createReportError(ReportErrorCode.REPORT_ABORTED, { reason })
}

/** By the code alone: a command that an aborted session cancelled counts too. */
export function isAbortError(error: unknown) {
  return (error as { code?: unknown } | null | undefined)?.code === ReportErrorCode.REPORT_ABORTED
}

/** Passes a result on, unless it has uploads and all of them failed. */
export function ensureNotAllFailed(result: WatchReportResult) {
  const entries = Object.values(result)
  if (entries.length && !entries.some(entry => entry.status))
    throw createReportError(ReportErrorCode.REPORT_UPLOAD_ALL_FAILED, { result })
  return result
}
