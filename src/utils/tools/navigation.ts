import { getCurrentInstance } from 'vue'
import { appCache } from '@/utils/cache'
import { openPage } from '@/utils/route'
import { getPhoneProfile } from '#phone/profile'
import { closeNativeSplash } from '#phone/splash'
import { delayRun } from './timing'

export const LOGIN_ROUTE = 'package-login/pages/login/index'
const RELAUNCH_GUARD_MS = 2000

let lastRelaunchAt = 0

/**
 * Resolves once the login page has replaced all others. Never settles when that page
 * is open already or on its way, so nothing that must happen may wait for it.
 */
export function goToLogin() {
  return new Promise<void>((resolve, reject) => {
    const isOpen = getCurrentPages().some(page => page.route === LOGIN_ROUTE)
    // A clock that was set back must not bar the way to the login page.
    const isOnItsWay = Math.abs(Date.now() - lastRelaunchAt) < RELAUNCH_GUARD_MS
    if (isOpen || isOnItsWay)
      return

    lastRelaunchAt = Date.now()
    uni.reLaunch({ url: `/${LOGIN_ROUTE}`, success: () => resolve(), fail: reject })
  })
}

export function closeSplashscreen() {
  if (getPhoneProfile().osName.toLowerCase() === 'ios')
    delayRun(closeNativeSplash, 300)
  else
    closeNativeSplash()
}

/** Whoever has no scale yet is sent to look for one. */
export function goToBodyFatMeasure() {
  const user = appCache.get('user-info')
  openPage(user && user.bodyFatMac ? '/package-health/pages/body-fat-measure/index' : '/package-health/pages/body-fat-scale-scan/index')
}

/** The page or component whose set-up is running; an empty record at any other time. */
export function getCurrentPage() {
  return getCurrentInstance()?.proxy ?? {}
}
