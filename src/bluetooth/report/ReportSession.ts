import type { ReportingManager } from './AbortableSession'
import type { ControlledSession, ReportEntry, WatchReportResult } from './types'
import type { HttpAnswer, ResponseEnvelope } from '@/api/types'
import type { OffsetEntry, UploadGroup, WatchReportParams } from '@/domain/watch/uploads'
import { ApiModel } from '@/api/model'
import { bluetoothLogger } from '@/bluetooth/logger'
import { storage } from '@/utils/storage'
import { AbortableSession, USER_CHANGED_REASON } from './AbortableSession'
import { gapsOf, storeGaps } from './gaps'
import { createReportError, ensureNotAllFailed, isReportError, ReportErrorCode } from './ReportError'
import { retryConfig } from './retry'
import { unsentUploads } from './unsentUploads'

/** In what the sessions of the watch families differ, apart from their reading. */
interface ReportFamily<Params> {
  /** Begins the log lines of failures, such as "T1" in "T1健康数据上报失败". */
  logPrefix: string
  /** The log line of an abort; the reason and the code are added to its fields. */
  abortLog: [message: string, fields: object]
  /** By default `userId`, `deviceId` and `deviceType`. */
  requiredFields?: (keyof Params & string)[]
  /** How the back end names the watch. By default its address without colons. */
  deviceIdOf?: (params: Params) => string | undefined
}

interface OffsetExchange {
  request: object
  response: ResponseEnvelope<OffsetEntry[] | null>
}

/** What the back end has refused before is hardly worth a retry, and the reading of the watch waits for it. */
const ONE_ATTEMPT = { ...retryConfig, MAX_RETRY_COUNT: 0 }
/** An expired session, a time-out, throttling. */
const NOT_THE_RECORDS_FAULT: unknown[] = [401, 403, 408, 429]

/** The back end itself has answered no: the network and the gateway have done their part. */
function isRefusal(failure: unknown) {
  const { statusCode = 0, data } = (failure ?? {}) as Partial<HttpAnswer>
  return statusCode >= 200 && statusCode <= 500 && ![statusCode, data?.code].some(code => NOT_THE_RECORDS_FAULT.includes(code))
}

/** One run of a report. A family of watches extends it and writes `report`: what it reads, and in which order. */
export abstract class ReportSession<Manager extends ReportingManager, Params extends WatchReportParams = WatchReportParams>
  extends AbortableSession<Manager> implements ControlledSession<Params> {
  private params!: Params
  private offsets: OffsetEntry[] = []
  private readonly stored = new Set<UploadGroup>()
  private readonly refused = new Set<UploadGroup>()

  constructor(manager: Manager, private readonly family: ReportFamily<Params>) {
    super(manager)
    const [message, fields] = family.abortLog
    this.abortToken.onCancel(reason => bluetoothLogger.error(message, { ...fields, reason, code: ReportErrorCode.REPORT_ABORTED }))
  }

  /** When it is called, the params are complete and what earlier runs left has been sent. */
  protected abstract report(params: Params): Promise<WatchReportResult>

  async pullData(params: Params) {
    this.ensureNotAborted()
    this.accept(params)
    const leftovers = unsentUploads.of(params.userId!)
    leftovers.forEach(group => this.stored.add(group))
    const leftoverResult = await this.uploadEach(leftovers)
    try {
      const result = await this.report(params)
      this.ensureNotAborted()
      // A back end that takes nothing at all is out of order, which says nothing about the records.
      if (Object.values(result).some(entry => entry.status))
        this.refused.forEach(group => unsentUploads.noteRefusal(group))
      return result
    }
    catch (failure) {
      this.rethrowAbort(failure)
      if (leftovers.length && isReportError(failure, ReportErrorCode.REPORT_NO_NEW_DATA))
        return ensureNotAllFailed(leftoverResult)
      throw failure
    }
  }

  /** Gives the offset by data type: 0 for one that the back end doesn't know, and for all when everything is pulled. A noted gap sets it back. */
  async queryOffsets(onAnswer?: (exchange: OffsetExchange) => void) {
    if (!this.params.isPullAll) {
      const request = { ...this.params, deviceId: this.deviceId }
      const response = await this.callBackEnd(() => ApiModel.report.GetReportOffset(request)).catch((error) => {
        this.rethrowAbort(error)
        bluetoothLogger.error(`${this.family.logPrefix}查询上报数据偏移量失败`, { request, error })
        return this.failWith(ReportErrorCode.REPORT_OFFSET_QUERY_FAILED, error)
      })
      onAnswer?.({ request, response })
      const entries = Array.isArray(response.data) ? response.data : []
      const gaps = gapsOf(this.deviceId)
      this.offsets = entries.map(({ dataType, currentOffset }) => ({ dataType, currentOffset: gaps[dataType] < currentOffset ? gaps[dataType] : currentOffset }))
    }
    return this.offsetOf
  }

  /**
   * The next run starts these data types where this one did, and all others at the back end's offset.
   * Call it before the uploads, which move that offset also when their answer never arrives, and again after them.
   */
  noteGaps(owed: { dataType: string }[]) {
    this.ensureNotAborted()
    storeGaps(this.deviceId, Object.fromEntries(owed.map(({ dataType }) => [dataType, this.offsetOf(dataType)])))
  }

  /** One upload for each data type that has payloads, in the order given. */
  buildUploads(types: { dataType: string, desc: string, key?: string, currentOffset?: number, payloads: string[] }[]): UploadGroup[] {
    return types.filter(type => type.payloads.length).map(({ dataType, desc, key, currentOffset = 0, payloads }) => ({
      desc,
      key,
      record: {
        userId: this.params.userId!,
        deviceId: this.deviceId,
        deviceType: this.params.deviceType ?? '',
        dataType,
        currentOffset,
        clientType: 'miniapp',
        payloadList: payloads.map(hex => ({ hex, uploadTime: Date.now(), crcResult: 'ok' })),
      },
    }))
  }

  /**
   * For a watch that forgets what it has handed over: call this before telling it so, and don't tell it when the answer is false.
   * Each group stays in storage until its upload succeeds, in this run or at the start of the same user's next one.
   */
  keepUntilUploaded(groups: UploadGroup[]) {
    this.ensureNotAborted()
    groups.forEach(group => this.stored.add(group))
    return !groups.length || unsentUploads.add(this.params.userId!, groups)
  }

  /** The usual end of a report: fails when there is nothing to upload, and when every upload fails. */
  async uploadAll(groups: UploadGroup[]) {
    if (!groups.length)
      throw createReportError(ReportErrorCode.REPORT_NO_NEW_DATA)
    return ensureNotAllFailed(await this.uploadEach(groups))
  }

  /** Uploads side by side, each with its own retries. Only an abort rejects. */
  async uploadEach(groups: UploadGroup[], logFields?: object): Promise<WatchReportResult> {
    const entries = await Promise.all(groups.map(async group => [group.key ?? group.record.dataType, await this.upload(group, logFields)] as const))
    this.ensureNotAborted()
    return Object.fromEntries(entries)
  }

  private offsetOf = (dataType: string) => this.offsets.find(entry => entry.dataType === dataType)?.currentOffset ?? 0

  private get deviceId() {
    return this.family.deviceIdOf?.(this.params) ?? this.params.deviceId!.replace(/:/g, '')
  }

  private accept(params: Params) {
    const { logPrefix, requiredFields = ['userId', 'deviceId', 'deviceType'] } = this.family
    const missingFields = requiredFields.filter(field => !params[field])
    if (missingFields.length) {
      bluetoothLogger.error(`${logPrefix}健康数据参数缺失`, { missingFields })
      throw createReportError(ReportErrorCode.REPORT_PARAMS_INVALID, { missingFields })
    }
    if (Number(params.userId) !== Number(storage.get('user-id')))
      this.abort(USER_CHANGED_REASON)
    this.ensureNotAborted()
    this.params = params
  }

  private async upload(group: UploadGroup, logFields?: object): Promise<ReportEntry> {
    const { record, desc } = group
    let attempts = 0
    try {
      const { traceId } = await this.callBackEnd(async () => {
        attempts++
        const answer = await ApiModel.report.ReportBluetoothData(record)
        // In here, so that an answer which arrives after an abort still counts.
        if (this.stored.has(group))
          unsentUploads.drop(group)
        return answer
      }, group.refusedOn ? ONE_ATTEMPT : retryConfig)
      return { status: true, data: record, traceId }
    }
    catch (failure) {
      this.rethrowAbort(failure)
      if (this.stored.has(group) && isRefusal(failure))
        this.refused.add(group)
      const error = createReportError(ReportErrorCode.REPORT_UPLOAD_REQUEST_FAILED, { dataType: record.dataType }, failure)
      bluetoothLogger.error(`${this.family.logPrefix}健康数据上报失败`, { ...logFields, dataTypeName: desc, request: record, retryCount: attempts - 1, error })
      return { status: false, error, data: record }
    }
  }
}
