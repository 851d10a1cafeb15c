import { expect, it } from 'vitest'
import { colors } from '@/theme'
import { axisTooltip, categoryAxis, valueAxis } from './look'

function luminance(color: string) {
  const [red, green, blue] = [1, 3, 5]
    .map(at => Number.parseInt(color.slice(at, at + 2), 16) / 255)
    .map(part => part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4)
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

const tooltip = axisTooltip(String)

// The check of every page can't read what is drawn on a canvas.
it.each([
  ['a time label', categoryAxis([]).axisLabel.color, colors.ground],
  ['a value label', valueAxis({}).axisLabel.color, colors.ground],
  ['a tooltip', tooltip.textStyle!.color!, tooltip.backgroundColor!],
])('%s has a contrast of 4.5:1', (_, text, ground) => {
  expect((luminance(ground) + 0.05) / (luminance(text) + 0.05)).toBeGreaterThanOrEqual(4.5)
})
