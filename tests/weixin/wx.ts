import type { GeneralComponent } from 'glass-easel'
import type { Realm } from './Realm'
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { server } from '~demo/server'
import { createCanvas, createSelectorQuery, inert } from './screen'

interface Callbacks {
  success?: (result: object) => void
  fail?: (result: object) => void
  complete?: (result: object) => void
}

interface Request extends Callbacks {
  url: string
  method?: string
  header?: Record<string, string>
  data?: string | Record<string, string>
}

export interface Launch { path: string, query: Record<string, string> }

const typings = readFileSync(createRequire(import.meta.url).resolve('miniprogram-api-typings/types/wx/lib.wx.api.d.ts'), 'utf8')
/** Only what WeChat's own typings list is there. */
const CALLS = [...typings.split('interface Wx {')[1].matchAll(/^ {8}(\w+)[<(]/gm)].map(([, name]) => name)

const PHONE = {
  platform: 'ios',
  system: 'iOS 17.0',
  model: 'iPhone',
  brand: 'iPhone',
  language: 'zh_CN',
  version: '8.0.50',
  SDKVersion: '3.5.0',
  pixelRatio: 2,
  statusBarHeight: 44,
  windowWidth: 375,
  windowHeight: 700,
  screenWidth: 375,
  screenHeight: 812,
  safeArea: { top: 44, bottom: 778, left: 0, right: 375, width: 375, height: 734 },
}
const PHONE_CALLS = ['getSystemInfoSync', 'getWindowInfo', 'getDeviceInfo', 'getAppBaseInfo', 'getSystemSetting', 'getAppAuthorizeSetting']

function storageCalls(realm: Realm, values: Record<string, unknown>) {
  const stored = new Map(Object.entries(values).map(([key, value]) => [key, JSON.stringify(value)]))
  return {
    getStorageSync: (key: string) => realm.parse(stored.get(key) ?? '""'),
    setStorageSync: (key: string, value: unknown) => void stored.set(key, JSON.stringify(value ?? '')),
    removeStorageSync: (key: string) => void stored.delete(key),
    clearStorageSync: () => stored.clear(),
    getStorageInfoSync: () => ({ keys: [...stored.keys()] }),
  }
}

async function askBackEnd(realm: Realm, { url, method = 'GET', header, data, success, complete }: Request, onChunk: (chunk: { data: ArrayBuffer }) => void) {
  const address = new URL(url)
  const isGet = method === 'GET'
  if (isGet)
    new URLSearchParams(data).forEach((value, key) => address.searchParams.append(key, value))
  const body = isGet ? undefined : typeof data === 'string' ? data : JSON.stringify(data)
  const answer = await server.request(address, { method, headers: header, body })
  const bytes = await answer.arrayBuffer()
  const text = new TextDecoder().decode(bytes)
  const isJson = answer.headers.get('content-type')?.includes('json')
  if (!answer.ok || (isJson && JSON.parse(text)?.code))
    realm.fault(`The back end refused ${address.pathname}: ${text}`)

  onChunk({ data: bytes })
  const result = { errMsg: 'request:ok', statusCode: answer.status, header: {}, data: isJson ? realm.parse(text) : text }
  success?.(result)
  complete?.(result)
}

/** WeChat's `wx`. A call without an answer of its own here succeeds emptily: add one when a page needs more. */
export function createWx(realm: Realm, launch: Launch, stored: Record<string, unknown>, getPage: () => GeneralComponent) {
  const { schedule } = realm

  function ending(outcome: 'success' | 'fail', result: object) {
    return (callbacks?: Callbacks) => void schedule.setTimeout(() => {
      callbacks?.[outcome]?.(result)
      callbacks?.complete?.(result)
    })
  }
  const emptyAnswer = (name: string) => /^create|^get\w*Manager$/.test(name) ? () => inert(inert()) : ending('success', { errMsg: `${name}:ok` })

  const answers: Record<string, unknown> = {
    ...Object.fromEntries(PHONE_CALLS.map(name => [name, () => ({ ...PHONE })])),
    ...storageCalls(realm, stored),
    getSystemInfo: ending('success', PHONE),
    getAccountInfoSync: () => ({ miniProgram: { appId: 'wx0000000000000001', envVersion: 'release' } }),
    getLaunchOptionsSync: () => launch,
    getEnterOptionsSync: () => launch,
    getMenuButtonBoundingClientRect: () => ({ top: 48, bottom: 80, left: 281, right: 368, width: 87, height: 32 }),
    canIUse: () => true,
    nextTick: schedule.setTimeout,
    createSelectorQuery: () => createSelectorQuery(schedule, getPage()),
    createOffscreenCanvas: () => createCanvas(schedule),
    createCanvasContext: () => Object.assign(inert({ width: 10 }), { draw: (_keepsPicture: boolean, done = () => {}) => schedule.setTimeout(done) }),
    canvasToTempFilePath: ending('success', { errMsg: 'canvasToTempFilePath:ok', tempFilePath: 'wxfile://tmp/canvas.png' }),
    getLocation: ending('success', { errMsg: 'getLocation:ok', latitude: 30.2718, longitude: 120.1598, accuracy: 15 }),
    openBluetoothAdapter: ending('fail', { errCode: 10001, errMsg: 'openBluetoothAdapter:fail not available' }),
    request(request: Request) {
      let onChunk: ((chunk: object) => void) | undefined
      schedule.waitFor(askBackEnd(realm, request, chunk => onChunk?.(chunk)))
      return { abort() {}, onHeadersReceived() {}, onChunkReceived: (listener: typeof onChunk) => onChunk = listener }
    },
  }
  return Object.fromEntries(CALLS.map(name => [name, answers[name] ?? emptyAnswer(name)]))
}
