import type { TagStyles } from './tagStyles'
import type { HtmlElement, HtmlNode } from '@/utils/sanitizeHtml'
import { sanitizeHtml } from '@/utils/sanitizeHtml'
import { defaultTagStyles } from './tagStyles'

// WeChat's <rich-text> reports no taps. So links, and the elements around them, are views of our own; the rest is rich text.
export interface Piece {
  style: string
  /** Drawn by <rich-text>. */
  nodes?: RichNode[]
  text?: string
  children?: Piece[]
  href?: string
  /** The address, such as "#advice", under which a link of the same text leads here. */
  anchor?: string
}
type RichNode = { type: 'text', text: string } | { name: string, attrs: Record<string, string>, children: RichNode[] }

const BLOCK = /^(?:p|div|h\d|ul|ol|dl|dt|dd|blockquote|pre|hr|center|section|article|figure|figcaption)$/
const DISPLAYS: Record<string, string> = { li: 'list-item', table: 'table', caption: 'table-caption', thead: 'table-header-group', tbody: 'table-row-group', tfoot: 'table-footer-group', tr: 'table-row', td: 'table-cell', th: 'table-cell' }
/** <rich-text> would drop the first two together with their content. */
const STAND_INS: Record<string, string> = { figure: 'div', figcaption: 'div', font: 'span' }
/** By the `size` of a font tag. The two smallest are as small as anyone should have to read. */
const FONT_SIZES = ['', '.875em', '.875em', '1em', '1.125em', '1.5em', '2em', '3em']

/** The later style wins: ours, the page's, the text's own, and last what keeps it on the screen. */
function styled(node: HtmlNode, tagStyles: TagStyles): HtmlNode {
  if (typeof node === 'string')
    return node
  const { name, attrs: { color, size, ...attrs } } = node
  const font = [color && `color:${color}`, size && `font-size:${FONT_SIZES[Number(size)]}`]
  const fit = name === 'img' ? 'max-width:100%;height:auto' : attrs.style?.includes('width') && 'max-width:100%;box-sizing:border-box'
  const style = [defaultTagStyles[name], tagStyles[name], ...font, attrs.style, fit].filter(Boolean).join(';')
  // A picture may be all that a link holds, so it needs a name.
  const alt = name === 'img' && { alt: attrs.alt || '图片' }
  const element = { name: STAND_INS[name] ?? name, attrs: { ...attrs, ...alt, style }, children: node.children.map(child => styled(child, tagStyles)) }
  return name === 'table' ? { name: 'div', attrs: { style: 'overflow-x:auto' }, children: [element] } : element
}

const hrefsIn = (node: HtmlNode): string[] => typeof node === 'string' ? [] : [node.attrs.href ?? [], ...node.children.map(hrefsIn)].flat()

/** No id gets into the page, where it could stand in for one of ours. Those that a link leads to become anchors. */
function anchored(node: HtmlNode, hrefs: string[]): HtmlNode {
  if (typeof node === 'string')
    return node
  const { id, name, ...attrs } = node.attrs
  const anchor = hrefs.find(href => [id, name].some(target => target && href === `#${target}`))
  return { ...node, attrs: anchor ? { ...attrs, anchor } : attrs, children: node.children.map(child => anchored(child, hrefs)) }
}

/** Either end of one. */
function holdsLink(node: HtmlNode): boolean {
  return typeof node !== 'string' && (!!(node.attrs.href || node.attrs.anchor) || node.children.some(holdsLink))
}

function richNode(node: HtmlNode): RichNode {
  // <rich-text> decodes entities once more.
  return typeof node === 'string'
    ? { type: 'text', text: node.replace(/&/g, '&amp;').replace(/</g, '&lt;') }
    : { ...node, children: node.children.map(richNode) }
}

function pieceOf(node: HtmlNode): Piece {
  if (typeof node === 'string')
    return { style: 'display:inline', text: node }
  if (node.name === 'br')
    return { style: 'display:inline;white-space:pre', text: '\n' }
  if (node.name === 'img')
    return { style: 'display:inline-block;max-width:100%', nodes: [richNode(node)] }
  if (BLOCK.test(node.name) && !holdsLink(node))
    return { style: 'display:block', nodes: [richNode(node)] }
  const display = BLOCK.test(node.name) ? 'block' : DISPLAYS[node.name] ?? 'inline'
  return { style: `display:${display};${node.attrs.style}`, href: node.attrs.href, anchor: node.attrs.anchor, children: contentOf(node).map(pieceOf) }
}

/** As views, the line breaks between a table's tags would become cells. */
function contentOf({ name, children }: HtmlElement) {
  return /^t(?:able|head|body|foot|r)$/.test(name) ? children.filter(child => typeof child !== 'string' || child.trim()) : children
}

export function piecesOf(html: string, tagStyles: TagStyles = {}): Piece[] {
  const tree = sanitizeHtml(html)
  const hrefs = tree.flatMap(hrefsIn)
  const nodes = tree.map(node => styled(anchored(node, hrefs), tagStyles))
  return nodes.some(holdsLink) ? nodes.map(pieceOf) : [{ style: 'display:block', nodes: nodes.map(richNode) }]
}
