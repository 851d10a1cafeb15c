import { existsSync, readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'

/** The app's settings, for what the back end has to word as the app does. The later files hold over the earlier ones. */
export const settings: Record<string, string | undefined> = Object.assign({}, ...['.env', '.env.local', '.env.demo', '.env.demo.local'].filter(existsSync).map(file => parseEnv(readFileSync(file, 'utf8'))))
