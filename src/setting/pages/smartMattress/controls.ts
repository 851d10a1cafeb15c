import type { MattressLevel } from '@/domain/devices/mattress'
import { LONGEST_TIMER_HOURS, MattressMode } from '@/domain/devices/mattress'

export const MODES = [
  { mode: MattressMode.Smart, name: '智能模式', label: '智能睡眠', icon: 'i-tabler-moon-stars' },
  { mode: MattressMode.Therapy, name: '理疗模式', label: '理疗模式', icon: 'i-tabler-massage' },
  { mode: MattressMode.Standard, name: '标准模式', label: '标准模式', icon: 'i-tabler-adjustments-horizontal' },
]

export const LEVELS: { key: MattressLevel, label: string }[] = [
  { key: 'gz', label: '光子：' },
  { key: 'ulw', label: '可变波：' },
  { key: 'np', label: '负电位：' },
]

export const FUNCTIONS: { key: MattressLevel, label: string, icon: string }[] = [
  { key: 'ulw', label: '调节可变波', icon: 'i-tabler-wave-sine' },
  { key: 'np', label: '调节负电位', icon: 'i-tabler-bolt' },
  { key: 'gz', label: '调节光子', icon: 'i-tabler-sun' },
]

const levelsUpTo = (highest: number) => Array.from({ length: highest + 1 }, (_, level) => `${level}`)

/** By the setting that they send. A level is the number of its row; the timer's hours are one more. */
export const SHEETS = {
  reTime: { title: '设置定时', hint: '选定时间后，对准设备按下定时按钮', confirmText: '定时设置', options: Array.from({ length: LONGEST_TIMER_HOURS }, (_, row) => `${row + 1}小时`) },
  ulw: { title: '设置可变波', hint: '选定可变波后，对准设备按下确认按钮', confirmText: '确认', options: levelsUpTo(9) },
  np: { title: '设置负电位', hint: '选定负电位后，对准设备按下确认按钮', confirmText: '确认', options: levelsUpTo(2) },
  gz: { title: '设置光子', hint: '选定光子值后，对准设备按下确认按钮', confirmText: '确认', options: levelsUpTo(5) },
}

export type SheetKey = keyof typeof SHEETS
