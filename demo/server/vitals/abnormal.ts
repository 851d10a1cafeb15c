// Which readings are abnormal, graded as the monitor grades them.
import type { Person } from '../data/people'
import type { Metric, Values } from '../data/readings/metrics'
import type { AbnormalAnswer, AbnormalEntry } from '@/domain/vitals/abnormalAnswer'
import type { VitalSignStatus } from '@/domain/vitals/vitalSignBands'
import { getBloodOxygenStatus, getBloodPressureStatus, getHeartRateStatus, getRespirationStatus, getTemperatureStatus, uricAcidRange } from '@/domain/vitals/vitalSignBands'
import { seconds } from '../data/readings/calendar'
import { refuse } from '../endpoint'
import { bloodFatStandardOf, glucoseStandardOf } from './standards'

/**
 * `time` is in the readings' own unit; the entries that go out have it passed through `seconds`.
 */
interface Reading<M extends Metric> { time: number, value: Values[M] }
/**
 * The person is there for the limits that differ between people. Sorters that go by fixed grades
 * ignore it.
 */
type Sorter<M extends Metric> = (readings: Reading<M>[], person: Person) => AbnormalAnswer

const plain = ({ time, value }: { time: number, value: number }): AbnormalEntry => ({ time: seconds(time), data: value })

/** `keys` name the lists of the grades from 1 up. */
function byGrade<Value>(keys: string[], gradeOf: (value: Value) => VitalSignStatus, entryOf: (reading: { time: number, value: Value }) => AbnormalEntry) {
  // The key at index 0 collects grade 1, the next one grade 2, and so on: a heart rate of grade 2
  // goes to `tachycardia`. Readings of a grade without a key are dropped, and a key without
  // readings keeps an empty list.
  return (readings: { time: number, value: Value }[]) =>
    Object.fromEntries(keys.map((key, index) => [key, readings.filter(({ value }) => gradeOf(value) === index + 1).map(entryOf)]))
}

/**
 * A metric that is missing here is refused by sortAbnormal.
 */
const sorters: { [M in Metric]?: Sorter<M> } = {
  heartRate: byGrade<number>(['bradycardia', 'tachycardia'], getHeartRateStatus, plain),
  bloodOxygen: byGrade<number>(['hyoxemia', 'deficiency'], getBloodOxygenStatus, plain),
  respiration: byGrade<number>(['oligopnea', 'tachypnea'], getRespirationStatus, plain),
  temperature: byGrade<number>(['low', 'center', 'tall', 'superelevation'], getTemperatureStatus, plain),
  bloodPressure: byGrade<Values['bloodPressure']>(
    ['hypotension', 'one', 'two', 'three'],
    ({ systolic, diastolic }) => getBloodPressureStatus(systolic, diastolic),
    ({ time, value }) => ({ time: seconds(time), high: value.systolic, low: value.diastolic }),
  ),
  // High values only, by a limit that depends on sex. A value equal to the limit is not listed.
  uricAcid: (readings, person) => ({ high: readings.filter(({ value }) => value > uricAcidRange(person.sex === '1').max).map(plain) }),
  glucose(readings, person) {
    const { min, max } = glucoseStandardOf(person)
    // Both comparisons are strict, so a reading exactly at `min` or `max` belongs to neither list.
    return { low: readings.filter(({ value }) => value < min).map(plain), high: readings.filter(({ value }) => value > max).map(plain) }
  },
  bloodFat(readings, person) {
    const { minTc, maxTc, minTg, maxTg, minHdl, maxHdl, minLdl, maxLdl } = bloodFatStandardOf(person)
    // Picks one fat out of each reading first, so that `plain` gets a single number. Values below
    // and above the range share a list, in the order of the readings.
    const outside = (fat: keyof Values['bloodFat'], min: number, max: number) =>
      readings.map(({ time, value }) => ({ time, value: value[fat] })).filter(({ value }) => value < min || value > max).map(plain)
    return { tcList: outside('tc', minTc, maxTc), tgList: outside('tg', minTg, maxTg), hdlList: outside('hdl', minHdl, maxHdl), ldlList: outside('ldl', minLdl, maxLdl) }
  },
}

export function sortAbnormal<M extends Metric>(person: Person, metric: M, readings: Reading<M>[]) {
  // The cast is needed because indexing with a generic metric loses the link between a sorter and
  // its readings.
  const sort = sorters[metric] as Sorter<M> | undefined ?? refuse('不支持的数据类型')
  return sort(readings, person)
}
