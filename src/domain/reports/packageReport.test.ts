import { expect, it } from 'vitest'
import { RecordType } from '@/domain/vitals/metricCodes'
import { averageLinesOf, packageCardsOf } from './packageReport'

it('lists the averages in the order of the cards, and dashes for those that are not there', () => {
  const counts = { weight: { avgWeight: 0, avgBmi: null }, dbMean: { avgHigh: 128 }, tempMean: { avg: 36.5 } }
  const types = [RecordType.Weight, RecordType.Diet, RecordType.BloodPressure, RecordType.Temperature, RecordType.Glucose]
  expect(averageLinesOf(counts, types).map(({ name, value }) => name + value)).toEqual([
    '平均体重：--kg',
    '平均BMI：--',
    '平均血压：128/--mmHg',
    '平均体温：36.5℃',
    '平均血糖：--mmol/L',
  ])
})

it('makes a card of every metric but the weight, with shares of all readings', () => {
  const pressure = { normal: 3, first: 1, count: 4, avgHigh: 128, avgLow: 80, minHigh: 110, minLow: 70, maxHigh: 145, maxLow: 91 }
  const [card, ...others] = packageCardsOf({ dbMean: pressure }, [RecordType.Weight, RecordType.BloodPressure])
  expect(others).toEqual([])
  expect(card).toMatchObject({ title: '血压', values: [3, 0, 1, 0, 0], abnormal: 1, count: '累计:4次', figures: ['平均:128/80mmHg', '最低:110/70mmHg', '最高:145/91mmHg'] })
  expect(card.rows.map(({ ratio }) => ratio)).toEqual(['75.0', '0.0', '25.0', '0.0', '0.0'])
})

it.each([
  [RecordType.HeartRate, { hrMean: { count: 0 } }, '0.0', ['平均:0次/分', '最低:0次/分', '最高:0次/分']],
  [RecordType.Glucose, {}, 0, ['平均:0mmol/L', '最低:0mmol/L', '最高:0mmol/L']],
  [RecordType.Temperature, { tempMean: { normal: 1, count: 1, avg: 36.52, min: 36, max: '37.2' } }, '100.0', ['平均:36.5℃', '最低:36℃', '最高:37.2℃']],
  [RecordType.BloodFat, { bloodFat: { normal: 1, count: 2 } }, '50.0', []],
])('words the figures of kind %i from %j', (type, counts, ratio, figures) => {
  const [card] = packageCardsOf(counts, [type])
  expect([card.rows[0].ratio, card.figures]).toEqual([ratio, figures])
})
