import { atLineStart, BLANK, CJK, countPipes, HASHES, isRow, LATIN, nearestText, NUMERALS_TO_HUNDRED, NUMERALS_TO_TEN, ORDINAL, pattern } from '../terms'
import { beginsBlock } from './headings'
import { inOrder, joiningLines, replacing, untilStable } from './rule'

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

/** Appends a line of a few Chinese characters to the heading above it, when `belongs` says so and more text follows. */
function joiningTail(heading: RegExp, belongs: (title: string, tail: string, later: string) => boolean) {
  const fewCharacters = pattern`^[${CJK}]{2,14}$`
  return joiningLines(2, (lines, at) => {
    const start = heading.exec(lines[at])?.[0]
    const tail = lines[at + 1].trim()
    if (!start || !fewCharacters.test(tail))
      return
    const later = nearestText(lines, at + 1, 1)
    return later && belongs(lines[at].slice(start.length).trim(), tail, later) ? lines[at].trimEnd() + tail : undefined
  })
}

/** The last two characters of a heading such as "## 一、…" on the next line. */
export const joinNumberedHeadingTail = joiningTail(
  pattern`^\s*${HASHES}\s+[${NUMERALS_TO_HUNDRED}零]+[、，]`,
  (_, tail, later) => tail.length === 2 && !isRow(later),
)

const ITEM_START = pattern`^\s*(?:•\s|${ORDINAL})`

/** The last words of a heading such as "### 1. …" on the next line. */
export const joinOrdinalHeadingTail = joiningTail(pattern`^\s*${HASHES}\s+${ORDINAL}`, (title, tail, later) => {
  if (!title || /[。！？…]$/.test(title) || beginsBlock(later) || ITEM_START.test(later) || title.length + tail.length > 22)
    return false
  return tail.length >= 4 || !(/[：；、，]$/.test(title) || /^.的$/.test(tail))
})
