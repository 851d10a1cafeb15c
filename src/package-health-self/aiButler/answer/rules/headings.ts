import { atLineStart, BLANK, CJK, HASHES, holdsCjk, isBlank, isHeading, LATIN, NUMERALS, ORDINAL, pattern, stripBoldMarks } from '../terms'
import { inOrder, newParagraphAfter, perLine, perLineOutsideTables, replacing, spaceAfter, whereHolding } from './rule'

/** No blank after the marks: "##标题". */
export const spaceHeadingMarks = spaceAfter(atLineStart`(${HASHES})(?=[^\s#])`)

/** Marks without a title. */
export const dropEmptyHeadings = replacing(atLineStart`${HASHES}\s*$`, '')

/** A heading glued to the text before it. A single mark may belong there, as in "3#楼". */
export const breakBeforeInlineHeading = inOrder(
  newParagraphAfter(/([^\n#\\])(?=#{2,6}[^\n#])/),
  newParagraphAfter(/([。！？；…])(?=#[^\n#])/),
  newParagraphAfter(pattern`([${CJK}）)])(?=#${BLANK}+\S)`),
)

/** No blank after a heading's ordinal: "### 1.饮食". */
export const spaceHeadingOrdinal = spaceAfter(atLineStart`(\s*${HASHES}\s+\d{1,2}\.)(?=[${CJK}${LATIN}*])`)

const BLOCK_START = pattern`^\s*(?:${HASHES}\s+\S|[-*+>]\s|\||-{3,}\s*$)`

/** A heading, a list item, a quotation, a row or a rule. */
const beginsBlock = (line: string) => BLOCK_START.test(line)

/** A paragraph right under its heading. */
export const blankLineAfterHeading = perLine((line, at, lines) => {
  const next = lines[at + 1] ?? ''
  return isHeading(line) && !isBlank(next) && !beginsBlock(next) ? `${line}\n` : line
})

const LONG_ORDINAL_HEADING = pattern`^(\s*${HASHES}\s+${ORDINAL})([^\n]{10,})$`
const BODY_START = pattern`^\s*[${CJK}${LATIN}*【]`

function endOfFirstSentence(title: string) {
  const stop = title.indexOf('。')
  const rest = title.slice(stop + 1)
  return stop >= 6 && stop <= 90 && rest.length >= 5 && BODY_START.test(rest) ? stop + 1 : undefined
}

/** A body often opens with the words that its title ends with. */
function middleOfRepeat(title: string) {
  if (title.length < 18 || title.length > 160)
    return
  for (let size = Math.min(14, Math.floor(title.length / 2)); size >= 2; size--) {
    for (let cut = Math.max(8, size); cut <= title.length - Math.max(10, size + 4); cut++) {
      if (title.startsWith(title.slice(cut - size, cut), cut) && holdsCjk(title[cut - 1]) && BODY_START.test(title.slice(cut)))
        return cut
    }
  }
}

function endOfFirstClause(title: string) {
  const comma = title.indexOf('，')
  return title.length > 44 && comma >= 10 && comma <= 52 && title.slice(comma + 1).trim().length >= 8 ? comma + 1 : undefined
}

/** A numbered heading that runs on into its body. */
export const splitLongOrdinalHeading = whereHolding('#', perLine(line => line.replace(LONG_ORDINAL_HEADING, (_, start, title: string) => {
  if (/\*\*.*\*\*/.test(title))
    return line
  const early = endOfFirstSentence(title)
  const repeat = early ? undefined : middleOfRepeat(title)
  const cut = early ?? repeat ?? endOfFirstClause(title)
  return cut ? `${start}${title.slice(0, cut)}\n\n${repeat ? title.slice(cut) : title.slice(cut).trimStart()}` : line
})))

const SECTION_TITLE = pattern`^[${NUMERALS}]+、(?![${NUMERALS}])`

/** A section's title such as "一、饮食", plain or all bold, without heading marks. */
export const promoteNumberedTitles = perLineOutsideTables((line) => {
  if (!line.includes('、') || /^\s*\*\s/.test(line))
    return line
  const title = stripBoldMarks(line)
  return SECTION_TITLE.test(title) && title.length <= 48 && !title.includes('**') ? `## ${title}` : line
})
