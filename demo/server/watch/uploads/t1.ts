/*
 * Turns the hex packets of one family of watches into measurements. The data type of the upload
 * picks a reader, the reader runs one of the app's own packet decoders, and the records become
 * readings that still carry a date text. The last step swaps that text for a time, so no reader
 * has to deal with time zones.
 */
import type { UploadFormat } from '.'
import type { Measurement } from '../../data/readings/measurement'
import type { SleepStage } from '../../data/readings/sleep'
import { hexToBytes } from '@/bluetooth/hex'
import { T1Command } from '@/bluetooth/t1/commands'
import { t1Decoders } from '@/bluetooth/t1/decoders'
import { WATCH_MODELS } from '@/domain/watch/watchModels'
import { SLEEP_QUALITY } from '../../../devices/t1/wire'

const TEMPERATURE_SIZE = 11

type Dated = Omit<Measurement, 'time'> & { date: string }

/**
 * Covers the whole underlying buffer, whatever part of it `bytes` shows. Pass an array that fills
 * its own buffer, since a subarray would be read from the wrong place.
 */
const viewOf = (bytes: Uint8Array) => new DataView(bytes.buffer)
/**
 * Searches the table backwards, from code to name. A code that is not in it throws.
 */
const stageOf = (quality: number) => Object.entries(SLEEP_QUALITY).find(([, code]) => code === quality)![0] as SleepStage

/** Several kinds of record are laid out as a temperature is, under codes that the app does not decode. */
function inTenths(type: 'temperature' | 'sleepTemperature' | 'apnoea') {
  return (bytes: Uint8Array) => {
    // Bytes 0, 11, 22 and so on open the records. They are overwritten in a copy, so that the
    // temperature decoder meets its own command code whatever kind of record came in.
    const asTemperatures = bytes.map((byte, at) => at % TEMPERATURE_SIZE ? byte : T1Command.GET_TEMPERATURE)
    return t1Decoders[T1Command.GET_TEMPERATURE](viewOf(asTemperatures)).data.map(({ date, value }) => ({ type, date, value: Number(value) }))
  }
}

const readers: Record<string, (packet: Uint8Array) => Dated[]> = {
  HEART_RATE: packet => t1Decoders[T1Command.GET_HEART_RATE](viewOf(packet)).data.map(({ date, value }) => ({ type: 'heartRate', date, value })),
  BLOOD_OXYGEN: packet => t1Decoders[T1Command.GET_BLOOD_OXYGEN](viewOf(packet)).data.map(({ date, value }) => ({ type: 'bloodOxygen', date, value })),
  // One record gives three measurements with the same date.
  BLOOD_PRESSURE: packet => t1Decoders[T1Command.GET_BLOOD_PRESSURE](viewOf(packet)).data.flatMap(({ date, highPressure, lowPressure, HRV, fatigue }) => [
    { type: 'bloodPressure', date, value: { systolic: highPressure, diastolic: lowPressure } },
    { type: 'hrv', date, value: HRV },
    { type: 'stress', date, value: fatigue },
  ]),
  STEP: packet => t1Decoders[T1Command.GET_STEP_DETAIL](viewOf(packet)).data.map(({ date, steps }) => ({ type: 'steps', date, value: steps })),
  // The simulated watch begins a record with each new stage.
  SLEEP: packet => t1Decoders[T1Command.GET_SLEEP_DATA](viewOf(packet)).data.map(({ date, len, sleepQuality }) => ({ type: 'sleep', date, value: { stage: stageOf(sleepQuality[0]), minutes: len } })),
  TEMPERATURE: inTenths('temperature'),
  SLEEP_TEMPERATURE: inTenths('sleepTemperature'),
  OSA: inTenths('apnoea'),
}

export const t1Uploads: UploadFormat = {
  models: WATCH_MODELS.t1,
  offsetUnit: 'seconds',
  decode: ({ dataType, payloadList }, phoneTime) => payloadList
    .flatMap(({ hex }) => readers[dataType](hexToBytes(hex)))
    .map(({ date, ...reading }) => ({ ...reading, time: phoneTime(date) }) as Measurement),
}
