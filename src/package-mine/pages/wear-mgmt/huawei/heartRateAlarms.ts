import type { Note } from '../notes'
import type { HuaweiWatchManager } from '@/bluetooth/huawei/HuaweiWatchManager'
import { watchInvoker } from '@/bluetooth/runtime'
import { BRADYCARDIA_NOTE, TACHYCARDIA_NOTE } from '../notes'
import { steps } from '../steps'

const ask = watchInvoker<HuaweiWatchManager>()

interface HeartRateAlarm {
  isOn: boolean
  /** In beats a minute. */
  limit: number
}

/** One of the watch's two alarms for a heart at rest. */
export interface HeartRateAlarmKind {
  title: string
  icon: string
  page: string
  /** What the watch and the page's query call it. */
  name: 'maxHeartRateAlarm' | 'minHeartRateAlarm'
  textOf: (limit: number) => string
  usualLimit: number
  limitLabel: string
  choices: number[]
  note: Note
  /** What the watch holds, in a record of several fields. */
  read: () => Promise<{ message?: Partial<Record<string, number>> }>
  write: (alarm: HeartRateAlarm) => Promise<unknown>
}

export const tachycardia: HeartRateAlarmKind = {
  title: '心动过速提醒',
  icon: 'i-tabler-heart-up',
  page: 'huawei/tachycardia-tips',
  name: 'maxHeartRateAlarm',
  textOf: limit => `心率高于${limit}次/分钟时提醒`,
  usualLimit: 100,
  limitLabel: '心率上限',
  choices: steps(100, 150),
  note: TACHYCARDIA_NOTE,
  read: () => ask({ method: 'getRestingHeartRateHighAlarm' }),
  write: ({ isOn, limit }) => ask({ method: 'setRestingHeartRateHighAlarm', params: { enable: isOn, number: limit } }),
}

export const bradycardia: HeartRateAlarmKind = {
  title: '心动过缓提醒',
  icon: 'i-tabler-heart-down',
  page: 'huawei/bradycardia-tips',
  name: 'minHeartRateAlarm',
  textOf: limit => `心率低于${limit}次/分钟时提醒`,
  usualLimit: 40,
  limitLabel: '心率下限',
  choices: steps(30, 50),
  note: BRADYCARDIA_NOTE,
  read: () => ask({ method: 'getRestingHeartRateLowAlarm' }),
  write: ({ isOn, limit }) => ask({ method: 'setRestingHeartRateLowAlarm', params: { enable: isOn, number: limit } }),
}

export async function readAlarm({ name, usualLimit, read }: HeartRateAlarmKind): Promise<HeartRateAlarm> {
  const { message } = await read()
  if (!message)
    throw new Error('手表没有返回心率告警')
  return { isOn: message[name] === 1, limit: message[`${name}Val`] ?? usualLimit }
}
