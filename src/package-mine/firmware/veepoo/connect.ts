/*
 * Finds the watch by a scan, connects to it through the vendor's SDK and proves the phone to it
 * with a password check. connectAndAuthenticate runs these in that order and hands back the device
 * found. The SDK answers through callbacks, which waitInTask turns into promises bound to the
 * task. Connecting repeats itself only after an interruption, and what is remembered of an earlier
 * link is removed before the new one is made.
 */
import type { OtaTask } from '../task'
import type { VeepooConnectState, VeepooDevice, VeepooNotification } from '#phone/veepoo'
import { BleErrorCode } from '@/bluetooth/ble/errors'
import { isPasswordCheckAnswer, isPasswordCheckPassed } from '@/bluetooth/veepoo/answers'
import { storage } from '@/utils/storage'
import { disconnect, setMtu } from '#phone/ble'
import { veepooFeature, veepooSdkBridge } from '#phone/veepoo'
import { callInTask, pauseTask, reportProgress, waitInTask } from '../task'

const SCAN_TIMEOUT_MS = 15_000
const CONNECT_TIMEOUT_MS = 30_000
const MAX_ATTEMPTS = 3
const RETRY_DELAY_MS = 800
const SETTLE_MS = 500
const MTU = 247

function failAtLimit(ms: number, message: string) {
  return {
    ms,
    atLimit: () => {
      throw new Error(message)
    },
  }
}

function stopVeepooScan() {
  try {
    veepooSdkBridge.stopScan(answer => console.log('停止蓝牙搜索=>', answer))
  }
  catch (error) {
    console.error('停止维亿魄 SDK 扫描失败', error)
  }
}

async function scanDevice(task: OtaTask) {
  const { deviceId } = task.options
  // Ends a scan that may still run. Errors are swallowed in there, so an SDK that throws here
  // can't keep the new scan from starting.
  stopVeepooScan()
  reportProgress(task, 10, 'connect', 'scanning')
  return waitInTask<VeepooDevice>(task, (resolve) => {
    // An empty report has no first device and is passed over. Another watch is passed over too,
    // and the scan goes on.
    veepooSdkBridge.startScan(([device]) => device?.deviceId === deviceId && resolve(device))
    return stopVeepooScan
  }, failAtLimit(SCAN_TIMEOUT_MS, `扫描目标设备超时：${deviceId}`))
}

const textOf = ({ message, errMsg }: VeepooConnectState) => message || errMsg || ''
/**
 * A state without a connection field is not a failure by that alone, hence the comparison with
 * false. Its text can still make it one: "connect:fail" fails, while an empty text leaves it an
 * intermediate state that is only logged.
 */
const hasFailed = (state: VeepooConnectState) => !!(state.failure || state.error) || state.connection === false || /fail/i.test(textOf(state))
const wasInterrupted = (state: VeepooConnectState) => state.errCode === BleErrorCode.NO_CONNECTION || /error 10006/i.test(textOf(state))

async function connectDevice(task: OtaTask, device: VeepooDevice, attempt = 1): Promise<void> {
  const state = await waitInTask<VeepooConnectState>(task, resolve => veepooSdkBridge.connectDevice(device, (state) => {
    if (state.connection || hasFailed(state))
      resolve(state)
    else
      console.log('维亿魄连接中间状态=>', state)
  }))
  if (state.connection)
    return
  // Attempts 1 and 2 may be followed by another, the third is the last. A failure that is no
  // interruption ends the course at the first attempt.
  if (!wasInterrupted(state) || attempt === MAX_ATTEMPTS)
    throw new Error(`设备连接失败：${textOf(state) || JSON.stringify(state)}`)
  console.warn('维亿魄连接中断后重试', attempt)
  // The broken link is closed before the next attempt. An error in closing it is ignored, as there
  // may be nothing left to close.
  await callInTask(task, () => disconnect(device.deviceId).catch(() => {}))
  await pauseTask(task, RETRY_DELAY_MS)
  return connectDevice(task, device, attempt + 1)
}

function askPassword() {
  const pairing = { isPair: false }
  storage.set('pairData', pairing)
  veepooFeature.veepooBlePasswordCheckManager(pairing)
}

async function authenticate(task: OtaTask) {
  const answer = await waitInTask<VeepooNotification>(task, (resolve, reject) => {
    veepooSdkBridge.notifyMonitor((notification) => {
      // The SDK never takes a listener back.
      if (task.isOver || !notification)
        return
      if (isPasswordCheckAnswer(notification))
        resolve(notification)
    })
    // The listener above is in place 500 ms before the password is asked for, so the answer can't
    // come unheard. An error in the pause or the request must reject the wait, which would
    // otherwise last until the outer limit.
    pauseTask(task, SETTLE_MS).then(askPassword).catch(reject)
  })
  if (!isPasswordCheckPassed(answer))
    throw new Error('设备密钥认证失败')
  await pauseTask(task, SETTLE_MS)
  veepooFeature.veepooReadElectricQuantityManager()
  veepooFeature.veepooReadStepCalorieDistanceManager({ day: 0 })
  // Without a stored id the MTU is left alone. The request isn't awaited, so authentication ends
  // without knowing its outcome.
  const { deviceId } = storage.get('bleDate') ?? {}
  if (deviceId)
    setMtu(deviceId, MTU).catch(error => console.warn('维亿魄设置MTU失败，继续使用默认值', error))
}

export function forgetVeepooLink() {
  storage.remove('VPDevice')
  storage.remove('pairData')
}

/** The vendor's SDK makes the link, since the watch takes a new firmware only from whoever has proved himself to it. */
export async function connectAndAuthenticate(task: OtaTask) {
  const device = await scanDevice(task)
  reportProgress(task, 30, 'connect', 'connecting')
  // Must run before askPassword writes pairData anew, or it would wipe the fresh entry.
  forgetVeepooLink()
  storage.set('bleInfo', device)
  // One limit covers all attempts together: two retries spend 1600 ms of the 30 seconds on pauses,
  // and the password check spends another 1000.
  await callInTask(task, () => connectDevice(task, device).then(() => authenticate(task)), failAtLimit(CONNECT_TIMEOUT_MS, '设备连接或认证超时'))
  return device
}
