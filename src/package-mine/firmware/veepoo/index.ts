/*
 * Runs a whole upgrade: opens the link layer, has the vendor's SDK connect, waits until RCSP
 * accepts the phone, downloads the image and hands it to an RCSP operator. The state of a run
 * hangs on one VeepooRun, whose optional fields are filled in as it advances, so requestStop and
 * release can tell how far it got. createEngine ties these functions into an engine, which both
 * exports share and which exists only when the two libraries are there.
 */
import type { OtaTask } from '../task'
import type { OtaEngine, OtaStartOptions } from '@/bluetooth/driver/ota'
import type { RcspInitEvent, RcspLibrary } from '#phone/rcsp'
import type { RcspOtaLibrary } from '#phone/rcspOta'
import type { VeepooDevice } from '#phone/veepoo'
import { refuseOta } from '@/bluetooth/driver/ota'
import { closeAdapter, disconnect } from '#phone/ble'
import { rcspLibrary } from '#phone/rcsp'
import { rcspOtaLibrary } from '#phone/rcspOta'
import { cleanUp, createOtaEngine } from '../engine'
import { OtaError } from '../errors'
import { createOtaTask, pauseTask, reportProgress, stopOtaTask, waitInTask } from '../task'
import { connectAndAuthenticate, forgetVeepooLink } from './connect'
import { toVeepooOtaFailure } from './failure'
import { downloadFirmware } from './firmware'
import { openLink, wireOnce } from './link'
import { RcspOtaOperator } from './RcspOtaOperator'
import { startReconnect } from './reconnect'

const WIRING_MS = 300
const RCSP_TIMEOUT_MS = 20_000
const CANCEL_TIMEOUT_MS = 3000
const BLE_WAY = 0
const FIRMWARE_TYPE = 1

interface VeepooRun extends OtaTask {
  rcsp: RcspLibrary
  ota: RcspOtaLibrary
  closeLink?: () => void
  operator?: RcspOtaOperator
  /** The watch has been asked to give the upgrade up, and has a moment to answer. */
  cancelTimer?: ReturnType<typeof setTimeout>
}

/** Ends when the watch has accepted the phone, over the link that the vendor's SDK has made. */
function prepareRCSP(task: VeepooRun, { name, localName }: VeepooDevice) {
  const { wrapperManager, deviceManager } = task.rcsp
  const { deviceId } = task.options
  return waitInTask<void>(task, (resolve, reject) => {
    const observer = {
      onEvent({ type, device, isInit }: RcspInitEvent) {
        // The ids are compared in upper case, as the library may spell one otherwise than the
        // caller. Events of other devices are passed over and leave the wait running.
        if (type === 'onRcspInit' && device.deviceId.toUpperCase() === deviceId.toUpperCase())
          isInit ? resolve() : reject(new Error('OTA认证初始化失败'))
      },
    }
    // The observer comes before the connection, so an event raised during that call is heard as
    // well.
    wrapperManager.observe(observer)
    deviceManager.connecDevice({ deviceId, localName: name || localName || '' })
    return () => wrapperManager.removeObserve(observer)
  }, {
    ms: RCSP_TIMEOUT_MS,
    atLimit: () => {
      throw new Error('OTA认证初始化超时')
    },
  })
}

function transferError(task: OtaTask, reason: string | number, nativeCode?: number) {
  return new OtaError('OTA_DFU_TRANSFER_FAILED', `升级失败：${reason}`, task.stage, { nativeCode })
}

async function upgrade(task: VeepooRun, updateFileData: Uint8Array) {
  const { rcspOperation } = task.rcsp.wrapperManager.getCurrentRcspOperateWrapper() ?? {}
  if (!rcspOperation)
    throw new Error('OTA通道未就绪')
  // From here on requestStop asks the watch instead of stopping the task at once, and release has
  // an operator to let go.
  const operator = task.operator = new RcspOtaOperator(rcspOperation, task.ota)
  await waitInTask<void>(task, (resolve, reject) => operator.startOTA({ communicationWay: BLE_WAY, isSupportNewRebootWay: false, updateFileData }, {
    onStartOTA: () => reportProgress(task, 0, 'uboot', 'preparing'),
    // The reconnection runs beside this wait, which still ends only through the other callbacks or
    // the task itself.
    onNeedReconnect: message => void startReconnect(task, task.rcsp, operator, message).catch(() => {}),
    onProgress: (type, progress) => reportProgress(task, progress, type === FIRMWARE_TYPE ? 'firmware' : 'uboot'),
    onStopOTA: resolve,
    // The watch's consent ends the task before the 3 seconds set in requestStop have passed.
    onCancelOTA: () => stopOtaTask(task),
    // A code that is no number becomes NaN here, and toVeepooOtaFailure leaves out a nativeCode
    // that isn't finite.
    onError: (code, message) => reject(transferError(task, message || code, Number(code))),
  }))
  // A watch that has only restarted also ends the course well.
  if (!operator.isComplete)
    throw transferError(task, '设备未确认固件')
}

async function performVeepooOta(task: VeepooRun) {
  // Kept on the task before the first wait, so release can close the link however early the run
  // ends.
  task.closeLink = openLink()
  if (wireOnce(task.rcsp, task.ota))
    await pauseTask(task, WIRING_MS)
  // Percentages count within a stage: connect goes through 0, 10, 30, 70 and 100, then download
  // starts again at 0.
  reportProgress(task, 0, 'connect', 'started')
  const device = await connectAndAuthenticate(task)
  reportProgress(task, 70, 'connect', 'preparing')
  await prepareRCSP(task, device)
  reportProgress(task, 100, 'connect', 'confirmed')
  reportProgress(task, 0, 'download', 'started')
  const bytes = await downloadFirmware(task)
  reportProgress(task, 100, 'download', 'confirmed')
  await upgrade(task, bytes)
}

/** Once the watch is being written to, it has a say: most would be left without a firmware. */
function requestStop(task: VeepooRun) {
  if (!task.operator)
    return void stopOtaTask(task)
  // A second request while the first is pending neither asks the watch again nor prolongs the
  // timer.
  if (task.cancelTimer)
    return
  let isAccepted: boolean
  try {
    isAccepted = task.operator.cancelOTA()
  }
  catch (cause) {
    throw new OtaError('OTA_UNKNOWN_ERROR', '停止 OTA 失败', task.stage, { cause })
  }
  // A refusal sets no timer, so the upgrade goes on and a later request may ask again.
  if (!isAccepted)
    throw new OtaError('OTA_STOP_UNSUPPORTED', '当前设备不支持在固件传输阶段停止升级', 'firmware', { recoverable: false })
  // Stops the task even if the watch agreed but never reports the cancellation.
  task.cancelTimer = setTimeout(stopOtaTask, CANCEL_TIMEOUT_MS, task)
}

async function release({ options: { deviceId }, operator, rcsp, closeLink, cancelTimer }: VeepooRun) {
  // Left running, the timer would call stopOtaTask on a run that is already over.
  clearTimeout(cancelTimer)
  // The operator may hold a device with another id than the run began with, and both must be
  // closed. The set keeps equal ids from being closed twice.
  const ids = new Set([deviceId, operator?.otaDevice?.deviceId ?? deviceId])
  await cleanUp({
    '结束 OTA': () => operator?.release(),
    '断开 OTA 设备': () => ids.forEach(id => rcsp.deviceManager.disconnectDevice({ deviceId: id })),
    '断开蓝牙连接': () => Promise.all([...ids].map(id => disconnect(id).catch(() => {}))),
    '释放蓝牙': () => closeLink?.(),
    '关闭蓝牙适配器': closeAdapter,
    '清理连接记录': forgetVeepooLink,
  })
}

function createEngine(rcsp: RcspLibrary, ota: RcspOtaLibrary) {
  return createOtaEngine<VeepooRun>({
    texts: { alreadyRunning: '已有 OTA 任务正在执行', failed: '维亿魄OTA执行失败' },
    createTask(options) {
      // The error is made only when it is asked for, so it carries the stage reached by then and
      // not the first one.
      const task: OtaTask = createOtaTask(options, () => new OtaError('OTA_CANCELLED', 'OTA 升级已取消', task.stage))
      // Extends the same object instead of copying it. With a copy, the function above would go on
      // reading the stage of the old one.
      return Object.assign(task, { rcsp, ota })
    },
    upgrade: performVeepooOta,
    release,
    toFailure: toVeepooOtaFailure,
    requestStop,
  })
}

let engine: OtaEngine | undefined

function findEngine() {
  const [rcsp, ota] = [rcspLibrary(), rcspOtaLibrary()]
  // The engine is made once and then reused. While a library is absent nothing is kept, so the
  // next call looks again.
  return engine ??= rcsp && ota && createEngine(rcsp, ota)
}

/** For the X5 and ET620. Not every app is packed with the libraries. */
export const startVeepooOta = (options: OtaStartOptions) => findEngine()?.start(options) ?? refuseOta(options)
export const stopVeepooOta: OtaEngine['stop'] = options => findEngine()?.stop(options) ?? refuseOta(options)
