import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, vi } from 'vitest'
import { bluetoothLogger } from '@/bluetooth/logger'
import { deviceReportController } from '@/bluetooth/report/DeviceReportController'
import { resetPhone } from '~demo/phone/controls'
import { resetWorld } from '~demo/server/state'
import { resetHost } from './host'

beforeEach(() => {
  resetHost()
  resetPhone()
  resetWorld()
  setActivePinia(createPinia())
})

afterEach(() => {
  vi.useRealTimers()
  deviceReportController.reset()
  bluetoothLogger.reset()
})
