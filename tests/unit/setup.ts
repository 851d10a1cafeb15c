import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, vi } from 'vitest'
import { bluetoothLogger } from '@/bluetooth/logger'
import { deviceReportController } from '@/bluetooth/report/DeviceReportController'
import { resetPhone } from '~demo/phone/controls'
import { resetWorld } from '~demo/server/state'
import { resetHost } from './host'
import { resetWatchRuntime } from './watchRuntime'

vi.mock('@/bluetooth/runtime/fetchRuntime', () => import('./watchRuntime'))

beforeEach(() => {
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
