/*
 * Works out how wide and high a poster node is and writes the result into the node. `sizeNode`
 * chooses the way: pictures by their ratio, positioned nodes by their container, texts by
 * measuring, and the rest by the width of the parent's content. A row also sizes its children in
 * place, so that what the others leave can be shared out by `flex`. Parents have to be laid out
 * before their children are sized, because the room is read from their layout.
 */
import type { PosterElement, TextInfo } from './posterElement'
import type { ImageSource, PosterImage } from './posterImages'
import { childrenOf, isImage, isRow, isText, normalizeChildren, numberGiven, resolveBoxSpacing } from './posterElement'

/** What sizing a node needs to know of its surroundings. */
export interface Surroundings {
  parent: PosterElement
  root: PosterElement
  /** The font of the nearest node that has one. */
  font: string
  measure: (text: string, font: string) => Promise<{ width: number, height: number }>
  fetchImage: (source: ImageSource) => Promise<PosterImage>
}

/**
 * A parent without a layout counts as 0 wide: `textSize` takes that as no limit, `imageSize` as no
 * room at all.
 */
const contentWidthOf = (node: PosterElement) => node._layout?.contentWidth ?? 0

/**
 * The default stands in for undefined, so an optional bound such as `maxHeight` can be passed as
 * it is.
 */
const fitted = (length: number, limit = Number.POSITIVE_INFINITY) => Math.min(length, limit)

/**
 * With both sides given the picture is not fetched. With one, the other follows from the natural
 * ratio, and each is then held within its own bound.
 */
async function imageSize(node: PosterElement, room: number, { fetchImage }: Surroundings) {
  const [width, height, maxHeight] = [node.width, node.height, node.maxHeight].map(numberGiven)
  if (width !== undefined && height !== undefined)
    return { width, height }

  const natural = await fetchImage(node.src!)
  // A picture without a natural size takes up no space, and the ratio below is never a division by
  // zero.
  if (!natural.width || !natural.height)
    return { width: 0, height: 0 }
  // A missing `maxWidth` and one of 0 both mean that only the room counts.
  const maxWidth = numberGiven(node.maxWidth) ?? 0
  const bound = maxWidth > 0 ? fitted(room, maxWidth) : room
  const ratio = natural.width / natural.height
  if (width !== undefined) {
    const shown = fitted(width, bound)
    return { width: shown, height: fitted(shown / ratio, maxHeight) }
  }
  if (height !== undefined) {
    const shown = fitted(height, maxHeight)
    return { width: fitted(shown * ratio, bound), height: shown }
  }
  const shown = fitted(natural.width, bound)
  // A natural 800 x 400 in a room of 300 becomes 300 x 150. With a `maxHeight` of 100 it becomes
  // 200 x 100, so the ratio is kept either way.
  return maxHeight !== undefined && shown / ratio > maxHeight ? { width: maxHeight * ratio, height: maxHeight } : { width: shown, height: shown / ratio }
}

/** The box of a text that may be `limit` wide. Its lines are broken when it is drawn. */
async function textSize(node: PosterElement, limit: number, { parent, font, measure }: Surroundings, isRowChild = false) {
  const { top, right, bottom, left } = resolveBoxSpacing(node.padding)
  const text = await measure(node.content!, node.font ?? font)
  const wanted = Math.ceil(text.width + left + right)
  // A width of 0 counts as not given. A text that wants 140 gets 100 under a limit of 100. Without
  // a limit it gets its 140, but in a row 0, since there the siblings have used up the space.
  const width = numberGiven(node.width) || (limit > 0 ? fitted(wanted, limit) : isRowChild ? 0 : wanted)
  // 'unset' keeps the parent's line height out and takes the measured one.
  const lineHeight = node.lineHeight === 'unset' ? text.height : numberGiven(node.lineHeight) ?? numberGiven(parent.lineHeight) ?? text.height
  const line = numberGiven(node.line) ?? numberGiven(parent.line) ?? (limit > 0 ? Math.ceil(width / limit) : 1)
  const actualHeight = line * lineHeight + top + bottom
  const textInfo: TextInfo = { actualHeight, textWidth: text.width, line, lineHeight, actualLineHeight: text.height, maxWidth: limit }
  // A given `height` changes the box alone; `textInfo` keeps the height that the lines need, such
  // as 2 x 20 + 5 + 5 = 50.
  return { width, height: numberGiven(node.height) ?? actualHeight, textInfo }
}

/** Gives every child of a row its width, and all of them the height of the tallest, which it returns. */
async function sizeRow(row: PosterElement, width: number, surroundings: Surroundings) {
  const { left, right } = resolveBoxSpacing(row.padding)
  const children = childrenOf(row)
  const sumOf = (values: (number | undefined)[]) => values.reduce<number>((sum, value = 0) => sum + value, 0)
  // A row of 300 with 10 of padding on either side and one child of 80 has 200 left.
  let rest = width - left - right - sumOf(children.map(child => numberGiven(child.width)))

  const inRow = { ...surroundings, font: row.font ?? surroundings.font }
  // One after another, because each text is limited by what the children before it have left.
  for (const child of children) {
    // A given width is already taken off `rest`, and flexible children wait until the others have
    // theirs.
    if (numberGiven(child.width) || numberGiven(child.flex) !== undefined)
      continue
    if (child.content)
      Object.assign(child, await textSize(child, Math.max(rest, 0), inRow, true))
    else if (isImage(child))
      Object.assign(child, await imageSize(child, rest, inRow))
    rest -= numberGiven(child.width) ?? 0
  }

  // With 120 left, children of flex 1 and 2 get 40 and 80. A child with neither width nor flex
  // gets 0.
  const shares = sumOf(children.map(child => numberGiven(child.flex)))
  for (const child of children)
    child.width = numberGiven(child.width) ?? (shares ? (numberGiven(child.flex) ?? 0) * rest / shares : 0)

  // In an overfull row the shares are negative; they count as 0 here.
  row.childrenWidth = sumOf(children.map(child => Math.max(0, Number(child.width))))
  // The leading 0 gives a row without children a height of 0 instead of -Infinity.
  const height = Math.max(0, ...children.map(child => numberGiven(child.height) ?? 0))
  children.forEach(child => child.height = height)
  return height
}

async function positionedSize(node: PosterElement, surroundings: Surroundings) {
  const container = (node.position === 'fixed' ? surroundings.root : surroundings.parent).layout!
  const [top, right, bottom, left] = [node.top, node.right, node.bottom, node.left].map(numberGiven)
  // Two opposite edges win over a given width: left 20 and right 30 in a container of 300 make
  // 250.
  let width = Math.max(0, left !== undefined && right !== undefined ? container.width - left - right : numberGiven(node.width) ?? 0)
  let height = Math.max(0, top !== undefined && bottom !== undefined ? container.height - top - bottom : numberGiven(node.height) ?? 0)
  // Measuring fills in only the side that is still 0; the other stays.
  if (node.content && (!width || !height)) {
    const text = await textSize(node, container.width, surroundings)
    width ||= text.width
    height ||= text.height
  }
  // Done even when the height is known, because the children still need their widths.
  if (isRow(node))
    height = await sizeRow(node, width, surroundings).then(childrenHeight => height || childrenHeight)
  return { width, height }
}

/** Writes the node's size into it, and into its children when they share a row. */
export async function sizeNode(node: PosterElement, surroundings: Surroundings) {
  normalizeChildren(node)
  const room = contentWidthOf(surroundings.parent)
  // Asked before the position, so a positioned picture is sized by its ratio and not by its edges.
  if (isImage(node))
    return Object.assign(node, await imageSize(node, room, surroundings))
  if (node.position === 'absolute' || node.position === 'fixed')
    return Object.assign(node, await positionedSize(node, surroundings))
  // A text that already has `textInfo`, as after `sizeRow`, falls through and keeps the width and
  // height it was given there.
  if (isText(node) && node.content && !node.textInfo)
    return Object.assign(node, await textSize(node, room, surroundings))

  const width = numberGiven(node.width) ?? room
  const childrenHeight = isRow(node) ? await sizeRow(node, width, surroundings) : 0
  return Object.assign(node, { width, height: numberGiven(node.height) ?? childrenHeight })
}
