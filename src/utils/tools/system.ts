import { getPhoneProfile } from '#phone/profile'

function facts() {
  const { platform, osName, system } = getPhoneProfile()
  return { platform: platform.toLowerCase(), osName: osName.toLowerCase(), system: system.toLowerCase() }
}

export function isHarmonyOS() {
  const { platform, osName, system } = facts()
  return ['ohos', 'ohos_pc'].includes(platform) || osName === 'harmonyos' || /openharmony|harmonyos/.test(system)
}

export function isIOS() {
  const { platform, osName } = facts()
  return osName === 'ios' || ['ios', 'mac'].includes(platform)
}

export function isAndroid() {
  const { platform, osName } = facts()
  return !isHarmonyOS() && !isIOS() && [osName, platform].includes('android')
}

export function systemName() {
  if (isHarmonyOS())
    return 'harmony'
  if (isIOS())
    return 'ios'
  return isAndroid() ? 'android' : ''
}

export function isMiniProgram() {
  return getPhoneProfile().uniPlatform.startsWith('mp-')
}

export function getDeviceEnv() {
  return getPhoneProfile().platform || 'unknown'
}

/** The version that is running: a hot-update package's, else the app's own. */
export function runningVersion() {
  const { resourceVersion, appVersion } = getPhoneProfile()
  return resourceVersion || appVersion
}
