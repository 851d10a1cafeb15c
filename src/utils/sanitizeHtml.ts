import { filterXSS, getDefaultCSSWhiteList, parseAttr, parseTag } from 'xss'

export interface HtmlElement {
  name: string
  attrs: Record<string, string>
  children: HtmlNode[]
}
/** A text is plain: its entities are decoded. */
export type HtmlNode = HtmlElement | string

const PLAIN_TAGS = 'b big blockquote br caption center code dd del div dl dt em h1 h2 h3 h4 h5 h6 hr i ins li mark p pre s section small span strong sub sup table tbody tfoot thead tr u ul'.split(' ')
const ALLOWED: Record<string, string[]> = {
  ...Object.fromEntries(PLAIN_TAGS.map(name => [name, ['style', 'id']])),
  a: ['style', 'href', 'id', 'name'],
  font: ['style', 'color', 'size'],
  img: ['style', 'src', 'alt', 'width'],
  ol: ['style', 'start'],
  td: ['style', 'colspan', 'rowspan'],
  th: ['style', 'colspan', 'rowspan'],
  article: ['style'],
  figure: ['style'],
  figcaption: ['style'],
}
// The library's list has nothing that positions, so a text can't cover the app's own buttons.
const ALLOWED_STYLES = { ...getDefaultCSSWhiteList(), 'line-height': true, 'vertical-align': true, 'min-width': false }
/**
 * Loads something, or could hide that behind an escape, or would beat the styles that keep a text on the screen.
 * After a quoted "(" the library reads on past a ";", where a browser starts a new, unchecked declaration.
 */
const UNSAFE_STYLE_VALUE = /url\s*\(|image-set|[\\;]|!\s*important/i
const SAFE_VALUES: Record<string, RegExp> = { href: /^(?:https?:\/\/|mailto:|tel:|[/#])/, src: /^(?:https?:\/\/|data:image\/|\/)/, color: /^#?\w+$/, size: /^[1-7]$/ }

const VOID_TAGS = ['br', 'hr', 'img']
/** Tags whose end may be left out, with the open tags that they end. */
const ENDS: Record<string, string[]> = { p: ['p'], li: ['p', 'li'], td: ['p', 'td', 'th'], th: ['p', 'td', 'th'], tr: ['p', 'td', 'th', 'tr'] }
const ENTITIES = new Map(Object.entries({ amp: '&', lt: '<', gt: '>', quot: '"', apos: '\'', nbsp: '\u00A0', ensp: '\u2002', emsp: '\u2003', ldquo: '“', rdquo: '”', lsquo: '‘', rsquo: '’', laquo: '«', raquo: '»', mdash: '—', ndash: '–', hellip: '…', middot: '·', bull: '•', times: '×', divide: '÷', plusmn: '±', le: '≤', ge: '≥', ne: '≠', asymp: '≈', deg: '°', permil: '‰', micro: 'µ', mu: 'μ', alpha: 'α', beta: 'β', gamma: 'γ', omega: 'ω', sup2: '²', sup3: '³', frac12: '½', larr: '←', rarr: '→', uarr: '↑', darr: '↓', radic: '√', yen: '¥', copy: '©', reg: '®', trade: '™', zwj: '\u200D' }))

function decodeEntities(text: string) {
  return text.replace(/&(?:#(\d+|x[\da-f]+)|(\w+));/gi, (entity, digits?: string, name = '') => {
    const code = Number(`0${digits}`)
    return code > 0 && code <= 0x10FFFF ? String.fromCodePoint(code) : ENTITIES.get(name) ?? entity
  })
}

function filter(html: string) {
  // In "血压<140，心率>60" there is no tag.
  return filterXSS(html.replace(/<(?![a-z/!?])/gi, '&lt;'), {
    whiteList: ALLOWED,
    stripIgnoreTag: true,
    stripIgnoreTagBody: ['script', 'style', 'title', 'iframe', 'object', 'svg', 'template'],
    css: { whiteList: ALLOWED_STYLES, safeAttrValue: (_: string, value: string) => UNSAFE_STYLE_VALUE.test(value) ? '' : value },
  })
}

function attributesOf(tag: string) {
  const attrs: HtmlElement['attrs'] = {}
  parseAttr(tag.replace(/^<\w+|\/?>$/g, ''), (name, written) => {
    const value = decodeEntities(written)
    if (value && (SAFE_VALUES[name]?.test(value) ?? true))
      attrs[name] = value
    return ''
  })
  return attrs
}

/** Rich text from outside as a tree, without scripts, handlers, unsafe addresses and unsafe styles. */
export function sanitizeHtml(html: string): HtmlNode[] {
  const root: HtmlElement = { name: '', attrs: {}, children: [] }
  const open = [root]
  const innermost = () => open[open.length - 1]

  function addTag(name: string, tag: string, isEnd: boolean) {
    if (isEnd) {
      const depth = open.map(element => element.name).lastIndexOf(name)
      if (depth > 0)
        open.length = depth
      return ''
    }
    while (ENDS[name]?.includes(innermost().name))
      open.pop()
    const element = { name, attrs: attributesOf(tag), children: [] }
    innermost().children.push(element)
    if (!VOID_TAGS.includes(name))
      open.push(element)
    return ''
  }

  function addText(text: string) {
    if (text)
      innermost().children.push(decodeEntities(text))
    return ''
  }

  parseTag(filter(html), (_from, _to, name, tag, isEnd) => addTag(name, tag, isEnd), addText)
  return root.children
}
