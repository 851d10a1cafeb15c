import { atLineStart, CJK, endsInFigure, HASHES, LATIN, MARK, NUMERALS, NUMERALS_TO_HUNDRED, NUMERALS_TO_TEN, ORDINAL, pattern } from '../terms'
import { dashBeforeMarkOrBullet, dashGluedToMark, spacedDashGluedToText } from './dashes'
import { inOrder, newItemAfter, newLineAfter, newListAfter, newParagraphAfter, perLineOutsideTables, replacing, spaceAfter, whereHolding } from './rule'

const SENTENCE_END = '[。；！？…]'

/** No blank after an ordinal: "1.少盐". */
export const spaceOrdinalDots = inOrder(
  spaceAfter(atLineStart`(\s*\d{1,2}\.)(?=[${CJK}${LATIN}])`),
  spaceAfter(pattern`(\*\*\d{1,2}\.)(?=[${CJK}${LATIN}])`),
)

/** An ordinal glued to the words before it. */
export const breakBeforeGluedOrdinal = replacing(
  pattern`([${CJK}]{2,})((?:[${NUMERALS_TO_TEN}]{1,3}|\d{1,2})\.\s)(?=[${CJK}${LATIN}])`,
  '$1\n\n$2',
)

/** A section, its first point and that point's first item run together: "一.1-". */
export const expandNumeralDotOrdinal = replacing(pattern`([${NUMERALS_TO_HUNDRED}]+)[.．](\d{1,2})\s*-\s*`, '$1、\n\n$2. \n- ')

/** An item, an ordinal or a numbered title on the line of the sentence before it. */
export const breakAfterSentenceEnd = perLineOutsideTables(inOrder(
  newItemAfter(pattern`([。；！？])\s*-(?=[${CJK}])`),
  newLineAfter(/([。；！？])\s*(?=-\s)/),
  newParagraphAfter(pattern`(${SENTENCE_END})\s*(?=${ORDINAL})`),
  newParagraphAfter(pattern`(${SENTENCE_END})\s*(?=[${NUMERALS}]+、)`),
  newParagraphAfter(pattern`([${CJK}])\s*(?=[二三][、，][一#*])`),
  whereHolding('-', inOrder(
    dashBeforeMarkOrBullet,
    newItemAfter(pattern`(${MARK}[^\n]{0,400}?)\s+-\s+(?=${MARK}|•)`),
    dashGluedToMark,
    spacedDashGluedToText,
  )),
))

/** An ordinal in the middle of a line, or a first item glued to its ordinal's title. */
export const breakBeforeInlineOrdinal = perLineOutsideTables(whereHolding('.', inOrder(
  newParagraphAfter(pattern`([${CJK})）]\s{0,4})(?=${ORDINAL}[${CJK}#*•])`),
  newParagraphAfter(pattern`([)）${LATIN}%]\s{0,3})(?=${ORDINAL}[${CJK}#*•])`),
  newParagraphAfter(pattern`(${SENTENCE_END})\s*(?=\*\*${ORDINAL})`),
  newListAfter(pattern`^(\s*${ORDINAL}[^-]{2,200}?)-(?=[${CJK}])`),
)))

const SENTENCE_START = pattern`^(?:[${LATIN}]{2}|\d|[${NUMERALS}两]{1,4}天|每[周天晚月日]|[您你][${CJK}]{5})`

export function looksLikeSentenceStart(text?: string | null) {
  return !!text && text.length >= 8 && SENTENCE_START.test(text)
}

const LONG_ORDINAL_ITEM = pattern`^(\s*${ORDINAL})([^\n]{18,})$`
const CHINESE_START = pattern`^[${CJK}]{0,18}`
/** The figure after "空腹血糖超过" belongs to it. */
const BEFORE_LIMIT = /[过于到达至在为约]$/

/** An ordinal's title that runs on into the first sentence under it. */
export const splitOrdinalTitleFromBody = perLineOutsideTables(line => line.replace(LONG_ORDINAL_ITEM, (_, ordinal, text: string) => {
  for (let cut = Math.min(CHINESE_START.exec(text)![0].length, text.length - 10); cut >= 4; cut--) {
    const [title, body] = [text.slice(0, cut), text.slice(cut)]
    if (looksLikeSentenceStart(body) && !(BEFORE_LIMIT.test(title) && /^\d/.test(body)))
      return `${ordinal}${title}\n\n${body}`
  }
  return line
}))

const TITLE_BEFORE_LATIN = pattern`^(\s*(?:${HASHES}\s+)?${ORDINAL}[${CJK}][^${LATIN}]*)([${LATIN}]{2}[^\n]*)$`

/** An ordinal's Chinese title that runs on into a sentence beginning in Latin letters. */
export const splitOrdinalBeforeLatin = perLineOutsideTables(line =>
  line.replace(TITLE_BEFORE_LATIN, (_, title: string, body: string) => endsInFigure(title) ? line : `${title.trimEnd()}\n\n${body.trimEnd()}`))
