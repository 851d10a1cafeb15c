import process from 'node:process'
import { defineConfig } from '@playwright/test'
import './tests/clock'
// After the clock: it loads the demo's people, whose birthdays follow from today.
import { leanChromium, phoneScreen } from './tests/e2e/browser'

export default defineConfig({
  testDir: 'tests/e2e',
  testMatch: '**/*.test.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  workers: '75%',
  // Only a failing test waits this long, and a busy machine must not make one fail.
  timeout: 120_000,
  expect: { timeout: 20_000 },
  reporter: 'list',
  use: { ...phoneScreen, launchOptions: leanChromium, actionTimeout: 60_000, screenshot: 'only-on-failure' },
})
