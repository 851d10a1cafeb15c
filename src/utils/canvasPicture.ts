import { sleep, withTimeout } from './tools/timing'

/** The component in which a canvas is looked up. */
export type CanvasScope = object

type PictureOptions = Pick<UniApp.CanvasToTempFilePathOptions, 'width' | 'height' | 'destWidth' | 'destHeight' | 'fileType' | 'quality'> & {
  /** In WeChat, for a canvas that is drawn through its node. */
  canvas?: object
}

/** Lets a canvas that has just been put on the screen get its size. */
export const settleCanvas = () => sleep(300)
/** A canvas that has gone, or that meets a broken picture, never answers. */
const DRAWING_LIMIT_MS = 10_000

/** Resolves with a path that can be drawn on a canvas. */
export function loadImage(src: string) {
  return new Promise<string>((resolve, reject) => uni.getImageInfo({ src, success: ({ path }) => resolve(path), fail: reject }))
}

/** Resolves with the path of a temporary file that holds what the canvas shows. */
export function exportCanvas(canvasId: string, scope: CanvasScope, options?: PictureOptions) {
  return new Promise<string>((resolve, reject) => {
    uni.canvasToTempFilePath({
      ...options,
      canvasId,
      success: ({ tempFilePath }) => tempFilePath ? resolve(tempFilePath) : reject(new Error('导出图片失败')),
      fail: reject,
    }, scope)
  })
}

/** Puts on the settled canvas what has been drawn in its context, and exports it. */
export function exportDrawing(context: UniApp.CanvasContext, canvasId: string, scope: CanvasScope, options?: PictureOptions) {
  const exported = new Promise<string>(resolve => context.draw(true, () => resolve(exportCanvas(canvasId, scope, options))))
  return withTimeout(exported, DRAWING_LIMIT_MS, () => new Error('绘制超时'))
}

/** Paints `<canvas :canvas-id="canvasId" />`, which may lie off the screen, and exports it. */
export async function drawPicture(canvasId: string, scope: CanvasScope, paint: (context: UniApp.CanvasContext) => unknown, options?: PictureOptions) {
  const context = uni.createCanvasContext(canvasId, scope)
  await paint(context)
  await settleCanvas()
  return exportDrawing(context, canvasId, scope, options)
}
