import { sleep } from '@/utils/tools/timing'

/** What a system does not report is missing: Android says nothing of the album, the web nothing at all. */
type AuthorizeSettings = Partial<Pick<UniApp.GetAppAuthorizeSettingResult, 'albumAuthorized' | 'bluetoothAuthorized' | 'cameraAuthorized' | 'locationAuthorized'>>

/** The permissions of a request, sorted by what the user answered. */
export interface AndroidAnswer {
  granted?: string[]
  deniedPresent?: string[]
  deniedAlways?: string[]
}

type SystemSwitches = Partial<Pick<UniApp.GetsystemsettingResult, 'bluetoothEnabled' | 'bluetoothError' | 'locationEnabled'>>

const PERMISSION_GRANTED = 0
/** By the system's number. The second is a restriction, such as by parental controls. */
const IOS_AUTHORIZATIONS = ['not determined', 'denied', 'denied', 'authorized'] as const
const ANSWER_TIMEOUT = 60_000

let iosCentral: PlusIosInstanceObject | undefined

export function getAuthorizeSettings(): AuthorizeSettings {
  return uni.getAppAuthorizeSetting?.() ?? {}
}

/** The phone's own switches, which hold for every app. One that can't be read is missing. */
export function getSystemSwitches(): SystemSwitches {
  return uni.getSystemSetting?.() ?? {}
}

export function isLocationServiceOff() {
  return getSystemSwitches().locationEnabled === false
}

/** Opens the app's page in the system settings. False when there is none, or when it didn't open. */
export function openAppSettings() {
  return new Promise<boolean>((resolve) => {
    if (!uni.openAppAuthorizeSetting)
      return resolve(false)
    uni.openAppAuthorizeSetting({
      success: () => resolve(true),
      fail(failure) {
        console.warn('系统设置打开失败', failure)
        resolve(false)
      },
    })
  })
}

/**
 * Where the user lets the app locate after all. WeChat keeps his answer to a mini-programme in a page of its own, which it
 * opens only for a tap; the system's page helps when WeChat itself may not locate.
 */
export async function openLocationSettings() {
  // #ifdef MP-WEIXIN
  if (getAuthorizeSettings().locationAuthorized !== 'denied')
    return new Promise<boolean>(resolve => uni.openSetting({ success: () => resolve(true), fail: () => resolve(false) }))
  // #endif
  return openAppSettings()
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

let lastAnswer: Promise<unknown> = Promise.resolve()

/**
 * Shows the system's own dialog. No answer for a minute is a no for this time: he may still be reading. Rejects when the request fails, and outside the Android app.
 * Android refuses a request while the user is still answering another one, so each waits for the one before.
 */
export function askAndroidPermissions(permissions: string[]) {
  const answer = lastAnswer.then(() => new Promise<AndroidAnswer>((resolve, reject) => {
    if (!hasAndroidBridge())
      return reject(new Error('no Android bridge'))
    plus.android.requestPermissions(permissions, resolve, reject)
    setTimeout(resolve, ANSWER_TIMEOUT, { deniedPresent: permissions })
  }))
  lastAnswer = answer.catch(() => {})
  return answer
}

/** Undefined where it can't be read, as outside the iOS app. */
export function getIosBluetoothAuthorization(): typeof IOS_AUTHORIZATIONS[number] | undefined {
  try {
    return IOS_AUTHORIZATIONS[plus.ios.invoke('CBManager', 'authorization')]
  }
  catch {
    return undefined
  }
}

/** The state of the system's Bluetooth central, whose first use makes iOS ask for the permission. With `wait`, looks every so many ms for the user's answer. */
export async function queryIosCentralState(wait = 0): Promise<number | undefined> {
  try {
    iosCentral ??= plus.ios.newObject('CBCentralManager')
    for (let looks = wait && ANSWER_TIMEOUT / wait; looks > 0; looks--) {
      await sleep(wait)
      if (getIosBluetoothAuthorization() !== 'not determined')
        break
    }
    return plus.ios.invoke(iosCentral, 'state') ?? undefined
  }
  catch {
    return undefined
  }
}
