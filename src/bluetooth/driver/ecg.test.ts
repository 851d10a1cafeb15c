/*
 * Checks the fallbacks of the waveform normaliser: UNKNOWN for an empty or missing model, no
 * samples unless given an array, and 250 for an unusable rate.
 */
import { expect, it } from 'vitest'
import { normalizeEcgWaveform } from './ecg'

it.each([
  [{ deviceType: 'x3', samples: [1, -2], sampleRate: '500' }, { deviceType: 'X3', samples: [1, -2], sampleRate: 500 }],
  [{ deviceType: '', samples: '1,2', sampleRate: 0 }, { deviceType: 'UNKNOWN', samples: [], sampleRate: 250 }],
  [{ sampleRate: 'fast' }, { deviceType: 'UNKNOWN', samples: [], sampleRate: 250 }],
])('gives the ECG view a wave it can draw: %j', (raw, wave) => {
  expect(normalizeEcgWaveform(raw)).toEqual(wave)
})
