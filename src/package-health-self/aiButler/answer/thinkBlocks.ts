import { repairMisdecodedUtf8 } from '../stream/utf8'
import { normalizeAnswerMarkdown, prepareAnswerMarkdown } from './repair'
import { brTagsToLineBreaks } from './rules/markup'
import { inOrder, replacing } from './rules/rule'

interface ThinkingBlock {
  content: string
  isExpanded: boolean
  isFinished: boolean
}

export interface SplitAnswer {
  thinkingBlocks: ThinkingBlock[]
  /** Repaired markdown. */
  replyContent: string
  /** The text ends inside a think block. */
  thinkingInProgress: boolean
  thinkingStreamContent: string
  thinkingStreamExpanded: boolean
}

const OPEN = '<think>'
const CLOSE = '</think>'

/** Some answers mark their thinking with tags of another name. */
export const rewriteThinkingTags = replacing(/<\s*(?:(\/)\s*)?redacted_thinking\s*>/i, '<$1think>')

/** Thinking text may carry HTML. In "收缩压<140，舒张压>90" there is no tag. */
export const flattenThinkText = inOrder(
  brTagsToLineBreaks,
  replacing(/<\/p\s*>/i, '\n\n'),
  replacing(/<(?:p|div)[^>]*>/i, ''),
  replacing(/<li[^>]*>/i, '\n• '),
  replacing(/&(?:nbsp|#160|#x0*a0);/i, ' '),
  replacing(/<[a-z/!][^>]*>/i, '\n'),
  replacing(/&lt;/, '<'),
  replacing(/&gt;/, '>'),
  replacing(/&amp;/, '&'),
  replacing(/\n{3,}/, '\n\n'),
  text => text.trim(),
)

const withoutMarkers = (text: string) => text.replace(/<\/?think>/g, '').trim()

/** Splits a stored or a growing answer. The reply is what follows the last closed block: text before and between blocks is dropped. */
export function splitThinkBlocks(answer?: string | null): SplitAnswer {
  const text = rewriteThinkingTags(answer)
  // Text and blocks take turns, with text at both ends.
  const pieces = text.split(/<think>([\s\S]*?)<\/think>/)
  const blocks = pieces.filter((_, index) => index % 2)
  const reply = !blocks.length && text.includes(OPEN) ? '' : pieces[pieces.length - 1].split(OPEN)[0]
  const lastOpen = text.lastIndexOf(OPEN)
  const thinkingInProgress = lastOpen > text.lastIndexOf(CLOSE)
  return {
    thinkingBlocks: blocks.map(block => ({ content: flattenThinkText(withoutMarkers(block)), isExpanded: false, isFinished: true })),
    replyContent: normalizeAnswerMarkdown(prepareAnswerMarkdown(withoutMarkers(reply))),
    thinkingInProgress,
    thinkingStreamContent: thinkingInProgress ? flattenThinkText(withoutMarkers(repairMisdecodedUtf8(text.slice(lastOpen)))) : '',
    thinkingStreamExpanded: true,
  }
}
