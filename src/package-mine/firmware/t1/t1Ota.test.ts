/*
 * Runs whole upgrades through `startT1Ota` and `stopT1Ota` against a simulated watch, phone and
 * firmware server. Before each test a fresh T1 is set up and a release is published. Tests then
 * spoil something, run the upgrade, and compare the outcome, the progress reports, the bytes
 * written and the state the watch is left in. Timing matters: faults set before the start must
 * leave the watch untouched, while those set during the transfer must leave it for a second run to
 * finish.
 */
import type { OtaFailure, OtaStartOptions } from '@/bluetooth/driver/ota'
import type { Watch } from '~demo/devices/watches'
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest'
import { strandedWatch } from '@/bluetooth/strandedWatches'
import { dropUpgradeAt, setBluetooth, setOutOfRange, spoilPackets } from '~demo/devices/switches'
import { addStranger } from '~demo/devices/watches'
import { failBleCall } from '~demo/phone/ble'
import { failDownloads, phoneFiles } from '~demo/phone/files'
import { setPermission } from '~demo/phone/permissions'
import { firmwareReleases } from '~demo/server/watch/firmware'
import { upgradesBy } from '~tests/unit/upgrades'
import { recordWrites, runFor, runUntil, startWithWatch } from '~tests/unit/watches'
import { startT1Ota, stopT1Ota } from '.'

/**
 * The length gives every kind of piece: after 524 bytes that are not sent as body, 2088 remain,
 * which is one batch of 2048, then two whole blocks and 8 loose bytes. Bytes 516 and 517 come out
 * as 2B and 2E, the image ID in the packets below.
 */
const IMAGE = Uint8Array.from({ length: 2612 }, (_, index) => (3 * index + 1) % 251)
const PACKAGES = 'https://mobile.demo.test/mobile/firmware/T1'

let watch: Watch

beforeEach(() => {
  watch = startWithWatch('T1')
  firmwareReleases.push({ models: ['T1'], version: '2.0.0.1', image: IMAGE })
})

/**
 * `watch` is read inside the function, since `beforeEach` replaces it for each test.
 */
const { start, upgrade } = upgradesBy(startT1Ota, () => ({ deviceId: watch.mac, firmwareUrl: `${PACKAGES}/2.0.0.1.zip` }))

describe('an upgrade', () => {
  it('sends the watch its new firmware as its boot loader wants it', async () => {
    const writes = recordWrites(watch)
    const { reports, outcome } = await upgrade()
    expect([outcome, watch.version, watch.isInBootLoader, strandedWatch(watch.mac)]).toEqual(['success', '2.0.0.1', false, undefined])

    // A write is recorded as spaced hex, so n bytes take 3n - 1 characters. The longest control
    // packet has 17 bytes, or 50 characters, and the shortest data write here has 40 bytes, or
    // 119.
    const isData = (write: string) => write.length > 60
    // There are two 0A packets because 131 blocks make two batches. Their last two bytes are the
    // check value of the encrypted batch, high byte first.
    expect(writes.filter(write => !isData(write))).toEqual([
      '01',
      '09',
      '07 06 00 11 00 00 00 F4 01',
      '06 2B 2E',
      '01 62 EE 7F 66 E9 24 70 CB 38 44 9F F4 F1 E6 D1 58',
      '02 2B 2E 0C 00 00 00',
      '0A 00 08 87 5C',
      '0A 00 08 48 19',
      '03 2B 2E',
    ])
    // 15 blocks in each write, but none across the check value after 128 blocks.
    expect(writes.filter(isData).map(write => (write.length + 1) / 3)).toEqual([...Array.from({ length: 8 }).fill(240), 128, 40])
    // The highest percentage is kept for each stage separately, so each one starts again at 0 and
    // must not fall back before 100.
    for (const stage of ['download', 'connect', 'firmware']) {
      const told = reports.filter(report => report.stage === stage).map(({ progress }) => progress)
      expect(told, stage).toEqual([...told].sort((a, b) => a - b))
      expect([told[0], told.at(-1)], stage).toEqual([0, 100])
    }
    // A set keeps the order of first appearance, so this also checks the order of the stages.
    expect([...new Set(reports.map(({ stage }) => stage))]).toEqual(['download', 'connect', 'firmware'])
  })

  // In turn: no body at all, a single byte, one block, exactly one batch, and two batches with 7
  // bytes over. An odd last batch, as with 525, has the check value 0.
  it.each([524, 525, 540, 2048 + 524, 4096 + 531])('takes an image of %i bytes, whole blocks or not', async (size) => {
    firmwareReleases.push({ models: ['T1'], version: '2.0.0.2', image: IMAGE.length < size ? new Uint8Array(size).fill(7) : IMAGE.slice(0, size) })
    // The query must not hide the `.bin` ending, or the image would be treated as an archive and
    // unzipped.
    const { outcome } = await upgrade({ firmwareUrl: `${PACKAGES}/2.0.0.2.bin?from=app` })
    expect([outcome, watch.version]).toEqual(['success', '2.0.0.2'])
  })

  it('takes the next way when the phone\'s own downloader or its first way to read fails', async () => {
    const files = phoneFiles()!
    const { readers } = files
    const tried: string[] = []
    function failing(name: string) {
      tried.push(name)
      return Promise.reject(new Error(name))
    }
    // These changes are made on the object that the upgrade uses too, so they are taken back even
    // if an expectation fails.
    onTestFinished(() => void Object.assign(files, { download: undefined, readers }))
    // `broken` stands before the real readers, so it comes first in key order.
    Object.assign(files, { download: () => ({ outcome: failing('download'), abort() {} }), readers: { broken: () => failing('read'), ...readers } })
    expect((await upgrade()).outcome).toBe('success')
    expect(tried).toEqual(['download', 'read'])
  })

  it('writes nothing to the half upgraded watch of a stranger', async () => {
    const writes = recordWrites(addStranger())
    expect((await upgrade()).outcome).toBe('success')
    expect(writes).toEqual([])
  })
})

describe('a watch that can\'t be upgraded stays as it is', () => {
  // Each row has a name, the fault, and the fields in which its failure differs. The 523 byte
  // image is one byte short of the smallest that is accepted.
  it.each<[string, () => unknown, Partial<OtaFailure>]>([
    ['the package is gone', () => failDownloads(404), { code: 'OTA_FIRMWARE_DOWNLOAD_FAILED', message: expect.stringContaining(`固件下载失败(HTTP 404)，请检查固件 URL: ${PACKAGES}/2.0.0.1.zip`) }],
    ['there is no network', () => failDownloads('no connection', 'no connection'), { stage: 'download', message: expect.stringContaining('指定路径与临时路径均不可用') }],
    ['the download never ends', () => failDownloads('no answer', 'no answer'), { stage: 'download', message: expect.stringContaining('固件下载超时(120000ms)') }],
    ['the image is too small', () => firmwareReleases.at(-1)!.image = IMAGE.slice(0, 523), { stage: 'download', message: expect.stringMatching(/^固件过小\(523B\)/) }],
    ['the app has no key', () => vi.stubEnv('VITE_T1_FIRMWARE_KEY', ''), { message: '当前版本缺少固件升级密钥 (code:OTA_UNKNOWN_ERROR)' }],
    ['Bluetooth is off', () => setBluetooth(false), { code: 'OTA_BLUETOOTH_UNAVAILABLE', message: '系统蓝牙未开启或不可用 (code:OTA_BLUETOOTH_UNAVAILABLE)' }],
    ['the location is denied, without which no scan hears the boot loader', () => setPermission('location', 'denied'), { code: 'OTA_BLUETOOTH_UNAVAILABLE', message: expect.stringContaining('未授权定位权限') }],
    ['it is out of reach', () => setOutOfRange(true), { code: 'OTA_DFU_TRANSFER_FAILED', stage: 'connect', recoverable: false }],
  ])('when %s', async (_, spoil, failure) => {
    const writes = recordWrites(watch)
    spoil()
    const { outcome, reports } = await upgrade()
    // The row is spread last, so it can override `recoverable`, as the watch out of reach does.
    expect(outcome).toMatchObject({ recoverable: true, ...failure })
    expect(reports.at(-1)).toMatchObject({ stage: (outcome as OtaFailure).stage, status: 'failed' })
    // `isInBootLoader` is undefined, not false as after a finished upgrade: the watch has not been
    // in its boot loader at all.
    expect([writes, watch.isInBootLoader, strandedWatch(watch.mac)]).toEqual([[], undefined, undefined])
    vi.unstubAllEnvs()
  })
})

describe('an upgrade that breaks off', () => {
  // Returns a function, so that packets are spoiled when the test calls it in mid-transfer, not
  // when the table is built.
  const spoilTransfer = (fate: 'lost' | 'doubled' | 'late' | 'damaged') => () => spoilPackets(fate)

  it.each<[string, () => unknown, Partial<OtaFailure>]>([
    ['the link drops', () => dropUpgradeAt(50), { code: 'OTA_DFU_TRANSFER_FAILED', message: '升级传输连接已断开 (code:OTA_TRANSFER_DISCONNECTED)' }],
    ['a packet is lost', spoilTransfer('lost'), { message: '等待 0x03 notify 超时(15000ms) (code:OTA_FINISH_ACK_TIMEOUT)' }],
    ['a packet comes twice', spoilTransfer('doubled'), { code: 'OTA_DFU_TRANSFER_FAILED' }],
    ['a packet comes late', spoilTransfer('late'), { code: 'OTA_DFU_TRANSFER_FAILED' }],
    ['a packet is damaged', spoilTransfer('damaged'), { code: 'OTA_DFU_TRANSFER_FAILED' }],
    ['a control write has no answer', () => failBleCall('write', 'no answer', 30), { message: 'BLE 写入回调超时(10000ms) (code:OTA_WRITE_CALLBACK_TIMEOUT)' }],
    ['Bluetooth is switched off', () => setBluetooth(false), { code: 'OTA_CANCELLED' }],
    ['it is stopped', () => stopT1Ota(), { code: 'OTA_CANCELLED', message: 'OTA 升级已停止 (code:OTA_CANCELLED)' }],
  ])('is finished by the next one when %s', async (_, spoil, failure) => {
    const strangers = recordWrites(addStranger())
    // Compared with the count after the failure, to show that no wait of the run has left its
    // timer behind.
    const timersBefore = vi.getTimerCount()
    const { reports, outcomes } = start()
    // Progress above 0 in this stage means that a data write has gone through: the first 15 of 131
    // blocks give 11. From then on a failure is no longer recoverable.
    await runUntil(() => reports.some(({ stage, progress }) => stage === 'firmware' && progress > 0))
    spoil()
    await runUntil(() => outcomes.length)
    expect(outcomes[0]).toMatchObject({ stage: 'firmware', recoverable: false, ...failure })
    expect([watch.version, watch.isInBootLoader]).toEqual(['1.0.3.12', true])
    // What is on its way through the air still arrives.
    await runFor(150)
    expect(vi.getTimerCount()).toBe(timersBefore)

    // Bluetooth comes back and the failing writes are set to none, for the rows that changed them,
    // before the next run.
    setBluetooth(true)
    failBleCall('write', 'no answer', 0)
    // The record kept by the broken run supplies the options for this one.
    expect((await upgrade(strandedWatch(watch.mac))).outcome).toBe('success')
    expect([watch.version, watch.isInBootLoader, strangers, strandedWatch(watch.mac)]).toEqual(['2.0.0.1', false, [], undefined])
  })
})

// The first run has already put the image on the phone. With the download then answering 404,
// `prepareFirmware` falls back to the path in the record.
it('brings a half upgraded watch back with the image on the phone when its package can\'t be had again', async () => {
  dropUpgradeAt(50)
  await upgrade()
  expect(watch.isInBootLoader).toBe(true)
  failDownloads(404)
  expect((await upgrade(strandedWatch(watch.mac))).outcome).toBe('success')
  expect([watch.version, watch.isInBootLoader]).toEqual(['2.0.0.1', false])
})

describe('the entry', () => {
  it.each<[string, Partial<OtaStartOptions>]>([['a blank id', { deviceId: '  ' }], ['no address', { firmwareUrl: undefined }]])('refuses %s', (_, changes) => {
    const { hasStarted, reports, outcomes } = start(changes)
    // Nothing is awaited before this, so a refusal is told at once, with a failed report as well
    // as an outcome.
    expect([hasStarted, reports]).toEqual([false, [{ progress: 0, stage: 'download', status: 'failed' }]])
    expect(outcomes).toMatchObject([{ code: 'OTA_INVALID_ARGUMENT' }])
  })

  it('runs one upgrade at a time, and stops it once', async () => {
    const stops: string[] = []
    const stop = () => stopT1Ota({ onSuccess: () => stops.push('accepted'), onFail: ({ code }) => stops.push(code) })
    expect(stop()).toBe(false)

    // This callback throws at every report. `tellCaller` catches that, so the run must go on
    // regardless.
    const first = start({ onProgress: () => JSON.parse('broken') })
    const second = start()
    expect([first.hasStarted, second.hasStarted]).toEqual([true, false])
    expect(second.outcomes).toMatchObject([{ code: 'OTA_ALREADY_RUNNING', stage: 'connect' }])
    await runFor(1000)
    // The first stop is accepted and the second refused, while the outcome is still to come: it is
    // told after the wait below.
    expect([stop(), stop(), first.outcomes]).toEqual([true, false, []])
    await runFor(1000)
    // Recoverable, since no block had been written when the stop came.
    expect(first.outcomes).toMatchObject([{ code: 'OTA_CANCELLED', recoverable: true }])
    expect(stops).toEqual(['OTA_NOT_RUNNING', 'accepted', 'OTA_NOT_RUNNING'])
    expect((await upgrade()).outcome).toBe('success')
  })
})
