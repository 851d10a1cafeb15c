import type { WatchType } from '@/domain/account/user'
import type { WatchStatus } from '@/store/modules/watchStatus'
import { WATCH_TYPE } from '@/domain/account/user'
import { HealthStatusCode } from '@/domain/reports/healthStatus'
import { WatchConnectState } from '@/domain/watch/connectState'

export interface DeviceCardInfo {
  /** Anything but 0 hides the vital signs. */
  demonstrate: number
  /** The watch's model code. */
  deviceType?: string
  watchType: WatchType
  /** A `HealthStatusCode`; none until the assessment is known. */
  healthLevel?: number
  /** Out of five. */
  star?: number
  wearingDays: number
  activeDays: number
  dormantDays: number
  healthTips: string[]
  /** Whether a newest reading is abnormal; missing while that can't be told. The level is about the last 24 hours. */
  hasAbnormal?: boolean
}

export const healthLevels: Record<number, { title: string, advice: string, colors: string } | undefined> = {
  [HealthStatusCode.Modelling]: { title: '建模中', advice: '正在分析你的健康模型，请耐心等待，感谢支持！', colors: 'text-accent-deep from-accent-soft' },
  [HealthStatusCode.TooLittleData]: { title: '数据不足', advice: '数据不足，请继续佩戴设备，我们会更了解你～', colors: 'text-ink-soft from-ground' },
  [HealthStatusCode.Healthy]: { title: '健康', advice: '所有指标正常~ 今天的阳光和你一样充满活力呢！', colors: 'text-good-deep from-good-soft' },
  [HealthStatusCode.SubHealthy]: { title: '亚健康', advice: '注意到身体有些小情绪，请适当放松，保持心情舒畅~', colors: 'text-caution-deep from-caution-soft' },
  [HealthStatusCode.Ill]: { title: '疾病', advice: '留意到数据异常，别担心，建议尽早就医检查，多保重身体哦。', colors: 'text-danger-deep from-danger-soft' },
}

/** What the card says of the level. Whoever is called healthy is praised only when none of his newest readings is abnormal. */
export function adviceOf({ healthLevel, hasAbnormal }: Pick<DeviceCardInfo, 'healthLevel' | 'hasAbnormal'>) {
  if (healthLevel !== HealthStatusCode.Healthy || hasAbnormal === false)
    return healthLevels[healthLevel ?? Number.NaN]?.advice
  return hasAbnormal ? '有异常指标，请查看下方数据，如有不适请就医。' : undefined
}

/** What the card says of the way to a watch. */
export interface WatchLink {
  text: string
  /** Only the user's own Bluetooth watch can be reconnected from this phone. */
  canReconnect?: boolean
  isDown?: boolean
  /** In percent; 0 when it is not known. */
  battery?: number
}

type LiveStatus = Pick<WatchStatus, 'powerLevel' | 'connectStatus'> & { isConnected: boolean, getConnectStatusDesc: string }

/** `live` is the state of the user's own watch: of a member's, only the kind is known. */
export function watchLinkOf(watchType: number | undefined, live?: LiveStatus): WatchLink | undefined {
  if (watchType !== WATCH_TYPE.BLUETOOTH && watchType !== WATCH_TYPE.FOUR_G)
    return undefined
  if (!live)
    return { text: watchType === WATCH_TYPE.BLUETOOTH ? '蓝牙' : '4G' }
  if (watchType === WATCH_TYPE.FOUR_G)
    return live.powerLevel ? { text: '已连接', battery: live.powerLevel } : { text: '网络已断开', isDown: true }
  return {
    text: live.getConnectStatusDesc,
    canReconnect: true,
    isDown: live.connectStatus === WatchConnectState.WAITING,
    battery: live.isConnected ? live.powerLevel : 0,
  }
}
