// What the ECG view and the drivers that can measure an ECG agree on.

export interface EcgProgress {
  /** 0 or missing while it is unknown. */
  bpm?: number
  /** 0 to 100. */
  progress?: number
}

export interface EcgWaveform {
  deviceType: string
  /** In the units of the watch that sent them. */
  samples: number[]
  sampleRate: number
}

export interface EcgResult {
  heartRate?: number
  respiratoryRate?: number
  hrv?: number
  diseaseResult?: string | { text: string }
  QTC?: number
  diseaseRisk?: number
  pressureIndex?: number
  fatigueIndex?: number
  myocarditisRisk?: number
  coronaryHeartDisease?: number
  angiosclerosisRisk?: number
  riskParam32?: number[] | string
}

const errorTexts = {
  ECG_MEASURE_FAILED: '测量失败，请重新测量',
  ECG_WEAR_FAILED: '请将手指放在手表电极上',
  ECG_RESULT_TIMEOUT: '未收到心电测量结果',
}

export interface EcgError {
  code: keyof typeof errorTexts
  message: string
}

/** None is called when the user stops the measurement or the link drops. */
export interface EcgSessionHandlers {
  onProgress?: (progress: EcgProgress) => void
  onWaveform?: (waveform: EcgWaveform) => void
  /** The watch's own analysis; only the X5 and ET620 send one. */
  onResult?: (result: EcgResult) => void
  /** The watch has ended the measurement by itself. */
  onEnd?: () => void
  onError?: (error: EcgError) => void
}

export interface EcgOperations {
  /** Replaces the earlier handlers. */
  subscribeEcg: (handlers?: EcgSessionHandlers) => void
  /** Ends an earlier session first. Resolves when the watch was told to start. */
  startEcg: () => Promise<void>
  stopEcg: () => Promise<void>
  /** Stops a running measurement and lets go of the notifications and the handlers. */
  teardownEcg: () => Promise<void>
  /** Forgets the session without a command to the watch, which may be gone. */
  resetEcgSession: () => void
}

export function createEcgError(code: EcgError['code']): EcgError {
  return { code, message: errorTexts[code] }
}

export function normalizeEcgWaveform({ deviceType, samples, sampleRate }: Partial<Record<keyof EcgWaveform, unknown>> = {}): EcgWaveform {
  return {
    deviceType: String(deviceType || 'UNKNOWN').toUpperCase(),
    samples: Array.isArray(samples) ? samples : [],
    sampleRate: Number(sampleRate) || 250,
  }
}
