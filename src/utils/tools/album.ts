import type { PermissionGuideOptions } from '@/utils/permissionNew/guide'
import type { MediaKind } from '#phone/album'
import { confirmInModal } from '@/utils/permissionNew/guide'
import { saveToAlbum } from '#phone/album'
import { getAuthorizeSettings, openAppSettings } from '#phone/permissions'

/** For saving, where the system asks by itself the first time. Choosing pictures needs `checkAlbumPermission`. */
export async function getAlbumPermission(options: PermissionGuideOptions = {}): Promise<true> {
  if (getAuthorizeSettings().albumAuthorized !== 'denied')
    return true
  if (!await confirmInModal({ title: '温馨提醒', content: '请在系统设置中开启相册权限', confirmText: '去设置', ...options }))
    throw new Error('用户取消授权')
  openAppSettings()
  throw new Error('请开启权限后重试')
}

async function download(url: string) {
  uni.showLoading({ title: '正在下载...', mask: true })
  try {
    const { statusCode, tempFilePath } = await new Promise<UniApp.DownloadSuccessData>((resolve, reject) => {
      uni.downloadFile({ url, success: resolve, fail: reject })
    })
    if (statusCode !== 200)
      throw new Error('下载失败')
    return tempFilePath
  }
  finally {
    uni.hideLoading()
  }
}

/** Saves a local file or a web address. Telling the user how it went is left to the caller. */
export async function saveMediaToAlbum(source: string, kind: MediaKind = 'image') {
  if (!source)
    throw new Error('地址不能为空')
  await getAlbumPermission()
  const filePath = /^https?:\/\//.test(source) ? await download(source) : source
  await saveToAlbum(filePath, kind).catch((failure) => {
    throw Object.assign(new Error(failure?.errMsg || '保存失败'), { errno: failure?.errno })
  })
  return { success: true, message: '保存成功' }
}
