/*
 * Reads payloads that hold JSON text, although the field is called `hex`: a sleep record becomes
 * one measurement per stage, and any other record one per known daily field that it has.
 */
import type { UploadFormat } from '.'
import type { DailyItem, SleepRecord } from '../../../devices/veepoo/history'
import type { Measurement } from '../../data/readings/measurement'
import { WATCH_MODELS } from '@/domain/watch/watchModels'
import { DAILY_FIELDS } from '../../../devices/veepoo/history'
import { MINUTE } from '../../data/readings/calendar'

function vitalsOf(item: DailyItem, time: number) {
  return Object.entries(DAILY_FIELDS).filter(([field]) => field in item).map(([field, type]) => ({ type, time, value: item[field] }) as Measurement)
}

function stagesOf({ stages }: SleepRecord, start: number): Measurement[] {
  // The stages are laid end to end from the moment of falling asleep: after 23:00, with stages of
  // 30 and 50 minutes, the third starts at 00:20.
  let time = start
  return stages.map((value) => {
    const stretch = { type: 'sleep', time, value } as const
    time += value.minutes * MINUTE
    return stretch
  })
}

export const veepooUploads: UploadFormat = {
  models: WATCH_MODELS.veepoo,
  offsetUnit: 'milliseconds',
  decode: ({ dataType, payloadList }, phoneTime) => payloadList
    .flatMap(({ hex }) => JSON.parse(hex))
    .flatMap(record => dataType === 'SLEEP' ? stagesOf(record, phoneTime(record.fallAsleepTime)) : vitalsOf(record, phoneTime(record.date))),
}
