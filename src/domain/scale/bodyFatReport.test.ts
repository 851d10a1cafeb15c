import type { PbfInfo, PbfLabel } from './bodyFatReport'
import { expect, it } from 'vitest'
import { bandPosition } from './bandPosition'
import { bodyFatReportOf, correctedRowOf } from './bodyFatReport'

it.each([
  [22, [18.5, 24, 28], 40.9],
  [35, [18.5, 24, 28], 82],
  [60, [18.5, 24, 28], 100],
  [30, [40, 60], 24.75],
  [61, [40, 60], 67],
  [2.6, [2.4], 54.2],
  [9, [2.4], 100],
  [-1, [18.5, 24, 28], 0],
  [2.6, [0], 0],
  [0, [0, 24, 28], 0],
  [Number.NaN, [40, 60], 0],
  [22, [], 0],
])('puts %f on the bands that end at %j', (value, ends, position) => {
  expect(bandPosition(value, ends)).toBeCloseTo(position, 1)
})

const index = (label: string, labelValue: number, ...ends: (number | null)[]): PbfLabel => ({ label, labelValue, levelIntervalList: ends.map(endValue => ({ endValue })) })
const ofScale = (...labelList: PbfLabel[]): PbfInfo => ({ weight: 70, pbf: 24.5, muscle: 45, interpretInfo: JSON.stringify({ bodyStyleText: '匀称', labelList }) })

it('follows the index 肌肉量 with the bar of the muscle rate, and takes ends only from a whole list of bands', () => {
  const { bars, ...report } = bodyFatReportOf(ofScale(index('BMI', 22, 18.5, 24, 28, null), index('肌肉量', 45, 40, 60, null), index('体脂率', 24.5, 11, 22, 27)))
  expect(report).toMatchObject({ weight: '70.00', noCompositionData: false, bodyTexts: ['匀称'] })
  expect(bars.map(({ name, value, ends, position }) => [name, value, ends.join(), Math.round(position)])).toEqual([
    ['BMI', 22, '18.50,24.00,28.00', 41],
    ['体脂率', 24.5, '', 0],
    ['骨骼肌率', 45, '40.00%,60.00%', 41],
    ['骨量', '--', '', 0],
  ])
})

it.each<[string, PbfInfo, string[], number, boolean]>([
  ['taken with shoes on', ofScale(index('BMI', 22, 18.5, 24, 28, null)), ['BMI', '体脂率', '骨骼肌率', '骨量'], 1, true],
  ['entered by hand', { result: '65.00', weight: 1, bmiInfo: { bmi: 22 } }, ['BMI'], 1, true],
  ['without a height', { result: '65.00' }, ['BMI'], 0, true],
  ['with an unreadable interpretation', { result: '', weight: 65, interpretInfo: '{' }, ['BMI', '体脂率', '骨骼肌率', '骨量'], 0, false],
])('reports a weight %s', (_, record, bars, labelCount, noCompositionData) => {
  const report = bodyFatReportOf(record)
  expect([report.bars.map(({ name }) => name), report.labels.length, report.noCompositionData, report.bodyTexts]).toEqual([bars, labelCount, noCompositionData, []])
  expect(report.weight).toMatch(/^(?:65|70)\.00$/)
})

it('hands all girths on to a correction, and no record that has no weight', () => {
  expect(correctedRowOf({ id: 9, result: '65', height: 170, waist: 80, hipSize: 95, time: 'then' }))
    .toEqual({ id: 9, dataValue: '65.00', height: 170, waist: 80, hipSize: 95, time: 'then', upType: 3 })
  expect([{}, { id: 9 }, { weight: 65 }].map(correctedRowOf)).toEqual([undefined, undefined, undefined])
})
