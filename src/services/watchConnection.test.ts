/*
 * Checks how requests for the watch become connection runs, by spying on the watch runtime and the
 * Bluetooth logger while the demo server answers the settings requests. Each test signs a person
 * in, fires requests, usually awaits the task that they return, and then reads the spies for
 * connections, clearings and logged reasons. The running task, the called-off mark and the
 * reservations live in the module under test, so what a request does depends on those made before
 * it. Several tests therefore act between the start of a task and its await, while the task still
 * waits for the settings.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { bluetoothLogger } from '@/bluetooth/logger'
import { isClearingOwed, settleClearing } from '@/bluetooth/owedClearings'
import { loadWatchRuntime, unbindWatchDevice } from '@/bluetooth/runtime'
import { emitAppEvent } from '@/events'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { sleep } from '@/utils/tools/timing'
import { takeBluetooth } from '~demo/devices/switches'
import { packWithout } from '~demo/phone/plugin'
import { setSystem } from '~demo/phone/profile'
import { FATHER, personById } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { handleHide } from './lifecycle'
import { listenForWatchConnect, requestWatchConnect, reserveBluetooth } from './watchConnection'

/**
 * Read once at load, so the address stays the same when a case below sets this person's bluetooth
 * to null.
 */
const ADDRESS = personById(FATHER).bluetooth!
/**
 * A request of this shape both records a clearing owed to the address and, when it joins a running
 * task, earns itself a further run.
 */
const AFTER_BINDING = { source: 'bind', clearHistoryAfterConnect: true, deviceId: ADDRESS }

/**
 * Connecting and disconnecting succeed without a device. The clearing has to settle the debt as
 * well, or isClearingOwed would stay true and a later run would clear a second time. The log spy
 * still lets messages through, while errors are swallowed.
 */
async function spies() {
  const WatchRuntime = await loadWatchRuntime()
  return {
    connect: vi.spyOn(WatchRuntime, 'connect').mockResolvedValue(undefined),
    disconnect: vi.spyOn(WatchRuntime, 'disconnect').mockResolvedValue(undefined),
    clear: vi.spyOn(WatchRuntime, 'clearHistoryData').mockImplementation(async () => settleClearing(ADDRESS)),
    log: vi.spyOn(bluetoothLogger, 'log'),
    error: vi.spyOn(bluetoothLogger, 'error').mockReturnValue(undefined as never),
  }
}

let watch: Awaited<ReturnType<typeof spies>>

beforeEach(async () => {
  signInAs(FATHER)
  watch = await spies()
})
// The spies sit on shared objects, so they must come off before the next test puts on its own.
afterEach(() => void vi.restoreAllMocks())

it('joins requests into one task and one clearing, and forgets the clearing afterwards', async () => {
  listenForWatchConnect()
  listenForWatchConnect()
  emitAppEvent('watch-bluetooth-connect')
  // Had both listeners stayed, the second would have joined the task of the first and logged the
  // merging.
  expect(watch.log).not.toHaveBeenCalled()
  await requestWatchConnect()
  expect(watch.connect).toHaveBeenCalledOnce()
  // The second request joins the task that the first one started, so the task makes two runs: the
  // first, with source "unknown", already clears, and the second, with source "bind", finds
  // nothing owed any more.
  await Promise.all([requestWatchConnect(), requestWatchConnect(AFTER_BINDING)])
  expect(watch.log).toHaveBeenCalledWith('开始连接手表蓝牙', { source: 'unknown', deviceType: 'T1', deviceId: personById(FATHER).bluetooth })

  await requestWatchConnect()
  expect(watch.clear).toHaveBeenCalledOnce()
})

it('connects a watch that is bound again only when its reset has closed the link', async () => {
  // The pause leaves ample time for a request that didn't wait for the pending unbinding to
  // connect before the link is closed.
  const reset = vi.spyOn(await loadWatchRuntime(), 'unbindDevice').mockImplementation(async () => {
    await sleep(300)
    await (await loadWatchRuntime()).disconnect()
  })
  await Promise.all([unbindWatchDevice(ADDRESS), requestWatchConnect()])
  expect(reset).toHaveBeenCalledOnce()
  expect(watch.connect).toHaveBeenCalledAfter(watch.disconnect)
})

it.each([
  ['用户未登录', () => host.storage.clear()],
  ['未绑定有效蓝牙手表', () => personById(FATHER).watchType = 1],
  ['未绑定有效蓝牙手表', () => personById(FATHER).bluetooth = null],
  ['OTA 升级中', () => useWatchStatusStore().isupgrade = true],
])('does not connect: %s', async (reason, arrange) => {
  arrange()
  await requestWatchConnect(AFTER_BINDING)
  // One message, not two: a request that starts the task itself has its late binding reset at the
  // beginning of the first run, so no second run follows.
  expect(watch.log.mock.calls.map(([message]) => message)).toEqual([`跳过手表蓝牙连接：${reason}`])
  expect(watch.connect).not.toHaveBeenCalled()
})

it('runs again for a clearing that is asked for after the clearing step', async () => {
  // The request must not be awaited here. It returns the running task, which is itself waiting for
  // this clearing, and neither would ever end. This first clearing settles nothing, so the second
  // run still owes one.
  watch.clear.mockImplementationOnce(async () => void requestWatchConnect(AFTER_BINDING))
  await requestWatchConnect(AFTER_BINDING)
  expect(watch.clear).toHaveBeenCalledTimes(2)
})

it('runs again when a watch is bound while the former settings are on their way', async () => {
  // Answers one settings request with a watchType other than 0, which makes the first run skip. It
  // takes itself off first, so that the second run gets the demo server's answer, and the binding
  // arrives while the first answer is still on its way.
  host.intercept = () => {
    host.intercept = undefined
    queueMicrotask(() => requestWatchConnect(AFTER_BINDING))
    return envelope({ data: { user: { id: FATHER, watchType: -1 } } })
  }
  await requestWatchConnect()
  expect(watch.clear).toHaveBeenCalledOnce()
})

it('does not connect when the app is hidden while the settings are on their way, unless it is shown again', async () => {
  const task = requestWatchConnect()
  handleHide()
  await task
  expect(watch.connect).not.toHaveBeenCalled()

  // The last request joins the same task and takes back the calling off before the settings
  // arrive, hence exactly one connection.
  void requestWatchConnect()
  handleHide()
  await requestWatchConnect()
  expect(watch.connect).toHaveBeenCalledOnce()
})

it('leaves a newly bound watch alone while the app is hidden, and clears it at the next show', async () => {
  const task = requestWatchConnect(AFTER_BINDING)
  handleHide()
  await task
  expect(watch.connect).not.toHaveBeenCalled()
  // A plain request is enough: the clearing was recorded when the binding was reported, and the
  // skipped run left it standing.
  await requestWatchConnect()
  expect(watch.clear).toHaveBeenCalledOnce()
})

it('gives up after a failed connection, and still owes the clearing', async () => {
  // Rejects at every call, so a second attempt would show up as a second error message.
  watch.connect.mockRejectedValue(new Error('连接超时'))
  await requestWatchConnect(AFTER_BINDING)
  expect(watch.error.mock.calls.map(([message]) => message)).toEqual(['手表蓝牙连接失败：连接超时'])
  expect(watch.clear).not.toHaveBeenCalled()
  expect(isClearingOwed(ADDRESS)).toBe(true)
})

it('keeps the token out of the log, which is uploaded', async () => {
  host.intercept = () => envelope({ code: 500, msg: '系统繁忙' })
  await requestWatchConnect({ source: 'test' })
  // The config is compared as a whole, so a header or other further field with a value would fail
  // the test.
  expect(watch.error.mock.calls).toEqual([
    ['刷新手表绑定信息失败', { source: 'test', error: expect.objectContaining({ config: { url: '/customer/index/setup', custom: { auth: true } } }) }],
  ])
})

it('connects nothing while a page needs Bluetooth for another device, not even in a task that has begun, and then asks again', async () => {
  listenForWatchConnect()
  const running = requestWatchConnect()
  const giveBack = reserveBluetooth('page')
  await running
  await requestWatchConnect({ source: 'app.onShow' })
  expect(watch.connect).not.toHaveBeenCalled()
  // Giving back only emits an event, so a listener has to be in place, and the resulting task can
  // be observed only by waiting.
  giveBack()
  await vi.waitFor(() => expect(watch.connect).toHaveBeenCalledOnce())
})

it.each([
  ['T1', 'harmony', takeBluetooth, '当前系统暂不支持蓝牙设备，请使用 Android 设备连接'],
  ['X5', 'android', () => packWithout('Veepoo'), '当前平台不支持该型号的手表，请使用其他设备连接'],
  ['HUAWEI_10', 'ios', () => packWithout('td-watch'), '当前平台不支持华为手环设备，请使用 Android 设备连接'],
] as const)('tells the owner of a %s on %s once that it can\'t be used, and again when he taps for it', async (deviceType, system, spoil, text) => {
  setSystem(system)
  personById(FATHER).deviceType = deviceType
  spoil()
  // The first show stores the objection as told. The next two find the same text in the cache and
  // stay silent.
  for (let shows = 0; shows < 3; shows++)
    await requestWatchConnect({ source: 'app.onShow' })
  const texts = () => host.modals.map(({ content }) => content)
  expect([texts(), watch.connect.mock.calls]).toEqual([[text], []])
  await requestWatchConnect({ source: 'deviceList.reconnect', isTap: true })
  // The tap counts for the task it belongs to and is forgotten at its end, so this show adds no
  // third message.
  await requestWatchConnect({ source: 'app.onShow' })
  expect(texts()).toEqual([text, text])
})
