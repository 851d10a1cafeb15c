import process from 'node:process'
import { fileURLToPath } from 'node:url'
import { loadEnv } from 'vite'
import { defineConfig } from 'vitest/config'

process.env.TZ = 'Asia/Shanghai'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export default defineConfig({
  resolve: {
    conditions: ['demo'],
    alias: {
      '@dcloudio/uni-app': folder('tests/unit/page.ts'),
      '@': folder('src'),
      '~demo': folder('demo'),
      '~tests': folder('tests'),
    },
  },
  define: { WEIXIN_PAGE_TITLES: {} },
  ssr: { resolve: { conditions: ['demo'] } },
  test: {
    include: ['{src,demo,scripts}/**/*.test.ts', 'tests/*.test.ts', 'tests/storm/*.test.ts'],
    // The clock and the host come first, since some of the app's modules use them as they load.
    setupFiles: ['tests/unit/freshStart.ts', 'tests/unit/host.ts', 'tests/unit/setup.ts'],
    sequence: { setupFiles: 'list' },
    env: { ...loadEnv('demo', folder('.')), VITE_HOST_PRODUCTION: 'https://mobile.demo.test', VITE_HOST_STORAGE: 'https://mobile.demo.test' },
    // The watch tests run hours of virtual time, which takes real seconds on a busy machine.
    testTimeout: 120_000,
    hookTimeout: 120_000,
    pool: 'threads',
    // A worker for each file would load the demo back end 500 times. freshStart.ts keeps the files apart.
    isolate: false,
    restoreMocks: true,
    silent: 'passed-only',
  },
})
