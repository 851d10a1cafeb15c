import type { Spot } from './svg'
import { colors } from '@/theme'
import { icon } from './icons'
import { line, svg, tag, wash, WHITE } from './svg'

/** The two ends of the brand's gradient, as in `bg-brand`. */
export const BRAND = [colors.accent.DEFAULT, '#0A9AAE'] as const

/** The app's mark: a heart with a pulse running through it. */
export function pulseHeart([x, y, size]: Spot, heart: string, pulse: string) {
  return tag('g', { transform: `translate(${x} ${y}) scale(${size / 24})` }, icon('tabler:heart-filled', [0, 0, 24], heart), line('M-6.2 0H-3.2L-1.6-3.2L1.2 3.2L2.9 0H6.2', pulse, 1.6))
}

export function logo([x, y, size]: Spot, corner = 44) {
  return tag('g', { transform: `translate(${x - size / 2} ${y - size / 2}) scale(${size / 192})` }, svg(192, 192, wash(...BRAND, 1, corner), pulseHeart([96, 98, 138], WHITE, '#17B1BF')))
}
