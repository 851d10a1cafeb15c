import { expect, it } from 'vitest'
import { offsetToReveal, underlineOf } from './useTabStrip'

it.each([
  [{ lineAlign: 'left' }, { left: 100, width: 30 }],
  [{ lineAlign: 'center' }, { left: 115, width: 30 }],
  [{ lineAlign: 'center', lineWidth: 40 }, { left: 120, width: 20 }],
  [{ lineAlign: 'right', maxLineWidth: 23, lineAlignOffset: -8 }, { left: 129, width: 23 }],
] as const)('puts the underline under its label: %j', (options, line) => {
  expect(underlineOf({ left: 100, width: 60 }, { lineRatio: 0.5, maxLineWidth: 100, lineAlignOffset: 0, ...options })).toEqual(line)
})

it.each([
  ['in the middle stays', 170, 40, undefined],
  ['30 px from the right edge is centred', 250, 40, 130],
  ['near the left edge is centred', 210, 200, 90],
  ['near the start stops at 0', 10, 0, 0],
])('a tab %s', (_, left, scrolled, offset) => {
  expect(offsetToReveal({ left, width: 60 }, { left: scrolled, width: 300 }, 50)).toBe(offset)
})
