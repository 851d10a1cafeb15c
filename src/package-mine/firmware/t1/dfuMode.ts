import type { T1DfuAdapter } from './T1DfuAdapter'
import type { T1OtaBle } from './T1OtaBle'
import type { T1OtaTask } from './task'
import { noteStranded, strandedWatch } from '@/bluetooth/strandedWatches'
import { pauseTask } from '../task'
import { logT1Ota, logT1OtaError } from './log'
import { reportPhase } from './task'

const SCOPE = 'enterDfuModeCore'
const SETTLE_MS = 500
const RESTART_MS = 1000

interface WatchToSwitch {
  address: string
  /** Of the firmware that it is to get. */
  imagePath: string
}

/** Gives the boot loaders that were there before this one. */
async function leaveNormalMode(task: T1OtaTask, ble: T1OtaBle, adapter: T1DfuAdapter, { address, imagePath }: WatchToSwitch) {
  const { deviceId, firmwareUrl } = task.options
  const strangers = await adapter.findStrangers()
  await ble.connectBleDevice(deviceId)
  reportPhase(task, 'normal_connect', 30)
  reportPhase(task, 'switch_dfu', 30, 'started')
  logT1Ota(SCOPE, '阶段: 发现 FFD1 并写入切换命令')
  await pauseTask(task, SETTLE_MS)
  const characteristics = await adapter.discoverOtaGattServices()
  if (!characteristics.switch)
    throw new Error('未找到 OTA 切换特征 FFD1（请用正常模式连接，勿在 BeeTgt 下找 FFD1）')

  noteStranded(address, { deviceId, firmwareUrl, imagePath, strangers })
  await adapter.writeSwitch(characteristics.switch)
  reportPhase(task, 'switch_dfu', 50, 'submitted')
  logT1Ota(SCOPE, '阶段: 断开并等待 BeeTgt 广播')
  await pauseTask(task, SETTLE_MS)
  await ble.disconnectBleDevice()
  await pauseTask(task, RESTART_MS)
  return strangers
}

/** Ends with the watch's boot loader connected and listening. A watch that an earlier run left there is taken up at once. */
export async function enterDfuModeCore(task: T1OtaTask, ble: T1OtaBle, adapter: T1DfuAdapter, watch: WatchToSwitch) {
  try {
    reportPhase(task, 'normal_connect', 0, 'started')
    const strangers = strandedWatch(watch.address)?.strangers ?? await leaveNormalMode(task, ble, adapter, watch)
    reportPhase(task, 'switch_dfu', 50)
    logT1Ota(SCOPE, '阶段: 扫描并连接 BeeTgt')
    await adapter.scanAndConnectOtaDevice(strangers)
    reportPhase(task, 'switch_dfu', 70, 'confirmed')
    logT1Ota(SCOPE, '阶段: 发现 6387/6487 特征')
    const { data, control } = await adapter.discoverOtaGattServices()
    if (!data || !control)
      throw new Error('未找到 OTA 数据传输特征(6387/6487)，请确认已进入 BeeTgt 模式')
    reportPhase(task, 'dfu_ready', 80, 'started')
    logT1Ota(SCOPE, '阶段: 开启 6487 Notify')
    await adapter.enableControlNotify()
    await pauseTask(task, SETTLE_MS)
    reportPhase(task, 'dfu_ready', 100, 'confirmed')
    logT1Ota(SCOPE, 'DFU 模式就绪')
  }
  catch (error) {
    logT1OtaError(SCOPE, '进入DFU模式失败', error)
    throw error
  }
}
