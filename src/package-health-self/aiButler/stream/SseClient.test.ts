/*
 * Runs the client against a replaced network, once for each kind of phone, and records what its
 * listeners hear. The shared tests check the request, the events and the failures on every
 * transport. Those after them cover falling back to another transport, render sessions that
 * overlap, and listeners that throw or close.
 */
import type { SseClientOptions } from './SseClient'
import { afterEach, describe, expect, it, vi } from 'vitest'
import { storage } from '@/utils/storage'
import { utf8Bytes } from '@/utils/utf8'
import { FATHER } from '~demo/server/data/people'
import { signInAs } from '~tests/unit/session'
import { delivered, phonesByTransport, takeOverNetwork } from '~tests/unit/streams'
import { rjDone, rjFeed } from './renderSession'
import { SseClient } from './SseClient'

afterEach(() => vi.unstubAllGlobals())

/**
 * Listeners are added before connecting, so that an event raised at once is recorded too. The
 * given options come last and can replace the defaults.
 */
async function connect(options: SseClientOptions) {
  const heard: unknown[][] = []
  const client = new SseClient('/ai/chat/chat', { method: 'post', data: { query: '问' }, onStreamData: () => {}, ...options })
  for (const name of ['message', 'streamData', 'error', 'close'] as const)
    client.on(name, (...args: unknown[]) => heard.push([name, ...args]))
  client.connect()
  await delivered()
  return { client, heard }
}

// Each row names a phone, the kind of request expected from it, and whether the Connection header
// is sent. Four rows share requestObject, so the kind of request alone doesn't tell them apart.
describe.each([
  ['render layer', 'requestObject', false],
  ['web view request', 'requestObject', false],
  ['chunked request on Android', 'chunked', true],
  ['native request on Android', 'requestObject', false],
  ['fetch stream', 'fetch', true],
  ['native request', 'requestObject', true],
  ['plain request', 'plain', true],
  ['WeChat', 'chunked', true],
] as const)('%s', (transport, via, sendsAllHeaders) => {
  async function exchange(status: number, body: string) {
    const wires = takeOverNetwork()
    const onOpen = vi.fn()
    const { heard } = await connect({ ...phonesByTransport[transport](), onOpen })
    wires[0].answer(status)
    wires[0].send(utf8Bytes(body))
    await delivered()
    wires[0].end()
    await delivered()
    return { wires, heard, onOpen }
  }

  it('posts the question with the session, and closes after the last event', async () => {
    signInAs(FATHER)
    // The body breaks off after "event: end" without a line end. That event must still arrive,
    // with empty data, before the close.
    const { wires, heard, onOpen } = await exchange(200, 'data: {"answer":"好"}\n\nevent: end')

    // An array given to toMatchObject must also match in length, so a second request would fail
    // here.
    expect(wires).toMatchObject([{ via, url: 'https://mobile.demo.test/mobile/ai/chat/chat', body: '{"query":"问"}' }])
    expect(wires[0].headers).toMatchObject({ 'Authorization': storage.get('token'), 'auth-id': String(storage.get('tokenId')), 'Accept': 'text/event-stream' })
    expect('Connection' in wires[0].headers).toBe(sendsAllHeaders)
    expect(onOpen).toHaveBeenCalledOnce()
    expect(heard).toEqual([['message', { answer: '好' }, 'message', ''], ['message', '', 'end', ''], ['close']])
  })

  // The last row is a refusal sent with status 200 and spread over several lines. It must be
  // recognised by its body and not reported as messages.
  it.each([
    [500, '<h1>Error</h1>\n\n<p>故障</p>\n', { message: expect.stringMatching(/^HTTP (Error )?500/), refusal: undefined }],
    [401, '{"code":401,"msg":"过期"}', { refusal: { code: 401, msg: '过期' } }],
    [200, '{\n  "code": 500,\n  "msg": "不行"\n}\n', { refusal: { code: 500, msg: '不行' } }],
  ])('takes status %i with %j for a failure and nothing else', async (status, body, failure) => {
    const { heard } = await exchange(status, body)
    // Exactly one entry is allowed, so neither a message nor a close may come with the error.
    expect(heard).toMatchObject([['error', failure]])
  })
})

it('gives up a chunked request that delivers no chunks, silently', async () => {
  const wires = takeOverNetwork({ hasChunks: false })
  const { heard } = await connect(phonesByTransport['chunked request on Android']())

  // The chunked request is aborted before fetch takes over, and the listeners hear nothing of the
  // change.
  expect(wires).toMatchObject([{ via: 'chunked', isAborted: true }, { via: 'fetch', headers: { 'Accept-Encoding': 'identity' } }])
  expect(heard).toEqual([])
})

it('uses the web view\'s request object when the hand-over throws', async () => {
  const wires = takeOverNetwork()
  // expect.unreachable throws when called, which makes it a hand-over that fails. The abort that
  // follows must reach the request that took its place.
  const { client } = await connect({ onAndroidRenderTransport: () => expect.unreachable() })
  client.abort()
  expect(wires).toMatchObject([{ via: 'requestObject', isAborted: true }])
})

it('keeps the late calls of one render session from the next', async () => {
  const ids: string[] = []
  const options: SseClientOptions = { onAndroidRenderTransport: ({ sessionId }) => void ids.push(sessionId) }
  const first = await connect(options)
  const second = await connect(options)
  // Both sessions are fed only after the second has connected. By then the first is out of date,
  // so its text and even its close must go unheard.
  for (const [index, sessionId] of ids.entries()) {
    rjFeed({ sessionId, chunk: `data: 第${index + 1}\n\n` })
    rjDone({ sessionId })
  }
  expect([first.heard, second.heard]).toEqual([[], [['message', '第2', 'message', ''], ['close']]])
})

it('goes on after a listener that throws, and stops at once for one that closes', async () => {
  const wires = takeOverNetwork()
  const { client, heard } = await connect({ onMessage: () => expect.unreachable() })
  // This listener is added after the recording one, so 乙 is still recorded before the close. 丙
  // came in the same piece and must not be delivered any more.
  client.on('message', data => data === '乙' && client.close())
  wires[0].answer(200)
  wires[0].send(utf8Bytes('data: 甲\n\ndata: 乙\n\ndata: 丙\n\n'))

  expect(heard.map(([name, data]) => data ?? name)).toEqual(['甲', '乙', 'close'])
})
