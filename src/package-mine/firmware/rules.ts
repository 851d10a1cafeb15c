import type { OtaProgress, OtaStage } from '@/bluetooth/driver/ota'
import { isHarmonyOS, isMiniProgram } from '@/utils/tools/system'
import { getPhoneProfile } from '#phone/profile'

const appOnlyOtaModels = new Set(['X3'])
const appOrMiniProgramOtaModels = new Set(['X5', 'ET620', 'Q3', 'Q5'])

/** The closed modules exist for Android and iOS, some also for WeChat. All other models take our own engine, which runs everywhere. */
export function mayUpgradeHere(deviceType: string) {
  const model = deviceType.toUpperCase()
  const isPhoneApp = getPhoneProfile().uniPlatform.startsWith('app') && !isHarmonyOS()
  if (appOnlyOtaModels.has(model))
    return isPhoneApp
  return !appOrMiniProgramOtaModels.has(model) || isPhoneApp || isMiniProgram()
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
