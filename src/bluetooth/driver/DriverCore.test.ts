/*
 * Checks a driver core from the outside: what it sends, reports and announces when a link comes
 * up, changes or ends. `bench` sets it on a fake link, with a transport, a report and an
 * initialisation of known length. In fake time a test can therefore cut in at a chosen
 * millisecond, and then let a minute pass to see whether anything still follows. Results are read
 * from `sent`, the report's mocks and what reached `host`.
 */
import type { WatchReportResult } from '../report'
import type { DriverOptions } from './options'
import type { UserProfile } from '@/domain/account/user'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { WatchConnectState } from '@/domain/watch/connectState'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { sleep } from '@/utils/tools/timing'
import { FATHER, MOTHER, personById } from '~demo/server/data/people'
import { FakeLink } from '~tests/unit/fakeDriver'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { bluetoothLogger } from '../logger'
import { settleOnAndroid } from './bleDriver'
import { DriverCore } from './DriverCore'
import { driverTexts } from './texts'

interface Command { say: string }

const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
/**
 * A rejection becomes "code message" and a success passes through unchanged, so either outcome can
 * be compared with `toBe`.
 */
const failureOf = (work: Promise<unknown>) => work.catch(error => `${error.code} ${error.message}`)
const announcements = () => host.events.filter(event => event.name === 'reportDataSuccess').length

/** A driver whose commands take 100 ms and whose report 1000 ms: initialised at 2200, reporting from 3200, announcing at 4700. */
function bench(own: Partial<DriverOptions<Command>> = {}) {
  const link = new FakeLink()
  // Filled by the transport below. `push` returns the new length, which is at least 1, so its `&&`
  // goes on to the wait of 100 ms.
  const sent: string[] = []
  const report = { run: vi.fn(() => sleep(1000).then((): WatchReportResult => ({}))), abort: vi.fn(async () => true) }
  const core = new DriverCore<Command>({
    owner: 'T1',
    texts: driverTexts('T1'),
    link,
    transport: { execute: ({ say }) => sent.push(say) && sleep(100), destroy() {} },
    describeCommand: ({ say }) => ({ name: say, request: { say } }),
    async initialise(run) {
      // Takes the first 2000 ms of the 2200: battery then goes out at 2000 and time at 2100.
      await settleOnAndroid(run)
      await run.execute({ say: 'battery' })
      run.setPowerLevel(80)
      await run.execute({ say: 'time' })
    },
    ...own,
    report: { ...report, ...own.report },
  })
  const params = { deviceId: personById(FATHER).bluetooth! }
  core.initListeners(params)
  // The second call must not double anything: the tests below still expect one report and one
  // announcement for a link.
  core.initListeners(params)
  return { core, link, sent, report }
}

beforeEach(() => {
  vi.useFakeTimers()
  signInAs(FATHER)
})

describe('a new link', () => {
  it('is initialised, reported and announced', async () => {
    const { link, sent, report } = bench()
    link.linkUp()
    // One millisecond before the report, which starts at 3200, 1000 ms after the initialisation
    // has ended.
    await pass(3199)
    expect([sent, useWatchStatusStore().powerLevel, report.run.mock.calls]).toEqual([['battery', 'time'], 80, []])
    // Now at 4699. The report ended at 4200 and is announced 500 ms later, so the announcement is
    // still one millisecond away.
    await pass(1500)
    expect(report.run.mock.calls).toEqual([[{ userId: FATHER, deviceId: personById(FATHER).bluetooth, deviceType: 'T1' }]])
    expect(announcements()).toBe(0)
    await pass(1)
    expect(announcements()).toBe(1)
  })

  describe.each(['drop', 'beforeDisconnect', 'destroy'] as const)('that ends by %s', (ending) => {
    // The moments fall before the first command, during battery (2000 to 2100), between the
    // initialisation and the report, and between the report's end at 4200 and its announcement at
    // 4700. A row lists what had gone out by then; nothing may be added to it.
    it.each([
      [1000, [], 0],
      [2050, ['battery'], 0],
      [3000, ['battery', 'time'], 0],
      [4500, ['battery', 'time'], 1],
    ])('does nothing more after %i ms', async (moment, commands, reports) => {
      const onInitFailed = vi.fn()
      const { core, link, sent, report } = bench({ onInitFailed })
      link.linkUp()
      await pass(moment)
      await (ending === 'drop' ? link.drop() : core[ending]())
      await pass(60_000)
      expect([sent, report.run.mock.calls.length, announcements()]).toEqual([commands, reports, 0])
      // Expected once for each ending, even where no report had begun. An initialisation that is
      // cut off must not be passed on as a failed one either.
      expect(report.abort).toHaveBeenCalledOnce()
      expect(onInitFailed).not.toHaveBeenCalled()
    })
  })

  it('is not disturbed by the initialisation of the link before', async () => {
    const { link, sent } = bench()
    link.linkUp()
    // The first initialisation has sent nothing yet and would send battery at 2000 if it lived on.
    // The commands of the second link, from 2500 on, must be the only ones.
    await pass(500)
    link.drop()
    link.linkUp()
    await pass(60_000)
    expect([sent, announcements()]).toEqual([['battery', 'time'], 1])
  })

  it('lets a page’s command wait for the end of the initialisation', async () => {
    const { core, link, sent } = bench()
    link.linkUp()
    await pass(500)
    const answered = vi.fn()
    void core.executeCommand({ say: 'page' }).then(answered)
    // Now at 2299: page went out at 2200, when time had ended, and is answered at 2300.
    await pass(1799)
    expect([sent, answered.mock.calls.length]).toEqual([['battery', 'time', 'page'], 0])
    await pass(60_000)
    expect([answered.mock.calls.length, announcements()]).toEqual([1, 1])
  })

  it('waits for a driver that initialises later', async () => {
    // Returning false from `onLinkUp` holds the initialisation back until `core.initialise()` is
    // called; the usual 4700 ms then count from that call.
    const { core, link, sent } = bench({ onLinkUp: () => false })
    link.linkUp()
    await pass(60_000)
    expect(sent).toEqual([])
    await Promise.all([core.initialise(), pass(4700)])
    expect(announcements()).toBe(1)
  })

  it('is ignored by a driver on its way out', async () => {
    const { core, link, sent } = bench()
    await core.beforeDisconnect()
    link.linkUp()
    await pass(60_000)
    expect(sent).toEqual([])
  })
})

// The last column is how the running command ends; undefined means that it was left alone and
// resolved after its 100 ms. CONNECTING ends it only with `dropsOnAnyState`, and a new connection
// gives 30103 where a lost one gives 30107.
it.each([
  [{}, WatchConnectState.IN_DISCONNECTING, '30107 T1 蓝牙连接已断开'],
  [{}, WatchConnectState.CONNECTING, undefined],
  [{ dropsOnAnyState: true }, WatchConnectState.CONNECTING, '30107 T1 蓝牙连接已断开'],
  [{ ignoresLink: () => true }, WatchConnectState.WAITING, undefined],
  [{}, WatchConnectState.CONNECTED, '30103 T1 已建立新连接'],
])('with %j, the link state %i ends a running command with %s', async (own, state, failure) => {
  const { core, link } = bench(own)
  const outcome = failureOf(core.executeCommand({ say: 'page' }))
  link.emit('bleConnectState', { state })
  await pass(100)
  expect(await outcome).toBe(failure)
})

it('cleans up to the end though steps fail', async () => {
  const ecg = { teardownEcg: () => Promise.reject(new Error('gone')), resetEcgSession: vi.fn() }
  const { core, report } = bench({ ecg })
  const logged = vi.spyOn(bluetoothLogger, 'error')
  await core.beforeDisconnect({ reason: 'hide' })
  // The abort fails from here on, so the disconnect logs just the ECG step and the destruction
  // just the abort.
  report.abort.mockRejectedValue(new Error('stuck'))
  await core.destroy({ reason: 'hide' })
  expect(logged.mock.calls.map(([text]) => text)).toEqual(['T1 断连前清理心电会话失败', '销毁 T1 Manager 时终止上报失败'])
  expect(ecg.resetEcgSession).toHaveBeenCalledOnce()
  // The code 30106 shows that the command queue was destroyed although the abort before it had
  // failed.
  expect(await failureOf(core.executeCommand({ say: 'late' }))).toBe('30106 设备管理器已销毁')
})

it.each([
  ['another watch was bound', () => appCache.set('user-info', { ...appCache.get('user-info') as UserProfile, bluetooth: '11:22:33:44:55:66' })],
  ['another user signed in', () => signInAs(MOTHER)],
])('keeps the linked watch’s readings to itself when %s', async (_, change) => {
  const { core, link, report } = bench()
  link.linkUp()
  // Changed after the link is up but before the report is due at 3200, so the automatic report has
  // to notice it as well as the direct call below.
  change()
  await pass(60_000)
  await expect(core.reportData()).rejects.toMatchObject({ name: 'ReportError', code: 30105 })
  expect(report.run).not.toHaveBeenCalled()
})

it('toasts a failed connection, unless a dialog explains it or the app has called it off', async () => {
  const { core } = bench()
  for (const code of [20005, 20601, 20608])
    core.toastConnectFailure({ code })
  // The failure carries no code itself; the one given beside it equals `silentCode`, so nothing is
  // shown.
  core.toastConnectFailure({}, { code: 20004, silentCode: 20004 })
  expect(toastTexts()).toEqual([])
  core.toastConnectFailure({ code: 20105 })
  await core.beforeDisconnect()
  core.toastConnectFailure({ code: 10006 })
  // The one toast comes from 20105. The failure with 10006 arrives after `beforeDisconnect` and
  // stays silent.
  expect(toastTexts()).toEqual(['连接失败，设备请靠近手机'])
})

describe('the weather', () => {
  // `answer` is called when the request is made and gets the link, so a test can drop the link
  // while the weather is being fetched.
  async function syncWith(answer: (link: FakeLink) => ReturnType<typeof envelope>) {
    const send = vi.fn()
    const logged = vi.spyOn(bluetoothLogger, 'error')
    const { link } = bench({ weather: { send, failureText: '天气失败' } })
    host.intercept = () => answer(link)
    link.linkUp()
    await pass(60_000)
    return { sent: send.mock.calls.flat(), logged: logged.mock.calls.map(([text]) => text) }
  }

  it('is asked for the phone’s rough position', async () => {
    expect(await syncWith(() => envelope({ data: { weather: '晴' } }))).toEqual({ sent: [{ weather: '晴' }], logged: [] })
    // The `&` right after 30.27 shows that the latitude goes out with two decimals.
    expect(host.requests[0].url).toContain('lat=30.27&lng=120.16')
  })

  it('does not hold up the report when it fails', async () => {
    expect(await syncWith(() => envelope({ code: 500 }))).toEqual({ sent: [], logged: ['天气失败'] })
    expect(announcements()).toBe(1)
  })

  it('is not sent over another link', async () => {
    const outcome = await syncWith((link) => {
      link.drop()
      return envelope({ data: {} })
    })
    // A link lost during the request is no failure of the weather: the data is dropped and nothing
    // is logged.
    expect(outcome).toEqual({ sent: [], logged: [] })
  })
})
