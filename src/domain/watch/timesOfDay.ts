/** Seven flags, 0 or 1, Sunday first. */
export type WeekDays = number[]

/** A day as the week picker shows it and hands it back. */
export interface WeekDayItem {
  text: string
  /** 1 is chosen. */
  value: number
}

const DAY_NAMES = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']

export const WORKDAYS: WeekDays = [0, 1, 1, 1, 1, 1, 0]

export const weekListOf = (days: WeekDays): WeekDayItem[] => DAY_NAMES.map((text, index) => ({ text, value: days[index] ? 1 : 0 }))

export function weekText(days: WeekDays) {
  const chosen = DAY_NAMES.filter((_, index) => days[index])
  if (!chosen.length)
    return '仅一次'
  return chosen.length === DAY_NAMES.length ? '每天' : chosen.join(' ')
}

/** 7 and "5" give "07:05". */
export const clockText = (hour: number | string, minute: number | string) => [hour, minute].map(part => String(part).padStart(2, '0')).join(':')

/** For a reminder that runs from one time to another of the same day, both as "08:30". */
export const windowObjection = (start: string, end: string) => start < end ? undefined : '开始时间必须小于结束时间'
