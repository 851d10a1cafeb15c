// The first thing of every test file. The files that follow each other in one worker share what is dear to load: the packages and
// the demo back end. All else ends with a file, and the next one starts its own app.
import { afterAll, vi } from 'vitest'
import { stopClock } from '../clock'

interface VitestInternals {
  __vitest_worker__: { moduleCache: Map<string, unknown> }
  __vitest_mocker__: { reset: () => void }
}
const { __vitest_worker__: { moduleCache }, __vitest_mocker__: mocker } = globalThis as unknown as VitestInternals

/** vitest itself can only forget all modules at once. */
export { moduleCache }

const SHARED = /\/(?:node_modules|demo\/server)\//

const timers = new Set<NodeJS.Timeout>()

/** Changes what belongs to the whole worker, until the file ends. */
export function wrap<Owner extends object, Name extends keyof Owner>(owner: Owner, name: Name, change: (former: Owner[Name]) => Owner[Name]) {
  const former = owner[name]
  owner[name] = change(former)
  afterAll(() => void (owner[name] = former))
}

for (const name of ['setTimeout', 'setInterval'] as const) {
  wrap(globalThis, name, start => new Proxy(start, {
    apply(_, self, parameters) {
      const timer = Reflect.apply(start, self, parameters)
      timers.add(timer)
      return timer
    },
  }))
}

afterAll(() => {
  timers.forEach(clearTimeout)
  vi.unstubAllGlobals()
  vi.unstubAllEnvs()
  mocker.reset()
  for (const path of moduleCache.keys()) {
    if (!SHARED.test(path))
      moduleCache.delete(path)
  }
})

stopClock()
