import { beginsWithNumberedTitle, CJK, countPipes, indentOf, isSeparator, isTableLine, LATIN, nearestText, pattern, SEPARATOR_RUN } from '../terms'
import { joiningLines, perLine, untilStable, whereHolding } from './rule'

const isPieceOfSeparator = (line: string) => line.includes('--') && /^[\s|:.-]+$/.test(line)

/** A separator broken over several lines. */
export const mergeSplitSeparatorRows = whereHolding('--', untilStable(joiningLines(2, (lines, at) => {
  if (!isPieceOfSeparator(lines[at]) || !isPieceOfSeparator(lines[at + 1]))
    return
  const joined = lines[at].trim() + lines[at + 1].trimStart()
  return indentOf(lines[at]) + (joined.startsWith('|') ? joined : `|${joined}`)
}), 24))

/** A separator broken on both sides of one of its pipes. */
export const joinSeparatorAcrossLonePipe = whereHolding('|', joiningLines(3, (lines, at) => {
  if (lines[at + 1].trim() !== '|')
    return
  const start = lines[at].trimEnd()
  const rest = lines[at + 2].trim()
  const joined = `${start}|${rest}`
  return start.endsWith('--') && /^(?:\s*-{2,}\s*\|)+$/.test(rest) && countPipes(joined) >= 3 ? joined : undefined
}))

const ROW_WITHOUT_PIPE = pattern`^[${CJK}${LATIN}\d（）:：+./-].+\|`

function lacksLeadingPipe(text: string) {
  return countPipes(text) >= 2 && text.length <= 200 && ROW_WITHOUT_PIPE.test(text) && !beginsWithNumberedTitle(text)
}

/** A row within a table that has lost its first pipe. */
export const restoreLeadingPipe = whereHolding('|', (text) => {
  const lines = text.split('\n')
  for (let at = 1; at < lines.length; at++) {
    if (isTableLine(lines[at - 1]) && lacksLeadingPipe(lines[at].trim()))
      lines[at] = `${indentOf(lines[at])}| ${lines[at].trim()}`
  }
  return lines.join('\n')
})

const onlyCellOf = (line: string) => /^\s*\|([^|]+)\|\s*$/.exec(line)?.[1].trim()

/** A header of three cells, each on a line of its own. */
export const mergeThreeLineRow = whereHolding('|', joiningLines(3, (lines, at) => {
  const first = onlyCellOf(lines[at])
  if (first === undefined || lines[at + 1].includes('|'))
    return
  const third = onlyCellOf(lines[at + 2])
  if (third !== undefined && isSeparator(nearestText(lines, at + 2, 1) ?? ''))
    return `${indentOf(lines[at])}| ${first} | ${lines[at + 1].trim()} | ${third} |`
}))

const SEPARATOR_ROW = pattern`^\s*${SEPARATOR_RUN}[\s|:-]*$`

/** A header that has lost its last pipe. */
export const closeHeaderRowBeforeSeparator = whereHolding('|', perLine((line, at, lines) => {
  const header = line.trimEnd()
  const next = lines[at + 1] ?? ''
  const isOpen = countPipes(header) >= 2 && !header.endsWith('|') && !header.includes('--')
  return isOpen && next.includes('--') && SEPARATOR_ROW.test(next) ? `${header} |` : line
}))
