// What the watch must measure by itself for the reports to have data.
import type { ExecuteHuaweiCommand, KitCall } from './HuaweiCommandTransport'
import { appCache } from '@/utils/cache'
import { isAndroid } from '@/utils/tools/system'
import { bluetoothLogger } from '../logger'
import { ensureSucceeded } from './HuaweiCommandTransport'
import { isWithin } from './isWithin'

/**
 * `cacheName` names the stored time of the last success. A feature without `isWanted` counts as
 * wanted.
 */
type Feature = KitCall & { cacheName: string, name: string, isWanted?: boolean }

const RESEND_AFTER_MS = 86_400_000

/**
 * The features are sent in this order, one after another. Two of them share `setPulseWaveSwitch`,
 * which is why the stored time goes by `cacheName` and not by method.
 */
function featuresOf(identify: string, deviceType: string): Feature[] {
  const isH9D20 = deviceType === 'HUAWEI-H9D20'
  const on = { identify, status: 1 } as const
  return [
    { cacheName: 'scienceSleep', name: '开启科学睡眠', method: 'setCoreSleepEnable', params: { status: 1 } },
    { cacheName: 'pulseWave', name: '开启脉搏波功能', method: 'setPulseWaveSwitch', params: on },
    { cacheName: 'pulseWaveAutoMeasure', name: '开启脉搏波自动测量', method: 'setPulseWaveSwitch', params: { ...on, switchType: 1 } },
    { cacheName: 'stressAutoMeasure', name: '开启压力自动测量', method: 'setStressAutoMeasureEnable', params: on, isWanted: isH9D20 },
    { cacheName: 'emotionalHealth', name: '开启情绪健康', method: 'setEmotionalHealthSwitch', params: on, isWanted: !isH9D20 },
    { cacheName: 'activateSleepBreathePause', name: '激活睡眠呼吸暂停', method: 'setSleepBreathePauseActivate', params: { identify }, isWanted: !isAndroid() },
    { cacheName: 'sleepBreathePause', name: '开启睡眠呼吸暂停', method: 'setSleepBreathePauseSwitch', params: on },
    { cacheName: 'bloodOxygenAutoMeasure', name: '开启血氧自动测量', method: 'setAutoSpo2MeasureEnable', params: { enabled: true } },
    { cacheName: 'heartRateAutoMeasure', name: '开启心率自动测量', method: 'setContinueMeasureHeartRateEnable', params: { status: 1 } },
    { cacheName: 'closeHuaweiHealth', name: '关闭连接华为运动健康', method: 'setEnableHwhealth', params: { enabled: false } },
  ]
}

/**
 * A feature with no stored time reads as 0, which lies far outside the interval, so it is due.
 */
const checkInterval = (key: `${string}_last_time`, ms: number) => isWithin(ms, appCache.get(key) || 0)

interface LinkedWatch {
  deviceType: string
  execute: ExecuteHuaweiCommand
  isLinkCurrent: () => boolean
}

/** Each is sent once a day. One that fails holds up nothing, and is sent again over the next link. */
export async function openDefaultFeatures(deviceId: string | null | undefined, { deviceType, execute, isLinkCurrent }: LinkedWatch) {
  if (!deviceId)
    return void bluetoothLogger.error('开启默认功能失败：deviceId 为空，跳过开关类设置')
  // `cacheName` and `isWanted` are taken out here so that they do not go along with the command.
  for (const { cacheName, isWanted = true, ...command } of featuresOf(deviceId, deviceType)) {
    // One watch keeps one key however its id is written: for ' ab12 ' the first key is
    // scienceSleep_AB12_last_time. Another watch has its own times.
    const key = `${cacheName}_${deviceId.trim().toUpperCase()}_last_time` as const
    // The link is checked before each command, as it can be replaced while the one before is
    // awaited.
    if (!isWanted || checkInterval(key, RESEND_AFTER_MS) || !isLinkCurrent())
      continue
    try {
      // The check turns a result with a failure code into an error. Without it, the time would be
      // stored and the feature left off for a day.
      await execute({ ...command, normalizeResult: ensureSucceeded })
      appCache.set(key, Date.now())
    }
    catch (error) {
      // With no stored time, the next initialisation sends the feature again, and the loop goes on
      // to the next one.
      appCache.remove(key)
      bluetoothLogger.error('华为默认功能初始化失败', { featureName: command.name, error })
    }
  }
}
