import type { EcgResult } from '@/bluetooth/driver/ecg'
import type { EcgMeasurement } from '@/domain/vitals/ecg'
import { rhythmText } from '@/domain/vitals/ecg'

/** Watches also send numbers as texts, and "--" for what they could not measure. */
function toInteger(value: unknown) {
  const number = value === null || value === '' ? Number.NaN : Number(value)
  return Number.isFinite(number) ? Math.round(number) : null
}

/** What is saved of a measurement: the heart rate that was last shown, and the watch's own analysis if it makes one. */
export function describeMeasurement(heartRate: number | undefined, result: EcgResult = {}): EcgMeasurement {
  const { diseaseResult, riskParam32 } = result
  const diseaseText = typeof diseaseResult === 'string' ? diseaseResult : diseaseResult?.text
  const hrData = toInteger(heartRate)
  return {
    hrData,
    dbpData: '',
    hrvData: toInteger(result.hrv),
    state: (typeof diseaseText === 'string' && diseaseText) || rhythmText(hrData),
    respiratoryRate: toInteger(result.respiratoryRate),
    qtc: toInteger(result.QTC),
    diseaseRisk: toInteger(result.diseaseRisk),
    pressureIndex: toInteger(result.pressureIndex),
    fatigueIndex: toInteger(result.fatigueIndex),
    myocarditisRisk: toInteger(result.myocarditisRisk),
    coronaryHeartDisease: toInteger(result.coronaryHeartDisease),
    angiosclerosisRisk: toInteger(result.angiosclerosisRisk),
    riskParam32: Array.isArray(riskParam32) ? riskParam32.join(',') : riskParam32,
  }
}
