/*
 * Turns a `Document` into a complete web page with one shared style, used by the hosted pages
 * apart from the chat.
 */
import { colors } from '@/theme'
import { picture } from '../pictures/address'

/**
 * Title, subtitle and body are plain strings, and title and body enter the page as they stand, so
 * both must already be valid HTML.
 */
export interface Document {
  title: string
  /** HTML. */
  body: string
  /** With a motif, the title stands in a banner. */
  banner?: { icon: string, subtitle: string }
}

/**
 * The `img` rule is meant for the banner but reaches any image in a body, which would also be
 * stretched to full width at 69:24. Bodies use the `button` class for links as well as real
 * buttons.
 */
const STYLE = `
  body{max-width:640px;margin:0 auto;padding:16px 18px 40px;color:${colors.ink.DEFAULT};font:17px/1.75 system-ui,'PingFang SC','Noto Sans CJK SC',sans-serif}
  h1{margin:8px 0 16px;font-size:23px;line-height:1.4}
  h3{margin:24px 0 8px;color:${colors.accent.deep};font-size:19px}
  p,ul,ol{margin:0 0 12px}
  ul,ol{padding-left:1.4em}
  img{display:block;width:100%;aspect-ratio:69/24;margin-bottom:16px;border-radius:14px}
  a{color:${colors.accent.deep}}
  blockquote{margin:16px 0;padding:12px 14px;border-radius:12px;background:${colors.accent.soft}}
  table{width:100%;margin:12px 0;border-collapse:collapse;font-size:15px}
  td,th{padding:8px;border:1px solid ${colors.line};text-align:left}
  th{background:${colors.ground}}
  td:first-child{white-space:nowrap}
  .button{display:block;box-sizing:border-box;width:100%;margin-top:12px;padding:11px;border:0;border-radius:30px;background:${colors.accent.deep};color:#fff;font:inherit;font-weight:600;text-align:center;text-decoration:none}
  .button.soft{background:${colors.accent.soft};color:${colors.accent.deep}}`

/** A whole web page. */
export function pageHtml({ title, body, banner }: Document) {
  // With a banner the title is part of the picture, so there is no `h1` and `alt` repeats the
  // title for screen readers.
  const head = banner ? `<img src="${picture('banner', banner.icon, { title, subtitle: banner.subtitle })}" alt="${title}">` : `<h1>${title}</h1>`
  return `<!doctype html>
<html lang="zh-CN">
<head><meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1"><title>${title}</title><style>${STYLE}</style></head>
<body>${head}${body}</body>
</html>`
}
