/*
 * Finds an installed Chromium and holds the launch options built around it.
 */
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import process from 'node:process'

/**
 * `CHROMIUM` wins; then the name counts before the folder's place in `PATH`. Undefined if nothing
 * is found.
 */
export function findChromium() {
  const folders = (process.env.PATH ?? '').split(delimiter)
  const onPath = ['chromium', 'chromium-browser', 'google-chrome'].flatMap(name => folders.map(folder => join(folder, name)))
  return process.env.CHROMIUM ?? onPath.find(path => existsSync(path))
}

/** Launch options that keep Chromium from calling home. */
export const chromiumOptions = {
  executablePath: findChromium(),
  args: ['--disable-gpu', '--disable-quic', '--disable-background-networking', '--disable-component-update', '--disable-sync'],
}
