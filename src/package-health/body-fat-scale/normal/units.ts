import type { ScaleOperation } from '../api/config'

/** Metric units come before imperial ones. */
const UNITS = [
  { unit: 'kg', code: 1, isMetric: true },
  { unit: 'jin', code: 4, isMetric: true },
  { unit: 'lb', code: 2, isMetric: false },
  { unit: 'st', code: 10, isMetric: false },
  { unit: 'stlb', code: 8, isMetric: false },
] as const

/** The wanted unit, else the scale's first of the same system, else its first. */
export function chooseUnitCode(unit: ScaleOperation['unit'], isSupported: Record<typeof UNITS[number]['unit'], boolean>) {
  const wanted = UNITS.find(entry => entry.unit === unit)
  const supported = UNITS.filter(entry => isSupported[entry.unit])
  const chosen = supported.find(entry => entry === wanted) ?? supported.find(({ isMetric }) => isMetric === wanted?.isMetric) ?? supported[0]
  return chosen?.code ?? 1
}
