import type { Rule } from './rule'
import { atLineStart, CJK, LATIN, NUMERALS, NUMERALS_TO_HUNDRED, ORDINAL, pattern } from '../terms'
import { inOrder, newParagraphAfter, perLineOutsideTables, replacing, spaceAfter } from './rule'

/** No blank after an ordinal: "1.少盐". */
export const spaceOrdinalDots = inOrder(
  spaceAfter(atLineStart`(\s*\d{1,2}\.)(?=[${CJK}${LATIN}])`),
  spaceAfter(pattern`(\*\*\d{1,2}\.)(?=[${CJK}${LATIN}])`),
)

/** A section, its first point and that point's first item run together: "一.1-". */
export const expandNumeralDotOrdinal = replacing(pattern`([${NUMERALS_TO_HUNDRED}]+)[.．](\d{1,2})\s*-\s*(?!\d)`, '$1、\n\n$2. \n- ')

/**
 * An ordinal or a numbered title on the line of the sentence before it.
 * In "二、三级" the numerals belong together, and "一、血压稳定；二、没有胸痛" is one sentence.
 */
export const breakAfterSentenceEnd = perLineOutsideTables(inOrder(
  newParagraphAfter(pattern`([。；！？…])\s*(?=(?:\*\*)?${ORDINAL})`),
  newParagraphAfter(pattern`([。！？…])\s*(?=[${NUMERALS}]+、[^${NUMERALS}\s])`),
))

const ORDINAL_OF_LINE = /^[\s#*]*(\d{1,2})\.\s/
const ORDINAL_AFTER_WORD = new RegExp(`([${CJK})）%:：]|[${LATIN}](?=\\s*\\d{1,2}\\.\\s+[${CJK}#*•]))\\s*(?=(\\d{1,2})\\.\\s+[${CJK}${LATIN}#*•])`, 'g')

/** An ordinal after words. It must go on counting: "低于7. 请复查" holds a figure. */
export const breakBeforeInlineOrdinal: Rule = (text) => {
  let last = 0
  return perLineOutsideTables((line) => {
    last = Number(ORDINAL_OF_LINE.exec(line)?.[1] ?? last)
    return line.replace(ORDINAL_AFTER_WORD, (match, end: string, ordinal: string) => {
      if (![1, last + 1].includes(Number(ordinal)))
        return match
      last = Number(ordinal)
      return `${end}\n\n`
    })
  })(text)
}
