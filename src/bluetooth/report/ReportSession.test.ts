/*
 * Runs a small two-type session through the real controller and command queue, against a simulated
 * back end and storage. A test sets the back end's answers, starts a run, moves the fake clock and
 * then looks at the commands executed, the requests sent and the keys left in storage. Timing
 * matters throughout: reading takes 100 ms a command, so with two types the uploads begin after
 * about 200 ms, or 300 ms when the watch is also told to forget. Later groups change the user,
 * abort or refuse uploads at chosen points of that timeline.
 */
import type { ReportingManager } from '.'
import type { WatchReportParams } from '@/domain/watch/uploads'
import type { SentRequest } from '~tests/unit/host'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { DeviceCommandQueue } from '@/bluetooth/commands'
import { useUserStore } from '@/store/modules/user'
import { appCache } from '@/utils/cache'
import { DAUGHTER, FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { deviceReportController, ReportSession } from '.'

interface Watch extends ReportingManager { forgets: boolean }

const pass = vi.advanceTimersByTimeAsync

/** Reads two data types. A watch that `forgets` is told when its records are safe. */
class Session extends ReportSession<Watch> {
  constructor(watch: Watch) {
    super(watch, { logPrefix: 'T1', abortLog: ['上报已终止', {}] })
  }

  protected async report() {
    // Offsets come first because each upload record carries the one of its data type.
    const offsetOf = await this.queryOffsets()
    return this.uploadAll(await this.readDevice(async () => {
      const types = []
      for (const dataType of ['STEP', 'SLEEP']) {
        const payloads = await this.getCommandScope().enqueue<string[]>({ command: { dataType } })
        types.push({ dataType, desc: dataType, currentOffset: offsetOf(dataType), payloads })
      }
      const uploads = this.buildUploads(types)
      // The records must be in storage before the confirmation, since the watch can't hand them
      // over again. When storing fails, the confirmation is skipped and the uploads go on.
      if (this.manager.forgets && this.keepUntilUploaded(uploads))
        await this.getCommandScope().enqueue({ command: { dataType: 'confirm' } })
      return uploads
    }))
  }
}

/**
 * One driver serves all tests, so `controller.abort` reaches whichever run `start` has begun.
 */
const controller = deviceReportController.createDeviceController((watch: Watch) => new Session(watch))

/** Each command takes 100 ms. */
function start(records: Record<string, string[]> = { STEP: ['52 01', '52 FF'], SLEEP: ['53 FF'] }, { forgets = false, ...params }: WatchReportParams & { forgets?: boolean } = {}) {
  // Collects the data types in the order in which the queue executes them, `confirm` included.
  const commands: string[] = []
  const queue = new DeviceCommandQueue<{ dataType: string }>({
    executor: ({ dataType }) => new Promise((resolve) => {
      commands.push(dataType)
      setTimeout(resolve, 100, records[dataType] ?? [])
    }),
  })
  // `params` is spread last, so an explicit `userId: undefined` overrides the default and counts
  // as missing.
  const outcome = controller
    .run({ userId: FATHER, deviceId: 'AA:BB:CC:DD:EE:FF', deviceType: 'T1', ...params }, { forgets, createCommandScope: options => queue.createScope(options) })
    .catch(error => error)
  return { queue, commands, outcome }
}

async function finish({ outcome }: ReturnType<typeof start>) {
  // Long enough for the reading, three tries and the pauses between them.
  await pass(20_000)
  // Without this, a second run in the same test would be refused by the five-minute interval.
  appCache.remove('REPORT_TIME')
  return outcome
}

const isUpload = (request: SentRequest) => request.url.endsWith('/data/upload')
const uploads = () => host.requests.filter(isUpload).map(request => request.data)
const unsentKeys = () => [...host.storage.keys()].filter(key => key.startsWith('unsent'))

function backEnd(answerUpload?: NonNullable<typeof host.intercept>) {
  // Also forgets the requests so far, so later expectations see just what is sent after this call.
  host.requests = []
  // An upload for which `answerUpload` gives nothing is accepted. Any other request gets an offset
  // for STEP alone, which leaves SLEEP at 0.
  host.intercept = request => isUpload(request)
    ? answerUpload?.(request) ?? { statusCode: 200, data: { code: 0, traceId: `trace ${request.data.dataType}` } }
    : envelope({ data: [{ dataType: 'STEP', currentOffset: 1700000000 }] })
}

/**
 * Without a data type it refuses all uploads; with one, the others are accepted.
 */
const refuse = (dataType?: string) => backEnd(({ data }) => !dataType || data.dataType === dataType ? envelope({ code: 500 }) : undefined)

beforeEach(() => {
  // A fixed start makes upload times predictable: two reads of 100 ms give 1750000000200.
  vi.useFakeTimers({ now: 1_750_000_000_000 })
  signInAs(FATHER)
  backEnd()
})
afterEach(() => void vi.restoreAllMocks())

it('asks for the offsets, reads, and uploads one record for each data type', async () => {
  const result = await finish(start())
  expect(host.requests[0].data).toEqual({ userId: FATHER, deviceId: 'AABBCCDDEEFF', deviceType: 'T1' })
  // Compared as text, so the order of the fields is checked as well as their values.
  expect(JSON.stringify(uploads()[1])).toBe(`{"userId":${FATHER},"deviceId":"AABBCCDDEEFF","deviceType":"T1","dataType":"SLEEP","currentOffset":0,`
    + '"clientType":"miniapp","payloadList":[{"hex":"53 FF","uploadTime":1750000000200,"crcResult":"ok"}]}')
  expect(result.STEP).toMatchObject({ status: true, traceId: 'trace STEP', data: { currentOffset: 1700000000, payloadList: [{ hex: '52 01' }, { hex: '52 FF' }] } })
})

it('asks for no offsets when it pulls everything', async () => {
  await finish(start(undefined, { isPullAll: true }))
  // Two requests, both uploads with offset 0: a query for offsets would appear here as a third.
  expect(host.requests.map(request => request.data.currentOffset)).toEqual([0, 0])
})

it('tries each upload three times by itself, and succeeds when one does', async () => {
  refuse('STEP')
  expect(await finish(start())).toMatchObject({ STEP: { status: false, error: { code: 30108, details: { dataType: 'STEP' } } }, SLEEP: { status: true } })
  // Both types go out together, then STEP alone is repeated twice, which makes three tries for it
  // and one for SLEEP.
  expect([uploads().map(record => record.dataType), host.toasts]).toEqual([['STEP', 'SLEEP', 'STEP', 'STEP'], []])
})

it('shows nothing when the network is down', async () => {
  // This answer is for uploads alone, so the offsets arrive and the run fails with 30104. The 502
  // below meets every request, so the run already ends at the offsets with 30106.
  backEnd(() => ({ errMsg: 'request:fail' }))
  expect((await finish(start())).code).toBe(30104)
  host.intercept = () => ({ statusCode: 502 })
  expect([(await finish(start())).code, host.toasts]).toEqual([30106, []])
})

it('names what went wrong', async () => {
  expect(await finish(start({}, { userId: undefined, deviceType: '' }))).toMatchObject({ code: 30102, details: { missingFields: ['userId', 'deviceType'] } })
  expect((await finish(start({}))).code).toBe(30101)
  refuse()
  expect((await finish(start())).code).toBe(30104)
  host.intercept = () => envelope({ code: 500 })
  expect(await finish(start())).toMatchObject({ code: 30106, cause: { data: { code: 500 } } })
})

// At 150 ms the second read is under way. At 500 ms the first two uploads have been sent, and they
// either hang or wait for their next try.
it.each([
  ['a read', 150, () => backEnd(), 0],
  ['an upload that hangs', 500, () => backEnd(() => new Promise(() => {})), 2],
  ['the pause before a retry', 500, () => refuse(), 2],
])('ends at once when aborted in %s, frees the watch and sends no more', async (_, time, prepare, uploadCount) => {
  prepare()
  const { outcome, queue } = start()
  await pass(time)
  expect(await controller.abort('T1 蓝牙连接已断开')).toBe(true)
  // A throw here would fail the test: another scope must be available as soon as the abort has
  // resolved.
  queue.createScope({ name: 'device-init' })
  expect(await outcome).toMatchObject({ name: 'ReportError', code: 30105, details: { reason: 'T1 蓝牙连接已断开' } })
  // Gives a retry that survived the abort time to show up in the count.
  await pass(20_000)
  expect(uploads()).toHaveLength(uploadCount)
})

describe('another user', () => {
  // These times fall at the start, in the second read, in the pause after the first try and in the
  // pause after the second.
  it.each([0, 150, 500, 2000])('who signs in %i ms into a run sends nothing of it, though no one aborts it', async (time) => {
    refuse()
    const run = start()
    await pass(time)
    await useUserStore().logout()
    signInAs(DAUGHTER)
    // Empties the list after the change of user and accepts uploads from now on, so one late
    // request of the old run would show.
    backEnd()
    expect([(await finish(run)).code, host.requests]).toEqual([30105, []])
  })

  it('does not inherit the rest that follows a success', async () => {
    // The uploads leave at about 200 ms and are answered at about 1200 ms, well after the change
    // of user at 500 ms.
    backEnd(() => new Promise(resolve => setTimeout(resolve, 1000, envelope({}))))
    const { outcome } = start()
    await pass(500)
    signInAs(DAUGHTER)
    await pass(1000)
    // The back end took the data, yet no success time may be stored, or the new user would have to
    // wait for it.
    expect([(await outcome).code, appCache.get('REPORT_TIME')]).toEqual([30105, false])
  })

  it('can’t start a run in the former one’s name', async () => {
    signInAs(DAUGHTER)
    // The params still name the father while the daughter is signed in, so the run ends before its
    // first command or request.
    const run = start()
    expect([(await finish(run)).code, run.commands, host.requests]).toEqual([30105, [], []])
  })
})

describe('readings that the watch forgets', () => {
  it('outlive a sign-out and a stranger’s run, and go first in their user’s next run with any watch', async () => {
    refuse('SLEEP')
    await finish(start(undefined, { forgets: true }))
    // STEP was accepted at once, so the last upload is the final try of SLEEP, the one group left
    // in storage.
    const refused = uploads().at(-1)
    await useUserStore().logout()

    signInAs(DAUGHTER)
    backEnd()
    await finish(start({}, { userId: DAUGHTER }))
    expect(uploads()).toEqual([])

    signInAs(FATHER)
    // The kept record goes out unchanged with its old device id, ahead of the new record, which
    // carries `1122`.
    await finish(start({ STEP: ['52 FF'] }, { deviceId: '11:22' }))
    expect([uploads(), unsentKeys()]).toEqual([[refused, expect.objectContaining({ deviceId: '1122' })], []])
  })

  it('are kept until they are taken, and then count as a success when there is nothing new', async () => {
    refuse()
    await finish(start({ STEP: ['first'] }, { forgets: true }))
    await finish(start({ STEP: ['second'] }, { forgets: true }))
    // With nothing new and nothing kept this would be 30101; the kept records are tried and
    // refused again, hence 30104.
    expect((await finish(start({}))).code).toBe(30104)
    backEnd()
    expect(await finish(start({}))).toMatchObject({ STEP: { status: true } })
    expect([uploads().map(record => record.payloadList[0].hex), unsentKeys()]).toEqual([['first', 'second'], []])
  })

  describe('and the back end does not take', () => {
    const DAY = 86_400_000
    const isFirst = ({ data }: SentRequest) => data.payloadList[0].hex === 'first'
    const report = (hex: string) => start({ STEP: [hex] }, { forgets: true })

    it('hold up no later report, and are given up after seven days of refusals, however many on each', async () => {
      backEnd(request => isFirst(request) ? envelope({ code: 500 }) : undefined)
      await finish(report('first'))
      // Ten refusals in quick succession must not use up the seven days, since days are counted
      // and not tries.
      for (let run = 0; run < 10; run++)
        await finish(report('later'))

      for (let day = 2; day <= 7; day++) {
        expect(unsentKeys()).toHaveLength(1)
        await pass(DAY)
        const run = report('later')
        // Enough for three commands, but not for the pause of a retry: a record refused before
        // gets one try, so the reading hardly waits for it.
        await pass(500)
        expect(run.commands).toEqual(['STEP', 'SLEEP', 'confirm'])
        expect(await finish(run)).toMatchObject({ STEP: { status: true } })
      }
      expect(unsentKeys()).toEqual([])
    })

    // None of these counts as a refusal of the record: nothing else was accepted either, no status
    // arrived, the status is above 500, or the code is 429.
    it.each<[string, NonNullable<typeof host.intercept>]>([
      ['it takes nothing at all', () => envelope({ code: 500 })],
      ['they time out', request => isFirst(request) ? { errMsg: 'request:fail timeout' } : undefined],
      ['the gateway fails', request => isFirst(request) ? { statusCode: 502 } : undefined],
      ['it throttles', request => isFirst(request) ? envelope({ code: 429 }) : undefined],
    ])('are never given up because %s', async (_, answer) => {
      backEnd(answer)
      await finish(report('first'))
      // Ten days go past the seven after which real refusals would have dropped the record.
      for (let day = 0; day < 10; day++) {
        await pass(DAY)
        await finish(report('later'))
      }
      backEnd()
      await finish(start({}))
      expect(uploads()[0].payloadList[0].hex).toBe('first')
    })
  })

  it('are dropped by an answer that arrives after an abort', async () => {
    backEnd(() => new Promise(resolve => setTimeout(resolve, 1000, envelope({}))))
    const run = start(undefined, { forgets: true })
    await pass(500)
    await controller.abort()
    // Two groups are waiting for their answers, but they share one key.
    expect(unsentKeys()).toHaveLength(1)
    // The answers come at about 1300 ms, after the abort, and still remove the groups, so the next
    // run won't send them twice.
    expect([(await finish(run)).code, unsentKeys()]).toEqual([30105, []])
  })

  // A full storage may throw or silently write nothing; neither may lead to a confirmation.
  it.each([
    ['says so', () => JSON.parse('{')],
    ['says nothing', () => {}],
  ])('are not confirmed when storage is full and %s, but still uploaded', async (_, write) => {
    vi.spyOn(uni, 'setStorageSync').mockImplementation(write)
    const run = start(undefined, { forgets: true })
    await finish(run)
    // `confirm` is absent, so the watch isn't told to forget, while both uploads are still made
    // from memory.
    expect([run.commands, uploads().length]).toEqual([['STEP', 'SLEEP'], 2])
  })
})
