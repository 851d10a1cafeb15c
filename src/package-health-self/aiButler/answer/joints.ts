// The stream cuts the markdown anywhere and may lose a line feed at the cut. These say what belongs between the answer so far and its next piece.
import { BOLD_LABEL } from './rules/markup'
import { beginsLikeHeading, beginsWithNumberedTitle, BLANK, CJK, isRow, lastNonEmptyLine, LATIN, NUMERALS, pattern } from './terms'

const LABEL_LINE = pattern`^${BOLD_LABEL}$`
const WORD_START = pattern`^[${CJK}${LATIN}\d]`

/** Then nothing was lost at the cut. */
const endsInBlank = (buffer: string) => /\s$/.test(buffer)

/** "**建议：**" turns bold only when a blank follows it. */
export function spaceAfterBoldLabel(buffer: string, piece?: string | null) {
  return piece && WORD_START.test(piece) && !endsInBlank(buffer) && LABEL_LINE.test(lastNonEmptyLine(buffer)) ? ` ${piece}` : piece ?? ''
}

const isTitle = (line: string) => !line.includes('|') && (beginsLikeHeading(line) || beginsWithNumberedTitle(line))

const LABEL_BEFORE_ROW = pattern`^\s*([${CJK}、，]{1,12})(?=\|)`

/** After a title, a short label with a row glued to it gets a line of its own. */
export function splitLabelFromTable(buffer: string, piece: string) {
  return isTitle(lastNonEmptyLine(buffer)) ? piece.replace(LABEL_BEFORE_ROW, '\n$1\n') : piece
}

/** How a piece starts, and how the line before it must end or look for a line feed to have been lost between them. */
const BREAKS: [start: RegExp, line: RegExp][] = [
  [/^\|/, /^[^|]*(?:\*\*|[）)：:])$/],
  [/^\|\s/, pattern`^[^|]*[${CJK}${LATIN}\d%‰℃°\]」』]$`],
  [/^\|(?:\||\s*--)/, /\|$/],
  [/^\|/, /\|\|$/],
  [pattern`^[${CJK}\d、，：:（）]{1,14}${BLANK}*\|`, /^#[^|]+$/],
  [pattern`^[${NUMERALS}]+、[^${NUMERALS}\s]`, /[。！？…）)\]*|]$/],
  [/^(?:##|#\s)/, /[^#]$/],
  [/^\d{1,2}\.\s/, /[。！？…）\]]$/],
  [/^[-*•]\s/, /[。！？]$/],
  // A dash may be a negative result: that shows only when the whole line is there.
  [pattern`^(?:[*•]\s|-${BLANK}+\d)`, /[：:]$/],
]

/** The line's last stars have opened bold or italic text, which a line feed would break: "**" before "一、饮食**". */
const isInsideStars = (line: string) => (line.replace(/^\*\s/, '').match(/\*+/g)?.length ?? 0) % 2 === 1

export function needsLineBreakBefore(buffer: string, piece: string) {
  const line = lastNonEmptyLine(buffer)
  return !endsInBlank(buffer) && !isInsideStars(line) && BREAKS.some(([starts, follows]) => starts.test(piece) && follows.test(line))
}

/** The line feeds that go before the piece: two between a title and its table. */
export function lineFeedsBefore(buffer: string, piece: string) {
  if (!needsLineBreakBefore(buffer, piece))
    return ''
  return isTitle(lastNonEmptyLine(buffer)) && isRow(piece) ? '\n\n' : '\n'
}
