import type { PosterConfig, PreviewPosterConfig } from './posters'
import { shareImage } from '#phone/share'
import { toast } from '../toast'
import { saveMediaToAlbum } from '../tools/album'
import { paintPoster, paintPreview, POSTER, PREVIEW } from './posters'

/** The component in which the canvases are looked up. */
type Scope = object

/** Lets a canvas that has just been put on the screen get its size. */
const SETTLING_MS = 300
/** A canvas that has gone, or that meets a broken picture, never answers. */
const DRAWING_LIMIT_MS = 10_000

/** The latest drawing on each component's share poster. The preview's canvas has no say in whether that is ready. */
const latestPoster = new WeakMap<Scope, { isReady: boolean }>()

function exportCanvas(canvasId: string, scope: Scope) {
  return new Promise<string>((resolve, reject) => {
    uni.canvasToTempFilePath({ canvasId, success: ({ tempFilePath }) => resolve(tempFilePath), fail: reject }, scope)
  })
}

async function drawAndExport(canvasId: string, scope: Scope, paint: (context: UniApp.CanvasContext) => Promise<void>) {
  let limit: ReturnType<typeof setTimeout> | undefined
  try {
    const context = uni.createCanvasContext(canvasId, scope)
    await paint(context)
    await new Promise(resolve => setTimeout(resolve, SETTLING_MS))
    return await new Promise<string>((resolve, reject) => {
      limit = setTimeout(() => reject(new Error('绘制超时')), DRAWING_LIMIT_MS)
      context.draw(true, () => exportCanvas(canvasId, scope).then(resolve, reject))
    })
  }
  catch (failure) {
    console.warn('海报生成失败', failure)
  }
  finally {
    clearTimeout(limit)
  }
}

/** Resolves with the picture's path, or with nothing when it could not be made. */
export async function generatePoster(config: PosterConfig, scope: Scope) {
  if (!config.bgUrl || !config.qrcodeBase64)
    return void toast('参数缺失')
  const poster = { isReady: false }
  latestPoster.set(scope, poster)
  const path = await drawAndExport(POSTER.canvasId, scope, context => paintPoster(context, config))
  poster.isReady = !!path
  return path
}

/** The picture of a share card. Resolves like `generatePoster`. */
export async function previewPoster(config: PreviewPosterConfig | undefined, scope: Scope) {
  if (!config)
    return void toast('配置缺失')
  if (!config.backgroundImage || !config.goodsInfo?.goodsImg)
    return void toast('图片参数缺失')
  return drawAndExport(PREVIEW.canvasId, scope, context => paintPreview(context, config))
}

async function exportReadyPoster(scope: Scope, failureText: string) {
  if (!latestPoster.get(scope)?.isReady)
    return void toast('海报生成中...')
  return exportCanvas(POSTER.canvasId, scope).catch(() => void toast(failureText, { icon: 'error' }))
}

export async function sharePosterToFriend(scope: Scope) {
  const path = await exportReadyPoster(scope, '分享失败')
  if (!path)
    return
  await shareImage(path).catch((failure) => {
    if (!failure?.errMsg?.includes('cancel'))
      toast('分享失败', { icon: 'error' })
  })
}

export async function savePosterToAlbum(scope: Scope) {
  const path = await exportReadyPoster(scope, '生成失败')
  if (path)
    await saveMediaToAlbum(path).then(() => toast('已保存到相册', { icon: 'success' }), () => toast('保存失败', { icon: 'error' }))
}
