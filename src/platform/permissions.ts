/** What a system does not report is missing: Android says nothing of the album, the web nothing at all. */
export type AuthorizeSettings = Partial<Pick<UniApp.GetAppAuthorizeSettingResult, 'albumAuthorized' | 'cameraAuthorized' | 'locationAuthorized'>>

/** The permissions of a request, sorted by what the user answered. */
export interface AndroidAnswer {
  granted?: string[]
  deniedPresent?: string[]
  deniedAlways?: string[]
}

const PERMISSION_GRANTED = 0

export function getAuthorizeSettings(): AuthorizeSettings {
  return uni.getAppAuthorizeSetting?.() ?? {}
}

/** The phone's own switch, which holds for every app. False where it can't be read. */
export function isLocationServiceOff() {
  return uni.getSystemSetting?.().locationEnabled === false
}

/** Opens the app's page in the system settings. */
export function openAppSettings() {
  uni.openAppAuthorizeSetting?.({ fail: failure => console.warn('系统设置打开失败', failure) })
}

/** Only the Android app has it: on an Android phone, WeChat and the browser ask for permissions themselves. */
export function hasAndroidBridge() {
  return typeof plus !== 'undefined' && plus.os?.name === 'Android' && !!plus.android
}

export function hasAndroidPermission(permission: string) {
  if (!hasAndroidBridge())
    return false
  try {
    const compat = plus.android.importClass('androidx.core.content.ContextCompat') as unknown as {
      checkSelfPermission: (activity: unknown, permission: string) => number
    }
    return compat.checkSelfPermission(plus.android.runtimeMainActivity(), permission) === PERMISSION_GRANTED
  }
  catch {
    return activityHolds(permission)
  }
}

function activityHolds(permission: string) {
  try {
    return plus.android.invoke(plus.android.runtimeMainActivity(), 'checkSelfPermission', permission) === PERMISSION_GRANTED
  }
  catch {
    return false
  }
}

/** Shows the system's own dialog. Rejects when the request fails, and outside the Android app. */
export function askAndroidPermissions(permissions: string[]) {
  return new Promise<AndroidAnswer>((resolve, reject) => {
    if (hasAndroidBridge())
      plus.android.requestPermissions(permissions, resolve, reject)
    else
      reject(new Error('no Android bridge'))
  })
}
