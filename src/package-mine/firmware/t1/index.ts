/*
 * Upgrades one watch over Bluetooth. The engine creates a task, `performT1Ota` readies the image,
 * brings the watch into DFU mode and flashes it, and whatever stops it is turned into a run error
 * for the engine to report. The connection hangs on the task, so `release` can still reach it
 * after a failure.
 */
import type { T1OtaTask } from './task'
import { forgetStranded, strandedWatch } from '@/bluetooth/strandedWatches'
import { appCache } from '@/utils/cache'
import { withoutQuery } from '@/utils/route'
import { closeAdapter } from '#phone/ble'
import { cleanUp, createOtaEngine } from '../engine'
import { enterDfuModeCore } from './dfuMode'
import { createChallengeCipher } from './image'
import { logT1Ota } from './log'
import { prepareFirmware } from './package'
import { T1DfuAdapter } from './T1DfuAdapter'
import { T1OtaBle } from './T1OtaBle'
import { createT1OtaTask, toRunError, toT1OtaFailure } from './task'
import { flashFirmware } from './transfer'

interface T1Run extends T1OtaTask {
  bleIns: T1OtaBle
}

/** The watch keeps working until its new firmware lies ready on the phone. */
async function performT1Ota(task: T1Run) {
  const { options: { deviceId, firmwareUrl }, bleIns } = task
  const address = (appCache.get('user-info') || {}).bluetooth || deviceId
  logT1Ota('startOTA', '开始', { deviceId, firmwareUrl: withoutQuery(firmwareUrl) })
  // Comes first because it throws without a key: nothing has been downloaded or sent by then.
  const encrypt = createChallengeCipher()
  const payload = await prepareFirmware(task, encrypt, strandedWatch(address)?.imagePath)
  const adapter = new T1DfuAdapter(bleIns, task)
  await enterDfuModeCore(task, bleIns, adapter, { address, imagePath: payload.path })
  await flashFirmware(adapter, task, payload, encrypt)
  // Reached after a confirmed flash. When a run fails, the record stays and gives the next one its
  // `imagePath`.
  forgetStranded(address)
  logT1Ota('startOTA', '完成')
}

/** For the T1, J2203 and Q2. */
export const { start: startT1Ota, stop: stopT1Ota } = createOtaEngine<T1Run>({
  texts: { alreadyRunning: '已有OTA任务正在执行', failed: '[T1-OTA][startOTA] OTA执行失败' },
  createTask(options) {
    const task = createT1OtaTask(options)
    // `Object.assign` returns the same object, so `bleIns` and the run share one phase and block
    // count.
    return Object.assign(task, { bleIns: new T1OtaBle(task) })
  },
  upgrade: task => performT1Ota(task).catch(error => Promise.reject(toRunError(task, error))),
  release: ({ bleIns }) => cleanUp({ '断开 OTA 连接': () => bleIns.disconnectBleDevice(), '关闭蓝牙适配器': closeAdapter }),
  toFailure: toT1OtaFailure,
})
