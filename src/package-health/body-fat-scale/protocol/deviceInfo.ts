// What many families read alike from their scale's information packet (0x12).
import type { ScaleOperation } from '../api/config'

export const bitOf = (byte: number, bit: number) => !!(byte >> bit & 1)

/** Byte 10. */
export function readFeatures(byte: number) {
  const unitLevel = byte >> 1 & 3
  return {
    /** Divides the raw weights. */
    weightScale: bitOf(byte, 0) ? 100 : 10,
    isSupportJin: unitLevel > 0,
    isSupportSt: unitLevel === 3,
    isSupportCharge: bitOf(byte, 4),
    isSupportHeartRate: bitOf(byte, 5),
  }
}

/** As a scale is told its unit (0x13). One that lacks it shows the next best. */
export function unitCodeOf(unit: ScaleOperation['unit'], { isSupportJin, isSupportSt }: { isSupportJin: boolean, isSupportSt: boolean }) {
  switch (unit) {
    case 'lb':
    case 'stlb':
      return 2
    case 'jin':
      return isSupportJin ? 4 : 1
    case 'st':
      return isSupportSt ? 10 : 2
    default:
      return 1
  }
}
