// One module in both roles. It downloads the image and sends it in slices, over a link of its own.
import type { OtaCode, OtaFailure, OtaStage, OtaStartOptions, OtaStatus } from '@/bluetooth/driver/ota'
import type * as Real from '@/platform/nativeOta'
import { devicesInAir, later, linkTo, openLink, systemIdOf } from '../devices/central'
import { radio, upgradeReached } from '../devices/switches'
import { watchesAround } from '../devices/watches'
import { releaseWith } from '../server/watch/firmware'
import { onPhoneReset } from './controls'
import { downloadFile, phoneFiles } from './files'
import { offerPlugin } from './plugin'

export * from '@/platform/nativeOta'

const STEP_MS = 200
const DOWNLOAD_TIMEOUT_MS = 60_000
const BOOT_LOADER_STEPS = 5
const FIRMWARE_STEPS = 40

/**
 * The one upgrade under way, shared by both plugin names. Its stage follows what tell last
 * reported, so that a failure can say where it happened.
 */
let running: { options: OtaStartOptions, stage: OtaStage, isStopped: boolean } | undefined

const failure = (code: OtaCode, message: string, stage: OtaStage = 'connect'): OtaFailure => ({ code, message, stage, recoverable: true })

function tell(stage: OtaStage, status: OtaStatus, progress = 0) {
  running!.stage = stage
  running!.options.onProgress?.({ progress, stage, status })
}

/**
 * Each wait is also where a stop or a lost link takes effect; the stop is looked at first. The run
 * is handed in because running may have changed by the time the wait is over.
 */
async function step(run: typeof running, isConnected = () => true) {
  await new Promise<void>(resolve => later(STEP_MS, resolve))
  if (run!.isStopped)
    throw failure('OTA_CANCELLED', 'OTA 升级已停止', run!.stage)
  if (!isConnected())
    throw failure('OTA_DFU_TRANSFER_FAILED', '升级传输连接已断开', run!.stage)
}

async function download(url: string, run: typeof running, isConnected: () => boolean) {
  const failed = { statusCode: 0, filePath: '' }
  // The outcome lands in a list that the loop below polls, so a stop or a lost link is noticed
  // while the download is still open.
  const answers: (typeof failed)[] = []
  downloadFile(url).outcome.then(file => answers.push(file), () => answers.push(failed))
  // Waits at most 60 000 / 200 = 300 steps. With no answer by then, the default gives status 0,
  // and it fails as a rejected download does.
  for (let waited = 0; !answers.length && waited < DOWNLOAD_TIMEOUT_MS; waited += STEP_MS)
    await step(run, isConnected)
  const [{ statusCode, filePath } = failed] = answers
  if (statusCode !== 200)
    throw failure('OTA_FIRMWARE_DOWNLOAD_FAILED', `固件下载失败 HTTP ${statusCode}`, 'download')
  return phoneFiles()!.readers.readFile(filePath)
}

async function upgrade({ deviceId, firmwareUrl }: OtaStartOptions) {
  const run = running
  tell('connect', 'started')
  await step(run)
  const device = devicesInAir().find(({ mac }) => systemIdOf(mac) === deviceId)
  if (!device || !radio.isOn || radio.isOutOfRange)
    throw failure('OTA_DEVICE_CONNECT_FAILED', '设备连接失败，请靠近手机重试')
  openLink(device)
  const isConnected = () => !!linkTo(deviceId)
  tell('download', 'started')
  const image = await download(firmwareUrl, run, isConnected)
  for (const [stage, steps] of [['uboot', BOOT_LOADER_STEPS], ['firmware', FIRMWARE_STEPS]] as const) {
    // Counts from 0 up to and including steps, so both ends are told: the boot loader reports 0,
    // 20, 40, 60, 80 and 100, and the firmware 41 values, 2.5 apart.
    for (let done = 0; done <= steps; done++) {
      tell(stage, 'progress', 100 * done / steps)
      if (stage === 'firmware')
        upgradeReached(100 * done / steps)
      await step(run, isConnected)
    }
  }

  const watch = watchesAround().find(({ mac }) => mac === device.mac)!
  const release = releaseWith(image, watch.model)
  if (!release)
    throw failure('OTA_FIRMWARE_INVALID', '固件校验失败', 'firmware')
  // Set only after the last slice and once a release matches the image and the model, so an
  // upgrade that fails earlier doesn't get this far.
  watch.version = release.version
  tell('firmware', 'confirmed', 100)
}

const nativeOta: Real.NativeOta = {
  startOTAByJs(firmware, onProgress, onSuccess, onFail) {
    if (running)
      return onFail(failure('OTA_ALREADY_RUNNING', '已有OTA任务正在执行'))
    const options = { ...firmware, onProgress }
    running = { options, stage: 'connect', isStopped: false }
    // Both outcomes drop the link and free running before the caller hears of them, so a callback
    // can start the next upgrade at once.
    const settle = (tellOutcome: () => void) => {
      linkTo(options.deviceId)?.drop()
      running = undefined
      tellOutcome()
    }
    upgrade(options).then(
      () => settle(() => onSuccess({ success: true, deviceId: options.deviceId })),
      error => settle(() => onFail(error)),
    )
  },
  stopOTAByJs(onSuccess, onFail) {
    if (!running)
      return onFail(failure('OTA_NOT_RUNNING', '当前没有可停止的 OTA 任务'))
    // Only marks the run. Success here means that the stop was accepted; the upgrade itself ends
    // at its next step, through the onFail given to its start, with OTA_CANCELLED.
    running.isStopped = true
    onSuccess({ success: true, accepted: true, deviceId: running.options.deviceId })
  },
}

offerPlugin('yh-ota', nativeOta, 'native')
offerPlugin('x3-ota', nativeOta, 'native')

onPhoneReset(() => running = undefined)
