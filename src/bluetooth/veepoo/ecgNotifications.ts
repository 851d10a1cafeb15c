/*
 * Turns the ECG notifications of the watch into typed events and prepares their values for use.
 * The notification's name first separates measurement messages from wave samples, and a
 * measurement is then sorted by its data type, or by the fields it carries when the type does not
 * settle it. What fits no case gives undefined. A result is built from the last progress, and a
 * wave filter keeps its baseline in a closure, so each measurement needs a filter of its own.
 */
import type { EcgProgress, EcgResult } from '../driver/ecg'
import type { VeepooNotification } from '#phone/veepoo'
import { isPresent, numberOf, ofType } from './answers'

/** With all else that the watch has sent. */
export interface VeepooEcgProgress extends EcgProgress {
  wearStatus?: string
  hasMeasurementContent: boolean
  [field: string]: any
}

type VeepooEcgEvent
  = | { kind: 'ended' | 'preparing' }
    | { kind: 'diagnosis', findings: Record<string, any> }
    | { kind: 'progress', progress: VeepooEcgProgress }
    | { kind: 'wave', samples: number[] }

const DATA_TYPE = { END: 0, PROGRESS: 1, RESULT: 2, FULL_RESULT: 4, PREPARING: 5 }
const FILTER = { FACTOR: 0.05, GAIN: 120, DEAD_BAND: 0.0001 }

const isEcg = ofType('ECG')

function classifyMeasurement(notification: VeepooNotification): VeepooEcgEvent | undefined {
  const content = notification.content ?? {}
  const dataType = numberOf(notification.dataType)
  const progress = numberOf(notification.progress)
  const hasFindings = [content.heartRate, content.diagParamBuf, content.eightDiagnosticData].some(isPresent)

  if (dataType === DATA_TYPE.END)
    return { kind: 'ended' }
  // The content can make a diagnosis even under another data type, provided there is no progress.
  // This stands before the test for PREPARING, so type 5 with findings and no progress is a
  // diagnosis.
  if (dataType === DATA_TYPE.RESULT || dataType === DATA_TYPE.FULL_RESULT || (dataType !== DATA_TYPE.PROGRESS && progress === undefined && hasFindings))
    return { kind: 'diagnosis', findings: content }
  if (dataType === DATA_TYPE.PREPARING)
    return { kind: 'preparing' }
  if (dataType === DATA_TYPE.PROGRESS || (dataType === undefined && progress !== undefined)) {
    // A missing rate becomes NaN and fails the comparison just as 0 does. With HR2PerMinute 0 and
    // HR1PerSecond 72 the bpm is 72, and with neither it is 0.
    const bpm = [content.HR2PerMinute, content.HR1PerSecond].map(Number).find(rate => rate > 0) ?? 0
    // The content is spread first so that the computed bpm and progress win over fields of the
    // same name.
    return { kind: 'progress', progress: { ...content, bpm, progress, hasMeasurementContent: Object.values(content).some(isPresent) } }
  }
}

export function classifyVeepooEcgNotification(notification: VeepooNotification): VeepooEcgEvent | undefined {
  const { name, content } = notification
  if (!isEcg(notification))
    return
  if (name === 'ecg测量')
    return classifyMeasurement(notification)
  // Compares with undefined because a sample of 0 belongs to the wave.
  if (name === 'ecg波形数据' && Array.isArray(content))
    return { kind: 'wave', samples: content.map(numberOf).filter(sample => sample !== undefined) }
}

export function ecgResultOf(last: VeepooEcgProgress): EcgResult {
  // A 0 counts as missing here, so a heartRate of 0 gives way to the bpm of the last progress.
  return { ...last, heartRate: last.heartRate || last.bpm, respiratoryRate: last.respiratoryRate || last.BR2PerMinute, hrv: last.hrv || last.Hrv }
}

/** Takes the wandering baseline out of one measurement's samples. The zeros before the finger touches don't count as one. */
export function createWaveFilter() {
  let baseline: number | undefined
  return (sample: number) => {
    if (baseline === undefined) {
      // The first sample outside the dead band becomes the baseline, and gives 0 itself.
      if (Math.abs(sample) > FILTER.DEAD_BAND)
        baseline = sample
      return 0
    }
    baseline += FILTER.FACTOR * (sample - baseline)
    // The baseline has already moved towards this sample. From a baseline of 1, a sample of 2
    // moves it to 1.05 and gives 120 * 0.95 = 114.
    return FILTER.GAIN * (sample - baseline)
  }
}
