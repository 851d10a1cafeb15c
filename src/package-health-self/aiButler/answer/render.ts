import type { TagStyles } from '@/components/SafeHtml/tagStyles'
import { Marked, Renderer, Tokenizer } from 'marked'
import { colors } from '@/theme'
import { storageHost } from '@/utils/editions'
import { normalizeAnswerMarkdown } from './repair'
import { collapseBoldLineBreaks, repairBoldLabels } from './rules/markup'

// A tokenizer that answers `undefined` finds nothing; `false` leaves the search to the library's own.
const markdown = new Marked({
  gfm: true,
  breaks: true,
  tokenizer: {
    // HTML shows as text.
    html: () => undefined,
    tag: () => undefined,
    // A single "~" is a range: "60~100次".
    del: source => source.startsWith('~~') ? false : undefined,
    // Chinese text follows an address without a blank.
    url(source) {
      return Tokenizer.prototype.url.call(this, /^[\x21-\x7E]*/.exec(source)![0])
    },
  },
  renderer: {
    // Rich text has no form controls.
    checkbox: isChecked => isChecked ? '[x]' : '[ ]',
    // A picture loads by itself, and its address could carry what the user has asked to any host.
    image: (href, title, text) => href.startsWith(`${storageHost}/`) ? false : Renderer.prototype.link(href, title, text || '图片'),
  },
})

function render(repaired: () => string, fallback: string) {
  try {
    return markdown.parse(repaired()) as string
  }
  catch (error) {
    console.warn('An answer could not be rendered', error)
    return fallback
  }
}

export function renderReplyHtml(reply: string) {
  return render(() => collapseBoldLineBreaks(repairBoldLabels(reply)), '<p>内容解析异常，请稍后重试</p>')
}

export function renderThinkingHtml(thinking: string) {
  return render(() => normalizeAnswerMarkdown(thinking), '<p>内容解析异常</p>')
}

/** On top of `SafeHtml`'s own. Chinese breaks anywhere, so a wide table would squeeze its columns to one character and never scroll. */
export const replyTagStyles: TagStyles = {
  // Five short columns then fit on most phones.
  table: 'font-size:max(14px,.94em)',
  th: 'padding:.4em;white-space:nowrap',
  td: 'padding:.4em;min-width:3em',
}

/** For text in the size `note`. */
export const thinkingTagStyles: TagStyles = {
  ...replyTagStyles,
  p: `color:${colors.ink.soft}`,
  li: `color:${colors.ink.soft}`,
  h1: 'font-size:1.15em',
  h2: 'font-size:1.08em',
  h3: 'font-size:1em',
  code: `padding:0 .3em;border-radius:4px;background:${colors.line}`,
}
