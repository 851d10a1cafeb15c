import type { Postprocessor } from 'unocss'
import { textFloor, touchFloor } from '../src/theme'

const BOX_SIDE = /^(?:min-)?(?:height|width)$/
const RPX_PER_REM = 32

function floorOf(property: string, value: string) {
  const [, amount, unit] = /^([\d.]+)(rpx|rem)$/.exec(value) ?? []
  const rpx = Number(amount) * (unit === 'rem' ? RPX_PER_REM : 1)
  if (property === 'font-size')
    return textFloor(rpx)
  return BOX_SIDE.test(property) ? touchFloor(rpx) : undefined
}

/**
 * Keeps every class's text readable and every box of a finger's size tappable on a narrow screen.
 * The plain value stays in front, for old web views that don't know `max()`.
 */
export const sizeFloors: Postprocessor = (utility) => {
  utility.entries = utility.entries.flatMap((entry) => {
    const [property, value] = entry
    const floor = floorOf(property, String(value))
    return floor ? [entry, [property, `max(${floor}px, ${value})`]] : [entry]
  })
}
