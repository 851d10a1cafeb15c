/*
 * Answers the app's questions about measured values, either with the newest one or with a report
 * over a day, week, month or year. The routes are mostly built by small factories: each takes a
 * metric and a function that puts its value under the field names of the answer, and returns the
 * handler. A handler first resolves the person through `personShown`, then reads the readings, and
 * only then shapes them. Times leave here in seconds, except in the glucose answer, which writes
 * the newest time out as text.
 */
import type { Person } from '../data/people'
import type { Metric, Reading } from '../data/readings'
import type { Call, Routes } from '../endpoint'
import type { PeriodReading } from '@/domain/vitals/abnormalReadings'
import type { BloodFatTrend, Hemoglobin, LatestGlucose, PeriodReport, PeriodReportParams } from '@/domain/vitals/monitorReports'
import type { BloodFatKey } from '@/domain/vitals/vitalSigns'
import { newestReading, readingsOf, wearOf } from '../data/readings'
import { clockText, DAY, seconds } from '../data/readings/calendar'
import { personShown } from '../family/family'
import { mean, readingsOfPeriod, typicalLast } from './monitorPeriods'
import { bloodFatStandardOf } from './standards'

type Fields<M extends Metric> = (value: Reading<M>['value']) => object
type Field = Exclude<keyof PeriodReading, 'time'>

/** The names under which the average, the highest and the lowest of a reading's field are answered. */
const STATISTICS = {
  highDbp: ['highAvg', 'highMax', 'highMin'],
  lowDbp: ['lowAvg', 'lowMax', 'lowMin'],
  xtDate: ['sugarAvg', 'sugarMax', 'sugarMin'],
} as Partial<Record<Field, string[]>>

/**
 * `model` must not be empty, because `Math.max()` of nothing is -Infinity; `report` returns before
 * that can happen. Values of 60, 70 and 80 give an average of 70, a maximum of 80 and a minimum of
 * 60. `toFixed` yields a text, so the average is turned back into a number.
 */
function statisticsOf(model: PeriodReading[], field: Field, decimals: number) {
  const values = model.map(reading => Number(reading[field]))
  // Blood pressure has two fields whose statistics end up in one object, so they need names of
  // their own. A field that isn't listed gets the plain three.
  const [avg, max, min] = STATISTICS[field] ?? ['avg', 'max', 'min']
  return { [avg]: Number(mean(values).toFixed(decimals)), [max]: Math.max(...values), [min]: Math.min(...values) }
}

function latest<M extends Metric>(metric: M, fieldsOf: Fields<M>) {
  return ({ user, params }: Call<Person>) => {
    const reading = newestReading(personShown(user, params.id), metric)
    // Without a reading the `undefined` is passed on instead of an object with empty fields.
    // `latestEstimate` depends on this to answer `data: null`.
    return reading && { ...fieldsOf(reading.value), timeDay: clockText(reading.time).slice(0, 10), time: seconds(reading.time) }
  }
}

/** Everyone's personal models have long been built. */
function latestEstimate<M extends Metric>(metric: M, fieldsOf: Fields<M>) {
  return (call: Call<Person>) => ({ data: latest(metric, fieldsOf)(call) ?? null, status: 0 })
}

/** The first of the fields is the one that the chart leads with. `decimals` are those of the average. */
function report<M extends Metric>(metric: M, fieldsOf: (value: Reading<M>['value']) => Omit<PeriodReading, 'time'>, decimals = 0) {
  return ({ user, params }: Call<Person>): PeriodReport => {
    const readings = readingsOfPeriod(personShown(user, params.id), metric, params as PeriodReportParams)
    if (!readings.length)
      return { model: [], value: {} }
    // The names are taken from the first reading alone, so `fieldsOf` has to return the same keys,
    // in the same order, for every value.
    const fields = Object.keys(fieldsOf(readings[0].value)) as Field[]
    // The readings are ordered by the leading field, for blood pressure the systolic value, before
    // they are renamed and their times cut to seconds.
    const model = typicalLast(readings, params.type, ({ value }) => Number(fieldsOf(value)[fields[0]]))
      .map(({ time, value }) => ({ ...fieldsOf(value), time: seconds(time) }))
    // The statistics of all fields are merged into one flat object, so two fields with the same
    // statistic names would overwrite each other.
    return { model, value: Object.assign({}, ...fields.map(field => statisticsOf(model, field, decimals))) }
  }
}

function bloodFatTrend({ user, params }: Call<Person>): BloodFatTrend {
  const person = personShown(user, params.id)
  const readings = readingsOfPeriod(person, 'bloodFat', params as PeriodReportParams)
  // The limits differ from person to person: the lowest normal HDL is 1.04 or 1.29, depending on
  // the sex.
  const standard = bloodFatStandardOf(person)

  function trendOf(key: BloodFatKey, min: number, max: number) {
    const pointOf = ({ time, value }: Reading<'bloodFat'>) => ({ value: value[key], time: seconds(time) })
    // The limits themselves are still normal: with a `maxTc` of 5.2, a value of 5.2 is left out
    // and 5.3 is listed.
    const abnormalList = readings.map(pointOf).filter(({ value }) => value < min || value > max)
    // Each fat is ordered by its own values, so the four lists may hold the same readings in
    // different orders.
    const list = typicalLast(readings, params.type, ({ value }) => value[key]).map(pointOf)
    // The subtraction holds only as long as `typicalLast` returns every reading: 10 readings with
    // 3 abnormal ones leave 7 normal.
    return { list, normalCount: list.length - abnormalList.length, abnormalCount: abnormalList.length, abnormalList }
  }

  return {
    tc: trendOf('tc', standard.minTc, standard.maxTc),
    tg: trendOf('tg', standard.minTg, standard.maxTg),
    hdl: trendOf('hdl', standard.minHdl, standard.maxHdl),
    ldl: trendOf('ldl', standard.minLdl, standard.maxLdl),
  }
}

/**
 * The field names are what the app reads, and they differ between routes: the newest temperature
 * is `esTemp`, in a report it is `temp`. Temperature and glucose averages keep one decimal, the
 * others are whole numbers.
 */
export const monitor: Routes = {
  'POST customer/watchHr/getNewEst': latest('heartRate', hrData => ({ hrData })),
  'POST customer/watchSo/getNewEst': latest('bloodOxygen', soData => ({ soData })),
  'POST customer/watchResp/getNewEst': latest('respiration', respiratory => ({ respiratory })),
  'POST customer/watchTemp/getNewEst': latest('temperature', esTemp => ({ esTemp })),
  'POST customer/watchDbp/getNewEst': latest('bloodPressure', ({ systolic, diastolic }) => ({ gdbp: systolic, ddbp: diastolic })),
  'POST customer/uricAcid/selectNow': latestEstimate('uricAcid', uaValue => ({ uaValue })),
  'POST customer/bloodfat/selectNow': latestEstimate('bloodFat', fats => fats),
  'POST customer/bloodsugar/selectNow': ({ user, params }): LatestGlucose => {
    const reading = newestReading(personShown(user, params.userId), 'glucose')
    // Spreading `undefined` adds nothing, so a person without glucose readings gets just `{ model:
    // 0 }`.
    return { ...reading && { bloodsugar: reading.value, time: clockText(reading.time) }, model: 0 }
  },

  'POST customer/watchHr/findNowNew': report('heartRate', hrData => ({ hrData })),
  'POST customer/watchSo/findNowNew': report('bloodOxygen', soData => ({ soData })),
  'POST customer/watchResp/findNowNew': report('respiration', respiratory => ({ respiratory })),
  'POST customer/watchTemp/findNowNew': report('temperature', temp => ({ temp }), 1),
  'POST customer/watchDbp/findNowNew': report('bloodPressure', ({ systolic, diastolic }) => ({ highDbp: systolic, lowDbp: diastolic })),
  'POST customer/bloodsugar/findNowNew': report('glucose', xtDate => ({ xtDate }), 1),
  'POST customer/uricAcid/findNow': report('uricAcid', uaValue => ({ uaValue })),
  'POST v2/user/healthmanage/bloodfat/trend': bloodFatTrend,

  // Only a watch measures often enough. The formula is the usual estimate from the average glucose.
  'GET customer/bloodsugar/hemoglobin': ({ user, params }): Hemoglobin => {
    const person = personShown(user, params.userId)
    // An average of 7.0 mmol/L over the last 90 days gives (7.0 + 2.59) / 1.59, about 6.03
    // percent. The result isn't rounded here. Code 1 comes without a value.
    return wearOf(person).days
      ? { code: 2, hemoglobin: (mean(readingsOf(person, 'glucose', Date.now() - 90 * DAY).map(({ value }) => value)) + 2.59) / 1.59 }
      : { code: 1 }
  },
}
