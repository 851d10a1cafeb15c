/*
 * Serves the demo's back end from inside Vite's development server. It is loaded on the first
 * request and kept as one promise that later requests share. A change to a watched file drops the
 * promise, so the next request loads it again.
 */
import type { Plugin } from 'vite'
import type * as BackEnd from './server'
import type * as People from './server/data/people'
import { getRequestListener } from '@hono/node-server'
import { tsImport } from 'tsx/esm/api'
import { DEEPER_TABLE, FIRST_TABLE } from '../scripts/deeperPages'

/** Mounts the demo back end into the development server, and starts it anew when one of its files changes. */
export function demoWorld(): Plugin {
  let backEnd: Promise<typeof BackEnd> | undefined

  return {
    name: 'kestova:demo-world',
    // The demo's pages lie outside src/, which would put a ".." into their addresses.
    transform: (code, id) => [FIRST_TABLE, DEEPER_TABLE].some(table => table.test(id)) ? code.replace(/(?<=['"]\/)\.\.\/(?=demo\/)/g, '') : undefined,
    configureServer(vite) {
      vite.watcher.add('demo/server')
      vite.watcher.on('all', (_, file) => {
        if (/demo[/\\]server/.test(file))
          backEnd = undefined
      })

      vite.middlewares.use((request, response, next) => {
        backEnd ??= tsImport('./server/index.ts', import.meta.url)
        // Other paths go on to Vite. As the second argument of `then`, `next` receives the error
        // of a failed import, so the request is not left waiting.
        backEnd.then(({ server, BACK_END_PATHS }) => BACK_END_PATHS.test(request.url!) ? getRequestListener(server.fetch)(request, response) : next(), next)
      })

      // In middleware mode Vite has no `httpServer`, and nothing is printed.
      vite.httpServer?.once('listening', async () => {
        const { people, PASSWORD, SMS_CODE }: typeof People = await tsImport('./server/data/people.ts', import.meta.url)
        console.log([
          `\n  Kestova runs at http://localhost:${vite.config.server.port} with the demo world.`,
          `  Sign in with the password ${PASSWORD} or the SMS code ${SMS_CODE} as`,
          ...people.map(({ phone, name, deviceType }) => `    ${phone}  ${name}  ${deviceType ? `${deviceType} watch` : ''}`),
        ].join('\n'))
      })
    },
  }
}
