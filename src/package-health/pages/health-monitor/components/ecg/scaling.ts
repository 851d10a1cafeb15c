// Every watch has its own units and every wrist its own strength of signal, so the wave is scaled anew each half second.

export const DEFAULT_SAMPLE_RATE = 250

/** A range is the sample that is drawn at full deflection. */
const ecgRangeByDeviceType: Record<string, { defaultRange: number, minRange: number, maxRange: number }> = {
  X3: { defaultRange: 600, minRange: 1, maxRange: 2000 },
  X5: { defaultRange: 800, minRange: 1, maxRange: 2400 },
  DEFAULT: { defaultRange: 600, minRange: 1, maxRange: 2400 },
}

const SILENCE = 0.5
const HIGHEST_GATE = 8
/** Where the 95th percentile is drawn, so that the peaks above it still have room. */
const USUAL_DEFLECTION = 0.68

const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value))

export const halfSecondOf = (sampleRate: number) => Math.max(1, Math.round(sampleRate / 2))

export function estimateRange(samples: number[], deviceType: string) {
  const { defaultRange, minRange, maxRange } = ecgRangeByDeviceType[deviceType.toUpperCase()] ?? ecgRangeByDeviceType.DEFAULT
  const magnitudes = samples.map(Math.abs).filter(magnitude => magnitude >= SILENCE).sort((a, b) => a - b)
  if (!magnitudes.length)
    return defaultRange
  return clamp(magnitudes[Math.floor(0.95 * magnitudes.length)] / USUAL_DEFLECTION, minRange, maxRange)
}

/** From -1 to 1, and exactly 0 for noise. */
export function normalizeSample(sample: number, range: number) {
  const noiseGate = clamp(0.005 * range, SILENCE, HIGHEST_GATE)
  return Math.abs(sample) > noiseGate ? clamp(sample, -range, range) / range : 0
}

/** Normalises each sample by a range that glides from its own half second's towards the next one's. */
export function scaleSamples(samples: number[], deviceType: string, sampleRate: number) {
  const size = halfSecondOf(sampleRate)
  const ranges = Array.from({ length: Math.ceil(samples.length / size) }, (_, part) => estimateRange(samples.slice(part * size, (part + 1) * size), deviceType))
  return samples.map((sample, index) => {
    const part = Math.floor(index / size)
    const range = ranges[part]
    const next = ranges[part + 1] ?? range
    return normalizeSample(sample, range + (next - range) * (index % size) / size)
  })
}
