const NUMERALS = ['', '一', '二', '三', '四', '五', '六', '七', '八', '九']
const BYTE_UNITS = ['B', 'KB', 'M', 'G', 'T', 'P', 'E', 'Z', 'Y']

/** Not so when a figure or an answer is missing; 0 is a value. */
export const hasValue = <Value>(value: Value): value is NonNullable<Value> => value !== undefined && value !== null && value !== ''

/** For what stands behind a label, which must not end in nothing. */
export const orDashes = (value: number | string | null | undefined) => hasValue(value) ? String(value) : '--'

export function hasFraction(value: unknown) {
  return typeof value === 'number' && value % 1 !== 0
}

/** 1 to 999 as a Chinese numeral, without the "零" of 105; any other number in digits. */
export function numberToChineseOrdinal(number: number): string {
  if (!Number.isInteger(number) || number < 1 || number > 999)
    return String(number)
  if (number >= 100)
    return `${NUMERALS[Math.floor(number / 100)]}百${number % 100 ? numberToChineseOrdinal(number % 100) : ''}`
  const tens = Math.floor(number / 10)
  return `${tens > 1 ? NUMERALS[tens] : ''}${tens ? '十' : ''}${NUMERALS[number % 10]}`
}

export function splitMinutes(total: number): [hours: number, minutes: number, shortText: string, longText: string] {
  const [hours, minutes] = [Math.floor(total / 60), total % 60]
  return [hours, minutes, `${hours}时${minutes}分`, `${hours}小时${minutes}分钟`]
}

export function formatByteSize(bytes: number) {
  const power = bytes ? Math.floor(Math.log2(bytes) / 10) : 0
  return `${Number((bytes / 1024 ** power).toFixed(2))} ${BYTE_UNITS[power]}`
}

/** A figure of an answer, which may have sent it as a text; undefined for a missing one. */
export function knownNumber(figure: unknown) {
  const value = hasValue(figure) ? Number(figure) : Number.NaN
  return Number.isFinite(value) ? value : undefined
}

/** The named fields of an answer as numbers, as the code compares them with `===`: the back end may send texts. */
export function withNumbers<Row extends object>(row: Row, ...names: (keyof Row)[]): Row {
  const sent = names.filter(name => name in row)
  return { ...row, ...Object.fromEntries(sent.map(name => [name, knownNumber(row[name])])) }
}

export const numberOrZero = (value: unknown) => Number.isFinite(Number(value)) ? Number(value) : 0

/** From 0 to 100; 0 for what is no number. */
export const toPercent = (value: unknown) => Math.min(100, Math.max(0, numberOrZero(value)))
