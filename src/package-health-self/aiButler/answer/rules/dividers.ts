import { atLineStart, BLANK, CJK, HASHES, pattern } from '../terms'
import { inOrder, newParagraphAfter, replacing, whereHolding } from './rule'

const RULE_BEFORE_HEADING = atLineStart`\s*(-{3,})\s*(${HASHES})`

/** A rule glued to the heading after it. One blank line stays above it, or the paragraph there would become a heading. */
export const separateRuleFromHeading = whereHolding('---', inOrder(
  text => text.replace(RULE_BEFORE_HEADING, (_, rule, marks, at) => `${at ? '\n' : ''}${rule}\n\n${marks}`),
  replacing(pattern`([^\n-])(-{3,})\s*(${HASHES})`, '$1\n\n$2\n\n$3'),
))

/** A rule glued to the text before it. */
export const isolateGluedRule = replacing(/([^|\s-])(-{3,})(?=\s*[^|\s])/, '$1\n\n$2\n\n')

/** The closing "本建议仅供健康参考…" with its rule broken, glued or missing. */
export const separateDisclaimer = whereHolding('本建议', inOrder(
  replacing(pattern`--${BLANK}*\n\s*-\s*(?=本建议)`, '\n\n---\n\n'),
  newParagraphAfter(atLineStart`(-{3,})(?=本建议)`),
  replacing(/(\S)\s*(-{3,})\s*(?=本建议)/, '$1\n\n$2\n\n'),
  replacing(/(等刺激性饮品|性饮品|放松练习|技术支持|冥想|深呼吸|仅供参考)\s+(?=本建议仅供健康)/, '$1\n\n---\n\n'),
  replacing(pattern`([${CJK}，,。；])\s+(?=本建议仅供健康参考)`, '$1\n\n---\n\n'),
))

/** No blank line between a sentence and a heading, or too many anywhere. */
export const tidyBlankLines = inOrder(
  newParagraphAfter(pattern`([。！？,，])\s*\n(?=${BLANK}*${HASHES}\s)`),
  replacing(/\n{4,}/, '\n\n\n'),
)
