import process from 'node:process'
import { defineConfig } from '@playwright/test'
import { chromiumOptions } from './scripts/chromium.mjs'
import { phoneScreen } from './tests/e2e/browser'

process.env.TZ = 'Asia/Shanghai'

export default defineConfig({
  testDir: 'tests/e2e',
  testMatch: '**/*.test.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  workers: 4,
  timeout: 60_000,
  expect: { timeout: 10_000 },
  reporter: 'list',
  use: { ...phoneScreen, launchOptions: chromiumOptions, actionTimeout: 15_000, screenshot: 'only-on-failure' },
})
