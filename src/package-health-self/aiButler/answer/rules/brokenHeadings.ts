import { atLineStart, BLANK, countPipes, HASHES, isRow, LATIN, NUMERALS_TO_TEN, ORDINAL, pattern } from '../terms'
import { inOrder, replacing, untilStable } from './rule'

/** A numbered title broken between its numeral and the "、". */
export const joinSplitNumberedTitle = untilStable(replacing(atLineStart`(\s*[${NUMERALS_TO_TEN}])${BLANK}*\n\s*(、[^|\n]{1,80})$`, '$1$2'))

/** A numbered heading broken before the dot of its ordinal, or right after its marks. */
export const joinHeadingWithOrdinal = untilStable(inOrder(
  replacing(atLineStart`(${HASHES})\s+(\d{1,2})\s*\n(\.[^\n#]*)$`, (_, marks, digits, rest) => `${marks} ${digits}${rest.trimEnd()}`),
  replacing(atLineStart`(${HASHES})${BLANK}*\n\s*(\d{1,2}\.${BLANK}[^\n#]+)$`, (_, marks, title) => `${marks} ${title.trimEnd()}`),
))

export function isTableLikeLine(line?: string | null) {
  const text = (line ?? '').trim()
  return isRow(text) && (text === '|' || countPipes(text) >= 2 || /^\|\s*--/.test(text))
}

const TEXT_LINE = '[^\\s#][^\\n#]*'
const MARKS_ABOVE_TWO_LINES = atLineStart`(${HASHES})${BLANK}*\n\s*(${TEXT_LINE})\n\s*(${TEXT_LINE})$`
const ORDINAL_TITLE = pattern`^${ORDINAL}\S{2}`
const LATIN_START = pattern`^[${LATIN}]{2}`

/** Marks alone on their line, and the title in two pieces under them. */
export const joinHeadingContinuation = untilStable(text => text.replace(MARKS_ABOVE_TWO_LINES, (match, marks, first: string, second: string) => {
  const isNoTitle = isTableLikeLine(first) || isTableLikeLine(second) || (marks === '###' && (!ORDINAL_TITLE.test(first) || LATIN_START.test(second)))
  return isNoTitle ? match : `${marks} ${first.trim()}${second.trim()}`
}))
