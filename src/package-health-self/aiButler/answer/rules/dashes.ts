import { atLineStart, BLANK, CJK, LATIN, MARK, pattern, WARNING_MARKS, WIDER_MARK } from '../terms'
import { inOrder, newItemAfter, newLineAfter, newListAfter, perLineOutsideTables, replacing, untilStable, whereHolding } from './rule'

const BOLD_START = '(?:\\*\\*|[＊※])'
const WORD_START = `${CJK}\\u3000${LATIN}*＊`
const ITEM_START = `[${CJK}*•\\d${LATIN}${WARNING_MARKS}]`

// Replacements that several rules share.
const dashAfterMarkedText = newItemAfter(pattern`(${MARK}[^\n]{0,400}?)\s+-\s+(?=${MARK}|[•*])`)
export const dashBeforeMarkOrBullet = newItemAfter(pattern`([${CJK})）…])\s*-\s+(?=${MARK}|[•*])`)
export const dashGluedToMark = newItemAfter(pattern`([${CJK})）%])-(?=${MARK})`)
export const spacedDashGluedToText = newItemAfter(pattern`([${CJK})）])\s+-(?=[${CJK}\u3000])`)
/** As in "正常范围（60-100）内- …". */
const dashAfterRange = (itemStart: string) => newLineAfter(pattern`([)）]\s*内)(?=-\s+${itemStart})`)

const perLineWithDash = (mend: (line: string) => string) => perLineOutsideTables(whereHolding('-', mend))

/** A list dash without the blank after it. Before a decimal, as in "-2.5以下为骨质疏松", it is a minus. */
export const spaceListDashes = perLineWithDash(inOrder(
  replacing(/^(\s*)-(?=[^\s-])(?!\d+\.\d)/, '$1- '),
  newItemAfter(/([。！？；…])[ \t\xA0]*-(?=[^\s-])(?!\d+\.\d)/),
  newItemAfter(pattern`(${WIDER_MARK})\s+-(?=${WIDER_MARK})`),
  newItemAfter(pattern`([^\s#>|/\\:：-])\s+-(?=${WIDER_MARK})`),
))

/** A dash that stands alone, is doubled, or is glued to the item before it. */
export const splitDashItems = inOrder(
  replacing(pattern`\n-${BLANK}*\n\s*`, '\n- '),
  replacing(atLineStart`(\s*)--?(?=[${WORD_START}])`, '$1- '),
  newItemAfter(pattern`([)）])\s*-\s*(?=[${WORD_START}])`),
  dashAfterRange(`[${WORD_START}•${WARNING_MARKS}]`),
  newItemAfter(pattern`([${CJK}]{2})-\s+(?=[${WORD_START}${WARNING_MARKS}])`),
  dashAfterMarkedText,
  dashBeforeMarkOrBullet,
  dashGluedToMark,
)

/** An item that begins in bold or with a mark, glued to the text before it. */
export const splitDashBeforeBold = inOrder(
  newItemAfter(pattern`([:：])\s*-\s*(?=${BOLD_START})`),
  newItemAfter(pattern`([${CJK}]{2})-\s*(?=${BOLD_START})`),
  newItemAfter(pattern`([${CJK}]{2})\s*-\s+(?=${BOLD_START}|[${WARNING_MARKS}])`),
  newItemAfter(pattern`([${CJK}]{2})-(?=${BOLD_START}|[${WARNING_MARKS}])`),
  dashAfterRange(`[＊※${WARNING_MARKS}${CJK}*•]`),
  dashAfterMarkedText,
  newItemAfter(pattern`([${CJK})）…])-(?=${MARK})`),
)

const DASH_BETWEEN_WORDS = new RegExp(`([${CJK})）])-(?=[${CJK}])`, 'g')

/** After a figure with its unit, as in "3天-五天", the dash is a range. */
function dashBetweenWords(line: string) {
  return line.replace(DASH_BETWEEN_WORDS, (match, end, at: number) => /\d/.test(line.charAt(at - 1)) ? match : `${end}\n- `)
}

/** Several items on one line. */
export const splitDashItemsInLine = perLineWithDash(untilStable(inOrder(
  newItemAfter(pattern`([${CJK})）。])\s+-\s+(?=\*\*)`),
  dashAfterRange(`[${CJK}*•＊${WARNING_MARKS}]`),
  dashBetweenWords,
  dashAfterMarkedText,
  dashBeforeMarkOrBullet,
  dashGluedToMark,
  spacedDashGluedToText,
  newItemAfter(pattern`(•[^\n]{2,}?)\s+-\s+(?=\*\*)`),
  newItemAfter(pattern`(•[^\n]{2,}?)\s+-\s+(?=\*\*|[＊${WARNING_MARKS}${CJK}${LATIN}])`),
  newItemAfter(pattern`(\))\s*-\s*(?=[${CJK}])`),
  newLineAfter(pattern`([${CJK}；。!！?？）)])\s*(?=-\s[${CJK}])`),
  newLineAfter(pattern`([:：])\s*(?=-\s[${WARNING_MARKS}])`),
  newItemAfter(pattern`([:：])-(?=[${WARNING_MARKS}])`),
  newLineAfter(pattern`([)）])\s*(?=-\s[${WARNING_MARKS}])`),
  newItemAfter(pattern`([)）])-(?=[${WARNING_MARKS}])`),
  newLineAfter(pattern`([${CJK}；。!！?？])\s*(?=-\s[${WARNING_MARKS}])`),
  newItemAfter(pattern`([${CJK}；。!！?？])-(?=[${WARNING_MARKS}])`),
  newLineAfter(pattern`([${WARNING_MARKS}])\s*(?=-\s[${WARNING_MARKS}${CJK}])`),
  newItemAfter(pattern`([${WARNING_MARKS}])-(?=[${WARNING_MARKS}${CJK}])`),
)))

/** A list that begins on the line of its lead-in. */
export const splitDashAfterColon = perLineWithDash(untilStable(inOrder(
  newListAfter(pattern`([:：])\s*-\s+(?=${ITEM_START})`),
  newItemAfter(pattern`([${CJK})）])\s+-\s+(?=${ITEM_START})`),
  newLineAfter(pattern`([)）]内)(?=-\s+${ITEM_START})`),
)))

/** A list glued to "建议：". */
export const breakListAfterAdvice = newListAfter(pattern`(建议[:：])\s*-\s*(?=[${CJK}])`)
