/*
 * Describes the goals of two families of watches as data: how to read and write them, and which
 * ones to offer with which choices. Goals travel as one record, read whole and written whole, and
 * a row picks its field from it by key.
 */
import type { T1WatchManager } from '@/bluetooth/t1/T1WatchManager'
import type { T1StepTarget } from '@/bluetooth/t1/types'
import type { VeepooMovingTarget } from '@/bluetooth/veepoo/movingTarget'
import type { VeepooWatchManager } from '@/bluetooth/veepoo/VeepooWatchManager'
import { watchInvoker } from '@/bluetooth/runtime'
import { steps } from './steps'

/** The goals of one family of watches. What has no row goes back as it came. */
export interface GoalKind<Goals extends object> {
  /** For the log. */
  name: string
  read: () => Promise<Goals>
  /**
   * Takes the whole record, so start from what `read` gave and change the one goal in it.
   */
  write: (goals: Goals) => Promise<unknown>
  texts: { notRead?: string, notSaved?: string }
  /**
   * The key's type ties a row to a field of the record, so a misspelt one doesn't compile.
   */
  rows: { key: keyof Goals & string, label: string, unit: string, choices: readonly number[] }[]
}

const askT1 = watchInvoker<T1WatchManager>()
const askVeepoo = watchInvoker<VeepooWatchManager>()
/**
 * Both ends count: 2000, 3000 and so on up to 20000, 19 choices in all.
 */
const STEPS = steps(2000, 20000, 1000)

export const t1Goals: GoalKind<T1StepTarget> = {
  name: 'T1运动目标',
  read: () => askT1({ method: 'getStepTarget' }),
  write: params => askT1({ method: 'setStepTarget', params }),
  texts: { notSaved: '设置失败' },
  rows: [
    { key: 'targetSteps', label: '步数目标', unit: '步', choices: STEPS },
    { key: 'targetDistance', label: '距离目标', unit: '千米', choices: steps(1, 50) },
    { key: 'targetCalories', label: '卡路里', unit: '千卡', choices: steps(100, 10000, 100) },
  ],
}

/**
 * Sleep goes by half hours from 5 to 15, so 7.5 can be chosen, too.
 */
export const et620Goals: GoalKind<VeepooMovingTarget> = {
  name: 'ET620运动目标',
  read: () => askVeepoo({ method: 'getMovingTarget' }),
  write: params => askVeepoo({ method: 'setMovingTarget', params }),
  texts: { notRead: '获取目标失败，请检查蓝牙连接' },
  rows: [
    { key: 'targetSteps', label: '步数目标', unit: '步', choices: STEPS },
    { key: 'targetSleep', label: '睡眠目标', unit: '小时', choices: steps(5, 15, 0.5) },
  ],
}
