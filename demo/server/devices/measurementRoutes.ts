// What the meters have measured: the rows of the health records that came from a device.
import type { Person } from '../data/people'
import type { Metric, Values } from '../data/readings/metrics'
import type { Call, Routes } from '../endpoint'
import type { StoredRecord } from '../records/records'
import type { BodyFatRecord, DeviceMeasureRecord, MeasureTrend } from '@/domain/devices/measurements'
import dayjs from 'dayjs'
import { MeterKind } from '@/domain/devices/meters'
import { RecordSource } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { timeText } from '../records/recordAnswer'
import { recordsOf } from '../records/records'
import { records } from '../records/routes'

const TREND_POINTS = 30

/** A record does not say which meter took it, so meters that measure the same thing share their records. */
const MEASURED: Partial<Record<MeterKind, Metric[]>> = {
  [MeterKind.BloodPressureMeter]: ['bloodPressure'],
  [MeterKind.Glucometer]: ['glucose'],
  [MeterKind.Scale]: ['weight'],
  [MeterKind.ContinuousGlucoseMonitor]: ['glucose'],
  [MeterKind.FourInOne]: ['bloodPressure', 'glucose', 'uricAcid'],
  [MeterKind.TwoInOne]: ['bloodPressure', 'glucose'],
}

/** Newest first. */
export function measurementsOf(person: Person, kind: MeterKind) {
  // A glucometer and a continuous monitor both yield glucose, and only the source of the record
  // tells them apart.
  const source = kind === MeterKind.ContinuousGlucoseMonitor ? RecordSource.ContinuousMonitor : RecordSource.Device
  return (MEASURED[kind] ?? refuse('不支持的设备类型'))
    .flatMap(metric => recordsOf(person, metric))
    .filter(record => record.source === source)
    .sort((a, b) => b.time - a.time)
}

function pageAsked<Row>({ user, params }: Call<Person>, kind: MeterKind, answer: (record: StoredRecord) => Row) {
  const { userId, year, month } = params
  // Year and month are joined as text, so May has to come as '05' to match '202605'. Without a
  // year all records stay. Filtering comes before paging, so the pages are cut from the chosen
  // month alone.
  const page = pageOf(measurementsOf(personShown(user, userId), kind).filter(({ time }) => !year || dayjs(time).format('YYYYMM') === `${year}${month}`), params)
  return { ...page, records: page.records.map(record => ({ id: record.id, time: timeText(record.time), createTime: timeText(record.createdAt), ...answer(record) })) }
}

/**
 * The values travel as JSON text within `info`, under other names than in the records. What is
 * neither glucose nor uric acid is read as blood pressure, so weights go through `weighingOf`
 * instead.
 */
function readingOf({ metric, value, pulse }: StoredRecord): Partial<DeviceMeasureRecord> {
  if (metric === 'glucose')
    return { typeId: RecordType.Glucose, info: JSON.stringify({ bloodsugar: value }) }
  if (metric === 'uricAcid')
    return { typeId: RecordType.UricAcid, info: JSON.stringify({ uricAcid: value }) }
  const { systolic, diastolic } = value as Values['bloodPressure']
  return { typeId: RecordType.BloodPressure, info: JSON.stringify({ highDbp: systolic, lowDbp: diastolic, pul: pulse }) }
}

/**
 * A weighing without body composition gives null for `pbf`.
 */
const weighingOf = ({ value, height, body }: StoredRecord): Partial<BodyFatRecord> => ({ weight: value as number, height, pbf: body?.bodyFat ?? null })

function pointOf({ time, value, body }: StoredRecord): Partial<Record<string, number>> & { time: number } {
  // On a plain number this yields two undefined values without an error, and the next line then
  // leaves them out.
  const { systolic: high, diastolic: low } = value as Values['bloodPressure']
  const values = typeof value === 'number' ? { dataValue: value, bmi: body?.bmi, pbf: body?.bodyFat } : { high, low }
  // The trend counts time in whole seconds, the records in milliseconds.
  return { time: Math.floor(time / 1000), ...values }
}

export const measurements: Routes = {
  'POST customer/device/recordList': call => pageAsked(call, Number(call.params.deviceType), readingOf),
  'POST customer/device/pbfRecordList': call => pageAsked(call, MeterKind.Scale, weighingOf),
  'GET customer/device/delete': records['GET customer/healthData/delete'],
  'GET customer/device/deletePbf': records['GET customer/healthData/delete'],

  'POST customer/device/findNewList': ({ user, params }): MeasureTrend => {
    // The list comes newest first, so the cut keeps the latest 30 and the reversal then puts them
    // oldest first. Of 40 records the ten oldest drop out.
    const list = measurementsOf(personShown(user, params.userId), Number(params.deviceType)).slice(0, TREND_POINTS).reverse().map(pointOf)
    // Adds the lowest and highest value of each series under names built from the suffix:
    // pressures of 120 and 135 give `minHigh` 120 and `maxHigh` 135, while `dataValue` gives plain
    // `min` and `max`.
    const bounds = Object.entries({ dataValue: '', high: 'High', low: 'Low', bmi: 'Bmi', pbf: 'Pbf' }).flatMap(([key, suffix]) => {
      const values = list.flatMap(point => point[key] ?? [])
      // A series without values gets no bounds, since `Math.min()` of nothing is Infinity.
      return values.length ? [[`min${suffix}`, Math.min(...values)], [`max${suffix}`, Math.max(...values)]] : []
    })
    return { list, ...Object.fromEntries(bounds) }
  },
}
