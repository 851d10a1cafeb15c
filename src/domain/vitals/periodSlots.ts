// Lays records out over a chosen week, month or year, and sets two such periods side by side.
import type { ChartSeriesData, UnitType } from './chartSeries'
import type { ChartSlot } from './monitorSlots'
import dayjs from 'dayjs'
import { parseDateValue, today } from '@/utils/DateUtils'
import { PeriodType } from './metricCodes'

/** Its value is NaN while no record has fallen into it. */
export type PeriodSlot<Value = number> = Omit<ChartSlot, 'value'> & { value: Value | number }

/** Where each slot starts, and the pattern of its label. */
export interface SlotGrid {
  starts: dayjs.Dayjs[]
  label: string
}

export const WEEKDAYS = ['周一', '周二', '周三', '周四', '周五', '周六', '周日']

function gridOf(first: dayjs.Dayjs, count: number, unit: 'day' | 'month', label: string): SlotGrid {
  return { starts: Array.from({ length: count }, (_, step) => first.add(step, unit)), label }
}

/** Only the time of day is in its labels, so it takes the records of any day. */
export function dayGrid({ minutes, fromHour = 0, untilHour = 24, label = 'H:mm' }: { minutes: number, fromHour?: number, untilHour?: number, label?: string }): SlotGrid {
  // Not today, whose clocks may be put forward or back.
  const first = dayjs(new Date(2001, 0, 15, fromHour))
  return { starts: Array.from({ length: (untilHour - fromHour) * 60 / minutes }, (_, step) => first.add(step * minutes, 'minute')), label }
}

/** Both days are included. */
export function weekGrid(startDate: string, endDate: string) {
  return gridOf(dayjs(startDate), dayjs(endDate).diff(startDate, 'day') + 1, 'day', 'MM-DD')
}

export function monthGrid(month: string) {
  return gridOf(dayjs(month).startOf('month'), dayjs(month).daysInMonth(), 'day', 'DD日')
}

/** The current year ends with the current month. */
export function yearGrid(year: string | number) {
  const january = dayjs(new Date(Number.parseInt(String(year)), 0))
  return gridOf(january, january.isSame(today.value, 'year') ? dayjs(today.value).month() + 1 : 12, 'month', 'MM月')
}

/** A record goes to the slot whose label its time would have, and replaces an earlier one there. Without such a slot it is dropped. */
export function fillSlots<Row extends { time: number | string }, Value>({ starts, label }: SlotGrid, records: Row[] | null | undefined, valueOf: (record: Row) => Value) {
  const slots = starts.map((start): PeriodSlot<Value> => ({ value: Number.NaN, time: start.format(label) }))
  for (const record of records ?? []) {
    const time = dayjs(parseDateValue(record.time)).format(label)
    const slot = slots.find(slot => slot.time === time)
    if (slot)
      slot.value = valueOf(record)
  }
  return slots
}

/** Pairs the slots by position. The longer period gives the labels; weeks, which start on Monday, get the names of the days. */
export function buildCompareChartData<Value = number>(chosen: PeriodSlot<Value>[], compared: PeriodSlot<Value>[], timeType: PeriodType, min: number, max: number, unitType: UnitType): ChartSeriesData<Value | number> {
  const longer = compared.length > chosen.length ? compared : chosen
  const valuesOf = (slots: PeriodSlot<Value>[]) => longer.map((_, index) => slots[index]?.value ?? Number.NaN)
  return {
    xData: longer.map((slot, index) => timeType === PeriodType.Week ? WEEKDAYS[index] : slot.time),
    seriesData: valuesOf(chosen),
    seriesCompareData: valuesOf(compared),
    min,
    max,
    unitType,
  }
}
