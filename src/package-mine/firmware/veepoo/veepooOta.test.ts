/*
 * Runs whole upgrades against a simulated watch, phone and server. Before each test a new watch is
 * put on and firmware 2.0.0 is released for its model. A test then spoils one thing, before the
 * start or in the middle of the transfer, and compares the outcome, the reports and the state the
 * watch is left in. The version shows whether the new firmware has arrived, and `isInBootLoader`
 * whether the watch is stuck halfway.
 */
import type { OtaFailure, OtaProgress } from '@/bluetooth/driver/ota'
import type { SdkLine, SimulatedVeepoo } from '~demo/devices/veepoo'
import type { Watch } from '~demo/devices/watches'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { systemIdOf } from '~demo/devices/central'
import { dropUpgradeAt, setBluetooth, setOutOfRange, setSilent, spoilPackets } from '~demo/devices/switches'
import { deviceOf } from '~demo/devices/watches'
import { failBleCall, isAdapterOpen } from '~demo/phone/ble'
import { failDownloads } from '~demo/phone/files'
import { setSystem } from '~demo/phone/profile'
import { firmwareImage, firmwareReleases } from '~demo/server/watch/firmware'
import { upgradesBy } from '~tests/unit/upgrades'
import { runFor, runUntil, startWithWatch } from '~tests/unit/watches'
import { startVeepooOta, stopVeepooOta } from '.'

const URL = 'https://mobile.demo.test/mobile/firmware/X5/2.0.0.bin'
/**
 * The outcome of a break or a stop depends on the kind, so several tests go through all three.
 */
const KINDS = ['double backup', 'boot loader', 'single flash'] as const

let watch: Watch

function wear(model = 'X5') {
  watch = startWithWatch(model)
  firmwareReleases.push({ models: [model], version: '2.0.0', image: firmwareImage('test', 9000) })
}

beforeEach(() => wear())

/**
 * `upgrade` is awaited to its outcome, while `start` hands out its lists at once, so that a test
 * can step in during the run. The options come from a function because `watch` is set only in
 * beforeEach: reading its address here would fail.
 */
const { start, upgrade } = upgradesBy(startVeepooOta, () => ({ deviceId: systemIdOf(watch.mac), firmwareUrl: URL }))

describe('an upgrade', () => {
  // Three kinds on three systems make nine cases.
  it.each(KINDS.flatMap(kind => ['android', 'ios', 'harmony'].map(system => [kind, system] as const)))('gives a watch with %s its new firmware on %s', async (kind, system) => {
    setSystem(system as 'android')
    watch.kind = kind
    const { reports, outcome } = await upgrade()
    expect([outcome, watch.version, watch.isInBootLoader, isAdapterOpen()]).toEqual(['success', '2.0.0', false, false])
    // Progress counts anew in each stage: connect reaches 100 before download begins at 0. Only
    // the first eight reports are compared one by one, as the number of those that follow depends
    // on the transfer.
    expect(reports.slice(0, 8).map(({ progress, stage, status }) => `${progress} ${stage} ${status}`)).toEqual([
      '0 connect started',
      '10 connect scanning',
      '30 connect connecting',
      '70 connect preparing',
      '100 connect confirmed',
      '0 download started',
      '100 download confirmed',
      '0 uboot preparing',
    ])
    const told = reports.filter(({ stage }) => stage === 'firmware').map(({ progress }) => progress)
    // Progress may stand still but not go back. The copy is needed because sort works in place and
    // would otherwise compare the list with itself.
    expect(told).toEqual([...told].sort((a, b) => a - b))
    expect(reports.at(-1)).toEqual({ progress: 100, stage: 'firmware', status: 'confirmed' })
  })
})

describe('a watch that can\'t be upgraded stays as it is', () => {
  // Returns a function, so the watch is looked up when the test spoils it and not when the table
  // is built, at which time there is none.
  const passwordAnswer = (VPDeviceAck: string) => () => Object.assign((deviceOf(watch) as SimulatedVeepoo).answers, {
    veepooBlePasswordCheckManager: (_: unknown, { notify }: SdkLine) => notify({ type: 1, content: { VPDeviceAck } }),
  })

  // A row names only the fields that matter to it. The test adds what holds for all of them: the
  // failure is recoverable, and the last report names the stage that failed.
  it.each<[string, () => unknown, Partial<OtaFailure>]>([
    ['the package is gone', () => failDownloads(404), { code: 'OTA_FIRMWARE_DOWNLOAD_FAILED', stage: 'download', message: '固件下载失败，HTTP 404' }],
    ['the download never ends', () => failDownloads('no answer'), { code: 'OTA_FIRMWARE_DOWNLOAD_FAILED', message: '固件下载超时(120000ms)' }],
    ['Bluetooth is off', () => setBluetooth(false), { code: 'OTA_BLUETOOTH_UNAVAILABLE', stage: 'connect' }],
    ['it is out of reach', () => setOutOfRange(true), { code: 'OTA_DEVICE_CONNECT_FAILED', message: expect.stringContaining('扫描目标设备超时：') }],
    ['the link breaks three times', () => failBleCall('connect', 10006, 3), { code: 'OTA_DEVICE_CONNECT_FAILED', message: expect.stringContaining('设备连接失败：') }],
    ['it refuses the password', passwordAnswer('verifyNotPass'), { message: '设备密钥认证失败' }],
    ['it doesn\'t answer', () => setSilent(true), { message: '设备连接或认证超时' }],
    ['it has no RCSP', () => Object.assign(deviceOf(watch)!, { services: {} }), { message: 'OTA认证初始化超时' }],
  ])('when %s', async (_, spoil, failure) => {
    spoil()
    const { outcome, reports } = await upgrade()
    expect(outcome).toMatchObject({ recoverable: true, ...failure })
    expect(reports.at(-1)).toMatchObject({ stage: (outcome as OtaFailure).stage, status: 'failed' })
    // `undefined` and not `false`: after a finished upgrade the field is `false`, so this shows
    // that the watch never got as far as its boot loader. The adapter must be closed after a
    // failure too.
    expect([watch.version, watch.isInBootLoader, isAdapterOpen()]).toEqual(['01.02.08', undefined, false])
  })

  it('connects at the third try when the link breaks twice', async () => {
    // One failure fewer than in the table above, where the third one ends the upgrade.
    failBleCall('connect', 10006, 2)
    expect((await upgrade()).outcome).toBe('success')
  })
})

describe('an upgrade that breaks off', () => {
  // Past 20 percent of the firmware stage the watch is being written to, so a break from here on
  // leaves it without a complete firmware.
  const transfers = (reports: OtaProgress[]) => reports.some(({ stage, progress }) => stage === 'firmware' && progress > 20)

  it.each<[string, () => unknown, Partial<OtaFailure>]>([
    ['the link drops', () => dropUpgradeAt(50), { code: 'OTA_DFU_TRANSFER_FAILED', message: '升级失败：设备已断开' }],
    ['packets are lost', () => spoilPackets('lost', 'lost', 'lost', 'lost'), { code: 'OTA_DFU_TRANSFER_FAILED' }],
    ['packets are damaged', () => spoilPackets('damaged', 'damaged', 'damaged', 'damaged'), { code: 'OTA_DFU_TRANSFER_FAILED' }],
    ['the watch falls silent', () => setSilent(true), { code: 'OTA_DFU_TRANSFER_FAILED' }],
    ['Bluetooth is switched off', () => setBluetooth(false), { code: 'OTA_CANCELLED', message: 'OTA 升级已取消' }],
  ])('is finished by the next one when %s', async (_, spoil, failure) => {
    for (const kind of KINDS) {
      // The three kinds share one watch, which the round before has left at 2.0.0. The reset to
      // version 1 makes a new success visible.
      Object.assign(watch, { kind, version: '1', isInBootLoader: false })
      const timersBefore = vi.getTimerCount()
      const { reports, outcomes } = start()
      await runUntil(() => transfers(reports))
      spoil()
      // Leaves room for the 80 seconds that startReconnect may wait for the watch.
      await runUntil(() => outcomes.length, 100_000)
      // The list must hold exactly one outcome, so an upgrade that reports its end twice fails
      // here as well. `kind` names the round in the message.
      expect(outcomes, kind).toMatchObject([{ stage: 'firmware', ...failure }])
      expect([watch.version, watch.isInBootLoader], kind).toEqual(['1', true])
      // Longer than the 500 ms pause before a new scan, so a pause that was running at the end is
      // over. A timer that is left after that belongs to something that hasn't been cleaned up.
      await runFor(600)
      expect(vi.getTimerCount(), kind).toBe(timersBefore)

      // Both switches are set back whichever row has run. The next upgrade then has to start from
      // a watch that is still in its boot loader.
      setBluetooth(true)
      setSilent(false)
      expect((await upgrade()).outcome, kind).toBe('success')
      expect([watch.version, watch.isInBootLoader], kind).toEqual(['2.0.0', false])
    }
  })

  it.each(['boot loader', 'single flash'] as const)('is no success when a watch with %s has only restarted', async (kind) => {
    watch.kind = kind
    const { outcomes } = start()
    await runUntil(() => watch.isInBootLoader)
    // Takes the watch out of its boot loader by hand, with the old version still on it. That it
    // can be reached again must not count as success.
    watch.isInBootLoader = false
    await runUntil(() => outcomes.length)
    expect(outcomes).toMatchObject([{ code: 'OTA_DFU_TRANSFER_FAILED' }])
    expect(watch.version).toBe('01.02.08')
  })
})

describe('a stop', () => {
  // Gives whether the stop was accepted, followed by what the callbacks said. The answers are
  // copied on return, so only those given during the call are seen.
  function stop() {
    const answers: string[] = []
    const isAccepted = stopVeepooOta({ onSuccess: () => answers.push('accepted'), onFail: ({ code }) => answers.push(code) })
    return [isAccepted, ...answers]
  }

  it.each([0, 1500, 3000, 4500])('ends an upgrade that has run for %i ms and not touched the watch', async (ms) => {
    watch.kind = 'single flash'
    // The download never ends, so at each of the four moments the upgrade is still before its
    // first write.
    failDownloads('no answer')
    expect(stop()).toEqual([false, 'OTA_NOT_RUNNING'])
    const { outcomes } = start()
    await runFor(ms)
    // The second stop comes directly after the first and finds nothing to stop, although the
    // outcome is looked at only a second later.
    expect([stop(), stop()]).toEqual([[true, 'accepted'], [false, 'OTA_NOT_RUNNING']])
    await runFor(1000)
    expect(outcomes).toMatchObject([{ code: 'OTA_CANCELLED' }])
    expect(watch.isInBootLoader).toBe(undefined)
  })

  it.each(KINDS)('asks a watch with %s that is being written to', async (kind) => {
    watch.kind = kind
    const { outcomes, reports } = start()
    await runUntil(() => reports.some(({ stage, progress }) => stage === 'firmware' && progress > 20))
    // Only a watch with a double backup can be stopped while it is written to. With the others the
    // stop is refused and the upgrade runs on to its success.
    const canStop = kind === 'double backup'
    expect(stop()).toEqual(canStop ? [true, 'accepted'] : [false, 'OTA_STOP_UNSUPPORTED'])
    await runUntil(() => outcomes.length)
    expect(outcomes).toMatchObject([canStop ? { code: 'OTA_CANCELLED' } : 'success'])
    expect(watch.isInBootLoader).toBe(false)
  })

  it('ends after three seconds when the watch doesn\'t answer it', async () => {
    const { outcomes, reports } = start()
    await runUntil(() => reports.some(({ stage, progress }) => stage === 'firmware' && progress > 20))
    setSilent(true)
    expect(stop()).toEqual([true, 'accepted'])
    // Nothing has ended after 2900 ms, but it has after 4400 ms: the stop waits for the silent
    // watch for a while and then cancels without its answer.
    await runFor(2900)
    expect(outcomes).toEqual([])
    await runFor(1500)
    expect(outcomes).toMatchObject([{ code: 'OTA_CANCELLED' }])
  })
})
