import type { HeartRateAlarmKind } from '../heartRateAlarm'
import type { HuaweiWatchManager } from '@/bluetooth/huawei/HuaweiWatchManager'
import { watchInvoker } from '@/bluetooth/runtime'
import * as kinds from '../heartRateAlarm'

const ask = watchInvoker<HuaweiWatchManager>()

interface HeartRateAlarm {
  isOn: boolean
  /** In beats a minute. */
  limit: number
}

/** One of the watch's two alarms for a heart at rest. */
export interface HuaweiHeartRateAlarm extends HeartRateAlarmKind {
  page: string
  /** What the watch and the page's query call it. */
  name: 'maxHeartRateAlarm' | 'minHeartRateAlarm'
  usualLimit: number
  /** What the watch holds, in a record of several fields. */
  read: () => Promise<{ message?: Partial<Record<string, number>> }>
  write: (alarm: HeartRateAlarm) => Promise<unknown>
}

export const tachycardia: HuaweiHeartRateAlarm = {
  ...kinds.tachycardia,
  page: 'huawei/tachycardia-tips',
  name: 'maxHeartRateAlarm',
  usualLimit: 100,
  read: () => ask({ method: 'getRestingHeartRateHighAlarm' }),
  write: ({ isOn, limit }) => ask({ method: 'setRestingHeartRateHighAlarm', params: { enable: isOn, number: limit } }),
}

export const bradycardia: HuaweiHeartRateAlarm = {
  ...kinds.bradycardia,
  page: 'huawei/bradycardia-tips',
  name: 'minHeartRateAlarm',
  usualLimit: 40,
  read: () => ask({ method: 'getRestingHeartRateLowAlarm' }),
  write: ({ isOn, limit }) => ask({ method: 'setRestingHeartRateLowAlarm', params: { enable: isOn, number: limit } }),
}

export async function readAlarm({ name, usualLimit, read }: HuaweiHeartRateAlarm): Promise<HeartRateAlarm> {
  const { message } = await read()
  if (!message)
    throw new Error('手表没有返回心率告警')
  return { isOn: Number(message[name]) === 1, limit: message[`${name}Val`] ?? usualLimit }
}
