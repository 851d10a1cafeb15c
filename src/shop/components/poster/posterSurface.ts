import type { PosterImage } from './posterImages'
import type { Pen } from '@/hooks/useMeasuredCanvas'
import type { CanvasScope } from '@/utils/canvasPicture'
import { exportCanvas, exportDrawing, settleCanvas } from '@/utils/canvasPicture'
import { sleep } from '@/utils/tools/timing'

export interface Size {
  width: number
  height: number
}

export interface PosterSurface {
  pen: Pen & Pick<CanvasRenderingContext2D, 'measureText' | 'restore' | 'save' | 'textBaseline'> & { drawImage: (image: any, x: number, y: number, width: number, height: number) => void }
  /** With the pen's font. */
  measure: (text: string) => Promise<Partial<TextMetrics>>
  loadImage: (path: string) => Promise<PosterImage>
  /** Resolves with the path of a picture of this size. */
  save: (size: Size) => Promise<string>
}

const BROKEN: PosterImage = { width: 0, height: 0 }
const OFFSCREEN_SETTLING_MS = 500

/** WeChat's. It needs no place on the page. */
export function offscreenSurface({ width, height }: Size, component: CanvasScope): PosterSurface {
  const canvas = (uni.createOffscreenCanvas as (options: object) => UniNamespace.OffscreenCanvas)({ type: '2d', width, height, compInst: component })
  const pen = canvas.getContext('2d')

  return {
    pen,
    measure: async text => pen.measureText(text),
    loadImage: path => new Promise((resolve) => {
      const image = canvas.createImage() as unknown as HTMLImageElement
      image.onload = () => resolve({ width: image.width, height: image.height, drawable: image })
      image.onerror = () => resolve(BROKEN)
      image.src = path
    }),
    async save(size) {
      await sleep(OFFSCREEN_SETTLING_MS)
      return exportCanvas('', component, { canvas, width, height, destWidth: size.width, destHeight: size.height })
    },
  }
}

/** How large a `<canvas>` is to be for a picture of `size`: its own pixels are finer than those of the page. */
export function pageSize({ width, height }: Size) {
  const { pixelRatio } = uni.getWindowInfo()
  return { width: width / pixelRatio, height: height / pixelRatio }
}

/** For the apps and the web: a `<canvas>` of `component`, `pageSize` large, somewhere off the screen. */
export function hiddenSurface(size: Size, component: CanvasScope, canvasId: string): PosterSurface {
  const context = uni.createCanvasContext(canvasId, component)
  const measureText = context.measureText as (text: string, later?: (metrics: TextMetrics) => void) => TextMetrics
  const settled = settleCanvas()
  const ratio = pageSize({ width: 1, height: 1 }).width
  context.scale(ratio, ratio)
  // HarmonyOS gives the width over the callback; the others at once, and never call back.
  const answersLater = !measureText.call(context, '字').width

  return {
    pen: context as unknown as PosterSurface['pen'],
    measure: text => new Promise((resolve) => {
      const metrics = measureText.call(context, text, resolve)
      if (!answersLater)
        resolve(metrics)
    }),
    async loadImage(path) {
      const info = await uni.getImageInfo({ src: path }).catch(() => undefined)
      if (info)
        return { width: info.width, height: info.height, drawable: path }
      // The apps can draw a data address, but not measure it: its node has to give the size.
      return path.startsWith('data:') ? { ...BROKEN, drawable: path } : BROKEN
    },
    async save({ width, height }) {
      await settled
      return exportDrawing(context, canvasId, component, { ...pageSize(size), destWidth: width, destHeight: height })
    },
  }
}
