import { atLineStart, BLANK, CJK, LATIN, pattern } from '../terms'
import { inOrder, replacing, spaceAfter, untilStable } from './rule'

const BR_TAG = /<\s*br\s*(?:\/\s*)?>|&lt;\s*br\s*(?:\/\s*)?&gt;/i
const LABEL_TEXT = '[^*\\n|]{1,120}'
export const BOLD_LABEL = `\\*\\*${LABEL_TEXT}[:：]\\*\\*`
const LINE_WITHOUT_STAR = '(?![ \\t]*\\*)[^\\n]*'

/** Line breaks written as HTML, which would show as text. */
export const brTagsToLineBreaks = replacing(BR_TAG, '\n')

/** The same within a table's row, which a line feed would cut in two. */
export const brTagsToBlanks = replacing(BR_TAG, ' ')

/** Remains of HTML: `style="…"`. */
export const stripStyleAttributes = replacing(/\s*style\s*=\s*["'][^"']*["']\s*/i, ' ')

const joinBrokenLabel = replacing(
  atLineStart`\s*\*\*${BLANK}*\n(${LINE_WITHOUT_STAR}(?:\n${LINE_WITHOUT_STAR})*?)([:：])\s*\*\*`,
  (match, lines, colon) => {
    const label = lines.replace(/[ \t]*\n[ \t]*/g, '').trim()
    return label && label.length <= 120 ? `\n**${label}${colon}**` : match
  },
)

/** A label such as "**建议：**" that wouldn't turn bold: full-width stars, broken over lines, a blank inside, or none after it. */
export const repairBoldLabels = inOrder(
  replacing(/＊＊/, '**'),
  untilStable(joinBrokenLabel),
  replacing(pattern`\*\*(${LABEL_TEXT}?)[:：][ \t]+\*\*`, '**$1:**'),
  spaceAfter(pattern`(${BOLD_LABEL})(?=[${CJK}${LATIN}\d])`),
)

function onOneLine(bold: string) {
  if (bold.includes('|') || !bold.includes('\n'))
    return bold
  const joined = bold.split('\n').map(line => line.trim()).join('')
  return joined.length > 160 ? bold.replace(/\r\n/g, '\n') : joined
}

/** Bold text with line breaks in it, or with white space just inside its stars. */
export const collapseBoldLineBreaks = replacing(/\*\*([\s\S]*?)\*\*/, (_, bold) => `**${onOneLine(bold).trim()}**`)
