const resets: (() => void)[] = []

/** Puts a control of the simulated phone on `demo`, for the browser's console and the browser tests. */
export function offerControls(controls: Record<string, unknown>) {
  const scope = globalThis as { demo?: Record<string, unknown> }
  scope.demo = Object.assign(scope.demo ?? {}, controls)
}

/**
 * State of the simulated phone. In the browser it outlives a reload, and it lies in
 * sessionStorage because the app clears its own storage at every sign-out.
 */
export function phoneState<T extends object>(name: string, initial: () => T): T {
  const key = `demo-phone-${name}`
  const kept = globalThis.window?.sessionStorage
  const state = { ...initial(), ...JSON.parse(kept?.getItem(key) ?? '{}') }
  globalThis.window?.addEventListener('pagehide', () => kept.setItem(key, JSON.stringify(state)))
  resets.push(() => Object.assign(state, initial()))
  return state
}

/** For what can't be kept as `phoneState`: timers, listeners, devices. */
export function onPhoneReset(reset: () => void) {
  resets.push(reset)
}

const endings: (() => void)[] = []

/** For what the system takes back from an app that has ended: its links and listeners. */
export function onAppEnd(end: () => void) {
  endings.push(end)
}

/** The system ends the app, without a word to it. */
export function endApp() {
  endings.forEach(end => end())
}

export function resetPhone() {
  resets.forEach(reset => reset())
}

/** A failure as the system reports it: a plain record, not an error. */
export function systemFailure(call: string, reason: string) {
  return { errMsg: `${call}:fail ${reason}` }
}
