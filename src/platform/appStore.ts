/** Hands the app's store address to the system. `onFailure` runs when nothing on the phone can open it. */
export function openAppStore(address: string, onFailure: () => void) {
  if (typeof plus === 'undefined' || !plus.runtime?.openURL)
    onFailure()
  else
    plus.runtime.openURL(address, onFailure)
}
