/*
 * Checks the two steps from raw samples to drawn points, first scaling and shaping apart with
 * worked numbers, then both in a row on whole heartbeats.
 */
import { describe, expect, it } from 'vitest'
import { heartbeatAt } from '~demo/devices/heartbeat'
import { estimateRange, normalizeSample, scaleSamples } from './scaling'
import { createShaper } from './shaping'

/**
 * Adding 0 turns -0 into 0, which `toEqual` would tell apart.
 */
const rounded = (values: number[]) => values.map(value => Number(value.toFixed(4)) + 0)

describe('scaling', () => {
  // 1700 / 0.68 is 2500, which each watch's maximum cuts down, and 0.5 / 0.68 is lifted to the
  // minimum of 1. In the last case 40 samples count, and the one at index 38 is 68, giving 100.
  it.each([
    ['X3', [0, 0.4, -0.3], 600],
    ['x5', [0], 800],
    ['X3', [-1700], 2000],
    ['X5', [1700], 2400],
    ['UNKNOWN', [1700], 2400],
    ['X3', [0.5], 1],
    // Silence does not count, and the one spike lies above the 95th percentile.
    ['X3', [9000, ...Array.from<number>({ length: 39 }).fill(68), ...Array.from<number>({ length: 900 }).fill(0)], 100],
  ])('estimates a range of the %s (case %#)', (deviceType, samples, range) => {
    expect(estimateRange(samples, deviceType)).toBeCloseTo(range)
  })

  // The gate is 0.005 of the range, held between 0.5 and 8, and a sample equal to it is still
  // noise.
  it.each([[600, 3], [100, 0.5], [20, 0.5], [2000, 8]])('with the range %d takes up to %d for noise, and clips what is beyond it', (range, gate) => {
    expect([gate, -gate, gate + 0.1, -2 * range].map(sample => normalizeSample(sample, range))).toEqual([0, 0, (gate + 0.1) / range, -1])
  })

  // Two samples make a half second here. The second is divided by 200, halfway between the ranges;
  // the last part has no successor and keeps 300.
  it('glides from the range of one half second to that of the next', () => {
    // The ranges are 100 and 300.
    expect(rounded(scaleSamples([68, 68, 204, 204], 'X3', 4))).toEqual([0.68, 0.34, 0.68, 0.68])
  })
})

it.each([
  ['a spike', [0, 0.2, 0.5, 0.8, 1, 0.6, 0.2, 0, 0, 0, 0, 0], [0, 0.0148, 0.1296, 0.4, 0.7407, 0.6859, 0.5487, 0.3704, 0.192, 0.0549, 0, 0]],
  ['a long rise, cut off by silence', [-0.1, -0.2, -0.3, -0.4, -0.5, -0.6, -0.7, 0, 0], [-0.0074, -0.0519, -0.15, -0.2963, -0.463, -0.6, -0.7, -0.6481, -0.5185]],
  ['a change of sign, a decline and a new rise', [1, -1, -0.9, -0.8, -0.7, -0.6, -0.5, -0.4, -0.5], [0.0741, 0.0686, 0.0549, 0.037, 0.0192, 0.0055, 0, 0, -0.037]],
  ['a small rise within a glide', [-0.1, -0.05, 0.1, 0.2, 0.1, 0, 0], [-0.0074, -0.0069, -0.0055, -0.0037, -0.0019, -0.0005, 0]],
  ['a tall rise within a glide', [-0.1, -0.05, 0.2, 0.6, 1, 0.5], [-0.0074, -0.0069, -0.0055, 0.6, 1, 0.9259]],
])('shapes %s', (_, values, shaped) => {
  // The shaper remembers earlier samples, so each case needs its own.
  expect(rounded(values.map(createShaper()))).toEqual(shaped)
})

it.each([[50, 0], [72, 0], [72, 12], [120, 12]])('keeps every R wave of a heart at %d a minute, with a tremor of %d', (heartRate, tremor) => {
  // Squaring the index makes the tremor irregular, and at 12 it exceeds the highest noise gate of
  // 8.
  const samples = Array.from({ length: 2500 }, (_, index) => 600 * heartbeatAt(index / 250, heartRate) + tremor * Math.sin(index ** 2))
  const shaped = scaleSamples(samples, 'X3', 250).map(createShaper())
  const peaks = [...samples.keys()].filter(index => samples[index] > 500)
  // Ten seconds hold a sixth of the beats per minute; without this, finding no peaks would pass
  // the next check.
  expect(peaks.length).toBeGreaterThanOrEqual(heartRate / 6)
  expect(peaks.filter(index => Math.max(...shaped.slice(index - 2, index + 3)) < 0.6)).toEqual([])
})
