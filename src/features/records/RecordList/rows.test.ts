import type { HealthDataRecord } from '@/domain/records/records'
import { expect, it } from 'vitest'
import { RecordOrder } from '@/domain/records/records'
import { gradeOf } from './recordGrade'
import { beanOf, figuresOf, rowOf, splitByMonth } from './rows'

const [MEASURED, CREATED] = ['2024-01-31 23:00:00', '2024-02-01 08:00:00']
const row = (fields: Partial<HealthDataRecord>) => rowOf({ id: 1, userId: 1, dataType: 1, dataValue: '5.6', time: MEASURED, createTime: CREATED, updateTime: null, upType: 1, ...fields })

it.each<[Partial<HealthDataRecord>, string]>([
  [{ dataType: 1, pulse: '72' }, '5.60mmol/L'],
  [{ dataType: 2, dataValue: '128,85', pulse: '72' }, '128/85mmHg|72次/分'],
  [{ dataType: 2, dataValue: '128,85', pulse: null }, '128/85mmHg'],
  [{ dataType: 10, dataValue: '72' }, '心率：72次/分'],
  [{ dataType: 11, dataValue: '36.5' }, '体温：36.50°C'],
  [{ dataType: 3, dataValue: '65', height: 170, waist: 80, bodyFat: 23.4, bmiInfo: { bmi: 22.49 } }, '体脂率：23.40%|体重：65.00kg|身高：170cm|腰围：80cm|BMI：22.5'],
  [{ dataType: 3, dataValue: '65', height: null, waist: null }, '体重：65.00kg|身高：--cm|BMI：'],
  [{ dataType: 5, dataValue: '', tc: 4.5, tg: 1.2, hdl: 1.1, ldl: 2.6 }, '总胆固醇: 4.5mmol/L|甘油三酯: 1.2mmol/L|高密度脂蛋白: 1.1mmol/L|低密度脂蛋白: 2.6mmol/L'],
])('shows %j as %s', (fields, text) => {
  expect(figuresOf(row(fields)).map(({ label, value, unit }) => label + value + unit).join('|')).toBe(text)
})

it('hands a general row on with the measuring time in testTime, and any other with it in time', () => {
  expect(beanOf(row({ dataType: 4, dataValue: '420' }))).toMatchObject({ result: '420', testTime: MEASURED, time: CREATED })
  expect(beanOf(row({ remark: '空腹' }))).toMatchObject({ dataValue: '5.6', remark: '空腹', time: MEASURED })
})

it('begins a month by the time that is sorted on, also when only the year differs', () => {
  const rows = [row({}), row({}), row({ time: '2023-01-05 08:00:00', updateTime: '2024-02-01 07:00:00' })]
  const months = (order: RecordOrder) => splitByMonth(rows, order).map(({ monthTitle, rows }) => [monthTitle, rows.length])
  expect(months(RecordOrder.ByMeasuring)).toEqual([['2024年01月', 2], ['2023年01月', 1]])
  expect(months(RecordOrder.ByUpload)).toEqual([['2024年02月', 3]])
})

it.each([
  [1, ['3.9', '3.91', '11.19', '11.2'], '低血糖 正常 正常 高血糖'],
  [2, ['89.5,60', '90,60', '132,112', '140,80'], '低血压 正常 3级高血压 1级高血压'],
])('grades kind %i in a plan itself only when the back end has not', (dataType, values, grades) => {
  expect(values.map(dataValue => gradeOf({ dataType, dataValue }, true).statusName).join(' ')).toBe(grades)
  expect(gradeOf({ dataType, dataValue: values[0], statusName: '需复测', color: 'red' }, true)).toEqual({ statusName: '需复测', color: 'red' })
})

it.each([['185,55', '低血压', '3级高血压'], ['185,95', '正常', '3级高血压'], ['120,55', '低血压', '低血压'], ['125,82', '正常高值', '正常高值']])('calls %s, the back end\'s "%s", "%s"', (dataValue, statusName, shown) => {
  const { statusName: text, color } = gradeOf({ dataType: 2, dataValue, statusName, color: 'green' }, false)
  expect([text, color === 'green']).toEqual([shown, shown === statusName])
})

it('leaves a blood pressure without a grade when one of its halves is missing', () => {
  const ungraded = ['', '120,', ',80', '120,null', '0,0', null] as string[]
  expect(ungraded.map(dataValue => gradeOf({ dataType: 2, dataValue }, false).statusName)).toEqual(ungraded.map(() => undefined))
})
