import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'

/** Six seconds of morning exercise: the one real video, wherever the back end names one. */
export const videoAddress = (origin: string) => `${origin}/mobile/static/videos/morning-exercise.mp4`

/** Answers the ranges that a player asks for when it jumps. */
export const videos = new Hono()
  .get('/:file{[\\w-]+\\.mp4}', serveStatic({ root: 'demo/server/videos', rewriteRequestPath: path => path.split('/').at(-1)! }))
