/*
 * Turns the SDK's notifications into handler calls for one ECG measurement and decides when it has
 * failed. `hear` classifies each notification and passes waves and progress on, while diagnoses
 * are merely logged. The result is taken from a progress of 100 with content; without content, or
 * when the watch is preparing the result, a single timer waits for it. A failure stops the
 * measurement through the session, which calls `end`, and from then on `hear` ignores what comes.
 */
import type { EcgError, EcgSessionHandlers } from '../driver/ecg'
import type { VeepooEcgProgress } from './ecgNotifications'
import type { VeepooNotification } from '#phone/veepoo'
import { veepooFeature } from '#phone/veepoo'
import { createEcgError, normalizeEcgWaveform } from '../driver/ecg'
import { bluetoothLogger } from '../logger'
import { classifyVeepooEcgNotification, createWaveFilter, ecgResultOf } from './ecgNotifications'

const RESULT_TIMEOUT_MS = 10_000
const MAX_WEAR_FAILURES = 4
const LOG_INTERVAL_MS = 1000
const SAMPLE_RATE = 250
const LOGGED_FIELDS = ['progress', 'bpm', 'HR1PerSecond', 'HR2PerMinute', 'Hrv', 'RR1PerSecond', 'RR2Per6Second', 'BR2PerSecond', 'BR2PerMinute', 'QTC', 'PWV', 'wearStatus', 'wristbandStatus']

/** Follows one measurement. The watch never says that it has failed: that is decided here. */
export class EcgMeasurement {
  wearFailCount = 0
  isOver = false

  private readonly startedAt = Date.now()
  /**
   * Keeps its baseline from batch to batch, so each measurement needs a filter of its own.
   */
  private readonly filter = createWaveFilter()
  /**
   * Keyed by message, so that the frequent waves don't keep the progress out of the log.
   */
  private readonly lastLogAt = new Map<string, number>()
  private resultTimer?: ReturnType<typeof setTimeout>

  constructor(private readonly session: { readonly handlers: EcgSessionHandlers, stopEcg: () => Promise<void> }) {}

  get durationMs() {
    return Date.now() - this.startedAt
  }

  /** The SDK can't be told to forget a listener, so one of a measurement that is over must stay deaf. */
  hear = (notification?: VeepooNotification) => {
    const event = notification && !this.isOver ? classifyVeepooEcgNotification(notification) : undefined
    switch (event?.kind) {
      case 'wave':
        return this.onWave(event.samples)
      case 'progress':
        return this.onProgress(event.progress)
      case 'preparing':
        bluetoothLogger.log('设备心电：正在汇总诊断结果', { timeoutMs: RESULT_TIMEOUT_MS, elapsedMs: this.durationMs })
        return this.expectResult()
      case 'diagnosis':
        return logDiagnosis(event.findings)
      case 'ended':
        bluetoothLogger.log('设备心电：收到设备测量状态', { dataType: notification?.dataType })
    }
  }

  /**
   * May run twice for one measurement, from the session's stop and again from its release; the
   * second call changes nothing.
   */
  end() {
    this.isOver = true
    clearTimeout(this.resultTimer)
  }

  private onWave(raw: number[]) {
    // An empty batch has nothing to draw, and its minimum and maximum would be logged as
    // infinities.
    if (!raw.length)
      return
    const samples = raw.map(this.filter)
    // The view draws both models by the ranges of the X5.
    this.session.handlers.onWaveform?.(normalizeEcgWaveform({ deviceType: 'X5', samples, sampleRate: SAMPLE_RATE }))
    this.logNowAndThen('心电波形数据摘要', { sampleRate: SAMPLE_RATE, sampleCount: samples.length, rawMin: Math.min(...raw), rawMax: Math.max(...raw), min: Math.min(...samples), max: Math.max(...samples) })
  }

  private onProgress(progress: VeepooEcgProgress) {
    this.session.handlers.onProgress?.(progress)
    this.logNowAndThen('设备心电测量数据', Object.fromEntries(LOGGED_FIELDS.map(field => [field, progress[field]])))
    // The handler above may have stopped the measurement. Going on could then start a timer that
    // `end` has no chance to clear.
    if (this.isOver)
      return
    // A progress without a wear status leaves the count as it is. Two failures, a pass and another
    // failure give 1, not 3.
    if (progress.wearStatus)
      this.wearFailCount = progress.wearStatus === 'wearPass' ? 0 : this.wearFailCount + 1
    if (this.wearFailCount >= MAX_WEAR_FAILURES) {
      bluetoothLogger.warn('设备心电佩戴检测连续失败，停止测量', { wearFailCount: this.wearFailCount, maxWearFailCount: MAX_WEAR_FAILURES })
      return this.fail('ECG_WEAR_FAILED')
    }
    if (progress.progress !== 100)
      return
    if (!progress.hasMeasurementContent)
      return this.expectResult()

    // Before the handler is called, so that a result in time is not followed by a timeout.
    clearTimeout(this.resultTimer)
    this.resultTimer = undefined
    const result = ecgResultOf(progress)
    bluetoothLogger.success('心电设备测量完成', { progress: 100, heartRate: result.heartRate, respiratoryRate: result.respiratoryRate, hrv: result.hrv })
    this.session.handlers.onResult?.(result)
  }

  private expectResult() {
    // The first call sets the deadline and later ones don't move it: asked at 0 and again at 9
    // seconds, it still fails at 10.
    this.resultTimer ??= setTimeout(() => {
      bluetoothLogger.error('设备心电：等待设备测量完成超时', { timeoutMs: RESULT_TIMEOUT_MS, elapsedMs: this.durationMs })
      this.fail('ECG_RESULT_TIMEOUT')
    }, RESULT_TIMEOUT_MS)
  }

  /** The stop comes first, so that the watch is let go whatever the handler does. */
  private fail(code: EcgError['code']) {
    // Runs up to its first await at once, so the measurement is already over when the handler is
    // called. It never rejects, hence no catch, and it leaves the handlers in place for the next
    // line.
    void this.session.stopEcg()
    this.session.handlers.onError?.(createEcgError(code))
  }

  private logNowAndThen(message: string, fields: object) {
    // What comes within a second of the last entry is dropped, not logged later.
    if (Date.now() - (this.lastLogAt.get(message) ?? 0) < LOG_INTERVAL_MS)
      return
    this.lastLogAt.set(message, Date.now())
    bluetoothLogger.log(message, fields)
  }
}

/** Only for the log: the view gets its result from the last progress. */
function logDiagnosis(findings: Record<string, any>) {
  const { heartRate, diagParamBuf, eightDiagnosticData, type, code } = findings
  // `eightDiagnosticData` stands in only where `diagParamBuf` is null or undefined.
  const diseaseResult = veepooFeature.veepooGetDiseaseTextManager({ heartRate, diseaseResult: diagParamBuf ?? eightDiagnosticData })
  bluetoothLogger.log('心电收到设备诊断结果', { type, code, diseaseResult })
  bluetoothLogger.log('心电测量结果已收到', { type, code })
}
