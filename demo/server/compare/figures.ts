// What all comparisons work out of two periods' readings.
import type { Person } from '../data/people'
import type { Metric, Reading } from '../data/readings'
import type { Call } from '../endpoint'
import { TOO_LITTLE_DATA } from '@/domain/compare/compareAnswers'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { clockText, seconds } from '../data/readings/calendar'
import { mean, readingsOfPeriod } from '../vitals/monitorPeriods'

/** One figure of a reading, such as the systolic pressure. `decimals` are those of its averages. */
export interface Quantity<M extends Metric = Metric> {
  name: string
  unit: string
  decimals: number
  of: (value: Reading<M>['value']) => number
}

/**
 * The chosen period comes first and the compared one second. Callers take the results apart by
 * position, so this order must hold.
 */
export function bothPeriods({ type, date, endDate, compareDate, compareEndDate }: Call<Person>['params']) {
  return [{ type, date, endDate }, { type, date: compareDate, endDate: compareEndDate }]
}

export function readingsOfBoth<M extends Metric>(person: Person, metric: M, params: Call<Person>['params']) {
  return bothPeriods(params).map(period => readingsOfPeriod(person, metric, period))
}

/**
 * Passing through Number drops trailing zeros: 36.50 becomes 36.5.
 */
export const rounded = (value: number, decimals: number) => Number(value.toFixed(decimals))

/** Nothing for a period without readings. */
export function statisticsOf<M extends Metric>(readings: Reading<M>[], { of, decimals }: Quantity<M>) {
  const values = readings.map(({ value }) => of(value))
  // Only the average is rounded. Glucose of 5.1, 5.6 and 6.3 gives avg 5.7, max 6.3 and min 5.1.
  // Without the check for length, an empty period would give infinite extremes.
  return values.length ? { avg: rounded(mean(values), decimals), max: Math.max(...values), min: Math.min(...values) } : undefined
}

/** A chart keeps one entry for each day or month, so longer periods are answered as the means of these. */
export function chartEntries<M extends Metric>(readings: Reading<M>[], type: PeriodType, fields: Record<string, Quantity<M>>) {
  // A Map keeps the order of insertion, so entries come out in the order in which their slots
  // first appear among the readings.
  const slots = new Map<string | number, Reading<M>[]>()
  readings.forEach((reading, index) => {
    // Within a day the index gives each reading a slot of its own. Otherwise the date text is cut
    // to the month for a year and to the day for other periods.
    const slot = type === PeriodType.Day ? index : clockText(reading.time).slice(0, type === PeriodType.Year ? 7 : 10)
    // `push` returns the new length, which is never nullish, so the right side runs only for a
    // slot not yet there.
    slots.get(slot)?.push(reading) ?? slots.set(slot, [reading])
  })
  // An entry bears the time of its first reading. A slot is created with a reading in it, so its
  // statistics are never undefined.
  return [...slots.values()].map(slot => ({
    time: seconds(slot[0].time),
    ...Object.fromEntries(Object.entries(fields).map(([field, quantity]) => [field, statisticsOf(slot, quantity)!.avg])),
  }))
}

function changeText(chosen: number, compared: number, unit: string) {
  // Rounding again removes the tail that subtracting decimals can leave, so 5.7 against 5.3 reads
  // 0.4.
  return chosen === compared ? '与对比时段持平' : `比对比时段${chosen > compared ? '高' : '低'}${rounded(Math.abs(chosen - compared), 2)}${unit}`
}

export function conclusionOf<M extends Metric>([chosen, compared]: Reading<M>[][], quantities: Quantity<M>[], closing = '') {
  if (!chosen.length || !compared.length)
    return TOO_LITTLE_DATA
  const clauses = quantities.map((quantity) => {
    // The averages are compared after rounding, so the stated difference agrees with the figures
    // shown. Heart rates of 72 and 75 give 心率平均72次/分，比对比时段低3次/分.
    const [now, before] = [chosen, compared].map(readings => statisticsOf(readings, quantity)!.avg)
    return `${quantity.name}平均${now}${quantity.unit}，${changeText(now, before, quantity.unit)}`
  })
  return `所选时段${clauses.join('；')}。${closing}`
}

/**
 * `Number` serves as the reader because the value of these metrics is itself a number.
 */
const single = <M extends Metric>(name: string, unit: string, decimals = 0): Quantity<M> => ({ name, unit, decimals, of: Number })
const fat = (name: string, key: keyof Reading<'bloodFat'>['value']): Quantity<'bloodFat'> => ({ name, unit: 'mmol/L', decimals: 2, of: fats => fats[key] })

/**
 * Keys of single figures equal their metric's name, and the record comparison looks them up by it.
 * Blood pressure and blood fat are split into several figures and have no key of their own.
 */
export const quantities = {
  heartRate: single<'heartRate'>('心率', '次/分'),
  bloodOxygen: single<'bloodOxygen'>('血氧', '%'),
  respiration: single<'respiration'>('呼吸率', '次/分'),
  temperature: single<'temperature'>('体温', '℃', 1),
  glucose: single<'glucose'>('血糖', 'mmol/L', 1),
  uricAcid: single<'uricAcid'>('尿酸', 'μmol/L'),
  weight: single<'weight'>('体重', 'kg', 1),
  systolic: { name: '收缩压', unit: 'mmHg', decimals: 0, of: ({ systolic }) => systolic } satisfies Quantity<'bloodPressure'>,
  diastolic: { name: '舒张压', unit: 'mmHg', decimals: 0, of: ({ diastolic }) => diastolic } satisfies Quantity<'bloodPressure'>,
  tc: fat('总胆固醇', 'tc'),
  tg: fat('甘油三酯', 'tg'),
  hdl: fat('高密度脂蛋白', 'hdl'),
  ldl: fat('低密度脂蛋白', 'ldl'),
}
