import type { OtaProgress, OtaStage } from '@/bluetooth/driver/ota'
import { isHarmonyOS } from '@/utils/tools/system'
import { x3Ota, yhOta } from '#phone/nativeOta'
import { rcspLibrary } from '#phone/rcsp'
import { rcspOtaLibrary } from '#phone/rcspOta'

/** What upgrades these models is closed, and not in every build. */
const closedEngines: Record<string, (() => unknown)[] | undefined> = {
  X3: [x3Ota],
  Q3: [yhOta],
  Q5: [yhOta],
  X5: [rcspLibrary, rcspOtaLibrary],
  ET620: [rcspLibrary, rcspOtaLibrary],
}

/** All other models take our own engine, which runs everywhere once it has the key of their boot loader. */
export function mayUpgradeHere(deviceType: string) {
  const parts = closedEngines[deviceType.toUpperCase()]
  return parts ? !isHarmonyOS() && parts.every(find => find()) : !!import.meta.env.VITE_T1_FIRMWARE_KEY
}

/** The watch is receiving: from here on it may be left half done. */
export const isTransferStage = (stage?: OtaStage) => stage === 'uboot' || stage === 'firmware'

/** What the overlay shows for a report. A native module may leave fields out. */
export function progressView({ progress, stage = 'connect', status = 'progress' }: Partial<OtaProgress>) {
  const percent = Math.min(100, Math.max(0, Math.floor(Number(progress) || 0)))
  const showsBar = isTransferStage(stage)
  const texts: Record<OtaStage, string> = {
    connect: '正在连接设备并进入升级模式...',
    download: '正在下载并校验升级文件...',
    uboot: `正在发送引导升级数据${percent}%`,
    firmware: status === 'confirmed' ? '固件传输完成，正在等待设备重启...' : `正在发送升级数据${percent}%`,
  }
  return { showsBar, percent: showsBar ? percent : 0, text: texts[stage] ?? texts.connect }
}
