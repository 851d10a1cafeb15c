import { atLineStart, beginsLikeHeading, beginsWithNumberedTitle, BLANK, countPipes, holdsCjk, isHeading, isTableLine, nearestText } from '../terms'
import { inOrder, perLine, replacing, untilStable, whereHolding } from './rule'

const isLonePipe = (line: string) => /^\s*[|｜]\s*$/.test(line)
const endsWithPipe = (line: string) => line.endsWith('|') && !isLonePipe(line)

function isRestOfRow(line: string) {
  return line.includes('|') && !isLonePipe(line) && !isHeading(line) && (holdsCjk(line) || /^[\da-z]/i.test(line))
}

function isStrayPipe(line: string, at: number, lines: string[]) {
  if (!isLonePipe(line))
    return false
  const above = nearestText(lines, at, -1)?.trim()
  const below = nearestText(lines, at, 1)?.trim()
  if (!above || !below)
    return false
  return (isTableLine(above) && isTableLine(below))
    || (endsWithPipe(above) && (isTableLine(below) || isRestOfRow(below)))
    || ((beginsLikeHeading(above) || beginsWithNumberedTitle(above)) && below.includes('|'))
}

/** A pipe on a line of its own: it belongs to the next row, or to nothing. */
export const dropLonePipeLines = inOrder(
  replacing(/\r\n?/, '\n'),
  untilStable(inOrder(
    replacing(atLineStart`\|\s*\n(?=${BLANK}[^|\n]+\|)`, '|'),
    replacing(atLineStart`\|\s*\n(?=\|[^\n]+\|)`, ''),
    text => text.split('\n').filter((line, at, lines) => !isStrayPipe(line, at, lines)).join('\n'),
  )),
)

/** Two pipes on a line of their own. */
export const collapseDoublePipeLine = whereHolding('||', perLine(line => line === '||' ? '|' : line))

const singlePipes = replacing(/\|{2,}/, '|')

/** Doubled pipes, unless they may be the joint of two rows. */
export const collapseDoublePipes = whereHolding('|', perLine((line) => {
  if (!line.includes('|'))
    return line
  if (line.includes('--') && /^[\s|:-]+$/.test(line))
    return singlePipes(line.trim())
  return /\|\|\s*---/.test(line) || countPipes(line) >= 5 ? line : singlePipes(line)
}))

/** A row that begins "|一", without a blank. */
export const spacePipeBeforeFirstNumeral = replacing(atLineStart`(\s*\|)(?=一)`, '$1 ')
