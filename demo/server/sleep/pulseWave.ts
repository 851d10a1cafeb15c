/*
 * Gives each pulse rhythm the number that the arrhythmia route answers with.
 */
import type { Values } from '../data/readings/metrics'

export const PULSE_WAVE_RESULTS: Record<Values['pulseRhythm'], number> = { regular: 1, premature: 2, fibrillation: 3 }
