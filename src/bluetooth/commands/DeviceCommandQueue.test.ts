/*
 * Pins down the queue, its scopes and the cancellation token in fake time. `setUp` builds a queue
 * whose executor stores its context and the functions that settle it under the command's id, so a
 * test decides when and how a command ends. `order` then shows what was sent and `outcomes` what
 * the callers got. Commands start and callers hear back in microtasks, which is why tests often
 * advance the time by 0 ms before they look.
 */
import type { CommandOptions, ExecutionContext, QueueOptions } from '.'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { bluetoothLogger } from '@/bluetooth/logger'
import { CancellationToken, DeviceCommandQueue } from '.'

interface Command { id: string }

const pass = vi.advanceTimersByTimeAsync

/** A queue whose commands the test ends by hand. `outcomes` holds each result, or "code message". */
function setUp(options: Partial<QueueOptions<Command>> = {}) {
  const sent: Record<string, ExecutionContext & { answer: (result: unknown) => void, fail: (failure: unknown) => void }> = {}
  const outcomes: Record<string, unknown> = {}
  const queue = new DeviceCommandQueue<Command>({
    owner: 'T1',
    executor: ({ id }, context) => new Promise((answer, fail) => sent[id] = { ...context, answer, fail }),
    ...options,
  })
  // The rejection is turned into a value: a test may drop the returned promise without an
  // unhandled rejection, or await it to get the error itself.
  function add(id: string, more: Partial<CommandOptions<Command>> = {}) {
    return queue.enqueue({ name: id, command: { id }, ...more })
      .then(result => outcomes[id] = result, (error) => {
        outcomes[id] = `${error.code} ${error.message}`
        return error
      })
  }
  async function answer(id: string) {
    // The executor is called in a microtask, so without this step `sent[id]` could still be
    // missing.
    await pass(0)
    sent[id].answer('done')
    await pass(0)
  }
  return { queue, sent, outcomes, add, answer, order: () => Object.keys(sent).join('') }
}

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.restoreAllMocks())

it('runs one command at a time, by priority and then by arrival', async () => {
  const { add, answer, order } = setUp()
  // a starts at once because the queue is idle, although b and d have a higher priority. After it
  // b and d (10) go before c (0), and b before d because it came first.
  Object.entries({ a: 0, b: 10, c: 0, d: 10 }).forEach(([id, priority]) => add(id, { priority }))
  for (const expected of ['a', 'ab', 'abd', 'abdc']) {
    await pass(0)
    expect(order()).toBe(expected)
    await answer(expected.at(-1)!)
  }
})

it('pauses between commands when asked to, also for one that is queued in the pause', async () => {
  const { add, answer, order } = setUp({ interCommandDelayMs: 200 })
  add('a')
  await answer('a')
  add('b')
  // The pause began when a ended, at 0 ms. b arrived within it, so it is still held at 199 ms and
  // goes out at 200.
  await pass(199)
  expect(order()).toBe('a')
  await pass(1)
  expect(order()).toBe('ab')
})

it('times a command out ten seconds after its start or last answer, and drops what comes later', async () => {
  const { add, sent, outcomes } = setUp()
  add('a')
  add('b')
  // Restarts at 8, 16 and 24 seconds keep a alive well past ten seconds. Its time then runs out at
  // 34 seconds, 10 000 ms after the last restart.
  for (let answers = 0; answers < 3; answers++) {
    await pass(8000)
    sent.a.refreshTimeout()
  }
  const cancelled = vi.fn()
  sent.a.cancellationToken.onCancel(cancelled)
  await pass(9999)
  expect(outcomes).toEqual({})
  await pass(1)
  expect(cancelled).toHaveBeenCalledExactlyOnceWith('设备指令执行超时')

  // a is over and b has started at that same moment. The late answer must not change a's outcome,
  // and b is answered after 9999 ms, just before its own limit.
  sent.a.answer('late')
  await pass(9999)
  sent.b.answer('done')
  sent.a.refreshTimeout()
  await pass(1000)
  // A timer count of 0 shows that b's timer was cleared by its answer, and that the late
  // `refreshTimeout` of a set no new one.
  expect([outcomes, vi.getTimerCount()]).toEqual([{ a: '30101 设备指令执行超时', b: 'done' }, 0])
})

it('wraps a transport’s failure, keeps its code and goes on', async () => {
  const cause = Object.assign(new Error('写入失败'), { code: 20401 })
  // a rejects with a code of its own, which is kept. b throws synchronously, and its error has no
  // code, so it becomes 30100. Fake time stands still here, so `Date.now()` below equals the
  // moment in the task's id.
  const { add } = setUp({ executor: ({ id }) => id === 'a' ? Promise.reject(cause) : JSON.parse('{') })
  expect(await Promise.all([add('a'), add('b')])).toMatchObject([
    { name: 'CommandError', code: 20401, message: '写入失败', cause, owner: 'T1', taskName: 'a', taskId: `T1-CMD-${Date.now()}-1` },
    { code: 30100 },
  ])
})

it('logs each exchange, an expected failure as an answer, and nothing of an ECG’s bytes', async () => {
  const [log, error] = [vi.spyOn(bluetoothLogger, 'log'), vi.spyOn(bluetoothLogger, 'error')]
  const { add, sent, answer, outcomes } = setUp()
  add('a', { logContext: { request: '13' } })
  add('b', { logContext: { request: '36', isEcg: true } })
  add('c', { expectedErrorCodes: [144001] })
  await pass(0)
  sent.a.onResponse('13 55')
  await answer('a')
  await answer('b')
  // The code is nested and a string, yet it has to match the number 144001 in
  // `expectedErrorCodes`.
  sent.c.fail({ cause: { resultCode: '144001' } })
  await pass(0)

  // `toEqual` passes over properties that are undefined, so the request and response that c lacks
  // need not be listed.
  expect(log.mock.calls.filter(([message]) => String(message).startsWith('收到'))).toEqual([
    ['收到蓝牙数据：a', { request: '13', response: '13 55' }],
    ['收到蓝牙数据：b', {}],
    ['收到蓝牙数据：c', { error: expect.any(Error) }],
  ])
  expect([outcomes.c, error.mock.calls]).toEqual(['30100 设备指令执行失败', []])
})

describe('a scope', () => {
  it('lets the running command finish, and makes the others wait until it closes', async () => {
    const { queue, add, answer, order, outcomes } = setUp()
    add('a')
    add('b', { priority: 99 })
    const scope = queue.createScope({ name: 'health-report' })
    add('c', { scope })
    expect(() => queue.createScope({ name: 'ecg' })).toThrow('独占作用域冲突：health-report')
    await answer('a')
    expect(() => scope.close()).toThrow('health-report作用域仍有未完成任务')
    await answer('c')
    // b has priority 99 but stands outside the scope, so it is still waiting after both a and c
    // have ended.
    expect(order()).toBe('ac')

    scope.close()
    await add('d', { scope })
    expect([order(), outcomes.d]).toEqual(['acb', '30102 health-report作用域已关闭'])
  })

  it('can refuse the others', async () => {
    const { queue, add, outcomes } = setUp()
    queue.createScope({ name: 'ecg', rejectOnConflict: true })
    await add('a')
    expect(outcomes.a).toBe('30108 ecg期间不允许执行其他设备指令')
  })

  it('fails only its own commands when cancelled, and can’t touch a later scope', async () => {
    const { queue, add, order, outcomes } = setUp()
    const scope = queue.createScope({ name: 'health-report' })
    add('a', { scope })
    add('b', { scope })
    add('c')
    await pass(0)
    scope.cancel('已中止', 30105)
    await pass(0)
    // b was still queued and never went out, while c started as soon as the scope's end let
    // outsiders in again.
    expect([order(), outcomes]).toEqual(['ac', { a: '30105 已中止', b: '30105 已中止' }])

    queue.createScope({ name: 'ecg' })
    // This scope is closed already, so neither call may end the one opened after it. That a third
    // is still refused shows that ecg is open.
    scope.close()
    scope.cancel()
    expect(() => queue.createScope({ name: 'third' })).toThrow('独占作用域冲突：ecg')
  })
})

it.each<[string, (queue: DeviceCommandQueue) => unknown]>([
  ['30104 设备指令队列已清空', queue => queue.clear()],
  ['30107 T1 蓝牙连接已断开', queue => queue.clear('T1 蓝牙连接已断开', 30107)],
  ['30103 设备连接已更新', queue => queue.nextGeneration()],
  ['30106 设备管理器已销毁', queue => queue.destroy()],
])('ends everything with "%s", and sends nothing that had not gone out', async (failure, end) => {
  const { queue, add, order, outcomes } = setUp()
  const scope = queue.createScope({ name: 'device-init' })
  add('a', { scope })
  add('b', { scope })
  add('c')
  // Called before any microtask has run: a already counts as running, but its executor has not
  // been called, so not even a is sent.
  end(queue)
  await pass(0)
  expect([order(), scope.isClosed, outcomes]).toEqual(['', true, { a: failure, b: failure, c: failure }])
})

it('counts the links, and refuses everything once destroyed', async () => {
  const { queue, add } = setUp()
  expect(queue.nextGeneration()).toBe(2)
  await expect(queue.enqueue({} as never)).rejects.toThrow(new TypeError('设备指令command不能为空'))
  queue.destroy()
  expect([queue.nextGeneration(), (await add('a')).code]).toEqual([false, 30106])
  expect(() => queue.createScope({ name: 'ecg' })).toThrow('设备管理器已销毁')
})

it('tells each listener of a token once, whatever the others do', () => {
  const token = new CancellationToken()
  const heard: unknown[] = []
  // Throws when told, which must not keep the listeners after it from hearing.
  token.onCancel(() => JSON.parse('{'))
  token.onCancel(() => heard.push('removed'))()
  token.onCancel(reason => heard.push(reason))
  token.cancel('first')
  token.cancel('second')
  token.onCancel(reason => heard.push(`late ${reason}`))
  expect(heard).toEqual(['first', 'late first'])
})
