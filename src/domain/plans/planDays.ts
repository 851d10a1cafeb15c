import type { PlanDay } from './planDetail'
import dayjs from 'dayjs'
import { toDateText, today } from '@/utils/DateUtils'

/** From 1: the chosen day, else today, else the first one. */
export function dayNumberOf(days: PlanDay[], chosen: string) {
  const numberOf = (date: string) => days.findIndex(({ day }) => day === date) + 1
  return numberOf(chosen) || numberOf(today.value) || 1
}

/** 0 or less once the plan has begun. */
export function daysUntil(startTime: string) {
  return dayjs(toDateText(startTime)).diff(today.value, 'day')
}
