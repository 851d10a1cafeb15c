// The app as one start of it has loaded it. What a kill leaves is the phone with its storage, the watches and the back end.
import { fileURLToPath } from 'node:url'
import { createPinia, setActivePinia } from 'pinia'
import { onTestFinished, vi } from 'vitest'
import { endApp } from '~demo/phone/controls'
import { moduleCache } from '~tests/unit/freshStart'
import { host } from '~tests/unit/host'
import { fetchRuntime } from '~tests/unit/watchRuntime'

const SOURCES = fileURLToPath(new URL('../../src/', import.meta.url))

export async function loadApp() {
  return {
    ...await import('@/api/authExpired'),
    ...await import('@/api/model'),
    ...await import('@/bluetooth/logger'),
    ...await import('@/bluetooth/owedClearings'),
    ...await import('@/bluetooth/report'),
    ...await import('@/bluetooth/runtime'),
    ...await import('@/package-health/components/scan/bindWatch'),
    ...await import('@/features/devices/unbindWatch'),
    ...await import('@/package-health/pages/health-monitor/components/ecg/session'),
    ...await import('@/services/authExpired'),
    ...await import('@/services/lifecycle'),
    ...await import('@/services/startUp'),
    ...await import('@/store/modules/user'),
    ...await import('@/store/modules/watchStatus'),
    ...await import('@/utils/cache'),
  }
}

export type App = Awaited<ReturnType<typeof loadApp>>

/** Whatever the app was waiting for never comes. */
export function killApp() {
  endApp()
  // It also sets the clock back.
  const now = Date.now()
  vi.clearAllTimers()
  vi.setSystemTime(now)
  host.listeners = []
}

const modulesOfApp = () => [...moduleCache].filter(([path]) => path.startsWith(SOURCES))
const forgetModules = () => modulesOfApp().forEach(([path]) => moduleCache.delete(path))

/** Every module begins anew, until the test ends. An app that is to be killed starts like this too: the other tests need theirs. */
export async function startApp() {
  const modules = modulesOfApp()
  onTestFinished(async () => {
    forgetModules()
    modules.forEach(([path, module]) => moduleCache.set(path, module))
    await fetchRuntime()
  })
  forgetModules()
  const app = await loadApp()
  await app.loadWatchRuntime()
  killApp()
  setActivePinia(createPinia())
  return app
}
