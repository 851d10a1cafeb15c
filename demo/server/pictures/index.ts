import type { Context } from 'hono'
import type { PictureKind } from './address'
import { Hono } from 'hono'
import { drawByName } from './byName'
import { compositions } from './compositions'
import { hasIcon } from './icons'
import { ecgStrip } from './subjects/ecgStrip'
import { toneFor } from './tones'

// Browsers go by the content type, so a drawing can stand in for any .png, .jpg or .gif.
function send(c: Context, drawing: string) {
  return c.body(drawing, 200, { 'content-type': 'image/svg+xml; charset=utf-8', 'cache-control': 'public, max-age=3600' })
}

/** The static image base: the addresses that `picture` gives, and every file name the app asks for. */
export const pictures = new Hono()
  .get('/drawn/:kind/:file', (c) => {
    const { kind, file } = c.req.param()
    const motif = file.replace(/\.png$/, '')
    // A mistyped name must be seen, not papered over.
    if (!Object.hasOwn(compositions, kind) || !hasIcon(motif)) {
      console.warn(`There is no picture ${kind}/${motif}`)
      return c.text('No such picture', 404)
    }
    const { title = '', subtitle } = c.req.query()
    return send(c, compositions[kind as PictureKind]({ motif, tone: toneFor(motif + title), title, subtitle }))
  })
  .get('/ecg/:file{[1-9]\\d{1,2}\\.png}', c => send(c, ecgStrip(Number.parseInt(c.req.param('file')))))
  .get('*', c => send(c, drawByName(c.req.path)))
