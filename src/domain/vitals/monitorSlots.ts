// Lays the readings of a period report out along a chart's x axis. The first reading in the list says which period it is.
import type { Figure } from './vitalSigns'
import dayjs from 'dayjs'
import { getWeekBounds, parseDateValue } from '@/utils/DateUtils'
import { PeriodType } from './metricCodes'

/** One position of an x axis. */
export interface ChartSlot {
  /** NaN while no reading has fallen into the slot. */
  value: Figure
  /** The label. */
  time: string
  /** In milliseconds. */
  timeValue?: number
}

/** `time` is in seconds or in milliseconds. */
interface Timed { time: number }
type Readings<Reading> = Reading[] | null | undefined
/** The field that becomes a slot's `value`, or a function whose result is copied into the slot. */
type Field<Reading, Picked> = keyof Reading | ((reading: Reading) => Picked)

const TEN_MINUTES = 600_000
export const HOURLY = 3_600_000

const momentOf = (reading: Timed) => dayjs(parseDateValue(reading.time))

interface Period {
  starts: dayjs.Dayjs[]
  label: string
  /** Which slot takes a reading of this moment; none drops it. */
  indexOf: (moment: dayjs.Dayjs) => number
}

function bucket<Reading extends Timed, Picked>(readings: Readings<Reading>, field: Field<Reading, Picked> | undefined, periodOf: (first: dayjs.Dayjs) => Period) {
  if (!Array.isArray(readings) || !readings.length)
    return []
  const { starts, label, indexOf } = periodOf(momentOf(readings[0]))
  const slots = starts.filter(start => start.isValid())
    .map(start => ({ value: Number.NaN, time: start.format(label), timeValue: start.valueOf() }) as ChartSlot & Partial<Picked>)
  for (const reading of readings) {
    const slot = slots[indexOf(momentOf(reading))]
    if (slot)
      Object.assign(slot, typeof field === 'function' ? field(reading) : { value: reading[field ?? 'value' as keyof Reading] })
  }
  return slots
}

const steps = (start: dayjs.Dayjs, count: number, unit: 'day' | 'month') => Array.from({ length: count }, (_, step) => start.add(step, unit))

/** The slots keep the minute offset of the first reading, since a watch measures on a grid of its own. Today's end now. */
export function bucketDayByInterval<Reading extends Timed, Picked = unknown>(readings: Readings<Reading>, field?: Field<Reading, Picked>, interval = TEN_MINUTES) {
  return bucket(readings, field, (first) => {
    const start = first.startOf('day').minute(first.minute() % 10)
    const end = first.isSame(dayjs(), 'day') ? dayjs() : start.hour(23).add(50, 'minute')
    return {
      starts: Array.from({ length: Math.floor(end.diff(start) / interval) + 1 }, (_, step) => start.add(step * interval, 'millisecond')),
      label: 'HH:mm',
      // The nearest slot; midway between two, the earlier.
      indexOf(moment) {
        const position = moment.diff(start) / interval
        return position === -0.5 ? 0 : Math.ceil(position - 0.5)
      },
    }
  })
}

export function bucketWeekByDay<Reading extends Timed, Picked = unknown>(readings: Readings<Reading>, field?: Field<Reading, Picked>) {
  return bucket(readings, field, (first) => {
    const starts = steps(getWeekBounds(first).startOfWeek, 7, 'day')
    return { starts, label: 'MM-DD', indexOf: moment => starts.findIndex(day => day.month() === moment.month() && day.date() === moment.date()) }
  })
}

export function bucketMonthByDay<Reading extends Timed, Picked = unknown>(readings: Readings<Reading>, field?: Field<Reading, Picked>) {
  return bucket(readings, field, first => ({
    starts: steps(first.startOf('month'), first.daysInMonth(), 'day'),
    label: 'D日',
    indexOf: moment => moment.year() === first.year() && moment.month() === first.month() ? moment.date() - 1 : -1,
  }))
}

export function bucketYearByMonth<Reading extends Timed, Picked = unknown>(readings: Readings<Reading>, field?: Field<Reading, Picked>) {
  return bucket(readings, field, first => ({
    starts: steps(first.startOf('year'), 12, 'month'),
    label: 'M月',
    indexOf: moment => moment.year() === first.year() ? moment.month() : -1,
  }))
}

/** The slots of a report of any period. Where several readings meet in a slot, the last in the list wins. */
export function bucketByPeriod<Reading extends Timed, Picked = unknown>(type: PeriodType, readings: Readings<Reading>, field?: Field<Reading, Picked>, dayInterval?: number) {
  switch (type) {
    case PeriodType.Day: return bucketDayByInterval(readings, field, dayInterval)
    case PeriodType.Week: return bucketWeekByDay(readings, field)
    case PeriodType.Month: return bucketMonthByDay(readings, field)
    case PeriodType.Year: return bucketYearByMonth(readings, field)
  }
}
