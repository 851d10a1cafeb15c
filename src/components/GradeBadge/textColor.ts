import { colors } from '@/theme'

/** From this luminance on, our ink stands out better than white. */
const LIGHT = 0.22

/** White or ink, whichever can be read on the ground. White for a colour that is not written as #rgb or #rrggbb. */
export function textColorOn(ground: string) {
  const sixDigits = ground.replace(/^#(\w)(\w)(\w)$/, '#$1$1$2$2$3$3')
  const [red, green, blue] = [1, 3, 5].map(start => (Number(`0x${sixDigits.slice(start, start + 2)}`) / 255) ** 2.2)
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue >= LIGHT ? colors.ink.DEFAULT : '#FFFFFF'
}
