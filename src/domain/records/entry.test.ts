import type { Figures } from './entry'
import { expect, it } from 'vitest'
import { cleanNumber, finishNumber } from '@/utils/cleanNumber'
import { entryOf, finishedFigures, startingFigures, weightChangeQuestion } from './entry'
import { entryProblemOf } from './entryChecks'
import { entryFieldsOf } from './entryFields'

const draft = (kind: number, figures: Partial<Figures>, rest = {}) => ({ kind, figures: { ...startingFigures(kind), ...figures }, time: '2026-03-09 08:30:00', remark: '空腹', ...rest })
const body = { weight: '70', height: '170' }

it.each<[number, Partial<Figures>, string, object?]>([
  [1, { value: '2.2' }, ''],
  [1, { value: '33.3' }, ''],
  [1, { value: '2.19' }, '血糖区间值为2.2-33.3', { remark: '', time: '' }],
  [1, { value: '33.31' }, '血糖区间值为2.2-33.3'],
  [1, { value: '5' }, '请选择日期', { remark: '', time: '' }],
  [1, { value: '5' }, '请选择备注', { remark: '' }],
  [2, { value: '70', low: '40' }, '', { remark: '' }],
  [2, { value: '120', low: '80', pulse: '221' }, '脉搏区间值为40-220'],
  [2, { value: '300' }, '请填写数据'],
  [2, { value: '300', low: '80' }, '请选择日期', { time: '' }],
  [2, { value: '69', low: '39' }, '收缩压区间值为70-260'],
  [2, { value: '200', low: '151' }, '舒张压区间值为40-150'],
  [2, { value: '120', low: '120' }, '收缩压不能低于或者等于舒张压，请核对数值'],
  [2, { value: '120.5', low: '80' }, '收缩压必须是正整数'],
  [2, { value: '120', low: '080' }, '舒张压必须是正整数'],
  [3, {}, '请选择日期', { time: '' }],
  [3, {}, '请输入体重'],
  [3, { weight: '19.99' }, '体重最小不能低于20kg'],
  [3, { weight: '300.01' }, '体重最大不能超过300kg'],
  [3, { ...body, height: '49' }, '身高最小不能低于50cm'],
  [3, { weight: '20' }, '请输入身高'],
  [3, { ...body, waist: '1' }, '腰围最小不能低于20cm'],
  [3, { ...body, waist: '1000' }, '腰围最大不能超过999cm'],
  [3, { ...body, waist: '.' }, '腰围最多2位小数'],
  [3, { ...body, hipSize: '29.9' }, '臀围区间值为30-260'],
  [3, { ...body, weight: '300', hipSize: '.' }, ''],
  [4, { uricAcid: '88' }, '尿酸区间值为89-1500'],
  [5, { tc: '4', tg: '1', hdl: '0', ldl: '2' }, ''],
  [5, { tc: '4', tg: '1', hdl: '1' }, '请填写数据'],
  [10, { value: '221' }, '心率区间值为40-220'],
  [11, { value: '33.9' }, '体温区间值为34-42'],
  [12, { value: '69' }, '血氧区间值不能低于70'],
  [12, { value: '100' }, ''],
  [12, { value: '101' }, '血氧区间值不能高于100'],
  [13, { value: '56' }, '呼吸率区间值为9-55'],
  [7, { value: '9999' }, '', { remark: '' }],
  [7, {}, '请填写数据'],
])('checks kind %i with %j: "%s"', (kind, figures, problem, rest = {}) => {
  expect(entryProblemOf(draft(kind, figures, rest), 20)).toBe(problem)
})

it.each([
  [2, '120.5', ['120', '120', '120']],
  [3, '1000.567', ['1000.56', '100', '1000.56', '1000.56']],
  [5, '35', ['30', '35', '5', '30']],
  [5, '0', ['0', '0', '0', '0']],
  [11, '36.567', ['36.56']],
  [1, '0', ['']],
  [7, '5.5', ['5']],
])('makes of the fields of kind %i, when "%s" is typed, %j', (kind, typed, figures) => {
  expect(entryFieldsOf(kind).map(({ rules }) => finishNumber(cleanNumber(typed, rules), rules))).toEqual(figures)
})

it('sends no unfinished number, and no figure of another kind that the edited row holds', () => {
  const row = { id: 1, dataValue: '120,80', pulse: '66', waist: 88, height: '170.00' }
  expect(entryOf(draft(2, startingFigures(2, row)))).toMatchObject({ dataValue: '120,80', pulse: '66', waist: '', height: '' })
  expect(startingFigures(2, { ...row, pulse: '0' }).pulse).toBe('')
  expect(entryOf(draft(3, { ...startingFigures(3, row), weight: '70', hipSize: '' }))).toMatchObject({ dataValue: '70', pulse: '', waist: '88', height: '170', hipSize: '' })
  expect(finishedFigures({ ...startingFigures(3), weight: '65.', waist: '.' })).toMatchObject({ weight: '65', waist: '' })
})

it('asks about a change of more than ten kilograms only', () => {
  expect([['64.4', '54.4'], ['54.4', '64.4'], ['80', undefined]].map(([weight, last]) => weightChangeQuestion(weight!, last))).toEqual(['', '', ''])
  expect(weightChangeQuestion('64.41', '54.4')).toBe('您本次体重记录较上次增加了超过10公斤。请确认数据是否准确？')
  expect(weightChangeQuestion('54.39', '64.4')).toContain('下降')
})
