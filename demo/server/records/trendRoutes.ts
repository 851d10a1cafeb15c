// What the cards of the health records draw: the newest few of a kind, and the glucose or blood pressure of a period.
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { HealthDataPeriod, RecentField, RecentRecords, TrendPeriod } from '@/domain/records/trendAnswers'
import { PeriodType, RecordType } from '@/domain/vitals/metricCodes'
import { getBloodPressureStatus } from '@/domain/vitals/vitalSignBands'
import { clockText, seconds } from '../data/readings/calendar'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { mean, readingsOfPeriod } from '../vitals/monitorPeriods'
import { glucoseStandardOf } from '../vitals/standards'
import { recordAnswer } from './recordAnswer'
import { recordsOf } from './records'
import { metricAsked } from './routes'

/**
 * Taken from the end of a list that runs oldest first, so the newest are kept in drawing order; a
 * shorter list is returned whole.
 */
const RECENT_COUNT = 14

/** `min…` and `max…` of the figures that there are. */
export function boundsOf(name: string, figures: unknown[]) {
  // Undefined figures drop out here, so callers can pass a field that just some records have.
  const values = figures.filter(figure => typeof figure === 'number')
  // Math.min of nothing is Infinity, so an empty list gives no keys at all. With 'Tc', 4.1 and 5.2
  // become minTc 4.1 and maxTc 5.2; an empty name gives plain min and max.
  return values.length ? { [`min${name}`]: Math.min(...values), [`max${name}`]: Math.max(...values) } : {}
}

function recentRecords(person: Person, dataType: unknown): RecentRecords {
  const list = recordsOf(person, metricAsked(dataType)).slice(-RECENT_COUNT).map((record) => {
    // The derived figures come from the same answer as the record list, so chart and list agree.
    const { bmiInfo, tc, tg, hdl, ldl } = recordAnswer(person, record)
    // A value made of several figures, such as that of blood fat, leaves `dataValue` undefined,
    // and its bounds are then left out too.
    return { time: seconds(record.time), dataValue: typeof record.value === 'number' ? record.value : undefined, bmi: bmiInfo?.bmi, tc, tg, hdl, ldl }
  })
  const bounds = (name: string, field: RecentField) => boundsOf(name, list.map(record => record[field]))
  return { list, ...bounds('', 'dataValue'), ...bounds('Bmi', 'bmi'), ...bounds('Tc', 'tc'), ...bounds('Tg', 'tg'), ...bounds('Hdl', 'hdl'), ...bounds('Ldl', 'ldl') }
}

function glucoseOfPeriod(person: Person, period: TrendPeriod): HealthDataPeriod {
  // Readings of the period without a record behind them are dropped, so the totals count recorded
  // entries alone.
  const model = readingsOfPeriod(person, 'glucose', period).filter(({ record }) => record).map(({ time, value }) => ({ time: seconds(time), dataValue: value }))
  const values = model.map(reading => reading.dataValue)
  const { min, max } = glucoseStandardOf(person)
  // Both comparisons are strict, so a value right on a limit is normal. With limits 4 and 7, the
  // values 4, 7 and 8 give low 0, high 1 and normal 2.
  const [low, high] = [values.filter(value => value < min).length, values.filter(value => value > max).length]
  return { total: { normal: values.length - low - high, high, low }, model, value: boundsOf('', values) }
}

/** The chart of a year keeps one entry a month, so that is their mean. */
function monthlyMeans(readings: { time: number, high: number, low: number }[]) {
  // Readings are in seconds by now, while `clockText` is given milliseconds.
  const monthOf = ({ time }: { time: number }) => clockText(time * 1000).slice(0, 7)
  // A Set keeps the order of insertion, so the months follow the order of the readings.
  return [...new Set(readings.map(monthOf))].map((month) => {
    const ofMonth = readings.filter(reading => monthOf(reading) === month)
    // The month's point carries the time of its first reading. Highs of 120 and 131 average 125.5
    // and are drawn as 126.
    return { time: ofMonth[0].time, highDbp: Math.round(mean(ofMonth.map(({ high }) => high))), lowDbp: Math.round(mean(ofMonth.map(({ low }) => low))) }
  })
}

function bloodPressureOfPeriod(person: Person, period: TrendPeriod): HealthDataPeriod {
  const readings = readingsOfPeriod(person, 'bloodPressure', period).filter(({ record }) => record).map(({ time, value }) => ({ time: seconds(time), high: value.systolic, low: value.diastolic }))
  // Totals and bounds come from the single readings even for a year, so the maximum may lie above
  // every monthly mean drawn.
  return {
    total: { normal: readings.filter(({ high, low }) => getBloodPressureStatus(high, low) === 0).length },
    model: period.type === PeriodType.Year ? monthlyMeans(readings) : readings,
    value: { ...boundsOf('High', readings.map(({ high }) => high)), ...boundsOf('Low', readings.map(({ low }) => low)) },
  }
}

function ofPeriod({ user, params: { id, dataType, type, date, endDate } }: { user: Person, params: Record<string, any> }) {
  // The type chooses the function before the person is looked up, so an unsupported type is
  // refused first.
  const answerOf = { [RecordType.Glucose]: glucoseOfPeriod, [RecordType.BloodPressure]: bloodPressureOfPeriod }[Number(dataType)] ?? refuse('不支持的数据类型')
  return answerOf(personShown(user, id), { type: Number(type), date, endDate })
}

/**
 * The newest few name the person by `userId`, the periods by `id`.
 */
export const recordTrends: Routes = {
  'POST customer/healthData/findNewList': ({ user, params }) => recentRecords(personShown(user, params.userId), params.dataType),
  'POST customer/healthData/findDate': ofPeriod,
  'POST customer/healthData/findDateV2': ofPeriod,
}
