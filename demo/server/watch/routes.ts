/*
 * Takes in what the app reads from a watch over Bluetooth, and serves the weather, heartbeat and
 * log calls around it. Before an upload the app can ask for offsets, the newest time stored per
 * data type; the upload is then decoded and kept under the same person and device. Both go through
 * `watchOf`, so they obey the same rules about who may report for which watch. Generated answers
 * are seeded, so the same question gets the same answer.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { BluetoothLogRecord } from '@/domain/watch/bluetoothLog'
import type { BluetoothDataUpload, OffsetEntry } from '@/domain/watch/uploads'
import type { WeatherInfo } from '@/domain/watch/weather'
import { randomUUID } from 'node:crypto'
import dayjs from 'dayjs'
import { randomFor } from '../data/random'
import { readingsOfDay } from '../data/readings'
import { DAY, dayOf, MINUTE } from '../data/readings/calendar'
import { keepUploaded, uploadedFrom } from '../data/readings/uploaded'
import { open, refuse, WithEnvelopeFields } from '../endpoint'
import { table } from '../state'
import { uploadFormats } from './uploads'
import { isWatchOf } from './watches'

const LOG_RECORDS_KEPT = 5000
/** The scatter plot needs 2000. */
const HEARTBEATS_SENT = 2400

export const bluetoothLog = table<BluetoothLogRecord>()
export const lorenzPlots = table<{ personId: number, date: string }>()

/** Refuses any watch but the user's own. */
function watchOf(user: Person, { userId, deviceId, deviceType }: Partial<BluetoothDataUpload>) {
  if (Number(userId) !== user.id)
    refuse('不能上报其他用户的数据')
  if (!isWatchOf(user, deviceId!))
    refuse('该设备未绑定当前用户')
  const format = uploadFormats.find(({ models }) => models.includes(deviceType!)) ?? refuse('不支持的设备型号')
  return { format, source: { personId: user.id, deviceId: deviceId! } }
}

export const watchData: Routes = {
  'POST btddc/bluetooth/device/offset/query': ({ user, params }): OffsetEntry[] => {
    const { format, source } = watchOf(user, params)
    // A later entry of a `Map` replaces an earlier one with the same key. Sorting by time first
    // therefore leaves the newest time of each data type.
    const newest = new Map(uploadedFrom(source).sort((a, b) => a.time - b.time).map(({ dataType, time }) => [dataType, time]))
    return [...newest].map(([dataType, time]) => ({ dataType, currentOffset: format.offsetUnit === 'seconds' ? Math.floor(time / 1000) : time }))
  },

  'POST btddc/bluetooth/device/data/upload': ({ user, params, phoneZone }) => {
    const { format, source } = watchOf(user, params)
    // `dayjs` reads the text in the server's zone, and the difference of the offsets corrects
    // that. With the server at 480 minutes and the phone at 540, 60 minutes are taken off: 14:30
    // becomes 13:30.
    const phoneTime = (text: string) => dayjs(text).valueOf() + (dayjs().utcOffset() - phoneZone) * MINUTE
    keepUploaded({ ...source, dataType: params.dataType }, format.decode(params as BluetoothDataUpload, phoneTime))
    return new WithEnvelopeFields(null, { traceId: randomUUID() })
  },

  'GET customer/weather/get': ({ user }): WeatherInfo => {
    const today = dayOf(Date.now())
    // Seeded with the day, so the weather stays the same until the next one. The curve runs from
    // about 5 degrees in January to about 29 in July, before the random part.
    const { around, between, pick } = randomFor('weather', today)
    // Hangzhou's year: coldest in the middle of January.
    const temperature = Math.round(around(17 - 12 * Math.cos(2 * Math.PI * (today - 15) / 365.25), 3))
    // The highest and lowest are counted from the temperature itself, so it always lies between
    // them.
    return {
      weather: pick(['晴', '晴', '多云', '多云', '阴', '小雨', '阵雨']),
      temperature,
      maxTemperature: temperature + between(2, 5),
      minTemperature: temperature - between(3, 6),
      humidity: between(45, 85),
      city: user.city ?? '杭州市',
    }
  },

  'POST customer/watchHistory/getRR50Data': ({ user, params }) => {
    const noon = Date.parse(`${params.date}T00:00+08:00`) + DAY / 2
    const heartRates = readingsOfDay(user, 'heartRate', noon)
    // The beats are spread evenly over the day's heart rates: of 144 rates, beat 1200 of 2400 uses
    // the one at index 72. A rate of 60 means about 100 hundredths of a second per beat. A day
    // without rates gives an empty list.
    const { around } = randomFor(user.id, 'heartbeats', params.date)
    // The intervals between beats, in hundredths of a second.
    return heartRates.length ? Array.from({ length: HEARTBEATS_SENT }, (_, beat) => Math.round(around(6000 / heartRates[Math.floor(beat / HEARTBEATS_SENT * heartRates.length)].value, 5))) : []
  },

  'POST customer/watchHistory/saveLorenzData': ({ user, params }) => {
    // Every report sends last night's again.
    const earlier = lorenzPlots.findIndex(({ personId, date }) => personId === user.id && date === params.date)
    // Index -1 means a new date, which goes to the end; otherwise the earlier plot is overwritten.
    // `personId` comes after the spread, so a value in the parameters can't replace the signed-in
    // user's.
    lorenzPlots[earlier < 0 ? lorenzPlots.length : earlier] = { ...params, personId: user.id, date: params.date }
  },

  // It also arrives from phones on which no one is signed in.
  'POST internaltest/watchTest': open(({ params }) => {
    // The oldest records go first: with 5200 in the table, the next line removes 200 from the
    // start. Below the limit its count is negative, which `splice` treats as 0.
    bluetoothLog.push(...params.logs ?? [])
    bluetoothLog.splice(0, bluetoothLog.length - LOG_RECORDS_KEPT)
  }),
}
