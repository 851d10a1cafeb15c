export interface PhoneProfile {
  /** What the app runs in: "app", "web" or "mp-weixin". */
  uniPlatform: string
  /** Also true in the demo, which claims to be a phone but runs on the web's page framework. */
  isWebBuild: boolean
  platform: string
  osName: string
  system: string
  brand: string
  /** 0 when it is not known, as on every system but Android. */
  androidSdkLevel: number
  appVersion: string
  /** The version of the hot-update package, when one is installed. */
  resourceVersion: string
  compilerVersion: string
  statusBarHeight: number
  /** Empty outside a mini-programme. */
  miniProgramAppId: string
}

let profile: PhoneProfile | undefined

function readProfile(): PhoneProfile {
  const info: UniApp.GetSystemInfoResult & { osAndroidAPILevel?: number } = uni.getSystemInfoSync()
  let miniProgramAppId = ''
  // #ifdef MP-WEIXIN
  miniProgramAppId = uni.getAccountInfoSync().miniProgram.appId
  // #endif
  return {
    uniPlatform: info.uniPlatform ?? '',
    isWebBuild: info.uniPlatform === 'web',
    platform: info.platform ?? '',
    osName: info.osName ?? '',
    system: info.system ?? '',
    brand: info.deviceBrand ?? info.brand ?? '',
    androidSdkLevel: info.osAndroidAPILevel ?? 0,
    appVersion: info.appVersion ?? info.version ?? '',
    resourceVersion: info.appWgtVersion ?? '',
    compilerVersion: info.uniCompileVersion ?? '',
    statusBarHeight: info.statusBarHeight ?? 0,
    miniProgramAppId,
  }
}

export function getPhoneProfile() {
  return profile ??= readProfile()
}
