/*
 * Drives the shared logger on fake time against a simulated host: records go in through its public
 * methods, and the results are read from storage, from the requests the host received and from the
 * console. The logger keeps state between calls, so the order of logging, configuring and
 * advancing the clock decides what is expected. The tests of a user's records change users through
 * the user store, and so also cover the way from a session change to the logger.
 */
import type { BluetoothLogBatch } from '@/domain/watch/bluetoothLog'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { setAuthExpiredHandler } from '@/api/authExpired'
import { ApiModel } from '@/api/model'
import { attachSessionEffects } from '@/services/sessionEffects'
import { useUserStore } from '@/store/modules/user'
import { passwordDigest } from '@/utils/passwordDigest'
import { storage } from '@/utils/storage'
import { setSystem } from '~demo/phone/profile'
import { DAUGHTER, FATHER, loginAnswerOf, PASSWORD, personById } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { bluetoothLogger as logger } from '.'

// No test calls `forgetUser` itself: they call the store's `logout` and expect the logger to
// follow.
attachSessionEffects()

/**
 * The async variant lets promises settle between timers, so an upload that ends can set its next
 * timer within the same pass.
 */
const pass = vi.advanceTimersByTimeAsync
/**
 * `persist` removes the key when there is nothing to store, hence the empty list as fallback.
 */
const storedMessages = () => storage.get('app-log-cache')?.map(record => record.message) ?? []
const batches = () => host.requests.filter(request => request.url.endsWith('watchTest')).map(request => (request.data as BluetoothLogBatch).logs.map(record => record.message))
const startUploads = () => logger.configure({ report: ApiModel.device.ReportBluetoothLog })
/**
 * The messages are the indexes as text, since the logger turns a message into a string: '0', '1'
 * and so on.
 */
const logMany = (count: number, extra?: unknown) => Array.from({ length: count }, (_, index) => logger.log(index, extra))

beforeEach(() => {
  // The expected ids, time texts and delays count from this fixed moment.
  vi.useFakeTimers({ now: new Date('2024-05-01T13:45:12.345+08:00') })
  host.intercept = () => envelope({})
})
afterEach(() => void vi.restoreAllMocks())

describe('a record', () => {
  it('has its time, the common fields and the caller’s', () => {
    // The second `deviceId` is undefined and gets dropped by `safeCopy` before the merge, so 'AA'
    // stays; `os` leaves by name.
    logger.setContext({ deviceId: 'AA', os: 'ios' }).setContext({ deviceId: undefined, userId: 7 }).clearContext(['os'])
    const record = logger.success('完成', { day: 1, response: 'b', request: 'a', gone: undefined })
    logger.clearContext()

    expect(record).toMatchObject({ sequence: 1, time: '2024-05-01 13:45:12.345+08:00', level: 'info', outcome: 'success', message: '完成' })
    // The random part is cut to eight characters but can be shorter, so its length is matched as a
    // range.
    expect(record.logId).toMatch(new RegExp(`^log-${Date.now().toString(36)}-[0-9a-z]{1,8}$`))
    // Compared as text to fix the order of the fields too: `request` comes before `response`
    // although the caller gave them the other way round, and `gone` leaves no trace.
    expect(JSON.stringify(record.context)).toBe('{"common":{"deviceId":"AA","userId":7},"request":"a","response":"b","data":{"day":1}}')
    expect(logger.log()).toMatchObject({ sequence: 2, message: '', context: { common: {} } })
  })

  const loop: Record<string, unknown> = {}
  loop.self = loop
  // Enumerable, so that both a spread and `Object.keys` run into the getter; `JSON.parse('{')` is
  // merely a short way to throw.
  const hostile = Object.defineProperty({}, 'error', { enumerable: true, get: () => JSON.parse('{') })

  // Bytes and lists are no plain objects and so arrive one level deeper, under `data`. The view
  // covers only the middle two of four bytes, which shows that its offset counts. An undefined
  // list element keeps its place as a text, while an undefined field would vanish. Of the error,
  // `other` is lost because it is not among the copied error fields.
  it.each<[string, unknown, unknown]>([
    ['a cycle', { loop }, { loop: { self: '[Circular]' } }],
    ['a view onto bytes', new Uint8Array([1, 0xAB, 0x0F, 2]).subarray(1, 3), { data: { type: 'Uint8Array', byteLength: 2, hexValue: 'ab0f' } }],
    ['what JSON lacks', [undefined, null, 5n, Symbol('s'), Number.isFinite], { data: ['[undefined]', null, '5', 'Symbol(s)', '[Function isFinite]'] }],
    ['an error', { why: Object.assign(new Error('x', { cause: 1 }), { code: 2, other: 3 }) }, { why: { name: 'Error', message: 'x', code: 2, cause: 1 } }],
    ['a getter that throws', { hostile }, { hostile: { error: expect.stringContaining('[Unserializable: ') } }],
  ])('holds plain data for %s', (_, extra, data) => {
    expect(logger.log('', extra).context.data).toEqual(data)
  })

  it('is made of anything without throwing', () => {
    // Neither argument can be read the usual way: `String` throws on an object without a
    // prototype, and looking for `error` in the other one throws too.
    expect(logger.error(Object.create(null), hostile).context.error).toContain('[Unserializable: ')
  })

  it('never holds the session’s secrets', async () => {
    signInAs(FATHER)
    host.intercept = () => ({ statusCode: 500 })
    const cause = await ApiModel.report.GetReportOffset({}).catch(failure => failure)
    // The secrets sit at three depths and under differently cased names: in the cause of an error,
    // in a direct field and in an object within a list.
    const text = JSON.stringify(logger.error('失败', { error: new Error('x', { cause }), TOKEN: 'secret', list: [{ tokenid: 'secret', authId: 'secret' }] }))
    // Shows that the failed request did get into the record; otherwise the checks below would pass
    // on an empty one.
    expect(text).toContain('offset/query')
    for (const secret of ['secret', host.requests[0].header.Authorization, host.requests[0].header['auth-id']])
      expect(text).not.toContain(secret)
  })

  it('holds nothing of what a failed sign-in sent', async () => {
    host.intercept = () => envelope({ code: 500 })
    const store = useUserStore()
    // Each login is turned into its failure, wrapped as a cause, so `Promise.all` gives three
    // errors instead of rejecting at the first.
    const failures = await Promise.all([
      store.passwordLogin({ phone: personById(FATHER).phone, userPwd: PASSWORD }),
      store.codeLogin({ phone: personById(FATHER).phone, code: 'secret' }),
      store.tokenLogin({ authId: 'secret', authToken: 'secret' }),
    ].map(login => login.catch(cause => new Error('x', { cause }))))
    const text = JSON.stringify(logger.error('失败', { failures }))
    // Again proof that details of the failures were recorded, before the absence of the
    // credentials means anything.
    expect(text).toContain('"statusCode":200')
    expect(text).not.toMatch(new RegExp(`secret|${passwordDigest(PASSWORD)}`))
  })

  // In a query the value ends at `&`, in JSON at a quote or, if unquoted, at a comma. JSON within
  // JSON has escaped quotes, so there it ends at the backslash. The last row stays whole: "token"
  // is followed by a bare colon, with neither `=` nor a quote before it.
  it.each([
    ['request:fail https://host/a?authToken=secret&day=1', 'request:fail https://host/a?authToken=[Redacted]&day=1'],
    ['{"Authorization": "Bearer secret","auth-id":7,"day":1}', '{"Authorization": "[Redacted]","auth-id":[Redacted],"day":1}'],
    [JSON.stringify('{"userPwd":"secret"}'), JSON.stringify('{"userPwd":"[Redacted]"}')],
    ['Unexpected token: }', 'Unexpected token: }'],
  ])('holds the text %s as %s', (text, kept) => {
    expect(logger.error(text, new Error(text))).toMatchObject({ message: kept, context: { error: { message: kept } } })
  })

  it('is made once for an error that travels up, and only warnings and errors reach the console', () => {
    const [log, error] = [vi.spyOn(console, 'log'), vi.spyOn(console, 'error')]
    const root = new Error('root')
    const first = logger.setContext({ deviceType: 'T1' }).error('底层', root)
    // The search for a known error goes through `error` twice and then through `cause` until it
    // meets `root`, so the earlier record itself comes back.
    expect(logger.warn('上层', { error: { error: new Error('wrapper', { cause: root }) } })).toBe(first)
    // An info record skips that search and is made although `root` is known. Its number is 2, so
    // the warning above used none.
    expect(logger.log('照常', root).sequence).toBe(2)
    expect([log.mock.calls, error.mock.calls]).toEqual([[], [['[T1] [2024-05-01 13:45:12.345] ❌ 底层', first.context]]])
  })
})

describe('uploading', () => {
  it('waits for its upload function, then drains in batches two seconds apart', async () => {
    logMany(250)
    // A minute without an upload function sends nothing; the two seconds start at `startUploads`.
    await pass(60_000)
    startUploads()
    // Each list is checked 1 ms before the next batch is due: 250 records make 100, 100 and 50,
    // and the fourth round finds no further batch.
    for (const sizes of [[], [100], [100, 100], [100, 100, 50]]) {
      await pass(1999)
      expect(batches().map(batch => batch.length)).toEqual(sizes)
      await pass(1)
    }
    // No timer is left either: an empty list asks for no upload and has no write pending.
    expect([storedMessages(), vi.getTimerCount()]).toEqual([[], 0])
  })

  it.each([
    [{ statusCode: 503 }, true],
    [{ statusCode: 408 }, true],
    [{ statusCode: 429 }, true],
    [{ errMsg: 'request:fail' }, true],
    [{ statusCode: 400 }, false],
    [envelope({ code: 500 }), false],
  ])('after %j sends the batch again: %s', async (answer, isKept) => {
    host.intercept = () => answer
    startUploads().log('a')
    // The first upload comes at 2,000 ms and a retry 10,000 ms later, so this stops 1 ms short of
    // it. A batch to be retried is still stored then, a dropped one is already gone.
    await pass(11_999)
    expect([batches(), storedMessages()]).toEqual([[['a']], isKept ? ['a'] : []])
    await pass(1)
    expect(batches()).toHaveLength(isKept ? 2 : 1)
  })

  it.each([{ errMsg: 'request:fail' }, { statusCode: 500 }, { statusCode: 403, data: { code: 403 } }, envelope({ code: 401 })])('does not trouble a guest with %j', async (answer) => {
    const onAnswer = vi.fn()
    setAuthExpiredHandler(onAnswer)
    host.intercept = () => answer
    startUploads().log('a')
    await pass(2000)
    expect([batches(), toastTexts(), onAnswer.mock.calls]).toEqual([[['a']], [], []])
  })

  it('tells a user without a network once, not at every try', async () => {
    signInAs(FATHER)
    host.intercept = () => ({ errMsg: 'request:fail' })
    startUploads().log('a')
    // Tries at 2, 12, 22 and 32 seconds make four; only the first of them has `isRetry` false.
    await pass(32_000)
    expect([batches().length, toastTexts()]).toEqual([4, ['网络异常，请检查您的网络连接']])
  })

  it('makes room at the cap with routine records first, and never with those under way', async () => {
    setSystem('android', { isWebBuild: false })
    // The answer never comes, so the first record stays in flight to the end and no second upload
    // can start.
    host.intercept = () => new Promise(() => {})
    startUploads().log('under way')
    await pass(2000)
    logger.success('oldest')
    logger.log('routine')
    // 1 + 1 + 1 + 4998 is one more than the cap of 5000. The routine record goes, although
    // 'oldest' is older.
    Array.from({ length: 4998 }, (_, index) => logger.success(index))
    await pass(5000)
    expect(storedMessages().slice(0, 3)).toEqual(['under way', 'oldest', '0'])
    // One too many again, now without a routine record: the oldest that is not in flight goes,
    // which is 'oldest' and not 'under way'.
    logger.success('newest')
    // At 5000 records a write waits 10 × 300 ms, so five seconds cover it.
    await pass(5000)
    expect([storedMessages().slice(0, 2), storedMessages().length, batches().length]).toEqual([['under way', '0'], 5000, 1])
  })
})

describe('storage', () => {
  it('carries the records and their numbering over a restart', async () => {
    logMany(2)
    await pass(300)
    logger.reset()
    // Must come before `startUploads`, which is when the logger reads storage again. The two
    // entries without a `logId` are to be skipped.
    uni.setStorageSync('app-log-cache', [null, {}, ...storage.get('app-log-cache')!])
    expect(startUploads().log('later').sequence).toBe(3)
    await pass(2000)
    expect(batches()).toEqual([['0', '1', 'later']])
  })

  it('may be broken', async () => {
    // Reading fails when the list is first needed and writing fails later; the record still gets
    // uploaded from memory.
    for (const call of ['getStorageSync', 'setStorageSync'] as const)
      vi.spyOn(uni, call).mockImplementation(() => JSON.parse('{'))
    const report = vi.fn()
    logger.configure({ report }).log('a')
    await pass(2000)
    expect(report.mock.calls).toMatchObject([[{ logs: [{ message: 'a' }] }, { isRetry: false }]])
  })

  it('is written seldom for a long list, and in a browser takes little room, kept for what matters', async () => {
    logger.success('old but telling')
    logMany(4000, { request: 'AB '.repeat(200) })
    // The write delay was set by the first record alone, when the list was short, so 300 ms are
    // enough for the whole list.
    await pass(300)
    const write = vi.spyOn(uni, 'setStorageSync')
    for (let line = 0; line < 100; line++) {
      logger.log(`line ${line}`)
      // With 4002 to 4101 records a write waits 9 × 300 = 2700 ms, which is 50 steps of 54 ms; 100
      // steps therefore make two writes.
      await pass(54)
    }
    expect(write).toHaveBeenCalledTimes(2)
    // The limit counts each record with one separator. The list has one separator less but two
    // brackets, which makes 300,000 + 1.
    expect(host.storage.get('app-log-cache')!.length).toBeLessThanOrEqual(300_001)
    // The success is the oldest record and yet kept, as it gets room before routine ones; of
    // those, the newest win.
    expect([storedMessages()[0], storedMessages().at(-1)]).toEqual(['old but telling', 'line 99'])
  })
})

describe('a user’s records', () => {
  beforeEach(async () => {
    signInAs(FATHER)
    host.intercept = () => ({ statusCode: 503 })
    startUploads().setContext({ userId: FATHER, deviceId: 'his watch' }).log('his pulse')
    // Lets the first upload fail with 503, so each test begins with the record kept and a retry
    // due in ten seconds. Clearing the requests leaves that first try out of `batches`.
    await pass(2000)
    host.requests = []
  })

  async function signOut() {
    await useUserStore().logout()
    // Logged after the logout on purpose: such a late record may still tell of his watch.
    logger.log('his watch’s last word')
  }

  it('are not stored after his sign-out, though the upload goes on without a session', async () => {
    await signOut()
    await pass(10_000)
    // A retry takes the oldest records anew instead of resending the old batch, so the late one
    // travels along.
    expect([storedMessages(), batches()]).toEqual([[], [['his pulse', 'his watch’s last word']]])
    expect(host.requests[0].header).not.toHaveProperty('Authorization')
  })

  it('are his again when he returns', async () => {
    await signOut()
    // The same user id keeps the list and lets it be stored again, including what was logged while
    // he was signed out.
    useUserStore().setUserInfo(loginAnswerOf(personById(FATHER)))
    await pass(10_000)
    expect(storedMessages()).toEqual(['his pulse', 'his watch’s last word'])
  })

  it.each([
    ['his sign-out', signOut],
    ['no sign-out', () => {}],
    ['a restart', () => {
      // After a restart the former user is known only from the `userId` in the stored records, so
      // they have to be read before the next sign-in.
      logger.reset()
      startUploads()
    }],
  ])('never leave under the session of another who signs in after %s', async (_, leave) => {
    await leave()
    useUserStore().setUserInfo(loginAnswerOf(personById(DAUGHTER)))
    await pass(10_000)
    // The retry timer may still fire in these ten seconds, but it finds an empty list and sends
    // nothing.
    expect([storedMessages(), batches()]).toEqual([[], []])
    logger.log('her pulse')
    await pass(2000)
    // Her record is both sent and still stored, because the host keeps answering 503.
    expect([storedMessages(), batches()]).toEqual([['her pulse'], [['her pulse']]])
  })
})
