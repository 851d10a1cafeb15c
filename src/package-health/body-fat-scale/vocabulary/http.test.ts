import { afterEach, expect, it, vi } from 'vitest'
import { toastTexts } from '~tests/unit/host'
import { scaleHttp } from './http'

const sent: Record<string, any>[] = []

/** Answers each request with this event. */
function answerWith(event: 'load' | 'timeout' | 'error', status: number, response?: unknown) {
  vi.stubGlobal('XMLHttpRequest', class {
    status = status
    response = response
    headers: Record<string, string> = {}
    open(method: string, url: string) {
      // The instance itself is stored, not a copy, so headers and body set after open show up in
      // the list too.
      sent.push(Object.assign(this, { method, url }))
    }

    setRequestHeader(name: string, value: string) {
      this.headers[name] = value
    }

    send(body: unknown) {
      Object.assign(this, { body })
      // The handler is looked up by name and runs after send has returned, as an answer from a
      // network would.
      queueMicrotask(() => (this as any)[`on${event}`]())
    }
  })
}

afterEach(() => {
  vi.unstubAllGlobals()
  sent.length = 0
})

it('sends a record in the query or as a form', async () => {
  answerWith('load', 200, { code: '20000' })
  const data = { app_id: 'a b', name: '秤' }
  expect(await scaleHttp.ajaxPromise({ url: '/models', data })).toEqual({ code: '20000' })
  await scaleHttp.ajaxPromise({ url: '/models', type: 'post', data })
  const query = 'app_id=a%20b&name=%E7%A7%A4'
  expect(sent[0]).toMatchObject({ url: `/models?${query}`, body: null, headers: {} })
  expect(sent[1]).toMatchObject({ method: 'post', url: '/models', body: query, headers: { 'Content-Type': 'application/x-www-form-urlencoded;charset=UTF-8' } })
})

// On a timeout the stub's status stays 0, so the 408 must come from the helper; a network error
// passes the 0 on.
it.each([['load', 500, 500], ['timeout', 0, 408], ['error', 0, 0]] as const)('fails on %s with the status %i', async (event, status, told) => {
  answerWith(event, status)
  await expect(scaleHttp.ajaxPromise({ url: '/models' })).rejects.toMatchObject({ status: told })
})

it('sends nothing without an address', () => {
  answerWith('load', 200)
  scaleHttp.ajax({ url: '' })
  // The empty address is caught before a request is opened, so the list stays empty and a toast
  // appears.
  expect([sent, toastTexts()]).toEqual([[], ['参数有误']])
})
