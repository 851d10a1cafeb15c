import type { Figure } from '@/domain/vitals/vitalSigns'

/** The back end sends 0 or nothing for "not measured". */
export function circleText(value: Figure) {
  const text = String(value)
  return /^\d+\/\d+$/.test(text) || Number.parseFloat(text) > 0 ? text : '--'
}
