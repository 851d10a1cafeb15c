/** The native splash screen stays until the app closes it. The web and WeChat have none. */
export function closeNativeSplash() {
  if (typeof plus !== 'undefined')
    plus.navigator?.closeSplashscreen?.()
}
