import type { ImageSource } from './posterImages'

/** A number, or what reads as one. */
export type Dimension = number | string | boolean | null

/** A box on the surface. `content…` is what lies inside its inner spacing. */
export interface Layout {
  width: number
  height: number
  positionX: number
  positionY: number
  contentWidth: number
  contentHeight: number
  contentX: number
  contentY: number
}

export interface TextInfo {
  /** Of all its lines and the inner spacing. */
  actualHeight: number
  /** Of the whole text on one line. */
  textWidth: number
  line: number
  lineHeight: number
  /** The height that the font gives a line. */
  actualLineHeight: number
  maxWidth: number
}

/**
 * A node of a poster. All lengths are pixels of the picture. Children stand one under the other, or side by side in a "flex" box.
 * A column never grows with its children: give it a height when something follows it.
 */
export interface PosterElement {
  /** "text" draws `content`, "image" draws `src`, anything else is a plain box. */
  type?: string
  width?: Dimension
  height?: Dimension
  /** For images. */
  maxWidth?: Dimension
  maxHeight?: Dimension
  /** "absolute" stands in its parent's box, "fixed" in the whole picture. */
  position?: 'absolute' | 'fixed'
  top?: Dimension
  right?: Dimension
  bottom?: Dimension
  left?: Dimension
  /** Orders positioned siblings of one kind. */
  zIndex?: number
  display?: 'flex'
  justify?: 'center' | 'flex-end'
  /** Its share of what is left of a row's width. */
  flex?: Dimension
  /** One to four numbers, as in CSS. */
  padding?: number[]
  /** Only the first counts, for all corners. */
  borderRadius?: number[]
  background?: string | { color?: string, image?: ImageSource, imageSize?: number[] }
  backgroundColor?: string
  backgroundImage?: ImageSource
  src?: ImageSource
  /** On a plain box it stands for a single text inside. */
  content?: string
  /** Passes to all descendants, as `color` does. Such as "600 80px PingFang SC". */
  font?: string
  color?: string
  lineHeight?: Dimension
  /** The most lines that a text may have. */
  line?: Dimension
  /** "underline", "line-through" or "unset". It counts for the texts that the node holds, not for the node itself. */
  textDecoration?: string
  /** Two colours, from left to right. */
  textLineGradient?: string[]
  children?: (PosterElement | string)[]

  // What follows is written while the poster is drawn.
  childrenWidth?: number
  textInfo?: TextInfo
  _layout?: Layout
  /** Its `contentX` and `contentY` move on with each child that is drawn. */
  layout?: Layout
}

/** Undefined when nothing that reads as a number is given. */
export function numberGiven(value: Dimension | undefined) {
  const figure = value === undefined ? Number.NaN : Number(value)
  return Number.isNaN(figure) ? undefined : figure
}

/** The shorthand of CSS. What can't be read counts as no spacing. */
export function resolveBoxSpacing(padding?: number[]) {
  const values = Array.isArray(padding) && padding.length <= 4 ? padding.map(value => Math.max(0, Number(value) || 0)) : []
  const [top = 0, right = top, bottom = top, left = right] = values
  return { top, right, bottom, left }
}

export const isText = (node: PosterElement) => node.type === 'text'
export const isImage = (node: PosterElement) => node.type === 'image' && !!node.src
export const isRow = (node: PosterElement) => node.display === 'flex'

/** Turns every text among the children into a node of its own. */
export function normalizeChildren(node: PosterElement) {
  node.children = node.children?.map((child) => {
    if (typeof child === 'string')
      return { type: 'text', content: child }
    if (!isText(child) && child.content)
      child.children = [{ type: 'text', content: child.content }]
    return child
  })
}

export function childrenOf(node: PosterElement, position?: PosterElement['position']) {
  const children = (node.children ?? []) as PosterElement[]
  if (position)
    return children.filter(child => child.position === position).sort((one, other) => (one.zIndex ?? 0) - (other.zIndex ?? 0))
  return children.filter(child => child.position !== 'absolute' && child.position !== 'fixed')
}
