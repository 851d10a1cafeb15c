// A small in-memory `uni`: what the app does to the phone is recorded on `host`, and its requests reach the demo back end.
import { server } from '~demo/server'

type Options = Record<string, any>
interface Result { errMsg?: string, [field: string]: unknown }

export interface SentRequest {
  method: string
  url: string
  header: Record<string, string>
  data?: any
  /** The form field of an uploaded file. */
  name?: string
}

function fresh() {
  return {
    storage: new Map<string, string>(),
    listeners: [] as { name: string, listener: (payload: unknown) => void }[],
    /** Every app-wide event that was sent. */
    events: [] as { name: string, payload: unknown }[],
    toasts: [] as Options[],
    /** The title of the loading indicator while it shows. */
    loading: undefined as string | undefined,
    modals: [] as Options[],
    /** What the user answers to a dialog. */
    confirmsModals: true,
    actionSheets: [] as Options[],
    /** The entry that the user picks in an action sheet; -1 cancels. */
    actionSheetChoice: 0,
    imageChoosers: [] as Options[],
    /** The pictures that the user picks; none cancels. */
    chosenImages: ['/tmp/photo.png'],
    /** In bytes, by path. Any other picture has 1 KB. */
    fileSizes: {} as Record<string, number>,
    /** What has been drawn on each canvas, as calls: ['fillText', '标题', 16, 30]. */
    canvases: {} as Record<string, [call: string, ...values: any[]][]>,
    clipboard: '',
    allowsClipboard: true,
    /** Such as "reLaunch /pages/health/index" or "navigateBack 2". */
    navigations: [] as string[],
    /** What `uni.addInterceptor` was given, by call. Only `fail` is ever run. */
    interceptors: {} as Record<string, { fail?: (failure: Result) => void } | undefined>,
    /** What opened pages were sent over their channel. */
    handedOver: [] as { event: string, payload: any }[],
    /** Why every navigation fails, when it is to. */
    navigationFailure: '',
    /** Every title that was set on the system bar. */
    titles: [] as string[],
    /** The page stack. Navigation is only recorded: a test sets the stack it needs. */
    pages: [] as { route: string }[],
    requests: [] as SentRequest[],
    /** Answers in place of the demo back end; returning nothing lets the request through, at once or later. */
    intercept: undefined as ((request: SentRequest) => Result | void | Promise<Result | void>) | undefined,
  }
}

export const host = fresh()

export function resetHost() {
  Object.assign(host, fresh())
}

export const toastTexts = () => host.toasts.map(toast => toast.title)

/** An answer for `host.intercept`. */
export const envelope = (body: { code?: number, msg?: string, data?: unknown }) => ({ statusCode: 200, data: { code: 0, ...body } })

/** Answers a call as the platform does: later, through its callbacks or, when it has none, a promise. */
async function settle(name: string, options: Options, outcome: Result | Promise<Result> = {}) {
  const result = { errMsg: `${name}:ok`, ...await outcome }
  const succeeded = result.errMsg.endsWith(':ok')
  if (!succeeded)
    host.interceptors[name]?.fail?.(result)
  if (!succeeded && !options.success && !options.fail && !options.complete)
    throw result
  options[succeeded ? 'success' : 'fail']?.(result)
  options.complete?.(result)
  return result
}

function bodyOf({ header, data }: SentRequest) {
  const isForm = header['content-type']?.includes('urlencoded')
  return data === undefined || typeof data === 'string' ? data : isForm ? new URLSearchParams(data).toString() : JSON.stringify(data)
}

async function exchange(request: SentRequest, body: BodyInit | undefined): Promise<Result> {
  host.requests.push(request)
  return await host.intercept?.(request) || deliver(request, body)
}

/** For an intercept that lets the back end act, and then delays or loses its answer. */
export async function deliver(request: SentRequest, body: BodyInit | undefined = bodyOf(request)): Promise<Result> {
  const response = await server.request(request.url, { method: request.method, headers: request.header, body })
  const type = response.headers.get('content-type')
  const data = type?.includes('json') ? response.json() : type?.includes('octet-stream') ? response.arrayBuffer() : response.text()
  return { statusCode: response.status, data: await data }
}

function request(options: Options) {
  const { method = 'GET', header = {} } = options
  const hasQuery = method === 'GET' && options.data
  const url = hasQuery ? `${options.url}?${new URLSearchParams(options.data)}` : options.url
  const data = hasQuery ? undefined : options.data
  const sent = { method, url, header, data }
  return settle('request', options, exchange(sent, bodyOf(sent)))
}

function uploadFile(options: Options) {
  const { url, header = {}, name, filePath, formData = {} } = options
  const body = new FormData()
  Object.entries(formData).forEach(([key, value]) => body.set(key, String(value)))
  body.set(name, new Blob([filePath], { type: 'image/png' }), filePath)
  const asText = (result: Result) => ({ ...result, data: typeof result.data === 'object' ? JSON.stringify(result.data) : result.data })
  return settle('uploadFile', options, exchange({ method: 'POST', url, header, data: formData, name }, body).then(asText))
}

function downloadFile(options: Options) {
  const { url, header = {} } = options
  const asFile = ({ data: _content, ...result }: Result) => ({ ...result, tempFilePath: `/tmp/${new URL(url).pathname.split('/').pop()}` })
  return settle('downloadFile', options, exchange({ method: 'GET', url, header }, undefined).then(asFile))
}

function getImageInfo(options: Options) {
  const isThere = ({ statusCode }: Result) => statusCode === 200 ? { path: options.src, width: 300, height: 200 } : { errMsg: 'getImageInfo:fail' }
  return settle('getImageInfo', options, exchange({ method: 'GET', url: options.src, header: {} }, undefined).then(isThere))
}

/** Every character is as wide as the font is high. */
function createCanvasContext(canvasId: string) {
  const calls: typeof host.canvases[string] = []
  const own: Options = {
    font: '10px sans-serif',
    setFontSize: (size: number) => void (own.font = `${size}px sans-serif`),
    measureText: (text: string) => ({ width: [...text].length * Number(own.font.match(/([\d.]+)px/)[1]) }),
    draw(_keep?: boolean, done?: () => void) {
      host.canvases[canvasId] = calls
      done?.()
    },
  }
  return new Proxy(own, { get: (_, name: string) => own[name] ?? ((...values: unknown[]) => void calls.push([name, ...values])) })
}

function recorded(name: string, record: (options: Options) => Result | void) {
  return { [name]: (options: Options = {}) => settle(name, options, record(options) ?? {}) }
}

function navigation(name: string) {
  return recorded(name, ({ url, delta = 1 }) => {
    if (host.navigationFailure)
      return { errMsg: `${name}:fail ${host.navigationFailure}` }
    host.navigations.push(`${name} ${url ?? delta}`)
    return { eventChannel: { emit: (event: string, payload: unknown) => void host.handedOver.push({ event, payload }) } }
  })
}

const uni = {
  getStorageSync: (key: string) => JSON.parse(host.storage.get(key) ?? '""'),
  setStorageSync: (key: string, value: unknown) => void host.storage.set(key, JSON.stringify(value ?? '')),
  removeStorageSync: (key: string) => void host.storage.delete(key),
  clearStorageSync: () => host.storage.clear(),
  getStorageInfoSync: () => ({ keys: [...host.storage.keys()] }),

  $on: (name: string, listener: (payload: unknown) => void) => void host.listeners.push({ name, listener }),
  $off(name: string, listener?: unknown) {
    host.listeners = host.listeners.filter(entry => entry.name !== name || (listener && entry.listener !== listener))
  },
  $emit(name: string, payload: unknown) {
    host.events.push({ name, payload })
    host.listeners.filter(entry => entry.name === name).forEach(entry => entry.listener(payload))
  },

  ...recorded('showToast', options => void host.toasts.push(options)),
  ...recorded('showLoading', ({ title }) => void (host.loading = title)),
  ...recorded('hideLoading', () => void (host.loading = undefined)),
  ...recorded('showModal', (options) => {
    host.modals.push(options)
    return { confirm: host.confirmsModals, cancel: !host.confirmsModals }
  }),
  ...recorded('showActionSheet', (options) => {
    host.actionSheets.push(options)
    return host.actionSheetChoice < 0 ? { errMsg: 'showActionSheet:fail cancel' } : { tapIndex: host.actionSheetChoice }
  }),
  ...recorded('getFileInfo', ({ filePath }) => ({ size: host.fileSizes[filePath] ?? 1024 })),
  ...recorded('chooseImage', (options) => {
    host.imageChoosers.push(options)
    const tempFilePaths = host.chosenImages.slice(0, options.count)
    const tempFiles = tempFilePaths.map(path => ({ path, size: host.fileSizes[path] ?? 1024 }))
    return host.chosenImages.length ? { tempFilePaths, tempFiles } : { errMsg: 'chooseImage:fail cancel' }
  }),
  ...recorded('setClipboardData', ({ data, showToast = true }) => {
    if (!host.allowsClipboard)
      return { errMsg: 'setClipboardData:fail' }
    host.clipboard = data
    if (showToast)
      host.toasts.push({ title: '内容已复制' })
  }),

  addInterceptor: (name: string, hooks: object) => void (host.interceptors[name] = hooks),
  ...navigation('navigateTo'),
  ...navigation('redirectTo'),
  ...navigation('reLaunch'),
  ...navigation('switchTab'),
  ...navigation('navigateBack'),
  ...recorded('hideTabBar', () => {}),
  ...recorded('pageScrollTo', () => {}),
  ...recorded('stopPullDownRefresh', () => {}),
  ...recorded('setNavigationBarTitle', ({ title }) => void host.titles.push(title)),

  onWindowResize() {},
  offWindowResize() {},
  getWindowInfo: () => ({ screenWidth: 390, screenHeight: 844, windowWidth: 390, windowHeight: 844, pixelRatio: 3 }),

  // The screen is 375 pixels wide.
  upx2px: (length: number) => length / 2,
  createCanvasContext,
  ...recorded('canvasToTempFilePath', ({ canvasId }) => ({ tempFilePath: `/tmp/${canvasId}.png` })),
  getImageInfo,

  request,
  uploadFile,
  downloadFile,
}

Object.assign(globalThis, { uni, getCurrentPages: () => host.pages })
