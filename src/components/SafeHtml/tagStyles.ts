import { colors } from '@/theme'

/** Inline CSS by tag name. Measure in em or px: rpx means nothing inside rich text. */
export type TagStyles = Record<string, string>

const heading = (size: number) => `margin:1em 0 .5em;font-size:${size}em;font-weight:600;line-height:1.4`
const cell = `padding:.4em .6em;border:1px solid ${colors.line}`

// Also what a browser would do by itself, since an element around a link is drawn as a plain view.
export const defaultTagStyles: TagStyles = {
  h1: heading(1.35),
  h2: heading(1.2),
  h3: heading(1.1),
  h4: heading(1),
  h5: heading(1),
  h6: heading(1),
  p: 'margin:0 0 .7em',
  a: `color:${colors.accent.deep};text-decoration:underline`,
  b: 'font-weight:600',
  strong: 'font-weight:600',
  i: 'font-style:italic',
  em: 'font-style:italic',
  u: 'text-decoration:underline',
  s: 'text-decoration:line-through',
  del: 'text-decoration:line-through',
  center: 'text-align:center',
  ul: 'margin:0 0 .7em;padding-left:1.4em;list-style-type:disc',
  ol: 'margin:0 0 .7em;padding-left:1.6em;list-style-type:decimal;counter-reset:list-item',
  blockquote: `margin:0 0 .7em;padding:.5em .8em;border-radius:8px;background:${colors.accent.soft}`,
  pre: 'margin:0 0 .7em;white-space:pre-wrap',
  hr: `margin:1em 0;border:0;border-top:1px solid ${colors.line}`,
  // <rich-text> keeps a picture's taps to itself, and a link around the picture would be dead.
  img: 'vertical-align:middle;pointer-events:none',
  table: 'width:100%;margin:0 0 .7em;border-collapse:collapse',
  td: cell,
  th: `${cell};background:${colors.ground};font-weight:600;text-align:left`,
}
