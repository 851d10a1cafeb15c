import type { Context } from 'hono'
import type { Routes } from './endpoint'
import { Hono } from 'hono'
import { getCookie } from 'hono/cookie'
import { getPath } from 'hono/utils/url'
import { releases } from './account/releases'
import { paperFiles } from './archive/papers'
import { personOfSession } from './data/people'
import { Refusal, refuse, WithEnvelopeFields } from './endpoint'
import { reportFiles } from './files/reportFiles'
import { UPLOADED_FILES_PATH, uploadedFiles } from './files/routes'
import { hosted } from './hosted'
import { membershipPapers } from './membership/rights/papers'
import { pictures } from './pictures'
import { families } from './routes'
import { mapService } from './safety/mapService'
import { scaleCloud } from './scale/scaleCloud'
import { videos } from './videos'
import { firmwarePackages } from './watch/firmwareRoutes'

/** The folders of the host that the demo back end answers; everything else is the app's own files. */
export const BACK_END_PATHS = /^\/(?:mobile|marketing|btddc|h5|api|app|appAuth|set2|open_api|v3|v5)\/|^\/onlinePreview\b/

async function readBody(c: Context): Promise<unknown> {
  if (c.req.header('content-type')?.includes('form'))
    return c.req.parseBody()
  return JSON.parse(await c.req.text() || '{}')
}

async function answer(c: Context, handler: Routes[keyof Routes]) {
  const user = personOfSession(c.req.header('Authorization'), c.req.header('auth-id'))
  const body = await readBody(c)
  const phoneZone = Number(getCookie(c, 'phone-zone') ?? -new Date().getTimezoneOffset())
  const call = { body, params: { ...c.req.query(), ...body as object, ...c.req.param() }, origin: new URL(c.req.url).origin, phoneZone, refusesWeighings: getCookie(c, 'scale-saves') === 'refused' }
  const result = await ('open' in handler
    ? handler.open({ ...call, user })
    : handler({ ...call, user: user ?? refuse('登录状态已过期，请重新登录', 401) }))
  if (result instanceof Response)
    return result
  const { data, fields } = result instanceof WithEnvelopeFields ? result : { data: result, fields: {} }
  return c.json({ code: 0, msg: '操作成功', data: data ?? null, ...fields })
}

/** The demo back end. `npm start` mounts it into Vite, unit tests call it directly, browser tests serve it beside the build. */
export const server = new Hono({
  // The path of the one-tap login ends in a blank, which arrives as %20 or not at all.
  getPath: request => getPath(request).trimEnd(),
})

server.route('/', membershipPapers)
server.route('/mobile/static/videos', videos)
server.route('/mobile/static', pictures)
server.get('/mobile/update/config.json', c => c.json(releases))
server.route(UPLOADED_FILES_PATH, uploadedFiles)
server.route('/', paperFiles)
server.route('/', reportFiles)
server.route('/', firmwarePackages)
server.route('/', hosted)
server.route('/open_api', scaleCloud)
server.route('/', mapService)

// Paths with a parameter come last, so that customer/reservation/:id does not swallow customer/reservation/rule.
const routes = families.flatMap(family => Object.entries(family)).sort(([a], [b]) => Number(a.includes(':')) - Number(b.includes(':')))
for (const [index, [route, handler]] of routes.entries()) {
  if (routes.findIndex(([other]) => other === route) !== index)
    throw new Error(`Two files answer ${route}`)
  const [, method, path] = route.match(/^(\w+) (.*)$/)!
  const isOnHostRoot = /^(?:marketing|btddc)\//.test(path)
  server.on(method, `${isOnHostRoot ? '' : '/mobile'}/${path.trimEnd()}`, c => answer(c, handler))
}

// A hole must be seen, not papered over.
server.notFound((c) => {
  const msg = `演示后端没有这个接口：${c.req.path}`
  console.warn(c.req.method, msg)
  return c.json({ code: 404, msg, data: null })
})

server.onError((error, c) => {
  if (error instanceof Refusal)
    return c.json({ code: error.code, msg: error.message, data: null })
  console.error(error)
  return c.json({ code: 500, msg: `演示后端出错：${error.message}`, data: null }, 500)
})
