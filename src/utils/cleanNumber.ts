/** What may be typed into a field for a figure. */
export interface NumberRules {
  /** How many digits may follow the point; none for a whole number. */
  decimals?: number
  /** How many digits may stand before the point. */
  digits?: number
  /** A larger value becomes it. */
  max?: number
  /** A zero counts as nothing once the field is left. */
  aboveZero?: boolean
}

/** Full-width signs, and the comma that many keypads have in place of a point. By hand: the script engine of the Android app can't `normalize`. */
export function toPlain(typed: string) {
  return typed.replace(/[０１２３４５６７８９．，]/g, sign => String.fromCharCode(sign.charCodeAt(0) - 0xFEE0)).replace(/[,。]/g, '.')
}

/**
 * What stays in the field of the text that is being typed. That may be unfinished, such as "36." or ".".
 * A point stays even where no decimals may follow: without it, the next key would make 975 of "97.5".
 */
export function cleanNumber(typed: string, { decimals = 0, digits, max = Infinity }: NumberRules) {
  const [whole, ...fractions] = toPlain(typed).replace(/[^\d.]/g, '').replace(/^0+(?=\d)/, '').split('.')
  const text = [whole.slice(0, digits), ...fractions.length ? [fractions.join('').slice(0, decimals)] : []].join('.')
  return Number.parseFloat(text) > max ? String(max) : text
}

/** The same once it is complete: "36." is 36, ".5" is 0.5, and a lone "." is nothing. */
export function finishNumber(text: string, { aboveZero }: NumberRules = {}) {
  const finished = text.replace(/\.$/, '').replace(/^\./, '0.')
  return aboveZero && Number(finished) === 0 ? '' : finished
}

/** A field counts as empty while it holds no number, as with a lone ".". */
export const holdsNumber = (text: string) => text.trim() !== '' && Number.isFinite(Number(text))
