/*
 * The words in which the repair rules are written. No pattern looks behind, which older iPhones can't compile,
 * and none has the `u` flag: lengths count UTF-16 units, and an emoji stands as an alternative, never in a class.
 */

// What goes between the brackets of a class.
export const CJK = '\\u4E00-\\u9FFF'
export const LATIN = 'A-Za-z'
export const NUMERALS_TO_TEN = '一二三四五六七八九十'
export const NUMERALS_TO_HUNDRED = `${NUMERALS_TO_TEN}百`
export const NUMERALS = `${NUMERALS_TO_HUNDRED}千`
export const NUMERALS_FROM_TWO = NUMERALS.slice(1)
export const WARNING_MARKS = '✅⚠\\uFE0F'

// Whole pieces of a pattern.
/** White space within a line. */
export const BLANK = '[^\\S\\n]'
export const HASHES = '#{1,6}'
const MARK = `(?:[${WARNING_MARKS}]|💡|📌)`
export const WIDER_MARK = `(?:${MARK}|📊|🧘|😴)`
export const NUMBERED_TITLE = `[${NUMERALS}]+[、，]`
export const ORDINAL = '\\d{1,2}\\.\\s+'
/** Only white space up to a line feed stands apart from a cell's text. If a blank could be either, a long padded row would take seconds. */
export const CELL_RUN = '\\|(?:(?:\\s*\\n)?[^|\\n]+\\|)+'
export const SEPARATOR_RUN = '\\|(?:\\s*[-:]+\\s*\\|)+'
export const FULL_DATE = '20\\d{2}-\\d{1,2}-\\d{1,2}'
export const FULL_DATE_CELL = `${FULL_DATE}\\s*\\|`
export const SLASH_DATE_CELL = '\\d{1,2}/\\d{1,2}\\s*\\|'
export const DATE_LIKE_CELL = '\\s*(?:\\d{2}-\\d{2}|202\\d-\\d{1,2}-\\d{1,2}|\\d{1,2}/\\d{1,2})\\s*\\|'

export function pattern(source: TemplateStringsArray, ...pieces: string[]) {
  return new RegExp(String.raw(source, ...pieces))
}

/** A pattern that begins at the start of any line, and in which `$` is a line's end. */
export function atLineStart(source: TemplateStringsArray, ...pieces: string[]) {
  return new RegExp(`^${String.raw(source, ...pieces)}`, 'm')
}

export function countPipes(line: string) {
  let count = 0
  for (let at = line.indexOf('|'); at >= 0; at = line.indexOf('|', at + 1))
    count++
  return count
}

const ANY_CJK = pattern`[${CJK}]`
const HEADING = pattern`^\s*${HASHES}\s+\S`
const HASHES_AND_TEXT = pattern`^${HASHES}\s*\S`
const NUMBERED_START = pattern`^${NUMBERED_TITLE}`

export const holdsCjk = (text: string) => ANY_CJK.test(text)
export const isBlank = (line: string) => !line.trim()
export const isHeading = (line: string) => HEADING.test(line)
/** Also a heading that lacks the blank after its marks. */
export const beginsLikeHeading = (text: string) => HASHES_AND_TEXT.test(text)
export const beginsWithNumberedTitle = (text: string) => NUMBERED_START.test(text)
export const isRow = (line: string) => line.trimStart().startsWith('|')
export const isTableLine = (line: string) => isRow(line) && countPipes(line) >= 2
export const indentOf = (line: string) => line.slice(0, line.length - line.trimStart().length)

export function isSeparator(line: string) {
  return line.includes('--') && /^[\s|:-]+$/.test(line) && line.split('|').filter(piece => !isBlank(piece)).length >= 2
}

export function stripBoldMarks(text: string) {
  return text.trim().replace(/^\*{1,2}/, '').replace(/\*{1,2}$/, '').trim()
}

export function stripHeadingAndBoldMarks(text: string) {
  return stripBoldMarks(text.trim().replace(/^#{1,6}/, ''))
}

/** The nearest line with text below (1) or above (-1) the given one. */
export function nearestText(lines: string[], at: number, direction: 1 | -1): string | undefined {
  let index = at + direction
  while (index in lines && isBlank(lines[index]))
    index += direction
  return lines[index]
}

export function lastNonEmptyLine(text?: string | null) {
  const written = (text ?? '').trimEnd()
  return written.slice(written.lastIndexOf('\n') + 1).trim()
}
