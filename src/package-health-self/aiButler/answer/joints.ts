// The stream cuts the markdown anywhere and loses line feeds at the cuts. These say what belongs between the answer so far and its next piece.
import { BOLD_LABEL } from './rules/markup'
import { beginsLikeHeading, beginsWithNumberedTitle, CJK, HASHES, isRow, lastNonEmptyLine, LATIN, NUMBERED_TITLE, NUMERALS, pattern } from './terms'

const LABEL_LINE = pattern`^${BOLD_LABEL}$`
const WORD_START = pattern`^[${CJK}${LATIN}\d]`

/** "**建议：**" turns bold only when a blank follows it. */
export function spaceAfterBoldLabel(buffer: string, piece?: string | null) {
  return piece && WORD_START.test(piece) && LABEL_LINE.test(lastNonEmptyLine(buffer)) ? ` ${piece}` : piece ?? ''
}

const LABEL_BEFORE_ROW = pattern`^\s*([${CJK}、，]{1,12})(?=\|)`
const ANY_NUMBERED_TITLE = pattern`${NUMBERED_TITLE}`
const TITLE_END = pattern`[${CJK})）\]」』]$`

/** After a title, a short label with a row glued to it gets a line of its own. */
export function splitLabelFromTable(buffer: string, piece: string) {
  const line = lastNonEmptyLine(buffer)
  const followsTitle = (ANY_NUMBERED_TITLE.test(line) && line.length <= 42) || (TITLE_END.test(line) && !line.includes('|'))
  return followsTitle ? piece.replace(LABEL_BEFORE_ROW, '\n$1\n') : piece
}

/** How a piece starts, and how the line before it must look for a line feed to go between them. */
const BREAKS: [start: RegExp, line: RegExp][] = [
  [pattern`^[${LATIN}]{2}`, pattern`^[^|]*[${CJK}）\]。！？…]$`],
  [/^\|/, /(?:\*\*|[）)：:]|\|\|)$/],
  [/^\|(?:\||\s*--)/, /\|$/],
  [/^\|/, pattern`^[^|]*[${CJK}${LATIN}\d%‰℃°\]」』]$`],
  [pattern`^[${CJK}\d、，：:（）]{1,14}\s*\|`, /^#[^|]+$/],
  [pattern`^[${NUMERALS}]+、`, /./],
  [pattern`^${HASHES}[^\n]`, /./],
  [/^\d{1,2}\.\s/, /[。！？…）\]]$/],
  [/^[-*•]\s/, /[。！？：:）\]]$/],
]

export function needsLineBreakBefore(buffer: string, piece: string) {
  const start = piece.trimStart()
  const line = lastNonEmptyLine(buffer)
  return BREAKS.some(([starts, follows]) => starts.test(start) && follows.test(line))
}

/** The line feeds that go before the piece: two between a title and its table. */
export function lineFeedsBefore(buffer: string, piece: string) {
  if (!needsLineBreakBefore(buffer, piece))
    return ''
  const line = lastNonEmptyLine(buffer)
  const isTitle = !line.includes('|') && (beginsLikeHeading(line) || beginsWithNumberedTitle(line))
  return isTitle && isRow(piece) ? '\n\n' : '\n'
}
