import type { BleEvents } from '@/bluetooth/ble/types'
import { vi } from 'vitest'
import { BleManager, bleManager } from '@/bluetooth/ble/BleManager'
import { forgetAskedPermissions } from '@/bluetooth/ble/environment'
import { attachBleEnvironmentPrompt } from '@/bluetooth/ble/environmentPrompt'

/** Makes the shared manager what it is when the app starts. Call it before each test: the phone it listened to has been reset. */
export function freshBleManager() {
  forgetAskedPermissions()
  bleManager.clearAllListeners()
  bleManager.resetInternalState()
  attachBleEnvironmentPrompt(Object.assign(bleManager, new BleManager()))
  return bleManager
}

/** The payloads of an event of the shared manager, from now on. */
export function heard<Name extends keyof BleEvents>(name: Name) {
  const payloads: BleEvents[Name][] = []
  bleManager.on(name, payload => payloads.push(payload))
  return payloads
}

/** Lets virtual time pass and tells how the work stands then: "done", "pending", or its error's code and message. */
export async function outcome(work: Promise<unknown>, ms = 1000) {
  let result = 'pending'
  work.then(() => result = 'done', error => result = `${error.code} ${error.message}`)
  await vi.advanceTimersByTimeAsync(ms)
  return result
}
