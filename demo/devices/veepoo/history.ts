// The records of a day. The app passes them on unread, so their layout is between this file and the demo back end.
import type { Night, SleepStage } from '../../server/data/readings/sleep'
import type { Watch } from '../watches'
import dayjs from 'dayjs'
import { MINUTE } from '../../server/data/readings/calendar'
import { storedIn, storedNights } from '../sensors'

/** Each field of a day's item, and what it holds. An item has those that were measured at its `date`. */
export const DAILY_FIELDS = { pulseReat: 'heartRate', bloodOxygen: 'bloodOxygen', bloodPressure: 'bloodPressure', bodyTemperature: 'temperature', step: 'steps', HRVData: 'hrv', pressure: 'stress' } as const

export type DailyItem = { date: string } & Record<string, unknown>

export interface SleepRecord {
  fallAsleepTime: string
  stages: { stage: SleepStage, minutes: number }[]
}

const clockText = (time: number) => dayjs(time).format('YYYY-MM-DD HH:mm:ss')

export function dailyItems(watch: Watch, daysBack: number) {
  const day = dayjs().subtract(daysBack, 'day')
  const [from, to] = [day.startOf('day').valueOf(), day.endOf('day').valueOf()]
  const items = new Map<number, DailyItem>()
  for (const [field, type] of Object.entries(DAILY_FIELDS)) {
    for (const { time, value } of storedIn(watch, type, from).filter(({ time }) => time <= to))
      items.set(time, { ...items.get(time) ?? { date: clockText(time), package: items.size + 1 }, [field]: value })
  }
  return [...items.values()]
}

function sleepRecordOf({ start, stages }: Night): SleepRecord {
  return { fallAsleepTime: clockText(start), stages: stages.map(({ stage, start, end }) => ({ stage, minutes: (end - start) / MINUTE })) }
}

/** A night belongs to the day on which it ends. */
export function sleepRecords(watch: Watch, daysBack: number) {
  return storedNights(watch).filter(({ end }) => dayjs().subtract(daysBack, 'day').isSame(end, 'day')).map(sleepRecordOf)
}
