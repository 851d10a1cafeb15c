export interface NumberRules {
  /** How many digits may follow the point. With none, there is no point either. */
  decimals?: number
  /** ".5" becomes "0.5". */
  zeroBeforePoint?: boolean
  /** A whole number loses its leading zeros, and a finished zero leaves the field empty. */
  aboveZero?: boolean
  /** A value beyond one of these becomes it. */
  min?: number
  max?: number
}

/** What stays in a number field of the text that is being typed. That may be unfinished, such as "36." or ".". */
export function cleanNumber(typed: string, { decimals = 0, zeroBeforePoint, aboveZero, min = -Infinity, max = Infinity }: NumberRules = {}) {
  const [whole, ...fractions] = typed.replace(decimals ? /[^\d.]/g : /\D/g, '').split('.')
  const text = fractions.length
    ? `${whole || (zeroBeforePoint ? '0' : '')}.${fractions.join('').slice(0, decimals)}`
    : aboveZero ? whole.replace(/^0+/, '') : whole

  const value = Number.parseFloat(text)
  if (aboveZero && value === 0 && !text.endsWith('.'))
    return ''
  return value < min ? String(min) : value > max ? String(max) : text
}

/** A field counts as empty while it holds no number, as with a lone ".". */
export const holdsNumber = (text: string) => text.trim() !== '' && Number.isFinite(Number(text))
