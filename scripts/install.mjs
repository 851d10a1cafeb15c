// Installs what is missing, so that `npm start` and `npm test` work on a fresh clone.
import { spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import process from 'node:process'
import { findChromium } from './chromium.mjs'

const run = command => spawnSync(command, { shell: true, stdio: 'inherit' }).status === 0

const installed = 'node_modules/.package-lock.json'
const isCurrent = existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs
if (!isCurrent && !run('npm ci --include=dev'))
  process.exit(1)

if (process.argv.includes('--browser') && !findChromium()) {
  const packages = 'chromium fonts-noto-cjk'
  if (process.getuid?.() === 0)
    run(`apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -y -qq ${packages}`)
  if (!findChromium()) {
    console.error(`The browser tests need Chromium. Install it (Debian: sudo apt-get install ${packages}) or set CHROMIUM to its path.`)
    process.exit(1)
  }
}
