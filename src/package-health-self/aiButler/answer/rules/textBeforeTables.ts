import { atLineStart, beginsLikeHeading, beginsWithNumberedTitle, CELL_RUN, CJK, countPipes, HASHES, LATIN, NUMBERED_TITLE, NUMERALS_TO_HUNDRED, NUMERALS_TO_TEN, ORDINAL, pattern, stripHeadingAndBoldMarks } from '../terms'
import { inOrder, newParagraphAfter, perLineWithPipes, replacing } from './rule'

const CELL_START = pattern`^\|\s*[${CJK}${LATIN}\d（(]`
const BOLD_OR_CHAPTER = pattern`^\*\*.+\*\*$|^第[${NUMERALS_TO_TEN}\d]`
const NUMBERED_TO_HUNDRED = pattern`^[${NUMERALS_TO_HUNDRED}]+[、，]`
const ANY_LETTER = pattern`[${CJK}${LATIN}]`

/** Breaks a line before its first pipe when `isGlued` says so of the text before it and the row from it. */
function splittingAtFirstPipe(isGlued: (head: string, row: string) => boolean) {
  return perLineWithPipes(1, (line) => {
    const at = line.indexOf('|')
    const head = line.slice(0, at).trimEnd()
    return head && isGlued(head, line.slice(at)) ? `${head}\n${line.slice(at)}` : line
  })
}

function isShortNumberedTitle(head: string) {
  const title = stripHeadingAndBoldMarks(head)
  return beginsWithNumberedTitle(title) && title.length <= 56
}

/** A heading or numbered title with a whole row glued to it. */
export const splitTitleBeforeTableRow = splittingAtFirstPipe((head, row) =>
  countPipes(row) >= 2
  && (isShortNumberedTitle(head) || beginsLikeHeading(head + row))
  && (row.includes('--') || row.includes('||') || countPipes(row) >= 3 || CELL_START.test(row)))

function isTitle(head: string) {
  const title = stripHeadingAndBoldMarks(head)
  return beginsLikeHeading(head) || BOLD_OR_CHAPTER.test(head) || (NUMBERED_TO_HUNDRED.test(title) && title.length <= 56)
}

/** Text such as "早餐 7:00 | 午餐 12:00" has pipes too, but none at its end. */
const isWholeRow = (row: string) => row.includes('--') || row.trimEnd().endsWith('|')

function isCaption(head: string, row: string) {
  const cells = row.split('|').map(cell => cell.trim()).filter(Boolean)
  return head.length >= 2 && head.length <= 96 && ANY_LETTER.test(head) && countPipes(row) >= 3 && isWholeRow(row)
    && (row.includes('--') || (cells.length >= 3 && cells.every(cell => cell.length <= 26)))
}

/** A title of any kind, or a plain caption, with a row glued to it. */
export const splitCaptionBeforeTableRow = splittingAtFirstPipe((head, row) =>
  (isTitle(head.trim()) && (countPipes(row) >= 2 || CELL_START.test(row)))
  || (isShortNumberedTitle(head) && CELL_START.test(row))
  || isCaption(head.trim(), row))

/** A title of any length, or a label that is bold or ends in a bracket, with a row glued to it. */
export const splitLabelBeforeTableRow = splittingAtFirstPipe((head, row) => {
  const isTitled = beginsWithNumberedTitle(stripHeadingAndBoldMarks(head)) || beginsLikeHeading(head.trim())
  return countPipes(row) >= 2 ? isTitled || (/^\*\*|[）)]$/.test(head) && isWholeRow(row)) : isTitled && CELL_START.test(row)
})

const GLUED_NUMBERED_TITLE = pattern`^(\s*(?:${HASHES}\s+)?(?:\*\*\s*)?${NUMBERED_TITLE}[^|]{1,56})(\s{0,3})(?=\|)`
const GLUED_HEADINGS = [
  pattern`^(\s*${HASHES}\s+[^|]{0,319}?[）)])\s{0,3}(?=${CELL_RUN})`,
  pattern`^(\s*(?:${HASHES}\s+)?${ORDINAL}[^|]{0,319}?[）)])\s*(?=${CELL_RUN})`,
]
const HEADING_GLUED_TO_WIDE_ROW = pattern`^(\s*${HASHES}\s+[^|]{2,120})\s{0,2}(?=\|[^|]+\|[^|]+\|)`

/** A title, heading or ordinal item glued to a table, which needs a blank line above it. */
export const splitTitleGluedToTable = perLineWithPipes(2, (line) => {
  if (GLUED_NUMBERED_TITLE.test(line))
    return line.replace(GLUED_NUMBERED_TITLE, (_, title: string, gap) => `${title.trimEnd().replace(/^\*{1,2}\s*|\*{1,2}$/g, '').trimEnd()}${gap}\n\n`)
  const form = GLUED_HEADINGS.find(heading => heading.test(line)) ?? (countPipes(line) >= 4 && HEADING_GLUED_TO_WIDE_ROW)
  return form ? line.replace(form, '$1\n\n') : line
})

/** Bold text glued to the table after it. */
export const separateBoldFromTable = inOrder(
  newParagraphAfter(/([)）]\*\*)(?=\|)/),
  replacing(pattern`\*\*(\|(?:\s*[\n\r])?[^|\n\r]+\|)`, '**\n\n$1'),
)

/** Heading marks without a title above a table. */
export const dropEmptyHeadingBeforeTable = replacing(atLineStart`${HASHES}\s*\n(?=\s*\|[^|\n]+\|)`, '')
