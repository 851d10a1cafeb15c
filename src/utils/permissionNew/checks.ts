// Each check resolves true when the app may go ahead, and rejects with a `PermissionError` otherwise.
import type { PermissionGuideOptions } from './guide'
import { storage } from '@/utils/storage'
import { getAuthorizeSettings, hasAndroidBridge, isLocationServiceOff, openAppSettings } from '#phone/permissions'
import { getPhoneProfile } from '#phone/profile'
import { hasAndroidPermission, requestAndroidPermission } from './android'
import { showPermissionGuide } from './guide'
import { PermissionCode, PermissionError } from './PermissionError'

/**
 * `authorization` names the field to read from the system's settings. `androidName` is a function,
 * so the level is read at each check and not when the module loads.
 */
const album = {
  androidName: () => `android.permission.${getPhoneProfile().androidSdkLevel >= 33 ? 'READ_MEDIA_IMAGES' : 'READ_EXTERNAL_STORAGE'}`,
  authorization: 'albumAuthorized',
  firstTimeText: '需要访问您的相册权限以选择图片',
  settingsText: '请在系统设置中开启相册权限',
} as const

const camera = {
  androidName: () => 'android.permission.CAMERA',
  authorization: 'cameraAuthorized',
  firstTimeText: '需要访问您的相机权限以拍照',
  settingsText: '请在系统设置中开启相机权限',
} as const

/**
 * Both records have the same keys, so `requireMedia` can treat them alike.
 */
type MediaPermission = typeof album | typeof camera

export function checkAlbumPermission(options: PermissionGuideOptions = {}) {
  return runCheck(() => requireMedia(album, options))
}

export function checkCameraPermission(options: PermissionGuideOptions = {}) {
  return runCheck(() => requireMedia(camera, options))
}

/**
 * Only a denial, or a granted permission with the service off, stops the caller. Any other state,
 * such as one not yet decided, resolves true.
 */
export function checkLocationPermission(options: PermissionGuideOptions = {}) {
  return runCheck(async () => {
    const settings = getAuthorizeSettings()
    if (settings.locationAuthorized === 'denied')
      await sendToSettings('请在系统设置中开启定位权限', options, settings)
    else if (settings.locationAuthorized === 'authorized' && isLocationServiceOff())
      await sendToSettings('请在系统设置中开启定位服务', options, settings, '请开启服务后重试')
  })
}

/**
 * Turns every failure into a `PermissionError`: one thrown on purpose keeps its code, anything
 * else becomes `checkFailed` with the original error attached.
 */
async function runCheck(check: () => Promise<void>): Promise<true> {
  try {
    await check()
    return true
  }
  catch (error) {
    throw error instanceof PermissionError ? error : new PermissionError('App权限检查异常', PermissionCode.checkFailed, error)
  }
}

async function requireMedia(permission: MediaPermission, options: PermissionGuideOptions) {
  if (hasAndroidBridge())
    return requireOnAndroid(permission, options)
  // Elsewhere the system asks by itself at the first use: only a denial needs us.
  const settings = getAuthorizeSettings()
  // An undecided permission passes here too, as the later use of the camera or album brings up the
  // system's question.
  if (settings[permission.authorization] === 'denied')
    await sendToSettings(permission.settingsText, options, settings)
}

/** The system is asked once, after we have said why. From then on the way leads through its settings. */
async function requireOnAndroid(permission: MediaPermission, options: PermissionGuideOptions) {
  // The name is also part of the storage key, so a phone that moves from level 32 to 33 is asked
  // anew for the album.
  const name = permission.androidName()
  if (hasAndroidPermission(name))
    return
  // Looked at only after the permission itself, so a grant made in the settings counts at once in
  // spite of the mark.
  if (storage.get(`PERM_ASKED_${name}`))
    return sendToSettings(permission.settingsText, options)

  // The guide's own default label speaks of the settings, which would be wrong for a first
  // request.
  await requireConsent(permission.firstTimeText, { ...options, confirmText: options.confirmText ?? '去授权' })
  // Must stay between consent and request: earlier, a cancel would use up the request; later, an
  // app closed during the system's question would ask again.
  storage.set(`PERM_ASKED_${name}`, true)
  const { granted } = await requestAndroidPermission(name)
  if (!granted)
    throw new PermissionError('授权失败', PermissionCode.notGranted)
}

/**
 * The caller's `content` wins over the default text. Returns only on a confirmation, so what
 * follows it may rely on consent.
 */
async function requireConsent(defaultText: string, options: PermissionGuideOptions, cause?: unknown) {
  if (!await showPermissionGuide(options.content ?? defaultText, options))
    throw new PermissionError('用户取消授权', PermissionCode.cancelled, cause)
}

/**
 * Never resolves: opening the settings doesn't tell what the user changes there, so the caller has
 * to run the check again.
 */
async function sendToSettings(defaultText: string, options: PermissionGuideOptions, cause?: unknown, retryText = '请开启权限后重试'): Promise<never> {
  await requireConsent(defaultText, options, cause)
  openAppSettings()
  throw new PermissionError(retryText, PermissionCode.sentToSettings, cause)
}
