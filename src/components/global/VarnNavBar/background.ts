/** A text is used as it is. A list is a gradient, and the only form that can fade. */
export type BarBackground = string | string[]

function withAlpha(color: string, alpha: number) {
  const lowerCase = color.toLowerCase()
  const digits = /^#([\da-f]{3}|[\da-f]{6})$/.exec(lowerCase)?.[1]
  if (!digits)
    return lowerCase
  const channels = digits.length === 3 ? digits.split('').map(digit => digit + digit) : digits.match(/../g)!
  return `rgba(${channels.map(channel => Number.parseInt(channel, 16)).join(',')},${alpha})`
}

export function gradientEnds(background: BarBackground, alpha: number) {
  if (!Array.isArray(background))
    return [background, background]
  const [from = 'transparent', to = from] = background
  return [withAlpha(from, alpha), withAlpha(to, alpha)]
}

/** The offset is negative while a page bounces at its top. */
export function alphaAt(scrollTop: number, distance = 300) {
  return scrollTop < distance ? Math.max(0, Math.round(scrollTop / distance * 100) / 100) : 1
}
