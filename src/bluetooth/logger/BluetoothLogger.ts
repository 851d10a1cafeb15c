import type { BluetoothLogBatch, BluetoothLogRecord } from '@/domain/watch/bluetoothLog'
import { PendingLogs } from './PendingLogs'
import { contextOf, echoToConsole, errorChainOf, localTimeText, messageText, newId } from './record'
import { safeCopy } from './safeCopy'

const BATCH_SIZE = 100
const UPLOAD_DELAY_MS = 2000
const RETRY_DELAY_MS = 10_000

type Upload = (batch: BluetoothLogBatch, attempt: { isRetry: boolean }) => Promise<unknown>

function isRetriable(failure: unknown) {
  const { statusCode, response, data } = (failure ?? {}) as { statusCode?: number, response?: { statusCode?: number }, data?: { code?: number } }
  const status = statusCode || response?.statusCode
  return status ? status === 408 || status === 429 || status >= 500 : !data?.code
}

/** Collects the steps of the app's device work and uploads them in batches. It never throws and shows the user nothing. */
export class BluetoothLogger {
  private report?: Upload
  private isRetry = false
  private common: Record<string, unknown> = {}
  private restored?: PendingLogs
  private recordOfError = new WeakMap<object, BluetoothLogRecord>()
  private uploadTimer?: ReturnType<typeof setTimeout>

  /** Nothing is uploaded before this is called. */
  configure({ report }: { report?: Upload } = {}) {
    if (typeof report === 'function')
      this.report = report
    this.requestUpload()
    return this
  }

  /** Fields that every further record carries. One without a value leaves the earlier value. A `userId` says who is signed in. */
  setContext(fields: object = {}) {
    this.common = { ...this.common, ...safeCopy(fields) as object }
    if (this.common.userId)
      this.pending.signIn(this.common.userId)
    return this
  }

  /** Without a list, everything goes. */
  clearContext(keys?: string[]) {
    for (const key of Array.isArray(keys) ? keys : Object.keys(this.common))
      delete this.common[key]
    return this
  }

  log(message?: unknown, extra?: unknown) {
    return this.write('info', 'progress', message, extra)
  }

  warn(message?: unknown, extra?: unknown) {
    return this.write('warn', 'progress', message, extra)
  }

  error(message?: unknown, extra?: unknown) {
    return this.write('error', 'failure', message, extra)
  }

  success(message?: unknown, extra?: unknown) {
    return this.write('info', 'success', message, extra)
  }

  /** For a sign-out. The records so far hold the user's readings: they leave storage, and get uploaded only until someone else signs in. */
  forgetUser() {
    this.pending.signOut()
    return this.clearContext(['userId', 'deviceId', 'deviceType', 'watchType'])
  }

  /** As after a restart of the app: only what is in storage is left. */
  reset() {
    clearTimeout(this.uploadTimer)
    this.restored?.cancelPersist()
    this.report = this.restored = this.uploadTimer = undefined
    this.isRetry = false
    this.common = {}
    this.recordOfError = new WeakMap()
  }

  private get pending() {
    return this.restored ??= new PendingLogs()
  }

  private write(level: BluetoothLogRecord['level'], outcome: BluetoothLogRecord['outcome'], message: unknown, extra: unknown) {
    // An error is logged by the first layer it passes, and not again by those that wrap it.
    const chain = level === 'info' ? [] : errorChainOf(extra)
    const earlier = chain.map(error => this.recordOfError.get(error)).find(Boolean)
    if (earlier)
      return earlier

    const now = Date.now()
    const record: BluetoothLogRecord = {
      logId: newId('log', now),
      sequence: this.pending.nextSequence(),
      timestamp: now,
      time: localTimeText(now),
      level,
      outcome,
      message: messageText(message),
      context: contextOf(this.common, extra),
    }
    chain.forEach(error => this.recordOfError.set(error, record))
    this.pending.add(record)
    this.requestUpload()
    echoToConsole(record)
    return record
  }

  private requestUpload(delay = UPLOAD_DELAY_MS) {
    const { pending, report } = this
    if (report && !pending.isEmpty && !pending.inFlight.size)
      this.uploadTimer ??= setTimeout(() => this.upload(pending, report), delay)
  }

  private async upload(pending: PendingLogs, report: Upload) {
    this.uploadTimer = undefined
    if (pending.isEmpty)
      return
    const logs = pending.oldest(BATCH_SIZE)
    pending.inFlight = new Set(logs)
    let willRetry = false
    try {
      await report({ batchId: newId('batch', Date.now()), sentAt: localTimeText(Date.now()), logs }, { isRetry: this.isRetry })
    }
    catch (failure) {
      willRetry = isRetriable(failure)
      if (!willRetry)
        console.error('[Logger] 日志上报失败，已丢弃不可重试批次', safeCopy(failure))
    }
    if (pending !== this.restored)
      return
    this.isRetry = willRetry
    if (!willRetry)
      pending.removeInFlight()
    pending.inFlight.clear()
    pending.persist()
    this.requestUpload(willRetry ? RETRY_DELAY_MS : UPLOAD_DELAY_MS)
  }
}
