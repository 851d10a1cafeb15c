import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, vi } from 'vitest'
import { bluetoothLogger } from '@/bluetooth/logger'
import { deviceReportController } from '@/bluetooth/report/DeviceReportController'
import { resetPhone } from '~demo/phone/controls'
import { resetWorld } from '~demo/server/state'
import { stopClock } from '../clock'
import { wrap } from './freshStart'
import { resetHost } from './host'
import { resetWatchRuntime } from './watchRuntime'

vi.mock('@/bluetooth/runtime/fetchRuntime', () => import('./watchRuntime'))

// Both give up after one second of real time, which a busy machine can spend on a single answer, and vitest has no setting for it.
for (const name of ['waitFor', 'waitUntil'] as const)
  wrap(vi, name, wait => ((check, options) => wait(check, typeof options === 'number' ? options : { timeout: 20_000, ...options })) as typeof vi.waitFor<never> as never)

// Also for what a test file reads of the world as it loads: the former file may have left another.
resetWorld()

beforeEach(() => {
  stopClock()
  resetHost()
  resetPhone()
  resetWorld()
  setActivePinia(createPinia())
})

afterEach(async () => {
  vi.useRealTimers()
  // First, or the driver would wait for a report whose virtual time has stopped.
  deviceReportController.reset()
  await resetWatchRuntime()
  bluetoothLogger.reset()
})
