import type { Server } from 'node:http'
import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { BACK_END_PATHS, server } from '~demo/server'

/** Serves a web build together with the demo back end, on a free port of this machine. */
export function serveBuild(root = 'dist/demo') {
  const site = new Hono()
    .use(async (c, next) => BACK_END_PATHS.test(c.req.path) ? server.fetch(c.req.raw) : next())
    .use(compress(), serveStatic({ root }))

  return new Promise<{ origin: string, close: () => void }>((resolve) => {
    const listener = serve({ fetch: site.fetch, hostname: '127.0.0.1', port: 0 }, ({ port }) => resolve({
      origin: `http://127.0.0.1:${port}`,
      close: () => listener.close().closeAllConnections(),
    })) as Server
  })
}
