import { BLANK, CJK, LATIN, pattern, WIDER_MARK } from '../terms'
import { inOrder, newItemAfter, newLineAfter, newListAfter, perLine, perLineOutsideTables, replacing, whereHolding } from './rule'

/*
 * A dash between words is mostly a hyphen, a range or a pause: "肾素-血管紧张素", "周一-周五", "早餐 - 燕麦粥". Before a figure it may be a minus.
 * It began an item only where nobody would write one: after the end of a sentence, after a colon, or glued to the word before it alone.
 */
const ITEM_START = `[${CJK}\\u3000${LATIN}*＊•]`
const MARKED_START = `(?:${WIDER_MARK}|\\*\\*[^*\\n]{1,20}(?:[:：]\\*\\*|\\*\\*[:：]))`

const perLineWithDash = (mend: (line: string) => string) => perLineOutsideTables(whereHolding('-', mend))

/** A list dash without the blank after it. */
export const spaceListDashes = perLineWithDash(inOrder(
  replacing(/^(\s*)--?(?=[^\s\d.>-])/, '$1- '),
  newItemAfter(/([。！？；…])[ \t\xA0]*-(?=[^\s\d.-])/),
))

/** In "尿蛋白：- 尿糖：- 比重：1.020" and "蛋白- 潜血+" a dash is a negative result, and none may be lost. */
const RESULTS = [
  /(?:尿蛋白|尿糖|酮体|潜血|隐血|胆红素|尿胆原|亚硝酸盐|抗原|抗体)\**(?:[:：]\**)?\s*-/,
  // The line has a positive result too, or ends in a dash.
  pattern`(?:[:：]\**\s*|[${CJK}])(?:[+±](?![${CJK}])|-\s*$)`,
  // Two labels have nothing but a dash between them.
  /[:：]\**\s*-\s+[^\s:：]{1,12}[:：]\**\s*-\s/,
]

const exceptResults = (mend: (line: string) => string) => (line: string) => RESULTS.some(result => result.test(line)) ? line : mend(line)

/** An item on the line of the text before it, or apart from its dash. */
export const splitDashItems = inOrder(
  replacing(pattern`\n-${BLANK}*\n\s*`, '\n- '),
  newLineAfter(/([。；！？])[ \t\xA0]*(?=-\s)/),
  perLine(exceptResults(inOrder(
    newItemAfter(pattern`([${CJK}…])-${BLANK}+(?=${ITEM_START}|${MARKED_START})`),
    newItemAfter(pattern`([^\s#>|/\\:：-])${BLANK}*-(?=${MARKED_START})`),
  ))),
)

/** A list that begins on the line of its lead-in. */
export const splitDashAfterColon = perLineWithDash(exceptResults(inOrder(
  newListAfter(pattern`([:：])\s*-\s+(?=${ITEM_START}|${MARKED_START})`),
  newListAfter(pattern`([:：])\s*-(?=[${CJK}*＊]|${MARKED_START})`),
)))
