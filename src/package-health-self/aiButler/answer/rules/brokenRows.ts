import { beginsWithNumberedTitle, CJK, countPipes, FULL_DATE_CELL, isBlank, isHeading, isRow, isSeparator, LATIN, NUMERALS_FROM_TWO, pattern, WARNING_MARKS } from '../terms'
import { joiningLines, untilStable, whereHolding } from './rule'

const HEADER_WORDS = ['项目', '指标', '结果', '参考', '参考范围', '参考值', '状态', '日期', '检查类别', '项目名称', '单位', '说明', '标志']
const DATE_ROW = pattern`^\s*\|\s*${FULL_DATE_CELL}`
const NAME_CELL = pattern`^[${CJK}${LATIN}\d.（）]{1,16}$`
const AMOUNT_CELL = pattern`^\|\s*(?:约[${CJK}]|\d+次[\s|])`
const SHORT_WORDS = pattern`^[${CJK}${LATIN}\d（）()]{1,16}$`
const FIGURES = pattern`^[\d./:\s${LATIN}%（）]{1,56}$`
const LATER_TITLE = pattern`^[${NUMERALS_FROM_TWO}]+、`
const TITLE_ROW = pattern`^\|\s*(?:[${NUMERALS_FROM_TWO}]+、|###)`
const CELL_TEXT = pattern`[${CJK}${WARNING_MARKS}]|^\d`

const beginsWithDate = (row: string) => DATE_ROW.test(row) || /^\s*\|\s*\d{1,2}-\d{1,2}\b/.test(row)

/** Nearest first. */
const linesAbove = (lines: string[], at: number, most: number) => lines.slice(Math.max(0, at - most), at).reverse()

function separatorOfTable(lines: string[], at: number) {
  for (const [distance, line] of linesAbove(lines, at, 119).entries()) {
    if (isSeparator(line))
      return line
    const isPassed = isBlank(line) ? distance === 0 : isRow(line) || isHeading(line) || beginsWithNumberedTitle(line.trim())
    if (!isPassed)
      break
  }
}

/** How many pipes a whole row has here, by the table's separator or else by its widest row. */
function expectedPipes(lines: string[], at: number) {
  const separator = separatorOfTable(lines, at)
  if (separator)
    return countPipes(separator) >= 2 ? countPipes(separator) : undefined
  let widest = 0
  for (const line of linesAbove(lines, at, 49)) {
    if (isRow(line))
      widest = Math.max(widest, countPipes(line))
    else if (!isHeading(line))
      break
  }
  return widest >= 3 ? widest : undefined
}

function isDataRow(lines: string[], at: number) {
  const firstCell = lines[at].split('|')[1].trim()
  if (DATE_ROW.test(lines[at]) || /^\d{1,2}-\d{1,2}$/.test(firstCell))
    return true
  return NAME_CELL.test(firstCell) && !HEADER_WORDS.includes(firstCell)
    && isSeparator(linesAbove(lines, at, 99).find(line => isSeparator(line) || !isRow(line)) ?? '')
}

interface Joint {
  row: string
  next: string
  expected?: number
  isData: boolean
  lacksCells: boolean
}

function withText({ row, next, isData, lacksCells }: Joint) {
  const isRestOfName = SHORT_WORDS.test(next) && countPipes(row) <= 2 && !beginsWithDate(row)
  const isRestOfData = isData && (lacksCells || !row.endsWith('|'))
    && (next.includes('|') || FIGURES.test(next)) && next.length < 200 && !LATER_TITLE.test(next)
  const isMoreCells = next.includes('|') && CELL_TEXT.test(next)
  return !isHeading(next) && (isRestOfName || isRestOfData || isMoreCells) ? `${row} ${next}` : undefined
}

function withRow({ row, next, expected, isData, lacksCells }: Joint) {
  if (beginsWithDate(next))
    return
  const cells = next.slice(1).trimStart()
  if (isData && lacksCells && !TITLE_ROW.test(next))
    return `${row} ${cells}`
  const pipes = countPipes(row)
  const nextPipes = countPipes(next)
  if (row.endsWith('|') && next.endsWith('|') && Math.min(pipes, nextPipes) >= 3 && Math.abs(pipes - nextPipes) <= 1)
    return
  const isFragment = nextPipes <= 2 || !next.endsWith('|') || nextPipes < (expected ?? pipes) - 1
  return isFragment && !row.endsWith('|') ? `${row} ${next}` : `${row} | ${cells}`
}

function mergedRow(lines: string[], at: number) {
  if (!isRow(lines[at]) || isSeparator(lines[at]) || isSeparator(lines[at + 1]))
    return
  const row = lines[at].trimEnd()
  const next = lines[at + 1].trim()
  const expected = expectedPipes(lines, at)
  const lacksCells = countPipes(row) < (expected ?? countPipes(next)) || AMOUNT_CELL.test(next)
  const joint = { row, next, expected, isData: isDataRow(lines, at), lacksCells }
  return isRow(next) ? withRow(joint) : withText(joint)
}

/** A row broken over several lines. */
export const mergeBrokenTableRows = whereHolding('|', untilStable(joiningLines(2, mergedRow), 24))
