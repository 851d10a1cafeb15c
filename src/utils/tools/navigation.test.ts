import type { UserProfile } from '@/domain/account/user'
import { describe, expect, it, vi } from 'vitest'
import { appCache } from '@/utils/cache'
import { setSystem } from '~demo/phone/profile'
import { isSplashShowing } from '~demo/phone/splash'
import { host } from '~tests/unit/host'
import { closeSplashscreen, goToBodyFatMeasure, goToLogin } from './navigation'

const relaunch = 'reLaunch /package-login/pages/login/index'

describe('goToLogin', () => {
  it('relaunches once in two seconds, and settles only when it did', async () => {
    vi.useFakeTimers({ now: new Date(2025, 0, 3) })
    const settled = vi.fn()
    await goToLogin()
    vi.advanceTimersByTime(1999)
    goToLogin().finally(settled)
    await vi.advanceTimersByTimeAsync(1)
    expect(host.navigations).toEqual([relaunch])

    await goToLogin()
    expect(host.navigations).toEqual([relaunch, relaunch])
    expect(settled).not.toHaveBeenCalled()
  })

  it('leaves a user alone who is reading a page opened from the login page', () => {
    vi.useFakeTimers({ now: new Date(2025, 0, 2) })
    host.pages = [{ route: 'package-login/pages/login/index' }, { route: 'package-other/pages/webview/index' }]
    goToLogin()
    expect(host.navigations).toEqual([])
  })

  it('rejects when the page does not open', async () => {
    vi.useFakeTimers({ now: new Date(2025, 0, 1) })
    vi.spyOn(uni, 'reLaunch').mockImplementation((options: UniNamespace.ReLaunchOptions) => options.fail?.({ errMsg: 'reLaunch:fail' }) as never)
    await expect(goToLogin()).rejects.toEqual({ errMsg: 'reLaunch:fail' })
  })
})

describe('closeSplashscreen', () => {
  it.each([['android', 0], ['harmony', 0], ['ios', 300]] as const)('closes it on %s after %i ms', (system, delay) => {
    vi.useFakeTimers({ now: 0 })
    setSystem(system)
    closeSplashscreen()
    expect(isSplashShowing()).toBe(delay > 0)
    vi.runAllTimers()
    expect([isSplashShowing(), Date.now()]).toEqual([false, delay])
  })
})

describe('goToBodyFatMeasure', () => {
  it('looks for a scale until one is bound', () => {
    goToBodyFatMeasure()
    appCache.set('user-info', { bodyFatMac: 'C4:7F:0E:12:34:56' } as UserProfile)
    goToBodyFatMeasure()
    expect(host.navigations).toEqual([
      'navigateTo /package-health/pages/body-fat-scale-scan/index',
      'navigateTo /package-health/pages/body-fat-measure/index',
    ])
  })
})
