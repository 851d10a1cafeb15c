import type { HttpBindings } from '@hono/node-server'
import type { Server } from 'node:http'
import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { BACK_END_PATHS, server } from '~demo/server'

export interface Site {
  origin: string
  /** The requests that lose their connection, by their paths. Unlike `page.route`, it leaves the browser's cache on. */
  loses: (path: string) => boolean
  close: () => void
}

/** What the tests of every page look for faults with. */
export const AXE_PATH = '/assets/axe.js'

/** Serves a web build together with the demo back end, on a free port of this machine. */
export function serveBuild(root = 'dist/demo') {
  const site: Site = { origin: '', loses: () => false, close() {} }
  const host = new Hono<{ Bindings: HttpBindings }>()
    .use(async (c, next) => {
      if (!site.loses(c.req.path))
        return BACK_END_PATHS.test(c.req.path) ? server.fetch(c.req.raw) : next()
      c.env.incoming.socket.destroy()
      return c.body(null)
    })
    .use('/assets/*', (c, next) => {
      c.header('cache-control', 'max-age=3600, immutable')
      return next()
    })
    .use(compress())
    .use(AXE_PATH, serveStatic({ path: 'node_modules/axe-core/axe.min.js' }))
    .use(serveStatic({ root }))

  return new Promise<Site>((resolve) => {
    const listener = serve({ fetch: host.fetch, hostname: '127.0.0.1', port: 0 }, ({ port }) => {
      site.origin = `http://127.0.0.1:${port}`
      site.close = () => listener.close().closeAllConnections()
      resolve(site)
    }) as Server
  })
}
