/*
 * Exercises the request client end to end against a fake platform host. A test sets host.intercept
 * to choose the answer, makes a call, then reads what the host recorded: requests, toasts and the
 * loading title. The session handler is a mock, so tests can see which codes reach it. Exact
 * comparisons of whole lists count on those records being empty when a test begins.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { FATHER, loginAnswerOf, personById } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { setAuthExpiredHandler } from './authExpired'
import { createRequestClient } from './request'

const client = createRequestClient()
const authExpired = vi.fn()
/**
 * These are the credentials that the header test expects after signInAs(FATHER), and that the log
 * test must not find.
 */
const { authorization, authId } = loginAnswerOf(personById(FATHER))

// The handler is registered outside the client, so one mock serves every client made here. Its
// calls are cleared to keep one test's codes out of the next, and the default answer is an
// accepted one.
beforeEach(() => {
  authExpired.mockClear()
  setAuthExpiredHandler(authExpired)
  host.intercept = () => envelope({})
})

describe('what is sent', () => {
  it('joins base and path with one slash and encodes the query', async () => {
    // Zero is falsy but must still be sent, while undefined is left out. A raw "&", "=" or "+" in
    // the name would change the meaning of the query.
    await client.get('/a/b', { params: { name: '张 &=+', zero: 0, missing: undefined } })
    // The path already has a query, so y joins it with "&" instead of a second "?".
    await client.get('a?x=1', { baseURL: 'https://other.test/', params: { y: 2 } })
    expect(host.requests.map(request => request.url)).toEqual([
      'https://mobile.demo.test/mobile/a/b?name=%E5%BC%A0%20%26%3D%2B&zero=0',
      'https://other.test/a?x=1&y=2',
    ])
  })

  it('adds the session only while there is one and the call wants it', async () => {
    await client.post('a')
    signInAs(FATHER)
    await client.post('a', {}, { custom: { auth: false } })
    // The session is written after the caller's headers, so "other" loses. Passing custom without
    // auth keeps the default auth of true.
    await client.post('a', {}, { header: { Authorization: 'other' }, custom: { loading: false } })
    const json = { 'content-type': 'application/json' }
    expect(host.requests.map(request => request.header)).toEqual([json, json, { ...json, 'Authorization': authorization, 'auth-id': authId }])
  })

  it('lets a call replace the content type, in any case of letters and for itself only', async () => {
    await client.post('a', 'x', { header: { 'Content-Type': 'text/plain' } })
    // The second call proves that the override did not change the client's shared defaults.
    await client.post('a')
    expect(host.requests.map(request => request.header)).toEqual([{ 'Content-Type': 'text/plain' }, { 'content-type': 'application/json' }])
  })
})

describe('answers', () => {
  // A body without a code counts as code 0. The empty text becomes an empty object, and text that
  // is not JSON comes back unparsed.
  it.each([
    [{ code: 0, msg: '', data: [1] }, { code: 0, msg: '', data: [1] }],
    ['', {}],
    ['data: hello\n\n', 'data: hello\n\n'],
  ])('resolves status 200 with the whole body %j', async (data, resolved) => {
    host.intercept = () => ({ statusCode: 200, data })
    expect(await client.get('a')).toEqual(resolved)
  })

  // Statuses 200 to 401 are treated as refusals by the back end, which noShowErrorToast can
  // silence. From 402 on, or without a status, the failure is one of transport and is shown
  // regardless. Status 201 is refused even with code 0, since success needs exactly 200.
  it.each([
    { answer: { statusCode: 200, data: { code: 1, msg: '验证码错误' } }, text: '验证码错误', canBeSilenced: true },
    { answer: { statusCode: 201, data: { code: 0 } }, text: '系统未知错误，请反馈给管理员', canBeSilenced: true },
    { answer: { statusCode: 401, data: { msg: '未登录' } }, text: '未登录', canBeSilenced: true },
    { answer: { statusCode: 402, data: { msg: '已停用' } }, text: '已停用' },
    { answer: { statusCode: 500, data: '' }, text: '请求出错，请稍后重试！' },
    { answer: { errMsg: 'request:fail timeout' }, text: '系统接口请求超时' },
    { answer: { errMsg: 'request:fail abort statusCode:-1' }, text: '网络异常，请检查您的网络连接' },
    { answer: { errMsg: 'Request failed with status code 502' }, text: '系统接口502异常' },
  ])('rejects $answer and shows $text', async ({ answer, text, canBeSilenced }) => {
    host.intercept = () => answer
    await expect(client.get('a')).rejects.toMatchObject(answer)
    expect(host.toasts).toEqual([{ title: text, icon: 'none', duration: 2000 }])

    await expect(client.get('a', { custom: { noShowErrorToast: true } })).rejects.toBeDefined()
    // Toasts add up over both calls: one text if the second call was silenced, two if not.
    expect(toastTexts()).toEqual(canBeSilenced ? [text] : [text, text])
  })

  it('hands the code to the session hook, whatever the status, unless the call opts out', async () => {
    // The first two calls hand over 401 and 403; the third has code 401 again but opts out.
    for (const [statusCode, skipAuthRedirect] of [[200, false], [403, false], [200, true]] as const) {
      host.intercept = () => ({ statusCode, data: { code: statusCode === 200 ? 401 : 403 } })
      await client.get('a', { custom: { skipAuthRedirect } }).catch(() => {})
    }
    expect(authExpired.mock.calls).toEqual([[401], [403]])
  })

  it.each([
    ['a refusal', () => void (host.intercept = () => envelope({ code: 9, msg: '出错' }))],
    ['a refused status', () => void (host.intercept = () => ({ statusCode: 500, data: { code: 9, msg: '出错' } }))],
    ['a call that could not be made', () => void vi.spyOn(uni, 'request').mockImplementation(() => {
      // A throw inside the promise executor in send becomes a rejection, which is the only way
      // into requestErrorInterceptor.
      throw new Error('bad call')
    })],
  ])('keeps headers, query and body out of the rejection and the log after %s', async (_, provoke) => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {})
    signInAs(FATHER)
    provoke()
    const options = { params: { pwd: 'secret' }, header: { token: 'secret' }, custom: { silent: true } }
    const failure = await client.post('customer/login?code=secret', { password: 'secret' }, options).catch(failure => failure)
    // An answered call rejects with an object that holds the summary in config; a call that could
    // not be made rejects with the summary itself.
    expect(failure.config ?? failure).toEqual({ url: 'customer/login', custom: { auth: true, silent: true } })
    expect(JSON.stringify([failure, log.mock.calls])).not.toMatch(new RegExp(`secret|${authorization}|${authId}`))
  })
})

describe('the loading indicator', () => {
  function answerAfter(milliseconds: number) {
    host.intercept = () => new Promise(resolve => setTimeout(() => resolve(envelope({})), milliseconds))
  }

  // Advancing the clock asynchronously also lets pending promises settle, so the title is read
  // after the client has reacted.
  async function titleAfter(milliseconds: number) {
    await vi.advanceTimersByTimeAsync(milliseconds)
    return host.loading
  }

  beforeEach(() => void vi.useFakeTimers())

  it('stays away from a quick answer', async () => {
    const show = vi.spyOn(uni, 'showLoading')
    answerAfter(300)
    client.get('a')
    // The wait runs past both the one-second delay and the 15-second limit, so a timer left behind
    // would show up.
    await titleAfter(20_000)
    expect(show).not.toHaveBeenCalled()
  })

  it('shows after a second, under the first title, until the last of overlapping calls ends', async () => {
    answerAfter(3000)
    client.get('a')
    expect(await titleAfter(999)).toBeUndefined()
    // The second call starts at 999 ms, so its entry counts as displayed from 1999 and its answer
    // comes at 3999. The first ends at 3000, yet at 3500 the indicator remains, still under the
    // first title. At 4000 both are over. A separate client shows that the indicator is shared.
    createRequestClient().post('b', { loading: '正在保存' })
    expect(await titleAfter(1)).toBe('正在加载...')
    expect(await titleAfter(2500)).toBe('正在加载...')
    expect(await titleAfter(500)).toBeUndefined()
  })

  it('gives up after 15 seconds', async () => {
    answerAfter(29_000)
    client.get('a')
    expect(await titleAfter(14_999)).toBe('正在加载...')
    expect(await titleAfter(1)).toBeUndefined()
  })

  it.each([
    { data: { loading: false }, title: undefined },
    { data: { _loading: '正在保存' }, title: '正在保存' },
    { data: { loading: false }, params: { $loading: true }, title: '正在加载...' },
    { data: { loading: '甲' }, params: { __loading: '乙' }, custom: { loading: { title: '丙' } }, title: '丙' },
  ])('obeys the last option found and sends none: $data $params $custom', async ({ data, params, custom, title }) => {
    answerAfter(3000)
    // The frozen body makes any attempt to delete the option from the caller's own object fail.
    // Places are searched in the order data, params, custom, so in the last case the title from
    // custom wins.
    client.post('a', Object.freeze({ id: 1, ...data }), { params, custom })
    expect(await titleAfter(1000)).toBe(title)
    expect(host.requests[0].url).toMatch(/\/a$/)
    expect(host.requests[0].data).toEqual({ id: 1 })
    expect(await titleAfter(2000)).toBeUndefined()
  })
})
