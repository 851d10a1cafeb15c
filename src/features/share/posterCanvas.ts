/*
 * Draws the poster and the preview on a canvas each, and sends the finished poster to a friend or
 * to the album. `generatePoster` notes for its scope whether the drawing succeeded, and both ways
 * out look at that note before they export the canvas. They therefore need the very scope object
 * that the poster was drawn with. The preview's path goes straight to its caller and leaves the
 * note alone.
 */
import type { PosterConfig, PreviewPosterConfig } from './posters'
import type { CanvasScope } from '@/utils/canvasPicture'
import { drawPicture, exportCanvas } from '@/utils/canvasPicture'
import { toast } from '@/utils/toast'
import { saveMediaToAlbum } from '@/utils/tools/album'
import { shareImage } from '#phone/share'
import { paintPoster, paintPreview, POSTER, PREVIEW } from './posters'

/** The latest drawing on each component's share poster. The preview's canvas has no say in whether that is ready. */
const latestPoster = new WeakMap<CanvasScope, { isReady: boolean }>()

/**
 * `void` turns a failure into an empty result, so callers test the path and need no `catch`.
 */
function drawAndExport(canvasId: string, scope: CanvasScope, paint: (context: UniApp.CanvasContext) => Promise<void>) {
  return drawPicture(canvasId, scope, paint).catch(failure => void console.warn('海报生成失败', failure))
}

/** Resolves with the picture's path, or with nothing when it could not be made. */
export async function generatePoster(config: PosterConfig, scope: CanvasScope) {
  if (!config.bgUrl || !config.qrcodeBase64)
    return void toast('参数缺失')
  // A new object for each drawing, stored before the wait: until it ends, the scope counts as not
  // ready. An earlier drawing that ends later marks only its own replaced object.
  const poster = { isReady: false }
  latestPoster.set(scope, poster)
  const path = await drawAndExport(POSTER.canvasId, scope, context => paintPoster(context, config))
  poster.isReady = !!path
  return path
}

/** The picture of a share card. Resolves like `generatePoster`. */
export async function previewPoster(config: PreviewPosterConfig | undefined, scope: CanvasScope) {
  if (!config)
    return void toast('配置缺失')
  if (!config.backgroundImage || !config.goodsInfo?.goodsImg)
    return void toast('图片参数缺失')
  return drawAndExport(PREVIEW.canvasId, scope, context => paintPreview(context, config))
}

async function exportReadyPoster(scope: CanvasScope, failureText: string) {
  // Also holds for a scope that has drawn no poster yet.
  if (!latestPoster.get(scope)?.isReady)
    return void toast('海报生成中...')
  return exportCanvas(POSTER.canvasId, scope).catch(() => void toast(failureText, { icon: 'error' }))
}

export async function sharePosterToFriend(scope: CanvasScope) {
  const path = await exportReadyPoster(scope, '分享失败')
  if (!path)
    return
  // A user who cancels gets no error toast.
  await shareImage(path).catch((failure) => {
    if (!failure?.errMsg?.includes('cancel'))
      toast('分享失败', { icon: 'error' })
  })
}

export async function savePosterToAlbum(scope: CanvasScope) {
  const path = await exportReadyPoster(scope, '生成失败')
  if (path)
    await saveMediaToAlbum(path).then(() => toast('已保存到相册', { icon: 'success' }), () => toast('保存失败', { icon: 'error' }))
}
