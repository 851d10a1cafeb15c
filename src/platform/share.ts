import { toImageDataUrl } from '@/utils/imageDataUrl'

export type ShareMessage = Pick<UniApp.ShareOptions, 'type' | 'title' | 'summary' | 'imageUrl' | 'href' | 'miniProgram'>

/** Sends to a WeChat chat. Only the apps can: a mini-programme shares through a button with `open-type="share"`. */
export function shareToWeixin(message: ShareMessage) {
  return new Promise<unknown>((resolve, reject) => {
    uni.share({ provider: 'weixin', scene: 'WXSceneSession', ...message, success: resolve, fail: reject })
  })
}

/** Offers a local picture for sending. The apps have no menu for that and go straight to WeChat. */
export async function shareImage(path: string, menu: { needShowEntrance?: boolean } = {}) {
  // #ifdef MP-WEIXIN
  await uni.showShareImageMenu({ path, ...menu })
  // #endif
  // #ifndef MP-WEIXIN
  await shareToWeixin({ type: 2, imageUrl: path })
  // #endif
}

/** The path of a smaller copy of a local picture. */
export function compressImage(src: string, quality: number) {
  return new Promise<string>((resolve, reject) => {
    uni.compressImage({ src, quality, success: ({ tempFilePath }) => resolve(tempFilePath), fail: reject })
  })
}

/** Makes Base64 drawable on a canvas. WeChat's canvas takes files only; the others take a data address. */
export async function drawableImage(base64: string, fileName: string) {
  let path = toImageDataUrl(base64)
  // #ifdef MP-WEIXIN
  const { env } = uni as unknown as { env?: { USER_DATA_PATH?: string } }
  if (!env?.USER_DATA_PATH)
    throw new Error('无法取得本地用户目录')
  path = `${env.USER_DATA_PATH}/${fileName}`
  await new Promise((resolve, reject) => {
    uni.getFileSystemManager().writeFile({ filePath: path, data: base64, encoding: 'base64', success: resolve, fail: reject })
  })
  // #endif
  return path
}
