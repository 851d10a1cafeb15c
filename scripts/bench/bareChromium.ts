import type { Readable, Writable } from 'node:stream'
import { spawn } from 'node:child_process'
import { EventEmitter, once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { chromiumOptions } from '../chromium.mjs'

/** A tab with a profile of its own, spoken to in the developer tools' protocol. */
export interface Tab {
  send: (method: string, params?: object) => Promise<any>
  on: (event: string, listener: (params: any) => void) => void
  close: () => Promise<void>
}

export type BareChromium = ReturnType<typeof launchBareChromium>

/**
 * Chromium without the developer tools' console, as users run it. Playwright always attaches that (`Runtime.enable`),
 * and then a log line or an error at a file's top level has the whole file parsed again. So never send it here.
 */
export function launchBareChromium() {
  const profile = mkdtempSync(join(tmpdir(), 'kestova-bench-'))
  const args = [...chromiumOptions.args, '--headless', '--no-sandbox', '--no-first-run', '--disable-dev-shm-usage', '--remote-debugging-pipe', `--user-data-dir=${profile}`]
  const browser = spawn(chromiumOptions.executablePath ?? chromium.executablePath(), args, { stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'] })
  const ended = once(browser, 'close')
  const [toBrowser, fromBrowser] = browser.stdio.slice(3) as [Writable, Readable]

  // Each message is JSON and ends with a zero byte. An answer carries its command's id, an event its tab's session.
  const inbox = new EventEmitter()
  let unread = ''
  fromBrowser.setEncoding('utf8').on('data', (text: string) => {
    const messages = (unread + text).split('\0')
    unread = messages.pop()!
    for (const message of messages.map(json => JSON.parse(json)))
      inbox.emit(message.id ? `answer ${message.id}` : `${message.sessionId} ${message.method}`, message)
  })

  let lastId = 0
  async function send(method: string, params: object = {}, sessionId?: string) {
    const id = ++lastId
    toBrowser.write(`${JSON.stringify({ id, method, params, sessionId })}\0`)
    const [{ result, error }] = await Promise.race([once(inbox, `answer ${id}`), ended.then(() => [{ error: { message: 'Chromium has ended' } }])])
    if (error)
      throw new Error(`${method}: ${error.message}`)
    return result
  }

  async function newTab(): Promise<Tab> {
    const { browserContextId } = await send('Target.createBrowserContext')
    const { targetId } = await send('Target.createTarget', { url: 'about:blank', browserContextId })
    const { sessionId } = await send('Target.attachToTarget', { targetId, flatten: true })
    return {
      send: (method, params) => send(method, params, sessionId),
      on: (event, listener) => void inbox.on(`${sessionId} ${event}`, ({ params }) => listener(params)),
      close: () => send('Target.disposeBrowserContext', { browserContextId }),
    }
  }

  async function close() {
    // It may be gone before it has answered.
    await send('Browser.close').catch(() => {})
    await ended
    rmSync(profile, { recursive: true, force: true, maxRetries: 3 })
  }

  return { newTab, close }
}
