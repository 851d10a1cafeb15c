import { getCurrentInstance, nextTick, onMounted, onUnmounted, shallowRef, watchPostEffect } from 'vue'
import { isMiniProgram } from '@/utils/tools/system'

/** What the canvases of all targets have in common. */
export type Pen = Pick<CanvasRenderingContext2D, 'arc' | 'beginPath' | 'clip' | 'closePath' | 'createLinearGradient' | 'fill' | 'fillRect' | 'fillStyle' | 'fillText' | 'font' | 'lineCap' | 'lineJoin' | 'lineTo' | 'lineWidth' | 'moveTo' | 'quadraticCurveTo' | 'rect' | 'stroke' | 'strokeStyle' | 'textAlign'>

export interface CanvasSize {
  width: number
  height: number
}

type Paint = (pen: Pen, size: CanvasSize) => void
type MeasuredCanvas = CanvasSize & { node?: HTMLCanvasElement }

const MAX_RETRIES = 10
/** A box inside a carousel or a popup may still change its size after mounting. */
const SETTLING_DELAYS = [200, 520]
let canvasCount = 0

/**
 * Paints `<canvas :id="canvasId" :canvas-id="canvasId" type="2d" />` of this component once it has a size, and again
 * whenever state that `paint` reads changes. Sizes are in pixels. Call `redraw` when the box was hidden or resized by itself,
 * and `paintOver` to change a part of the picture and keep the rest. There is no `canvas` before it has a size.
 */
export function useMeasuredCanvas(paint: Paint) {
  const component = getCurrentInstance()!.proxy
  const canvasId = `measured-canvas-${++canvasCount}`
  const canvas = shallowRef<MeasuredCanvas>()
  let isMounted = false
  let retry: ReturnType<typeof setTimeout> | undefined
  let settling: ReturnType<typeof setTimeout>[] = []

  function adopt({ width, height, node }: MeasuredCanvas) {
    // Not with every painting: setting the size makes a new bitmap, and some canvases are painted many times a second.
    if (node) {
      const { pixelRatio } = uni.getWindowInfo()
      node.width = width * pixelRatio
      node.height = height * pixelRatio
    }
    canvas.value = { width, height, node }
  }

  function measure(attempt = 0) {
    if (!isMounted)
      return
    // In WeChat only a canvas that is drawn through its node scrolls with the page and lies under dialogs.
    const fields = { size: true, node: isMiniProgram() }
    uni.createSelectorQuery().in(component).select(`#${canvasId}`).fields(fields, (found) => {
      const { width = 0, height = 0, node } = (found ?? {}) as Partial<MeasuredCanvas>
      clearTimeout(retry)
      // Rounded down, or a ring that touches the edge would be cut off.
      if (width >= 2 && height >= 2)
        adopt({ width: Math.floor(width), height: Math.floor(height), node })
      else if (attempt < MAX_RETRIES)
        retry = setTimeout(() => measure(attempt + 1), 60 + 50 * attempt)
    }).exec()
  }

  function draw(paint: Paint, keepsPicture: boolean) {
    if (!canvas.value)
      return
    const { width, height, node } = canvas.value
    const pen = node?.getContext('2d') ?? uni.createCanvasContext(canvasId, component)
    pen.save()
    if (node) {
      if (!keepsPicture)
        pen.clearRect(0, 0, node.width, node.height)
      pen.scale(node.width / width, node.height / height)
    }
    paint(pen as Pen, { width, height })
    pen.restore()
    if ('draw' in pen)
      pen.draw(keepsPicture)
  }

  watchPostEffect(() => draw(paint, false))

  const redraw = () => nextTick(() => measure())

  onMounted(() => {
    isMounted = true
    measure()
    settling = SETTLING_DELAYS.map(delay => setTimeout(redraw, delay))
    // A phone was turned, or a folding one opened.
    uni.onWindowResize(redraw)
  })
  onUnmounted(() => {
    isMounted = false
    uni.offWindowResize(redraw)
    for (const timer of [retry, ...settling])
      clearTimeout(timer)
  })

  return { canvasId, canvas, redraw, paintOver: (paintPart: Paint) => draw(paintPart, true) }
}
