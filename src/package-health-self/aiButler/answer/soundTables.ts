import type { Rule } from './rules/rule'
import { brTagsToBlanks } from './rules/markup'
import { isBlank, isHeading, isRow } from './terms'

function cellsOf(line: string) {
  return brTagsToBlanks(line).replace(/\\\|/g, ' ').trim().replace(/^\||\|$/g, '').split('|')
}

const holdsCells = (line = '') => line.includes('|') && !isHeading(line)
const isDividing = (line = '') => holdsCells(line) && cellsOf(line).every(cell => /^\s*:?-+:?\s*$/.test(cell))

function nextText(lines: string[], at: number) {
  let next = at + 1
  while (next < lines.length && isBlank(lines[next]))
    next++
  return next
}

/**
 * The index of the last line of the table whose header is at `start`, if all its lines have the same number of cells.
 * Joining the stream's pieces may have put blank lines between them.
 */
function endOfSoundTable(lines: string[], start: number) {
  if (!holdsCells(lines[start]))
    return
  const width = cellsOf(lines[start]).length
  const isStillGrowing = (at: number) => nextText(lines, at) === lines.length && cellsOf(lines[at]).length <= width
  const fits = (at: number) => cellsOf(lines[at]).length === width || isStillGrowing(at)

  let end = nextText(lines, start)
  if (!isDividing(lines[end]) || !fits(end))
    return
  for (let at = nextText(lines, end); holdsCells(lines[at]); at = nextText(lines, at)) {
    const standsApart = at > end + 1
    if (standsApart && (!isRow(lines[at]) || !fits(at) || isDividing(lines[nextText(lines, at)])))
      break
    if (!fits(at))
      return
    end = at
  }
  return end
}

/** "数据如下：| 日期 | 血压 |": with its lead-in, the header has one cell more than the line under it. */
function withoutLeadIn(line: string, at: number, lines: string[]) {
  const [leadIn] = line.split('|', 1)
  const below = lines[nextText(lines, at)]
  const isGlued = !isBlank(leadIn) && line.trimEnd().endsWith('|') && isDividing(below) && cellsOf(line).length === cellsOf(below).length + 1
  return isGlued ? [leadIn, line.slice(leadIn.length)] : line
}

const withoutBlankEdges = (text: string) => text.replace(/^\s*\n/, '').trimEnd()

/** The rules take five columns, an empty cell or ":---:" for damage, and would move values into other cells. So they never see a sound table. */
export function aroundSoundTables(repair: Rule): Rule {
  return (text) => {
    const lines = (text ?? '').split(/\r\n?|\n/).flatMap(withoutLeadIn)
    const blocks: string[] = []
    let done = 0
    const repairUpTo = (end: number) => withoutBlankEdges(repair(lines.slice(done, end).join('\n')))
    for (let at = 0; at < lines.length; at++) {
      const end = endOfSoundTable(lines, at)
      if (end === undefined)
        continue
      blocks.push(repairUpTo(at), lines.slice(at, end + 1).filter(line => !isBlank(line)).map(line => brTagsToBlanks(line)).join('\n'))
      at = end
      done = end + 1
    }
    return done ? [...blocks, repairUpTo(lines.length)].filter(Boolean).join('\n\n') : repair(text)
  }
}
