import { BLANK, CELL_RUN, CJK, countPipes, DATE_LIKE_CELL, FULL_DATE, FULL_DATE_CELL, holdsCjk, indentOf, isBlank, LATIN, pattern, SEPARATOR_RUN, SLASH_DATE_CELL } from '../terms'
import { inOrder, newLineAfter, perLineWithPipes, replacing, untilStable, whereHolding } from './rule'

const SPACED_PIPES_BEFORE_DATE = pattern`\|${BLANK}+\|(?=${DATE_LIKE_CELL})`
const splitDoublePipeBeforeFullDate = replacing(pattern`\|\|(?=\s*${FULL_DATE_CELL})`, '|\n|')

/** A header and its separator on one line, a blank between them. */
export const splitHeaderAndSeparatorLine = whereHolding('--', replacing(
  pattern`(\|[^|\n\r]+\|(?:[^\n\r]*[^ \t\n\r])?)[ \t]+(\|[ \t|:-]+\|)`,
  (match, header, separator) => separator.includes('--') ? `${header.trimEnd()}\n${separator}` : match,
))

/** A separator that follows its header after "| |". */
export const splitSpacedPipesBeforeSeparator = replacing(/\|\s+\|(?=\s*--)/, '|\n|')

/** A separator glued to its header by "||". */
export const splitDoublePipeSeparator = inOrder(
  replacing(/\|{2,}\s*(?=---)/, '\n|'),
  replacing(/\|\s*\|(?=---)/, '|\n|'),
)

/** Rows that share a line, or have blank lines between them. It takes an empty cell for such a joint, too. */
export const splitAdjacentPipes = untilStable(replacing(/\|\s*\|/, '|\n|'))

/** A header and its separator that share one pipe. */
export const splitSeparatorFromRow = perLineWithPipes(3, (line) => {
  const header = line.slice(0, line.search(/\|-{3,}\|/) + 1)
  return countPipes(header) >= 2 ? `${header}\n${indentOf(line)}|${line.slice(header.length)}` : line
})

function breakingAfterSeparator(row: string, lostPipe = '') {
  return replacing(pattern`(${SEPARATOR_RUN})\s*(${row})`, (match, separator, rest) => separator.includes('--') ? `${separator}\n${lostPipe}${rest}` : match)
}

/** The first row on the separator's line, with or without its first pipe. */
export const splitAfterSeparatorRow = inOrder(
  breakingAfterSeparator('\\|[^|\\n]+\\|[^\\n]+'),
  breakingAfterSeparator(`[${CJK}${LATIN}][^|]*\\|`, '| '),
  breakingAfterSeparator(`${SLASH_DATE_CELL}[^\\n]*`, '| '),
)

/** Rows of three cells that share a pipe: a fourth cell that begins with text is taken for the start of the next. */
export const splitGluedRowAfterThreeCells = untilStable(newLineAfter(
  /(\|[^|\n\r]+\|[^|\n\r]+\|[^|\n\r]*)(?=\|\s*[^|\d\s－-][^|\n]{0,26}\|[^|\n]+\|)/,
))

/** A dated row that doesn't begin the line right under the row before it. */
export const splitBeforeDateCell = untilStable(newLineAfter(
  pattern`(${CELL_RUN})\s*(?=\|\s*(?:${FULL_DATE}|\d{2}-\d{2}(?:-\d{2}|\s*\|)|${SLASH_DATE_CELL}))`,
))

/** A dated row glued to the one before it by "| |" or "||". */
export const splitBeforeDateRow = untilStable(inOrder(replacing(SPACED_PIPES_BEFORE_DATE, '|\n| '), splitDoublePipeBeforeFullDate), 80)

/** A dated row glued to the separator, or to another row, by "||". */
export const splitDoublePipeBeforeDate = untilStable(inOrder(
  replacing(pattern`(${SEPARATOR_RUN})\|\|(?=\s*(?:${SLASH_DATE_CELL}|${FULL_DATE_CELL}))`, '$1\n|'),
  splitDoublePipeBeforeFullDate,
))

export function looksLikeDenseTableRow(line: string) {
  return countPipes(line) >= 6 && holdsCjk(line) && /\|(?:[^|\n]{0,40}\|){3}/.test(line)
}

const DATE_OR_TIME = /\d{4}\s*[-／/]\s*\d{1,2}\s*[-／/]\s*\d|\d\s*:\s*\d{2}/

function holdsSeveralRows(line: string) {
  if (line.includes('||'))
    return true
  return SPACED_PIPES_BEFORE_DATE.test(line) && (
    line.includes('--')
    || (countPipes(line) >= 8 && /\|[^|]+\|[^|]+\|/.test(line))
    || (countPipes(line) >= 5 && DATE_OR_TIME.test(line))
    || looksLikeDenseTableRow(line)
  )
}

const splitAtJoints = inOrder(
  splitDoublePipeSeparator,
  splitDoublePipeBeforeFullDate,
  untilStable(inOrder(replacing(/\|\s*\|(?!\s*--)/, '|\n|'), text => text.replace(SPACED_PIPES_BEFORE_DATE, '|\n| ')), 48),
)

/** A whole table, or several of its rows, on one line. */
export const splitGluedRowsInLine = perLineWithPipes(3, (line) => {
  if (!holdsSeveralRows(line))
    return line
  return splitAtJoints(line.trim()).split('\n').filter(row => !isBlank(row)).map(row => indentOf(line) + row.trimEnd()).join('\n')
})
