/*
 * Walks a tree of poster nodes and paints it on a canvas, depth first and one node at a time.
 * Creating the object picks the surface and starts loading pictures; `render` waits for them,
 * gives the root its box and calls `draw`. For each node `draw` has it sized and placed, paints
 * the box and the text, then goes on to the children. Nodes carry the shared state: `layout` holds
 * the place for the next child, `_layout` the place where the children began, and `parents` the
 * way down to the current node.
 */
import type { Layout, PosterElement } from './posterElement'
import type { ImageSource } from './posterImages'
import type { Surroundings } from './posterSizes'
import type { PosterSurface, Size } from './posterSurface'
import type { CanvasScope } from '@/utils/canvasPicture'
import { drawRoundRect } from '@/features/share/drawing'
import { isMiniProgram } from '@/utils/tools/system'
import { childrenOf, isImage, isRow, isText, numberGiven, resolveBoxSpacing } from './posterElement'
import { fetchImage } from './posterImages'
import { sizeNode } from './posterSizes'
import { hiddenSurface, offscreenSurface } from './posterSurface'
import { breakLines } from './posterText'

/** What a node hands down to its descendants. */
interface Style {
  font: string
  color: string
}

const DECORATION_WIDTH = 4

const radiusOf = (node: PosterElement) => Number(node.borderRadius?.[0]) || 0

/**
 * Gathers addresses that are strings. A function or a promise is left to the drawing, since it has
 * no place in the cache and a function would be called twice.
 */
function picturesOf(node: PosterElement | string): string[] {
  if (typeof node === 'string')
    return []
  const own = [node.backgroundImage, node.src].filter((source): source is string => !!source && typeof source === 'string')
  return [...own, ...(node.children ?? []).flatMap(picturesOf)]
}

/**
 * The separate properties win over `background`. An `imageSize` without exactly two numbers is
 * dropped, and the image then fills the box.
 */
function backgroundOf({ background, backgroundColor, backgroundImage }: PosterElement) {
  const { color, image, imageSize } = typeof background === 'string' ? { color: background } : background ?? {}
  return { color: backgroundColor ?? color, image: backgroundImage ?? image, imageSize: imageSize?.length === 2 ? imageSize : undefined }
}

function logImage(step: string, source: ImageSource) {
  // Cut short, because a data address holds the whole picture.
  console.log(step, typeof source === 'string' ? source.slice(0, 50) : '')
}

/**
 * Turns a tree into a picture: `create`, `render`, `toTempFile`, once each. Drawing writes sizes into the tree, so every
 * picture takes a new one. Pages use `PosterCanvas`, which also holds the `<canvas>` that all but WeChat need.
 */
export class canvasCreator {
  private readonly canvas: PosterSurface
  private readonly canvasSize: Size
  /**
   * The nodes whose children are being drawn, the innermost last. It is empty while the root is
   * laid out, which then counts as its own parent.
   */
  private readonly parents: PosterElement[] = []

  static create(config: PosterElement, compInst: CanvasScope, canvasId = '') {
    return new this(config, compInst, canvasId)
  }

  constructor(private readonly config: PosterElement, compInst: CanvasScope, canvasId: string) {
    // Both must read as numbers: a missing size becomes NaN here, with nothing to replace it.
    this.canvasSize = { width: Number(config.width), height: Number(config.height) }
    this.canvas = isMiniProgram() ? offscreenSurface(this.canvasSize, compInst) : hiddenSurface(this.canvasSize, compInst, canvasId)
    console.log('提前加载图片')
    // Not awaited. `render` asks for the same addresses and gets the loads already under way from
    // the cache.
    this.loadPictures()
  }

  private get currentParentConfig() {
    return this.parents[this.parents.length - 1] ?? this.config
  }

  /** What fails here fails again, or is loaded anew, where it is drawn. */
  private loadPictures() {
    // Catching each failure keeps the call in the constructor from leaving an unhandled rejection,
    // and lets the other pictures finish.
    return Promise.all(picturesOf(this.config).map(source => this.fetchImage(source).catch(() => {})))
  }

  fetchImage(source: ImageSource, fallback?: ImageSource) {
    return fetchImage(this.canvas, source, fallback)
  }

  async render() {
    console.log('开始渲染海报')
    await this.loadPictures()
    const { width, height } = this.canvasSize
    const box = { width, height, positionX: 0, positionY: 0, contentWidth: width, contentHeight: height, contentX: 0, contentY: 0 }
    // `place` reads the parent's `layout`, and for the root that is the root itself, so a box has
    // to be there before `draw`. The two are separate objects, because one of them moves on with
    // the children.
    Object.assign(this.config, { _layout: box, layout: { ...box } })
    // `paintText` passes the middle of a line as its y, which is right only with this baseline.
    this.canvas.pen.textBaseline = 'middle'
    await this.draw(this.config, { font: '10px sans-serif', color: '#000' })
    console.log('海报渲染完毕')
  }

  async toTempFile({ destWidth, destHeight }: { destWidth?: number, destHeight?: number } = {}) {
    const { width, height } = this.canvasSize
    // A size of 0 counts as not given. Each side falls back alone: a width of 150 for a canvas of
    // 300 by 400 exports 150 by 400.
    const path = await this.canvas.save({ width: destWidth || width, height: destHeight || height }).catch((failure) => {
      console.error('canvasToTempFilePath 失败', failure)
      throw failure
    })
    console.log('海报数据', path.slice(0, 50))
    return path
  }

  /**
   * Sets the pen's font first, as the width depends on it. Where the surface tells no heights, the
   * font's pixel size stands in: "600 80px PingFang SC" gives 80, and a font without pixels 10.
   */
  private async measure(text: string, font: string) {
    this.canvas.pen.font = font
    const { width = 0, actualBoundingBoxAscent, fontBoundingBoxAscent, actualBoundingBoxDescent, fontBoundingBoxDescent } = await this.canvas.measure(text)
    const [ascent, descent] = [actualBoundingBoxAscent ?? fontBoundingBoxAscent, actualBoundingBoxDescent ?? fontBoundingBoxDescent]
    // A hidden canvas tells no heights.
    const height = ascent === undefined || descent === undefined ? Number.parseFloat(font.match(/([\d.]+)px/)?.[1] ?? '10') : ascent + descent
    return { width, height }
  }

  private async layOut(node: PosterElement, font: string): Promise<Layout> {
    const surroundings: Surroundings = {
      parent: this.currentParentConfig,
      root: this.config,
      font,
      measure: (text, font) => this.measure(text, font),
      fetchImage: source => this.fetchImage(source),
    }
    await sizeNode(node, surroundings)
    // `sizeNode` has written the sizes into the node by now.
    const [width, height] = [Number(node.width), Number(node.height)]
    const { left, right, top, bottom } = resolveBoxSpacing(node.padding)
    const { x, y } = this.place(node, width, height)
    const contentWidth = Math.max(0, width - left - right)
    const unused = isRow(node) ? contentWidth - (node.childrenWidth ?? 0) : 0
    // Moves the start of a row's children. With 300 inside and children of 101, 199 is unused:
    // "center" moves them by 100 and "flex-end" by 199.
    const shift = node.justify === 'center' ? Math.ceil(unused / 2) : node.justify === 'flex-end' ? Math.ceil(unused) : 0

    const layout = { width, height, positionX: x, positionY: y, contentWidth, contentHeight: Math.max(0, height - top - bottom), contentX: x + left + shift, contentY: y + top }
    node._layout = layout
    // A copy, so that moving its content position leaves `_layout` as it was. `draw` gets this
    // very object, so what it changes there is what `place` reads for the next child.
    return node.layout = { ...layout }
  }

  /**
   * A node without `position` goes to the container's current content position, and its offsets
   * are ignored. For the others offsets count from the container's outer edge, with `left` before
   * `right` and `top` before `bottom`: 40 wide with `right` 10 in a box of 200 starts at 150. An
   * offset of null counts as 0, while undefined counts as none.
   */
  private place(node: PosterElement, width: number, height: number) {
    const [top, right, bottom, left] = [node.top, node.right, node.bottom, node.left].map(numberGiven)
    const container = (node.position === 'fixed' ? this.config : this.currentParentConfig).layout!
    if (!node.position)
      return { x: container.contentX, y: container.contentY }
    return {
      x: left !== undefined ? container.positionX + left : right !== undefined ? container.positionX + container.width - width - right : container.contentX,
      y: top !== undefined ? container.positionY + top : bottom !== undefined ? container.positionY + container.height - height - bottom : container.contentY,
    }
  }

  /**
   * Resolves to the node's layout, by whose width or height the caller moves on to the next child.
   */
  private async draw(node: PosterElement, inherited: Style): Promise<Layout> {
    const layout = await this.layOut(node, inherited.font)
    const style = { font: node.font ?? inherited.font, color: node.color ?? inherited.color }
    const { pen } = this.canvas
    // A box without area, such as a column with no height, gets no background and no clipping, but
    // its text and children are still drawn.
    const hasArea = layout.width > 0 && layout.height > 0
    const isClipped = hasArea && radiusOf(node) !== 0
    if (isClipped) {
      pen.save()
      this.outline(layout, radiusOf(node))
      pen.clip()
    }
    if (hasArea)
      await this.paintBox(node, layout)
    if (isText(node) && node.content)
      await this.paintText(node, layout, style)

    // Comes after the node's own layout and text, which need the parent on top of the stack and
    // not the node itself.
    this.parents.push(node)
    // One after the other: a child's place is known once the one before it has moved the content
    // position.
    for (const child of childrenOf(node)) {
      const { width, height } = await this.drawChild(child, node, style)
      if (isRow(node))
        layout.contentX += width
      else
        layout.contentY += height
    }
    // Back to the start, so that a positioned child without offsets doesn't land behind the last
    // one in the flow.
    Object.assign(layout, { contentX: node._layout!.contentX, contentY: node._layout!.contentY })
    for (const child of childrenOf(node, 'absolute'))
      await this.drawChild(child, node, style)
    // Before the "fixed" children, which belong to the whole picture and must not be cut by this
    // node's corners. It pairs with the `save` above and so depends on the same condition.
    if (isClipped)
      pen.restore()
    for (const child of childrenOf(node, 'fixed'))
      await this.drawChild(child, node, style)
    this.parents.pop()
    return layout
  }

  private drawChild(child: PosterElement, { lineHeight, textDecoration }: PosterElement, style: Style) {
    // Written into the child before it is laid out, so its own children inherit it in turn. A
    // value of its own wins, which is how "unset" ends a decoration.
    child.lineHeight ??= lineHeight
    child.textDecoration ??= textDecoration
    return this.draw(child, style)
  }

  private outline({ positionX: x, positionY: y, width, height }: Layout, radius: number) {
    drawRoundRect(this.canvas.pen, x, y, width, height, radius)
  }

  /**
   * Paints from back to front: colour, background image, then the node's own picture. Another
   * order would hide one under the other.
   */
  private async paintBox(node: PosterElement, layout: Layout) {
    console.log('开始渲染图片和背景色')
    const { color, image, imageSize } = backgroundOf(node)
    if (color) {
      this.outline(layout, radiusOf(node))
      this.canvas.pen.fillStyle = color
      this.canvas.pen.fill()
    }
    const [width, height] = imageSize ?? [layout.width, layout.height]
    if (image)
      await this.paintImage(image, layout, width, height)
    if (isImage(node))
      await this.paintImage(node.src!, layout, layout.width, layout.height)
    console.log('图片渲染完毕')
  }

  private async paintImage(source: ImageSource, { positionX, positionY }: Layout, width: number, height: number) {
    logImage('开始加载图片', source)
    const { drawable } = await this.fetchImage(source)
    logImage('图片加载完毕', source)
    // A file that held no picture is passed over, whereas one that couldn't be had has already
    // rejected and ends the rendering.
    if (drawable)
      this.canvas.pen.drawImage(drawable, positionX, positionY, width, height)
  }

  private async paintText(node: PosterElement, { contentX, contentY, contentWidth }: Layout, { font, color }: Style) {
    const { pen } = this.canvas
    // Filled in while the node is sized, so a text can't be painted before `layOut`.
    const { line, lineHeight, actualLineHeight, actualHeight } = node.textInfo!
    const lines = await breakLines(node.content!, contentWidth, line, async text => (await this.measure(text, font)).width)

    pen.font = font
    pen.fillStyle = color
    const { textLineGradient: colours } = node
    if (colours?.length) {
      const gradient = pen.createLinearGradient(0, 0, contentWidth, 0)
      // Spreads the colours evenly: three stand at 0, 0.5 and 1. The `Math.max` keeps a single
      // colour at 0 instead of dividing by zero.
      colours.forEach((colour, index) => gradient.addColorStop(index / Math.max(1, colours.length - 1), colour))
      pen.fillStyle = gradient
    }

    // The node that holds a text decorates it.
    const { textDecoration } = this.currentParentConfig
    lines.forEach(({ text, width }, index) => {
      // With a line height of 30 the middles lie 15, 45 and 75 below the top of the content.
      const middle = contentY + Math.ceil(lineHeight / 2) + index * lineHeight
      pen.fillText(text, contentX, middle)
      if (!textDecoration || textDecoration === 'unset')
        return
      // An underline lies half the text's height below the middle, so 10 for a height of 20. Other
      // values strike through the middle.
      const y = textDecoration === 'underline' ? middle + Math.min(actualLineHeight, actualHeight) / 2 : middle
      pen.lineWidth = DECORATION_WIDTH
      pen.strokeStyle = color
      pen.beginPath()
      pen.moveTo(contentX, y)
      pen.lineTo(contentX + width, y)
      pen.stroke()
    })
  }
}
