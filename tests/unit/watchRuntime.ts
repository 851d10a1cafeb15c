// The tests' side of `bluetooth/runtime/fetchRuntime.ts`, whose static import for the phones would load every driver into every test.
// Loading takes real time: a test in virtual time begins with `await loadWatchRuntime()`.
import type { WatchConnectionManager } from '@/bluetooth/runtime/WatchConnectionManager'

let connection: WatchConnectionManager | undefined

export async function fetchRuntime() {
  const { WatchRuntime } = await import('@/bluetooth/runtime/WatchRuntime')
  connection = (await import('@/bluetooth/runtime/connection')).watchConnectionManager
  return WatchRuntime
}

/** Leaves no link, no driver and no reconnect timer. It runs after every test; within one, it is a restart of the app. */
export async function resetWatchRuntime() {
  await connection?.reset()
}
